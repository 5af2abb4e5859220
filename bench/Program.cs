using Dravo.Bench;
using Dravo.Bench.Balance;
using Dravo.Engine.Net;

OutsideProxy.Begin();
if (!Helpers.IsHelper && args is not ["tune", ..] && await VirtualScreen.RunOn(args) is { } code) return code;
if (args is ["tune", .. var groups]) await Tuning.Run(groups);
else await Figures.Run(args);
return Environment.ExitCode;

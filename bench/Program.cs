using Dravo.Bench;
using Dravo.Bench.Balance;
using Dravo.Engine.Net;

OutsideProxy.Begin();
if (args is ["tune", .. var groups]) await Tuning.Run(groups);
else await Figures.Run(args);
return Environment.ExitCode;

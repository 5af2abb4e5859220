using Dravo.Bench;

if (await VirtualScreen.RunOn(args) is { } code) return code;
await Figures.Run(args);
return Environment.ExitCode;

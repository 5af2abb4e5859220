await Dravo.Bench.Figures.Run(args);

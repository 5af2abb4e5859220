Console.WriteLine("name\tvalue\tunit");
var s = await Dravo.Bench.Server.ServerFigures.Measure();
Console.WriteLine($"server-requests\t{s.RequestsPerSecond:f0}\t1/s");
Console.WriteLine($"server-p99\t{s.SlowestPercentMilliseconds:f2}\tms");

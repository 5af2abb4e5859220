using Dravo.Bench.Server;

Console.WriteLine("name\tvalue\tunit");
var (requests, slowest) = await ServerFigures.Measure();
Console.WriteLine($"server-requests\t{requests:f0}\t1/s");
Console.WriteLine($"server-p99\t{slowest:f2}\tms");

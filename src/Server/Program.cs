namespace Dravo.Server;

internal static class Program
{
    private static void Main() => Console.WriteLine("Dravo server");
}

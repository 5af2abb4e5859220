using System.Globalization;
using System.Reflection;

namespace Dravo.Bench;

/// <summary>
/// A family of figures, found by its attribute. Every figure's name begins with the family's, so that
/// "bench json-read" runs what it needs and nothing else.
/// </summary>
internal interface IFigures
{
    Task Measure(Figures print);
}

[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
internal sealed class FiguresAttribute(string family) : Attribute
{
    public string Family { get; } = family;
}

/// <summary>Prints one line a figure: name, value, unit.</summary>
internal sealed class Figures(string[] wanted)
{
    public static async Task Run(string[] wanted)
    {
        (Type Type, string[] Names)[] families = [.. Assembly.GetExecutingAssembly().GetTypes()
            .Select(type => (Type: type, Names: type.GetCustomAttributes<FiguresAttribute>().Select(mark => mark.Family).ToArray()))
            .Where(family => family.Names.Length > 0).OrderBy(family => family.Names[0], StringComparer.Ordinal)];
        string[] all = [.. families.SelectMany(family => family.Names).Order(StringComparer.Ordinal)];
        if (Array.Find(wanted, name => !all.Any(new Figures([name]).Wants)) is { } unknown)
        {
            Console.Error.WriteLine($"There is no figure '{unknown}'. Families: {string.Join(", ", all)}. \"tune campaign-41\" finds the strength of monsters.");
            Environment.ExitCode = 1;
            return;
        }
        Console.WriteLine("name\tvalue\tunit");
        foreach ((Type type, string[] names) in families)
        {
            if (names.Any(new Figures(wanted).Wants)) await Measure(type, wanted);
        }
    }

    /// <summary>One family that breaks must not cost the others their figures.</summary>
    private static async Task Measure(Type family, string[] wanted)
    {
        try
        {
            await ((IFigures)Activator.CreateInstance(family)!).Measure(new Figures(wanted));
        }
        catch (Exception e)
        {
            Console.Error.WriteLine($"{family.Name}: {e.Message}");
            Environment.ExitCode = 1;
        }
    }

    public string[] Wanted => wanted;

    /// <summary>Whether any figure with this beginning is asked for, so that nobody measures in vain.</summary>
    public bool Wants(string beginning) =>
        wanted.Length == 0 || wanted.Any(name => name.StartsWith(beginning, StringComparison.Ordinal) || beginning.StartsWith(name, StringComparison.Ordinal));

    public void Print(string name, double value, string unit)
    {
        if (wanted.Length > 0 && !wanted.Any(name.StartsWith)) return;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}\t{value:0.###}\t{unit}"));
    }
}

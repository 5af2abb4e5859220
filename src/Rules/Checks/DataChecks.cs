using System.Reflection;

namespace Dravo.Rules;

/// <summary>A rule across tables. Add the attribute, and every test run and every server applies it.</summary>
public interface IDataCheck
{
    void Run(GameData data, Report report);
}

/// <summary>A server that meets tables for the first time says what is wrong with them in place of opening.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DataCheckAttribute : Attribute
{
    /// <summary>A matter of taste, or of texts in all languages: only the tests apply it, and no server stays closed for it.</summary>
    public bool IsForTests { get; init; }
}

/// <summary>Collects what is wrong, each with its file and row.</summary>
public sealed class Report(GameData data)
{
    private readonly List<string> _errors = [];

    public IReadOnlyList<string> Errors => _errors;

    public void Error(string what) => _errors.Add(what);

    public void Error(string table, string row, string what) => _errors.Add($"{data.FileOf(table, row)}, row {row}: {what}");
}

public static class DataChecks
{
    /// <summary>Everything that is wrong.</summary>
    /// <param name="server">What its features ask of tables stands beside them.</param>
    public static IReadOnlyList<string> Run(GameData data, Assembly server) => Run(data, server, static _ => true);

    /// <summary>What players would lose something by, or couldn't go on with.</summary>
    public static IReadOnlyList<string> RunForServer(GameData data, Assembly server) => Run(data, server, static check => !check.IsForTests);

    private static List<string> Run(GameData data, Assembly server, Func<DataCheckAttribute, bool> isWanted)
    {
        List<Task<IReadOnlyList<string>>> checks = [.. typeof(DataChecks).Assembly.GetTypes().Concat(server.GetTypes())
            .Where(type => type.GetCustomAttribute<DataCheckAttribute>() is { } check && isWanted(check))
            .Select(type => Task.Run(() => Run(data, (IDataCheck)Activator.CreateInstance(type)!)))];
        return [.. checks.SelectMany(static check => check.GetAwaiter().GetResult())];
    }

    private static IReadOnlyList<string> Run(GameData data, IDataCheck check)
    {
        Report report = new Report(data);
        try
        {
            check.Run(data, report);
        }
        catch (GameDataException broken)
        {
            report.Error(broken.Message);
        }
        catch (Exception stumbled)
        {
            // Another one tells of the row that has a text where a list belongs.
            report.Error($"{check.GetType().Name}: {stumbled.Message}");
        }
        return report.Errors;
    }
}

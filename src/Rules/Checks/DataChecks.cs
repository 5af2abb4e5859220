using System.Reflection;

namespace Dravo.Rules;

/// <summary>A rule across tables. Add the attribute, and every test run and build applies it.</summary>
public interface IDataCheck
{
    void Run(GameData data, Report report);
}

[AttributeUsage(AttributeTargets.Class)]
public sealed class DataCheckAttribute : Attribute;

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
    /// <summary>Runs every check of the given assemblies, this one's always.</summary>
    public static IReadOnlyList<string> Run(GameData data, params Assembly[] more)
    {
        Report report = new Report(data);
        foreach (Type type in more.Append(typeof(DataChecks).Assembly).Distinct().SelectMany(a => a.GetTypes()))
        {
            if (type.GetCustomAttribute<DataCheckAttribute>() is not null) ((IDataCheck)Activator.CreateInstance(type)!).Run(data, report);
        }
        return report.Errors;
    }
}

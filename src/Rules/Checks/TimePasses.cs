namespace Dravo.Rules;

/// <summary>A client that had to count time in no steps at all, or in millions, would stand still for ever.</summary>
[DataCheck]
internal sealed class TimePasses : IDataCheck
{
    private const float LeastStep = 0.005f;

    public void Run(GameData data, Report report)
    {
        if (data.Tables.Misc.FixedInterval < LeastStep) report.Error("misc", "fixed_interval", $"must be {LeastStep} seconds at least");
    }
}

namespace Dravo.Rules;

/// <summary>Each quality level is one step of a hero, and its memory row describes that same step.</summary>
[DataCheck]
internal sealed class QualityStepsAgree : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        foreach (QualityLevelRow step in data.Tables.Rows<QualityLevelRow>())
        {
            if ($"{step.QualityLevel}" != step.Id) report.Error("level2quality", step.Id, "quality_level differs from the row's id");
            MemoryRow? memory = data.Tables.Row<MemoryRow>(step.Id);
            bool same = memory?.Quality == step.Quality && memory.SubQuality == step.SubQuality;
            if (!same) report.Error("memory", step.Id, "missing, or another step than in level2quality");
        }
    }
}

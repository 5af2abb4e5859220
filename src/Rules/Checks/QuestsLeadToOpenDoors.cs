namespace Dravo.Rules;

/// <summary>No quest sends a player to what opens only later. It would wait for him.</summary>
[DataCheck(IsForTests = true)]
internal sealed class QuestsLeadToOpenDoors : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        foreach (QuestRow quest in data.Tables.Rows<QuestRow>())
            if (data.Tables.Row<FeatureRow>(data.Tables.Row<QuestTypeRow>(quest.TaskType)?.ActionScript?.GetString("cmd") ?? "")?.LimitLevel is [var level, ..] && level > quest.OpenLevel)
                report.Error("task", quest.Id, $"is given from level {quest.OpenLevel}, and what it asks for opens at {level}");
    }
}

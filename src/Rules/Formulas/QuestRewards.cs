namespace Dravo.Rules;

/// <summary>What a quest gives to somebody: whoever needs more coins gets more.</summary>
public static class QuestRewards
{
    public static JsonTree For(GameTables tables, QuestRow quest, int level)
    {
        if (quest.Deeds == 0) return quest;
        JsonTree reward = quest.Tree.CopyTrees();
        reward.SetInt("money", quest.Money + quest.Deeds * (tables.Row<ActorGrowRow>(level)?.DeedCoins ?? 0));
        return reward;
    }
}

namespace Dravo.Client;

/// <summary>Where a march is, and what may be done with it.</summary>
public static class WorldHelper
{
    public static ATTACK_STATE StateOf(JsonTree relation) => (ATTACK_STATE)relation.GetInt("state");

    /// <summary>The heroes of a march by the number of their team.</summary>
    public static JsonTree TeamsOf(JsonTree relation)
    {
        JsonTree teams = new JsonTree();
        JsonTree heroes = relation.GetSubJsonTree("heroes") ?? JsonTree.Empty;
        foreach (string uid in heroes.Keys)
        {
            string team = heroes.GetInt($"{uid}.team").ToString(CultureInfo.InvariantCulture);
            if (!teams.ContainsKey(team)) teams[team] = new JsonTree();
            teams.GetSubJsonTree(team)![uid] = new JsonTree();
        }
        return teams;
    }

    public static bool IsMarching(JsonTree relation) => StateOf(relation) is ATTACK_STATE.START_OUT or ATTACK_STATE.MARCH_JOIN_RALY or ATTACK_STATE.RETURN_HOME;

    public static bool IsPartnerRelation(RELATION_TYPE relation_type) => relation_type == RELATION_TYPE.JOIN_JIJIE;

    public static bool CanWithdraw(JsonTree relation) => (RELATION_TYPE)relation.GetInt("type") switch
    {
        RELATION_TYPE.RALLY => StateOf(relation) is ATTACK_STATE.START_OUT or ATTACK_STATE.GATHER or ATTACK_STATE.ARRIVE or ATTACK_STATE.GUARD,
        RELATION_TYPE.JOIN_JIJIE => StateOf(relation) == ATTACK_STATE.MARCH_JOIN_RALY,
        _ => false,
    };

    public static bool ShouldDrawArmyLine(JsonTree relation) => IsPartnerRelation((RELATION_TYPE)relation.GetInt("type"))
        ? StateOf(relation) is ATTACK_STATE.MARCH_JOIN_RALY or ATTACK_STATE.RETURN_HOME
        : IsMarching(relation) || StateOf(relation) == ATTACK_STATE.ARRIVE;

    /// <summary>From 0 to 1 on the present way.</summary>
    public static float GetRelationProgress(JsonTree relation)
    {
        if (!IsMarching(relation)) return StateOf(relation) is ATTACK_STATE.ARRIVE or ATTACK_STATE.GUARD ? 1 : 0;
        float left = (float)Math.Max(0, (relation.GetTime("arrive_time") - GlobalManager.serverUTCTime).TotalMilliseconds);
        int total = relation.GetInt("total_sec") * 1000;
        return total < 1 ? 1 : Math.Clamp(1 - left / total, 0, 1);
    }

    public static XGridPos GetRelationCurTile(JsonTree relation)
    {
        float progress = GetRelationProgress(relation);
        return new XGridPos(Between("posx"), Between("posy"));

        int Between(string name)
        {
            int from = relation.GetInt($"a_{name}");
            return (int)MathF.Round(progress * (relation.GetInt(name) - from) + from);
        }
    }
}

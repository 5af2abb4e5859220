/*
 * Answers questions about a march from its record: its state, its teams, whether it can be joined
 * or withdrawn, and how far it has come. The rules rest on StateOf and the type of the relation.
 * GetRelationCurTile builds on GetRelationProgress, which compares the arrival time with the
 * server clock. Nothing is stored, so a moving march has to be asked about again for each new
 * position.
 */
namespace Dravo.Client;

/// <summary>Where a march is, and what may be done with it.</summary>
public static class WorldHelper
{
    public static ATTACK_STATE StateOf(MarchRecord relation) => (ATTACK_STATE)relation.State;

    /// <summary>The heroes of a march by the number of their team.</summary>
    public static JsonTree TeamsOf(MarchRecord relation)
    {
        JsonTree teams = new JsonTree();
        JsonTree heroes = relation.Heroes ?? JsonTree.Empty;
        foreach (string uid in heroes.Keys)
        {
            // Turns the list round: heroes a and c in team 0 and b in team 1 become "0" with a and
            // c, and "1" with b.
            string team = heroes.GetInt($"{uid}.team").ToString(CultureInfo.InvariantCulture);
            if (!teams.ContainsKey(team)) teams[team] = new JsonTree();
            teams.GetSubJsonTree(team)![uid] = new JsonTree();
        }
        return teams;
    }

    public static bool IsMarching(MarchRecord relation) => StateOf(relation) is ATTACK_STATE.START_OUT or ATTACK_STATE.MARCH_JOIN_RALY or ATTACK_STATE.RETURN_HOME;

    /// <summary>
    /// Only while the rally gathers, and neither for its owner nor for somebody who has joined
    /// already. Missing Relations count as nobody.
    /// </summary>
    public static bool CanJoin(MarchRecord rally, string uid) => StateOf(rally) == ATTACK_STATE.GATHER && rally.AUid != uid
        && !(rally.Relations ?? JsonTree.Empty).Values.OfType<JsonTree>().Any(joined => joined.As<MarchRecord>().AUid == uid);

    public static bool IsPartnerRelation(RELATION_TYPE relation_type) => relation_type == RELATION_TYPE.JOIN_JIJIE;

    public static bool CanWithdraw(MarchRecord relation) => (RELATION_TYPE)relation.Type switch
    {
        RELATION_TYPE.RALLY => StateOf(relation) is ATTACK_STATE.START_OUT or ATTACK_STATE.GATHER or ATTACK_STATE.ARRIVE or ATTACK_STATE.GUARD,
        RELATION_TYPE.JOIN_JIJIE => StateOf(relation) == ATTACK_STATE.MARCH_JOIN_RALY,
        _ => false,
    };

    /// <summary>
    /// A partner has a line only on the way to the rally and back home; START_OUT and ARRIVE draw
    /// one for the other types alone.
    /// </summary>
    public static bool ShouldDrawArmyLine(JsonTree relation) => IsPartnerRelation((RELATION_TYPE)relation.As<MarchRecord>().Type)
        ? StateOf(relation) is ATTACK_STATE.MARCH_JOIN_RALY or ATTACK_STATE.RETURN_HOME
        : IsMarching(relation) || StateOf(relation) == ATTACK_STATE.ARRIVE;

    /// <summary>From 0 to 1 on the present way.</summary>
    public static float GetRelationProgress(MarchRecord relation)
    {
        if (!IsMarching(relation)) return StateOf(relation) is ATTACK_STATE.ARRIVE or ATTACK_STATE.GUARD ? 1 : 0;
        float left = (float)Math.Max(0, (relation.ArriveTime - GlobalManager.serverUTCTime).TotalMilliseconds);
        int total = relation.TotalSec * 1000;
        // With 300 seconds in all and 75 left, 1 - 75000 / 300000 = 0.75. A total of zero counts
        // as arrived, which also avoids the division.
        return total < 1 ? 1 : Math.Clamp(1 - left / total, 0, 1);
    }

    public static XGridPos GetRelationCurTile(MarchRecord relation)
    {
        float progress = GetRelationProgress(relation);
        return new XGridPos(Between("posx"), Between("posy"));

        int Between(string name)
        {
            int from = relation.Tree.GetInt($"a_{name}");
            // Goes from a_posx to posx, and likewise for y, in either direction: at 0.75, 10 to 30
            // gives 25 and 30 to 10 gives 15.
            return (int)MathF.Round(progress * (relation.Tree.GetInt(name) - from) + from);
        }
    }
}

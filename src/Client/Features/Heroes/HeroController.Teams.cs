/*
 * Turns teams, which hold uids as keys, into ordered lists of hero records. Members looks the uids
 * up under the player's "hero" tree, TeamOf ties the records found to their table rows, and
 * InOrder sorts them by line. The row has to be tied on before sorting, because the line comes
 * from the formation row.
 */
namespace Dravo.Client;

/// <summary>Lists of heroes made of teams, front row first. A team's keys are uids; those the player has lost are left out.</summary>
public sealed partial class HeroController
{
    public JsonTree? ConvertToCompleteTeam(JsonTree? team) => BattleHelper.ConvertToCompleteTeam(team, m_psCtrl.__GetJsonTree());

    /// <summary>Copies that a battle can use.</summary>
    public static List<JsonTree> ConvertToHeroList(JsonTree player, JsonTree? team) => InOrder(Members(player, team).Select(BattleHelper.ExtractHeroBattleView));

    public static List<JsonTree> ConvertToHeroList(JsonTree? heroes)
    {
        List<JsonTree> list = [.. (heroes ?? JsonTree.Empty).Values.OfType<JsonTree>()];
        // Sorting reads the formation row, which a record may have only through its table row.
        list.ForEach(Bind);
        return InOrder(list);
    }

    /// <summary>
    /// An entry that is not a tree yields an empty list, so the teams keep their positions.
    /// </summary>
    public static List<List<JsonTree>> GetMultiTeamHeros(JsonTree player, JsonTree? teamlist) =>
        [.. (teamlist ?? JsonTree.Empty).Select(pair => TeamOf(player, pair.Value as JsonTree))];

    /// <summary>
    /// Without a first team there are no teams at all; a missing second or third one leaves an
    /// empty list in its place.
    /// </summary>
    public static List<List<JsonTree>> GetMultiTeamHerosByRankArena(JsonTree player, JsonTree? teamlist1, JsonTree? teamlist2, JsonTree? teamlist3) =>
        teamlist1 is null ? [] : [TeamOf(player, teamlist1), TeamOf(player, teamlist2), TeamOf(player, teamlist3)];

    public static List<JsonTree> GetTeamHerosByIDs(List<string> ids, int level) =>
        ids.ConvertAll(id =>
        {
            HeroRecord hero = JsonTree.Create("id", id, "level", level);
            // The record holds just id and level; everything else is read from the row. The result
            // follows the order of the ids.
            hero.Tree.prototype = ConfigManager.tables.Row<ObjectRow>(id);
            return hero.Tree;
        });

    private static IEnumerable<JsonTree> Members(JsonTree player, JsonTree? team)
    {
        JsonTree heroes = player.GetSubJsonTree("hero") ?? JsonTree.Empty;
        // A uid without a record gives null, which OfType drops.
        return (team?.GetKeysArray() ?? []).Select(uid => heroes.GetSubJsonTree(uid)).OfType<JsonTree>();
    }

    private static List<JsonTree> TeamOf(JsonTree player, JsonTree? team)
    {
        List<JsonTree> heroes = [.. Members(player, team)];
        foreach (HeroRecord hero in heroes) hero.Tree.prototype = ConfigManager.tables.Row<ObjectRow>(hero.Id);
        return InOrder(heroes);
    }

    /// <summary>
    /// OrderBy is stable, so heroes of the same line keep the order they came in.
    /// </summary>
    private static List<JsonTree> InOrder(IEnumerable<JsonTree> heroes) => [.. heroes.OrderBy(GetHeroLineUpType)];
}

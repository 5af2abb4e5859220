namespace Dravo.Server.Neighbours;

/// <summary>A guild of the village as it was founded. Members are houses; the first one leads it.</summary>
internal sealed record VillageGuild(string Nation, string Uid, string Name, string Logo, string Notice, bool TakesEverybody, IReadOnlyList<int> Members)
{
    // The guild book counts with a village of so many.
    private const double FullVillage = 300;

    /// <summary>As it is kept, for whoever reads it: always the same, since lists ask for all guilds again and again.</summary>
    public JsonTree Record => field ??= Make();

    /// <summary>
    /// All guilds of a village, each with its share of the houses. Newcomers are in none: guilds open later on the road.
    /// </summary>
    /// <param name="book">The village's guilds as the book has them.</param>
    public static List<VillageGuild> Of(string nation, int size, IEnumerable<JsonTree> book)
    {
        List<int> free = Enumerable.Range(0, size).Where(number => number % 5 is 0 or 1 or 4).ToList();
        Dice dice = new Dice(Lots.Mix(Lots.Mix(0, nation), "guilds"));
        List<VillageGuild> guilds = [];
        foreach (JsonTree row in book)
        {
            int count = Math.Min(free.Count, (int)Math.Round(row.GetInt("members") * size / FullVillage));
            if (count == 0) continue;
            List<int> members = [];
            for (int member = 0; member < count; member++)
            {
                int next = dice.Below(free.Count);
                members.Add(free[next]);
                free.RemoveAt(next);
            }
            guilds.Add(new VillageGuild(nation, $"g{nation}-{guilds.Count}", row.GetString("name"), row.GetString("logo"),
                row.GetString("notice"), row.GetBool("auto_join"), members));
        }
        return guilds;
    }

    private JsonTree Make()
    {
        JsonTree members = new JsonTree();
        foreach (int house in Members) members[Neighbour.UidOf(Nation, house)] = true;
        return Trees.Of(("nation", Nation), ("name", Name), ("logo", Logo), ("notice", Notice), ("auto_join", TakesEverybody),
            ("leader_uid", members.GetKeys().First()), ("members", members)).FreezeAll();
    }
}

/*
 * Turns the apples, materials, money and skill points in the player's record into stronger heroes
 * by sending requests to the server. SpendAll raises whoever the recorded mainline formation
 * names, so the line-up must be stored before the call. Feeding comes first because a hero's level
 * caps his skills in TrainSkills; memories and awakenings follow, and the skills get the money
 * that is left. The checks read the record anew each time, and the loops end only because the
 * requests have changed it.
 */
namespace Dravo.Tests.Campaign;

/// <summary>Spends all that a player has on the heroes of his campaign team, as somebody would who doesn't calculate.</summary>
internal sealed class HeroRaising(PlayingClient playing)
{
    private const string Apple = "5004";

    public static int Step(JsonTree hero) => QualitySteps.LevelOf(QualityStep.Of(hero), s_tables);

    private static readonly GameTables s_tables = new(ConfigManager.GetConfig);

    private JsonTree Record => playing.Record;

    public void SpendAll()
    {
        List<string> team = Record.GetSubJsonTree("mode_form.mainline.0.heroes")!.GetKeys();
        FeedTheYoungest(team);
        foreach (string uid in team)
        {
            while (CanRemember(uid, out string memory)) playing.Ask("memory/activate", JsonTree.Create("hero_uid", uid, "memory_id", memory));
            while (CanAwake(uid)) playing.Ask("awake/breach", JsonTree.Create("hero_id", Hero(uid).GetString("id")));
        }
        foreach (string uid in team) TrainSkills(uid);
    }

    private JsonTree Hero(string uid) => Record.GetSubJsonTree($"hero.{uid}")!;

    /// <summary>
    /// Adds up all entries with this id, since the items aren't looked up by it; one that isn't
    /// owned gives 0.
    /// </summary>
    private int Count(string item) => Record.GetSubJsonTree("items")!.Values.OfType<JsonTree>().Where(owned => owned.GetString("id") == item).Sum(static owned => owned.GetInt("count"));

    private void FeedTheYoungest(List<string> team)
    {
        while (Count(Apple) > 0)
        {
            string youngest = team.MinBy(uid => Hero(uid).GetInt("level"))!;
            // Once the lowest level has reached the player's own, nobody in the team is below it,
            // and the remaining apples are kept.
            if (Hero(youngest).GetInt("level") >= Record.GetInt("level")) return;
            playing.Ask("item/useExpItem", JsonTree.Create("item_id", Apple, "hero_use_info", JsonTree.Create(youngest, 1)));
        }
    }

    private bool CanRemember(string uid, out string memory)
    {
        // Step 3 leads to memory "4"; where the table has no such row, there is nothing further to
        // activate.
        memory = $"{Step(Hero(uid)) + 1}";
        if (ConfigManager.GetConfig("memory", memory) is not { } row) return false;
        string pieces = ConfigManager.GetConfig("object", Hero(uid).GetString("id"))!.GetString("fragment_id");
        return Record.GetInt("money") >= row.GetInt("need_money") && Has(row.GetStringList("need_item"))
            && (pieces.Length == 0 || Count(pieces) >= row.GetInt("need_frag_count"));
    }

    private bool CanAwake(string uid)
    {
        if (Record.GetInt("level") < ConfigManager.GetConfig("feature", "awak")!.GetIntList("limit_level")[0]) return false;
        JsonTree hero = Hero(uid);
        int breach = hero.GetInt("awake.breach", 0);
        // The star picks rows by the start of their key, the breach by their limits: with neither
        // recorded yet, it is the first row starting with "1" whose limits enclose 0.
        JsonTree? row = ConfigManager.GetConfig("awake")!.Where(row => row.Key.StartsWith($"{hero.GetInt("awake.star", 1)}", StringComparison.Ordinal))
            .Select(static row => (JsonTree)row.Value!).FirstOrDefault(row => row.GetInt("lower_limit") <= breach && breach <= row.GetInt("upper_limit"));
        return row is not null && Step(hero) >= row.GetInt("need_quality") && Has(row.GetStringList("need_item"));
    }

    private bool Has(List<string> needs)
    {
        // Ids and amounts take turns in one flat list: "5004", "3" asks for three of item 5004. An
        // empty list asks for nothing and passes.
        for (int i = 0; i < needs.Count; i += 2)
            if (Count(needs[i]) < int.Parse(needs[i + 1])) return false;
        return true;
    }

    private void TrainSkills(string uid)
    {
        // Walks a clone, because the upgrade requests inside the loop can change the recorded
        // skills.
        foreach ((string id, object? value) in Hero(uid).GetSubJsonTree("skill")!.Clone())
        {
            JsonTree skill = (JsonTree)value!;
            int level = skill.GetInt("level");
            (int times, int money, int points) = (0, 0, 0);
            for (; skill.GetBool("usable") && level + times < Hero(uid).GetInt("level"); times++)
            {
                JsonTree price = ConfigManager.GetConfig("skill_levelup", $"{level + times}")!;
                money += price.GetInt("need_money");
                points += price.GetInt("need_skill_points");
                // Leaves before times goes up, so a step that can't be paid isn't asked for: with
                // 100 coins and prices of 40, 50 and 60 the sums are 40, 90 and 150, and times
                // stays 2.
                if (money > Record.GetInt("money") || points > Record.GetInt("skill_points")) break;
            }
            if (times > 0) playing.Ask("skill/upgradeSkill", JsonTree.Create("hero_uid", uid, "skill_id", id, "times", times));
        }
    }
}

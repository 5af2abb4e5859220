/*
 * Builds one large JSON text for the measurements of reading and writing. Make draws 200 heroes
 * from a generator with a fixed seed, Hero and Equipment fill them, and Properties supplies their
 * blocks of numbers. The generator is passed through all of them, so an added, removed or moved
 * draw changes everything after it, and figures from before can no longer be compared.
 */
using Dravo.Rules;

namespace Dravo.Bench.Documents;

/// <summary>A server's reply of about a megabyte: the record of a player who owns 200 heroes with all they wear.</summary>
internal static class HeroReply
{
    /// <summary>
    /// Has to stand above Text: static fields are set in the order of the source, and Make already
    /// reads this one.
    /// </summary>
    private static readonly string[] s_properties =
    [
        "attack", "max_hp", "physical_defense", "magical_defense", "hit", "miss", "critical_attack", "re_crit", "attack_speed", "heal_output",
        "fire_attack", "water_attack", "wood_attack", "fire_defense", "water_defense", "wood_defense", "skill_damage_add", "skill_heal_add"
    ];

    /// <summary>
    /// Made once, when the class is first used, so the cost of making it is not repeated for later
    /// readers.
    /// </summary>
    public static string Text { get; } = Make().ToString();

    private static JsonTree Make()
    {
        XRandom random = new XRandom(11);
        JsonTree heroes = new JsonTree();
        for (int i = 0; i < 200; i++)
        {
            // The last four characters are the index in hexadecimal, 00c7 for 199, so no two uids
            // are alike whatever is drawn.
            string uid = $"h{random.GetRangedInt(10000, 99999)}{i:x4}";
            heroes[uid] = Hero(uid, random);
        }
        // The quotation marks in the name have to be escaped in the text, and its first letter
        // lies outside ASCII.
        return JsonTree.Create("errorCode", "ok", "__st", "2031-05-04T12:30:00.000Z", "__zone", 120, "body.actor_data.name", "Ünal \"the Host\"", "body.actor_data.hero", heroes);
    }

    private static JsonTree Hero(string uid, XRandom random)
    {
        // The ids come from a range much smaller than 200, so several heroes share one; that is
        // why they are keyed by uid.
        JsonTree hero = JsonTree.Create("uid", uid, "id", $"{random.GetRangedInt(100, 160)}", "level", random.GetRangedInt(1, 100), "exp", random.GetRangedInt(0, 15000),
            "quality", random.GetRangedInt(1, 7), "sub_quality", random.GetRangedInt(0, 4), "awake.star", 3, "awake.breach", 2, "t_cp", random.GetRangedInt(300, 27000),
            "is_locked", false, "lent_to", null, "last_fight", "2031-05-04T12:30:00.000Z");
        hero["cp"] = Properties(s_properties.Length, random);
        hero["n_cp"] = Properties(s_properties.Length, random);
        // Hero 123 gets the skills 1231 to 1235, of which the first three are usable.
        for (int i = 1; i <= 5; i++) hero.SetSubJsonTree($"skill.{hero.GetString("id")}{i}", JsonTree.Create("skill_id", $"{hero.GetString("id")}{i}", "usable", i < 4, "level", random.GetRangedInt(1, 100)));
        // Twelve pieces with 8 numbers and two blocks of 18 make 132 properties a hero.
        for (int slot = 1; slot <= 12; slot++) hero.SetSubJsonTree($"equip.{slot}", Equipment(random));
        hero.SetIntList("gems", [.. Enumerable.Range(0, 8).Select(_ => random.GetRangedInt(0, 7))]);
        hero.SetStringList("titles", ["s_title_first", "s_title_brave"]);
        return hero;
    }

    private static JsonTree Equipment(XRandom random)
    {
        JsonTree piece = JsonTree.Create("uid", $"e{random.GetRangedInt(100000, 999999)}", "id", "kitchen_warrior", "count", 1, "enchant_level", random.GetRangedInt(0, 30),
            "enchant_energy", random.GetRangedInt(0, 9000), "bound", true);
        piece["n_cp"] = Properties(8, random);
        return piece;
    }

    private static JsonTree Properties(int count, XRandom random)
    {
        JsonTree properties = new JsonTree();
        // Takes the first names of the list, so count may not exceed its length. Every property
        // costs two draws, the value and then its number of decimals.
        foreach (string name in s_properties.AsSpan(0, count)) properties[name] = Math.Round((double)random.Range(0, 5000), random.GetRangedInt(0, 2));
        return properties;
    }
}

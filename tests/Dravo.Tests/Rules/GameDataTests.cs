/*
 * Loads game tables and runs the data checks over them, once for the real content and otherwise
 * for tiny folders that each test writes for itself. Write puts the files in place, GameData.Load
 * reads them and refuses broken ones with an exception, and Check returns the faults of what could
 * be read as texts. A tiny folder lacks most of the tables and so has many other faults; the tests
 * therefore look for the one they mean instead of expecting a clean list.
 */
namespace Dravo.Tests.Rules;

public sealed class GameDataTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-data").FullName;

    private static string Content
    {
        // Climbs from the folder of the test program until it finds the one with the solution
        // file; the content lies beside that.
        get
        {
            string folder = AppContext.BaseDirectory;
            while (!File.Exists(Path.Combine(folder, "Dravo.slnx"))) folder = Path.GetDirectoryName(folder)!;
            return Path.Combine(folder, "content");
        }
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void OurContentIsSound()
    {
        IReadOnlyList<string> errors = Check(Content);
        // Joins the faults into the message, so that a failed run shows them all at once.
        Assert.True(errors.Count == 0, string.Join('\n', errors));
    }

    [Fact]
    public void ATableIsReadFromAllItsFiles()
    {
        // Both files have a "_comment", which is neither a row nor a clash between them.
        Write("item/a.json", """{"_comment":"first","1":{"quality":1}}""");
        Write("item/b.json", """{"_comment":"second","2":{"quality":2}}""");
        GameTables tables = GameData.Load(_folder).Tables;
        Assert.Equal(["1", "2"], tables.Table<ItemRow>().Keys);
        Assert.Equal(2, tables.Row<ItemRow>(2)!.Quality);
        // Loaded rows are frozen, because everybody shares them: a write throws.
        Assert.Throws<InvalidOperationException>(() => tables.Row<ItemRow>("1")!.Tree.SetInt("n", 3));
    }

    /// <summary>
    /// An id may stand only once in a table, within a file and across its files. Where the JSON
    /// itself is at fault, only file and line are compared, as the rest of the message is left
    /// open.
    /// </summary>
    [Theory]
    [InlineData("""{"1":{},"1":{}}""", "{}", "tables/item/a.json line 1: 1 is there twice")]
    [InlineData("""{"1":{}}""", """{"1":{}}""", "tables/item/b.json: row 1 stands in tables/item/a.json too")]
    [InlineData("{}", "{\n\"1\":,}", "tables/item/b.json line 2: ")]
    [InlineData("{}", "[]", "tables/item/b.json line 1: ")]
    public void ABrokenFileIsNamed(string a, string b, string message)
    {
        Write("item/a.json", a);
        Write("item/b.json", b);
        Assert.StartsWith(message, Assert.Throws<GameDataException>(() => GameData.Load(_folder)).Message);
    }

    /// <summary>
    /// Each case breaks one rule. Bands must join: after 45 to 55 comes 57, so level 56 has none.
    /// An activity must be possible: 2 days of 10 fights give 20, not 99. Foes are compared with
    /// the level before of the same type, so row 3 is held against 1 and not against 2.
    /// </summary>
    [Theory]
    [InlineData("levels", """{"1101":{"max_battle_time":90,"spawn_id":"77"}}""", "row 1101: spawn_id names 77, which table spawn lacks")]
    [InlineData("shop", """{"1":{"ig_group":["none","8","90"]}}""", "row 1: ig_group names none, which table item_group lacks")]
    [InlineData("shop", """{"1":{"open_levle":8}}""", "row 1: has a column open_levle, which ShopRow lacks")]
    [InlineData("shop", """{"1":{"open_level":"soon"}}""", "row 1: open_level is \"soon\", no number")]
    [InlineData("hero_grow", """{"1":{"need_exp":5},"3":{"need_exp":6}}""", "row 3: follows row 1")]
    [InlineData("skin", """{"a":{"skin_id":1,"stage":1},"b":{"skin_id":1,"stage":3}}""", "row b: outfit 1 has no stage 2")]
    [InlineData("xilian_limit", """{"1":{"level_range":[45,55]},"2":{"level_range":[57,65]}}""", "row 2: heroes of level 56 have no band")]
    [InlineData("actor_grow", """{"1":{"need_exp":5},"2":{"need_exp":4}}""", "row 2: need_exp is 4, below 5")]
    [InlineData("levels", """{"1":{"type":1,"spawn_id":"a"},"2":{"type":2},"3":{"type":1,"spawn_id":"b"}}""", "row 3: has the same kinds of foes as 1")]
    [InlineData("item", """{"ticket_luck":{}}""", "row ticket_luck: is asked for, and nobody ever gets one")]
    [InlineData("formula", """{"atk_c_factor":0}""", "row atk_c_factor: atk_c_factor must be there and not 0")]
    [InlineData("awake", """{"1":{"need_item":["5040"]}}""", "row 1: need_item is no list of id, count")]
    [InlineData("item", """{"1":{"name":"s_none"}}""", "row 1: no English text for s_none")]
    [InlineData("level2quality", """{"1":{"quality":1,"quality_level":1}}""", "row 1: missing, or another step than in level2quality")]
    [InlineData("skill", """{"1":{"attack_type":"fly","execute_fx":{"1":{"id":"none"}}}}""", "row 1: execute_fx names none, which table fx lacks")]
    [InlineData("object", """{"1":{"type":"monster","skill":{}}}""", "row 1: no basic attack")]
    [InlineData("daily_active_reward", """{"1":{},"2":{}}""", "row 3: missing, and the game asks for it")]
    [InlineData("scene_camera", """{"side":{"yaw":30.0}}""", "row side: distance must be there and not 0")]
    [InlineData("activity", """{"1":{"deed":"twm.fight","days":2,"reward":["99","1"]}}""", "row 1: asks for 99 of \"twm.fight\" in 2 days, and a day has 10")]
    [InlineData("alchemy", """{"1":{"need_item_id":"5004"}}""", "row 1: needs 5004, and no shop sells that or anything else to brew: one day there is nothing left")]
    [InlineData("title", "{}", "tables/title: empty, and the game can't do without it")]
    public void ChecksNameFileAndRow(string table, string text, string error)
    {
        Write($"{table}/some.json", text);
        // Load does without a text folder, as the tests above show, but the checks are given one,
        // if only an empty one.
        Directory.CreateDirectory(Path.Combine(_folder, "text"));
        // The end of the message is compared, and of its beginning only the folder, so the name of
        // the file may stand between.
        Assert.Contains(Check(_folder), e => e.StartsWith("tables/") && e.EndsWith(error));
    }

    /// <summary>
    /// A placeholder names an effect and a column of it. The burn_time has a value in the table,
    /// but this kind of effect isn't one that burns, so the text may not tell it; dmg_other names
    /// no effect of the skill.
    /// </summary>
    [Theory]
    [InlineData("Stuns for {dmg_e#keep_time} s.", true)]
    [InlineData("Burns for {dmg_e#burn_time} s.", false)]
    [InlineData("Stuns {dmg_other} foes.", false)]
    public void ASkillsTextTellsOnlyWhatIsTrue(string text, bool isSound)
    {
        Write("effect/some.json", """{"e":{"effect_type":"Dizzy","keep_time":2.0,"burn_time":1.5}}""");
        Write("skill/some.json", """{"1":{"attack_type":"fly","desc":"s_stun"}}""");
        Write("../text/some.en.json", $$"""{"s_stun":"{{text}}"}""");
        Assert.Equal(isSound, !Check(_folder).Any(static error => error.Contains("can't tell")));
    }

    /// <summary>
    /// The text must name what the skill does and may not promise more, neither another target nor
    /// another effect. The foe, row 2, has the same skill and is told of under the key of his name
    /// with "_way" added; without such a text nothing is held against him.
    /// </summary>
    [Theory]
    [InlineData("Freezes the weakest foe.", "Freezes whoever is near.", "")]
    [InlineData("Hits the weakest foe.", "", "row 1: its text doesn't tell of Frozen")]
    [InlineData("Freezes the strongest foe.", "", "row 1: its text promises strongest")]
    [InlineData("Freezes one foe.", "Heals other mushrooms.", "row 2: its text promises Heal")]
    public void TextsOfSkillsAndFoesTellWhatHappens(string skill, string foe, string error)
    {
        Write("effect/some.json", """{"e":{"effect_type":"Frozen"}}""");
        Write("skill/some.json", """{"1":{"desc":"s_skill","target_filter_type":11,"target_effect":{"1":{"id":"e"}}}}""");
        Write("object/some.json", """{"2":{"name2":"s_foe","skill":{"1":{}}}}""");
        Write("../text/some.en.json", $$"""{"s_skill":"{{skill}}","s_foe_way":"{{foe}}"}""");
        // Faults of other kinds come from the tiny tables and are left out; of this kind there
        // must be exactly one, or none.
        string[] errors = [.. Check(_folder).Where(static one => one.Contains("its text"))];
        if (error.Length == 0) Assert.Empty(errors);
        else Assert.Contains(error, Assert.Single(errors));
    }

    /// <summary>
    /// Numbers in a text are held against the columns: "1,200" is read with its comma as 1200, and
    /// a time of 300 seconds is 5 minutes, so 6 would be too many.
    /// </summary>
    [Theory]
    [InlineData("Gives 1,200 wood.", true)]
    [InlineData("Gives 1,500 wood.", false)]
    [InlineData("Helps for 5 minutes.", true)]
    [InlineData("Helps for 6 minutes.", false)]
    public void AThingsTextPromisesOnlyWhatItGives(string text, bool isSound)
    {
        Write("item/some.json", """{"1":{"desc":"s_thing","sale_get_wood":1200,"time":300}}""");
        Write("../text/some.en.json", $$"""{"s_thing":"{{text}}"}""");
        Assert.Equal(isSound, !Check(_folder).Any(static error => error.Contains("doesn't give")));
    }

    [Fact]
    public void A_foe_who_is_after_somebody_stands_only_where_that_is_told()
    {
        Write("effect/a.json", """{"angry":{"condition_hero_id":["118"]}}""");
        Write("skill/a.json", """{"3":{"target_effect":{"1":{"id":"angry"}}}}""");
        Write("object/a.json", """{"311":{"skill":{"3":{}}}}""");
        // The same foe stands in two spawns, and his skill has an effect bound to a certain hero.
        // Only the spawn "level" is used by a row of levels, so only "floor" is a fault.
        Write("spawn/a.json", """{"level":{"heros":["311"]},"floor":{"heros":["311"]}}""");
        Write("levels/a.json", """{"1":{"spawn_id":"level"}}""");
        Directory.CreateDirectory(Path.Combine(_folder, "text"));
        // Cuts the row's name out of the message, from behind "row " up to the colon.
        Assert.Equal("floor", Assert.Single(Check(_folder), static fault => fault.Contains("who is after a certain hero")).Split("row ")[1].Split(':')[0]);
    }

    private static IReadOnlyList<string> Check(string folder) => DataChecks.Run(GameData.Load(folder), typeof(Dravo.Server.GameServer).Assembly);

    /// <summary>
    /// Paths start in the tables folder, so "../text/some.en.json" lands in the text folder beside
    /// it. Missing folders are made on the way.
    /// </summary>
    private void Write(string file, string text)
    {
        string path = Path.Combine(_folder, "tables", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}

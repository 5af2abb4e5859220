/*
 * Each Init method makes a new tree for a side and puts the team under "team", with the heroes
 * keyed by uid. Monsters come from a spawn configuration, other players from the server's
 * formation and the player's own side from his properties. Bare hero records pass through
 * ConvertToCompleteTeam, which gives them the prototype from the object table that they may lack.
 * At the other end GetXObjectState sums up a fighter after a battle.
 */
namespace Dravo.Client;

/// <summary>Builds what a mode hands to a battle: each side's record with its team. Nothing given is changed.</summary>
public static partial class BattleHelper
{
    /// <summary>A side of monsters; the strongest lends it its name and picture.</summary>
    public static JsonTree InitLevelPkData(string spawn_id, int monsterLevel)
    {
        WaveConfig wave = SpawnMgr.instance.getSpawnConfig(spawn_id);
        JsonTree side = new JsonTree();
        side.SetString("uid", LocalUIDGenerator.NextUID());
        side.SetInt("level", monsterLevel);
        JsonTree team = new JsonTree();
        foreach (string id in wave.hero_ids)
        {
            // A wave may name the same id twice; keyed by id, the second monster would replace the
            // first.
            string uid = LocalUIDGenerator.NextUID();
            HeroRecord monster = JsonTree.Create("id", id, "uid", uid, "level", monsterLevel, "monster_factor", wave.monster_factor);
            // Comes before Strongest, which compares the TCp of these records.
            ObjectBuilder.instance.CalMonsterProp(monster);
            team[uid] = monster;
        }
        // Nobody is found in an empty wave or when no TCp is above 0; the side then gets neither
        // name nor picture.
        if (Strongest(team)?.As<HeroRecord>() is { } strongest)
        {
            side.SetString("name", strongest.Name2); // whoever looks at the replay may speak another language
            side.SetString("icon", strongest.Icon);
        }
        side.SetSubJsonTree("team", team);
        return side;
    }

    /// <summary>Another player, as the server sends one.</summary>
    public static JsonTree InitPkDataByServerFormation(JsonTree player, int index)
    {
        JsonTree side = new JsonTree();
        // Without that formation the side comes back empty, not null, so a caller has to look for
        // its "team".
        if (player.GetSubJsonTree($"formation.{index}") is not { } formation) return side;
        JsonTree? team = ConvertToCompleteTeam(formation.GetSubJsonTree("heroes"), null);
        side.SetSubJsonTree("team", team);
        // The formation's own "actor_info" goes before the player's data, and all that follows is
        // read from the one chosen.
        JsonTree from = formation.GetSubJsonTree("actor_info") ?? player;
        if (team is not null) NameHost(team, from.GetString("name"));
        foreach (string key in (string[])["uid", "name", "title", "title_name", "head_id"]) side.SetString(key, from.GetString(key));
        // A title name that was sent along is kept; only an empty one is looked up by the title's
        // id.
        if (side.GetString("title_name").Length == 0) SetTitle(side, from.GetString("title"));
        string head = from.GetString("head_id");
        // A head id settles the picture even when the table does not know it, which gives "". The
        // strongest hero is asked only when there is no head id.
        if (head.Length > 0) side.SetString("icon", ConfigManager.tables.Row<ActorIconRow>(head)?.Res ?? "");
        else if (Strongest(team)?.As<HeroRecord>() is { } strongest) side.SetString("icon", strongest.Icon);
        side.SetInt("level", from.GetInt("level"));
        // Copied only when present, so that its absence can still be seen on the side.
        if (from.HaveProperty("nobility")) side.SetString("nobility", from.GetString("nobility"));
        // Only who defends his castle brings his wall along.
        if (player.GetSubJsonTree("castle_wall") is { } wall) side["castle_wall"] = wall;
        return side;
    }

    /// <summary>A player's own figure bears his name.</summary>
    private static void NameHost(JsonTree team, string name)
    {
        // The keys are taken beforehand because the loop replaces entries of the team.
        foreach (string uid in team.GetKeysArray())
        {
            if (team.GetSubJsonTree(uid)!.As<HeroRecord>().Type != "master") continue;
            JsonTree host = ExtractHeroBattleView(team.GetSubJsonTree(uid)!);
            host.SetString("name2", name);
            team[uid] = host;
        }
    }

    public static JsonTree InitPkDataByHeroes(SceneObject player, JsonTree heroes) =>
        InitPkDataByHeroes(player.GetPropController()!.__GetJsonTree(), heroes);

    public static JsonTree InitPkDataByHeroes(JsonTree ps, JsonTree heroes)
    {
        JsonTree side = new JsonTree();
        foreach (string key in (string[])["uid", "name", "head_id"]) side.SetString(key, ps.GetString(key));
        side.SetInt("level", ps.GetInt("level", 1));
        // A default that the next line overwrites: with 3 in the arena and a "nobility" of 5, the
        // side has 5.
        side.SetInt("nobility", ps.GetInt("arena.nobility", 1));
        if (ps.HaveProperty("nobility")) side.SetString("nobility", ps.GetString("nobility"));
        SetTitle(side, ps.GetString("title.activated"));
        side.SetSubJsonTree("team", heroes);
        return side;
    }

    /// <summary>Makes bare records ready for battle; with the player's data, from the full heroes there.</summary>
    public static JsonTree? ConvertToCompleteTeam(JsonTree? team, JsonTree? player_data)
    {
        // Null stays null and is not an empty team; callers pass on what may be missing.
        if (team is null) return null;
        JsonTree? full = player_data?.GetSubJsonTree("hero");
        JsonTree complete = new JsonTree();
        foreach ((string uid, object? value) in team)
        {
            // Stops the whole team instead of letting it fight one hero short.
            if (value is not JsonTree record) throw new InvalidDataException($"the hero {uid} of a team is no record");
            // A hero that the player no longer has fights as the team remembers it.
            if (full?.GetSubJsonTree(uid)?.As<HeroRecord>() is { } hero) record = ExtractHeroBattleView(hero);
            SetPrototype(record);
            complete[uid] = record;
        }
        return complete;
    }

    /// <summary>
    /// The part of a hero that a battle needs, as BattleHero picks it, with its prototype set.
    /// </summary>
    public static JsonTree ExtractHeroBattleView(JsonTree hero)
    {
        JsonTree view = BattleHero.Of(hero);
        SetPrototype(view);
        return view;
    }

    /// <summary>
    /// Keys the list by uid. A hero without one gets a new one, since all such heroes would
    /// otherwise share the key "" and only the last would remain. The same happens when a uid is
    /// listed twice: the later hero stays.
    /// </summary>
    public static JsonTree HeroListToCompleteJsonTree(List<JsonTree> l, JsonTree player_data)
    {
        JsonTree team = new JsonTree();
        foreach (HeroRecord hero in l)
        {
            string uid = hero.Uid;
            team[uid.Length > 0 ? uid : LocalUIDGenerator.NextUID()] = hero;
        }
        return ConvertToCompleteTeam(team, player_data)!;
    }

    public static JsonTree? ConvertToCompleteFormation(JsonTree? formation)
    {
        if (formation is null) return null;
        JsonTree complete = new JsonTree();
        foreach ((string key, object? value) in formation)
        {
            if (value is not JsonTree entry) throw new InvalidDataException($"the formation {key} is no record");
            JsonTree made = new JsonTree();
            // Only the heroes are taken over. An entry without them keeps its key with an empty
            // tree, so the numbering of the formations holds.
            if (entry.GetSubJsonTree("heroes") is { } heroes) made.SetSubJsonTree("heroes", ConvertToCompleteTeam(heroes, null));
            complete[key] = made;
        }
        return complete;
    }

    /// <summary>How a fighter comes out of a battle, to be carried into the next one of a series.</summary>
    public static JsonTree GetXObjectState(HeroRecord hero)
    {
        int max_hp = hero.MaxHp;
        int max_rage = hero.MaxRage;
        // Health above the maximum is cut before the share is taken, so hp_percent does not exceed
        // 1.
        int hp = Math.Min(hero.Hp, max_hp);
        int rage = hero.Rage;
        // "S" follows from the capped health: with a maximum of 1000, 1200 gives "I", 400 gives
        // "H" with a share of 0.4, and 0 gives "D". The extra test of max_hp keeps a fighter whose
        // maximum is 0 from counting as unhurt; he gets "D".
        return JsonTree.Create(
            "hp_percent", Share(hp, max_hp),
            "hp", hp,
            "max_hp", max_hp,
            "rage", rage,
            "max_rage", max_rage,
            "rage_percent", Share(rage, max_rage),
            "S", hp >= max_hp && max_hp > 0 ? "I" : hp <= 0 ? "D" : "H");
    }

    /// <summary>A share of nothing is 0, so that no record carries a value without end.</summary>
    internal static float Share(int part, int whole) => whole > 0 ? (float)part / whole : 0;

    /// <summary>
    /// An unknown title gives an empty name.
    /// </summary>
    internal static void SetTitle(JsonTree side, string title) =>
        side.SetString("title_name", ConfigManager.tables.Row<TitleRow>(title)?.Name ?? "");

    /// <summary>
    /// A prototype that is already there stays, so calling this twice does no harm.
    /// </summary>
    private static void SetPrototype(HeroRecord hero) => hero.Tree.prototype ??= ConfigManager.tables.Row<ObjectRow>(hero.Id);

    private static JsonTree? Strongest(JsonTree? team)
    {
        JsonTree? best = null;
        int power = 0;
        foreach ((string _, object? value) in team ?? JsonTree.Empty)
        {
            // Only a strictly greater TCp wins: of 50, 80 and 80 the second is taken. As the count
            // starts at 0, a hero with a TCp of 0 is not chosen, and entries that are no records
            // are skipped.
            if ((value as JsonTree)?.As<HeroRecord>() is not { } hero || hero.TCp <= power) continue;
            (best, power) = (hero, hero.TCp);
        }
        return best;
    }
}

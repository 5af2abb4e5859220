/*
 * Brings the player from wherever he is into a running battle of the wanted mode. Begin calls
 * Start, which picks heroes, opponents and places by chance and sets the mode's controller going.
 * Start can return without a battle, as when a march is refused or the cup isn't being fought that
 * day, and it doesn't report this. Begin therefore judges by the battle state alone, and moves the
 * server's clock on before it tries again. Fight calls Begin first and then plays the battle that
 * it left running.
 */
namespace Dravo.Client;

/// <summary>How each mode begins. Where tries are used up, a day passes.</summary>
public sealed partial class RestlessFighter
{
    private const int LargestTeam = 6;

    private static readonly TimeSpan s_day = TimeSpan.FromDays(1);

    public static IReadOnlyList<string> Modes { get; } =
        ["campaign", "tower", "march", "ladder", "noble arena", "cup", "league", "field", "guild boss", "world boss", "watch"];

    private static SceneObject Actor => GlobalManager.main_actor!;

    /// <summary>Ends when the first battle has begun.</summary>
    public void Begin(string mode)
    {
        for (int tries = 0; tries < 9; tries++)
        {
            Start(mode);
            long start = System.Diagnostics.Stopwatch.GetTimestamp();
            // Every try gets at least 200 frames, which are ten seconds of game time at 20 frames
            // a second. After that only a BattleState that hasn't started yet gets more, until
            // s_patience has passed in real time.
            for (int frames = 0; frames < 200 || GlobalManager.instance.currentState is BattleState && System.Diagnostics.Stopwatch.GetElapsedTime(start) < s_patience; frames++)
            {
                if (GlobalManager.instance.currentBattleState is { battleState: BATTLE_STATE.START }) return;
                Step(1f / s_rates[0]);
            }
            UIMgr.instance.ResetAllUI();
            // The server's clock has to move, or the next try would meet the same used-up tries
            // and the same day of the cup.
            Orders.Wait(s_day);
        }
        throw new TimeoutException($"no battle of {mode} has begun");
    }

    private void Start(string mode)
    {
        switch (mode)
        {
            case "campaign": EnterLevel(); break;
            // Below counts from 0, so a babel.level of 10 gives 1 to 10.
            case "tower": Actor.GetBabelController()!.StartBattle(1 + Below(Orders.Record.GetInt("babel.level"))); break;
            case "march": March(); break;
            case "watch": Actor.GetEndlessController()!.EnterLevel(1); break;
            case "ladder":
                // Must come before the next line: the opponents are read from the record, which
                // has changed once Ask returns.
                Orders.Ask("twm/assessTw");
                Actor.GetTwmController()!.StartCombat(AnyOf(Orders.Record.GetSubJsonTreeList("twm.match.opponents")).GetString("uid"));
                break;
            case "noble arena":
                Actor.GetComponent<NobilityArenaController>()!.StartCombat(AnyOf(Orders.Answer("arena/openArenaView")!.GetSubJsonTreeList("match")));
                break;
            case "cup": FightForTheCup(); break;
            case "league":
                string room = Orders.Answer("guild_match/getRoomDetailByGid", "gid", Orders.Record.GetString("guild.gid"))!.GetString("room.uid");
                Actor.GetGuildMatchController()!.startBattle(room, null);
                break;
            case "field": Roam(); break;
            case "guild boss":
                Actor.GetMonsterController()!.StartUnionBossBattle(Unhurt("union_boss"), Orders.Answer("monster/getUnionBossList")!.GetSubJsonTreeList("boss_list")[^1]);
                break;
            case "world boss":
                // Without a guest nothing starts, and Begin goes on to its next try.
                if (Guest() is { } guest) Actor.GetMonsterController()!.StartWorldBossBattle(Unhurt("world_boss"), guest);
                break;
            default: throw new ArgumentException($"there is no mode {mode}");
        }
    }

    private void EnterLevel()
    {
        LevelsRow row = AnyOf([.. ConfigManager.tables.Rows<LevelsRow>()]);
        JsonTree team = new JsonTree();
        foreach (HeroRecord hero in Shuffled(Actor.GetHeroController()!).Take(1 + Below(LargestTeam))) team[hero.Uid] = new JsonTree();
        // The team, one to six heroes, has to be stored on the server first, because
        // EnterMainlineLevel is told only the level.
        Orders.Ask("formation/update_mode_formation", "mode", "mainline", "formation", JsonTree.Create("0", JsonTree.Create("heroes", team)));
        Actor.GetMainlineController()!.EnterMainlineLevel(JsonTree.Create(
            "area_id", row.AreaId, "dungeon_id", row.DungeonId, "level_id", row.Id));
    }

    private void March()
    {
        BloodBattleController march = Actor.GetBloodBattleController()!;
        JsonTree team = new JsonTree();
        foreach (HeroRecord hero in Shuffled(Actor.GetHeroController()!).Where(hero => march.herosState.GetString($"{hero.As<HeroRecord>().Uid}.S") != "D").Take(LargestTeam)) team[hero.Uid] = new JsonTree();
        // A reset uses up this try without a battle; the next one finds the march fresh. Below(2)
        // is 0 or 1, so the mode is 1 or 2.
        if (team.Count == 0 || march.IsAllLevelPass) Orders.Ask("blood_battle/reset", "mode", 1 + Below(2));
        else march.CheckInitCurrentLevel(_ => march.StartBattle(team));
    }

    private static void FightForTheCup()
    {
        // Signing up and fighting fall on different days, so this relies on Begin to move the
        // clock. Begun on day 1, the first two tries sign up and the third fights; on days after
        // the third nothing happens.
        int day = CupWeek.DayOf(GlobalManager.serverLocalTime);
        if (day <= 2) Orders.Ask("rank_arena/signUp2");
        if (day == 3) Actor.GetWorldRankMatchController()!.StartScoreBattle();
    }

    private void Roam()
    {
        JsonTree place = AnyOf(Orders.Answer("castle/searchCastle", "types", new List<string> { Below(2) == 0 ? "wood" : "cave" }, "level", Orders.Record.GetInt("level"))!.GetSubJsonTreeList("info"));
        JsonTree teams = new JsonTree();
        // Cuts the shuffled heroes into teams of six and keeps two, under the keys "0" and "1".
        // Eight heroes make a team of six and one of two.
        foreach ((int number, JsonTree[] heroes) in Shuffled(Actor.GetHeroController()!).Chunk(LargestTeam).Take(2).Index())
        {
            JsonTree team = new JsonTree();
            foreach (HeroRecord hero in heroes) team[hero.Uid] = new JsonTree();
            teams[$"{number}"] = team;
        }
        if (Orders.Answer("/castle/startOutCastle", "castle_uid", place.GetString("uid"), "teams", teams) is not { } march) return;
        // One second more than the march takes, so that it has arrived by the server's clock
        // before the attack: 90 seconds on the road move the clock by 91.
        Orders.Wait(TimeSpan.FromSeconds(march.GetInt("relation.total_sec") + 1));
        Actor.GetCastleController()!.AttackStart(march.GetSubJsonTree("relation")!);
    }

    private JsonTree Unhurt(string mode)
    {
        JsonTree wounds = Actor.GetModeFormationController()!.GetModeFormationHeroState(mode), team = new JsonTree();
        // Only state "D" keeps a hero out; others may go in with wounds from earlier fights. The
        // result is empty when nobody is left.
        foreach (HeroRecord hero in Shuffled(Actor.GetHeroController()!).Where(hero => wounds.GetString($"{hero.As<HeroRecord>().Uid}.S") != "D").Take(LargestTeam)) team[hero.Uid] = hero;
        return team;
    }

    /// <summary>Whom the nation has there for players of this level; he comes every few hours.</summary>
    private static JsonTree? Guest()
    {
        int level = Orders.Record.GetInt("level");
        // Nine looks with 40 minutes after each cover six hours of the server's time. The level
        // limits include both ends.
        for (int looks = 0; looks < 9; looks++)
        {
            if (Orders.Answer("monster/getWorldBossList")!.GetSubJsonTreeList("boss_list").Find(one => one.GetInt("min_level") <= level && level <= one.GetInt("max_level")
                && one.GetString("event_state") == "on" && one.GetString("state.S") != "D") is { } guest) return guest;
            Orders.Wait(TimeSpan.FromMinutes(40));
        }
        return null;
    }

    /// <summary>
    /// The list must not be empty: Below(0) is -1, and the index would throw.
    /// </summary>
    private T AnyOf<T>(IReadOnlyList<T> all) => all[Below(all.Count)];

    /// <summary>
    /// Each hero draws one number before the sorting, so the comparisons stay consistent, and the
    /// same chance gives the same order.
    /// </summary>
    private List<JsonTree> Shuffled(IEnumerable<JsonTree> heroes) => [.. heroes.Select(hero => (hero, chance.value)).OrderBy(static one => one.value).Select(static one => one.hero)];
}

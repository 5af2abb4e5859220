/*
 * Fetches the lists of world and guild bosses, proposes a team and carries a fight from its start
 * to its result. Start asks the server for leave, builds both sides from the reply and hands the
 * battle two handlers: OnBattleOver for a finished fight and ReportLeft for one the player walks
 * out of. Both send an Outcome to the address EndOf picks. The fields m_a, m_b and m_boss belong
 * to the fight last started and are read again when it ends, so they must stay untouched while it
 * runs.
 */
namespace Dravo.Client;

/// <summary>Fights against bosses whom many fight: those of the whole nation and those of a guild.</summary>
[ActorComponent(66)]
public sealed class MonsterController : Component
{
    /// <summary>Damage from which a fight against a world boss is worth a replay.</summary>
    private const int Remarkable = 500_000;

    private const int FirstBossLevel = 21;

    private JsonTree m_a = new();
    private JsonTree m_b = new();
    private JsonTree m_boss = JsonTree.Empty;
    private JsonTree m_union_boss_data = new();
    private JsonTree m_world_boss_data = new();

    /// <summary>
    /// Sorts by level, but counts level 21 as 0 to put it in front: 18, 21 and 24 come out as 21,
    /// 18, 24. Bosses of equal level keep the server's order, as OrderBy is stable.
    /// </summary>
    public List<JsonTree> UnionBossList => [.. m_union_boss_data.GetSubJsonTreeList("boss_list").OrderBy(static boss => boss.GetInt("level") is var level && level == FirstBossLevel ? 0 : level)];

    public JsonTree UnionBossHerosState => WoundsOf(GlobalManager.SN_UNION_BOSS);

    public JsonTree WorldBossHerosState => WoundsOf(GlobalManager.SN_WORLD_BOSS);

    /// <summary>Who last went against such a boss, then the campaign's team, then the strongest; nobody who has fainted since this morning.</summary>
    public JsonTree ReadyTeam(string mode)
    {
        HeroController heroes = Object.GetHeroController()!;
        JsonTree wounds = WoundsOf(mode);
        JsonTree team = new JsonTree();
        IEnumerable<string> strongest = heroes.OrderByDescending(HeroController.GetCombatPower).Select(static hero => hero.As<HeroRecord>().Uid);
        // Union keeps the order and drops repeats, so earlier sources win: a, b from the last boss
        // fight, b, c from the campaign and d, a from the strongest give a, b, c, d. Heroes the
        // player no longer owns are left out, and one without a recorded state counts as fit. The
        // filter runs before Take, so a fainted hero's place goes to the next in line.
        foreach (string uid in LinedUp(mode).Union(LinedUp(MainlineController.Mode)).Union(strongest)
            .Where(uid => heroes.IsOwnHeroByUID(uid) && wounds.GetSubJsonTree(uid) is var state && (state is null || !HeroStates.IsDead(state)))
            .Take(UIAdjustTeam.TEAM_HERO_COUNT_MAX)) team[uid] = new JsonTree();
        return team;
    }

    /// <summary>
    /// The allowance of the player's VIP level less the fights already counted in his properties. A
    /// level without a row allows none, and 3 allowed with 5 used gives 0, not -2.
    /// </summary>
    public int WorldBossFightsLeft => Math.Max(0,
        (ConfigManager.tables.Row<VipRow>(Object.GetMainActorController()!.vip_level)?.WorldBossRequestCount ?? 0) - Object.GetPropController()!.GetInt($"boss.{GlobalManager.SN_WORLD_BOSS}"));

    public int GuildBossFightsLeft => Math.Max(0, ConfigManager.misc.UnionBossTimes - Object.GetPropController()!.GetInt($"boss.{GlobalManager.SN_UNION_BOSS}"));

    public void GetUnionBossList(string union_uid, Action<JsonTree>? cb) => Server.Ask("/monster/getUnionBossList", JsonTree.Create("union_uid", union_uid), reply =>
    {
        // Stored before the callback runs, so that whoever is called back already finds the new
        // list in this component.
        m_union_boss_data = reply;
        cb?.Invoke(reply);
    });

    public void GetWorldBossList(Action<JsonTree>? cb) => Server.Ask("/monster/getWorldBossList", new JsonTree(), reply =>
    {
        m_world_boss_data = reply;
        cb?.Invoke(reply);
    });

    public static void GetWorldBossDetailInfo(string monster_uid, Action<JsonTree>? cb) =>
        Server.Ask("/monster/getWorldBossDetailInfo", JsonTree.Create("boss_uid", monster_uid), reply => cb?.Invoke(reply));

    public void StartUnionBossBattle(JsonTree team, HeroRecord monster) => Start(GlobalManager.SN_UNION_BOSS, "/monster/attackUnionBossStart", team, monster);

    public void StartWorldBossBattle(JsonTree team, HeroRecord monster) => Start(GlobalManager.SN_WORLD_BOSS, "/monster/attackWorldBossStart", team, monster);

    private void Start(string mode, string url, JsonTree team, HeroRecord monster)
    {
        // Without a place to fight at, nobody should lose one of his fights.
        if (ConfigManager.tables.Row<BossRow>(mode, monster.Tree.GetString("boss_id")) is not { } row)
        {
            UIMgr.instance.ShowMessage("s_boss_dead");
            return;
        }
        // Takes over just the uids with empty records, so that whatever else the caller's team
        // holds is not sent. The same members build the player's side once the reply is there.
        JsonTree members = new JsonTree();
        foreach (string hero in team.Keys) members[hero] = new JsonTree();
        Server.Ask(url, JsonTree.Create("team", members, "boss_uid", monster.Uid), reply =>
        {
            // The fight's fields change only when the server has agreed; a request without a reply
            // leaves those of the fight before.
            m_boss = monster;
            JsonTree player = Object.GetPropController()!.__GetJsonTree();
            m_a = BattleHelper.InitPkDataByHeroes(Object, BattleHelper.ConvertToCompleteTeam(members, player)!);
            m_b = BattleHelper.InitPkDataByServerFormation(reply.GetSubJsonTree("monster")!, 0);
            bool isWorldBoss = mode == GlobalManager.SN_WORLD_BOSS;
            // The random seed comes from the server's reply. Recording is asked for against world
            // bosses alone, because OnBattleOver sends a replay for no others.
            BattleParameters ps = new()
            {
                APlayer = m_a,
                BPlayer = m_b,
                HeroState = WoundsOf(mode).CopyTrees(),
                SceneName = row.Map,
                BgmName = "bgm_boss",
                CombatName = isWorldBoss ? "s_world_boss" : "s_union_boss",
                MaxBattleTime = ConfigManager.misc.BossBattleTime,
                NeedRecord = isWorldBoss,
                Seed = reply.GetUint("seed"),
                OnOver = new XEventHandler(e => OnBattleOver(mode, e.ps)),
                OnLeave = new XEventHandler(_ => ReportLeft(mode)),
            };
            if (isWorldBoss)
            {
                ps.ShowBHpNumber = true;
                ps.Camera = ["back_boss", "back_boss"];
            }
            GlobalManager.instance.StartBattle(mode, ps);
        });
    }

    private static string EndOf(string mode) => mode == GlobalManager.SN_WORLD_BOSS ? "/monster/attackWorldBossOver" : "/monster/attackUnionBossOver";

    /// <summary>Whoever walks away has hit him all the same, and the boss may be gone before he fights again.</summary>
    private void ReportLeft(string mode) => Server.Ask(EndOf(mode),
        Outcome("fail", (GlobalManager.instance.currentBattleState as GeneralBattleState)?.Damage ?? 0), static () => { }, failed: static _ => { });

    private JsonTree Outcome(string result, int damage)
    {
        // Reads time and hero states from the battle that is still running or just over, so this
        // must be called before the game moves to another state. The boss's uid is taken from m_b,
        // the side built from the server's formation.
        BattleState battle = GlobalManager.instance.currentBattleState!;
        return BattleHelper.Report(JsonTree.Create(
            "result", result,
            "use_time", battle.useBattleTimeF,
            "hero_state", BattleState.GetHeroState(battle.aPlayerFormation!),
            "b_hero_state", BattleState.GetHeroState(battle.bPlayerFormation!),
            "boss_uid", m_b.GetString("uid"),
            "hp_dmg", damage));
    }

    private void OnBattleOver(string mode, JsonTree payload)
    {
        bool isWorldBoss = mode == GlobalManager.SN_WORLD_BOSS;
        string result = payload.GetString("result");
        JsonTree body = Outcome(result, payload.GetInt("hp_dmg"));
        body["b_hp1"] = payload.GetInt("b_hp1");
        body["b_hp2"] = payload.GetInt("b_hp2");
        // Strictly more is needed: 500,000 damage sends no replay, 500,001 does.
        if (isWorldBoss && payload.GetInt("hp_dmg") > Remarkable) body["report"] = payload.GetSubJsonTree("playback_seq");
        // The result is shown only after the reply, because the server's word goes into the
        // verdict. The battle has to remain the current state until then, or the victory screen
        // would find no side to show and not open.
        Server.Ask(EndOf(mode), body, reply =>
        {
            // The server has closed this fight already, say after a lost connection: there is nothing to show.
            if (reply.GetBool("repeat_request")) CityMgr.instance.EnterCity();
            else if (BattleHelper.Verdict(reply, result) == "success") UILevelCombatSuccess.ShowCombatLevelSuccessUI(mode, reply);
            // Nobody beats him alone, so this is no defeat.
            else UIUnionBossResult.Show(m_a.GetSubJsonTree("team") ?? JsonTree.Empty, m_boss, reply);
        });
    }

    /// <summary>
    /// The saved heroes of the first formation, or an empty list when none was saved, which lets
    /// ReadyTeam go on to its next source.
    /// </summary>
    private List<string> LinedUp(string mode) => Object.GetModeFormationController()!.GetModeFormation(mode)?.GetSubJsonTree("0.heroes")?.Keys ?? [];

    private JsonTree WoundsOf(string mode) => Object.GetModeFormationController()!.GetModeFormationHeroState(mode);
}

public static partial class SceneObjectComponentEx
{
    public static MonsterController? GetMonsterController(this SceneObject o) => o.GetComponent<MonsterController>();
}

/*
 * Carries out the battles of a march that has reached its target. AttackStart hands the march to
 * the one Siege, which asks the server for leave and for both sides, then starts the series with
 * them. For each battle Describe sets the conditions and Report sends the outcome; Finish picks
 * the closing screen from the result and the last reply. The target, the march and the report uid
 * are kept in Siege for the whole series and replaced by the next accepted start.
 */
namespace Dravo.Client;

/// <summary>Fights out a march that has arrived, battle after battle, until one side has no team left.</summary>
[ActorComponent(53)]
public sealed class CastleBattleController : XActorBehaviour
{
    private readonly Siege m_series = new();

    public CASTLE_TYPE castleType => m_series.Target;

    public void AttackStart(MarchRecord relation) => m_series.Start(relation);

    public string GetSceneName() => m_series.SceneName;

    private sealed class Siege : BattleSeries
    {
        private MarchRecord m_relation = new();
        private string m_report_uid = "";
        private bool m_isNeedRecord;

        public CASTLE_TYPE Target { get; private set; } = CASTLE_TYPE.PLAYER;

        protected override string StateName => GlobalManager.SN_CASTLE_COMBAT;

        /// <summary>
        /// BattleIndex counts from 0, so adding 1 gives the number of battles including the current
        /// one. If SeriesLength.Most gives 3, the series ends at index 2 at the latest, even when
        /// IsAllOver is still false.
        /// </summary>
        protected override bool IsOver => IsAllOver || BattleIndex + 1 >= SeriesLength.Most(APlayer, BPlayer);

        public string SceneName
        {
            get
            {
                // An unknown target is only logged; the lookup below still runs and decides which
                // scene is returned.
                if (!CastleScene.IsKnown(Target)) Log.Error($"castle map not config:{Target}");
                return CastleScene.Of(ConfigManager.tables, Target);
            }
        }

        /// <summary>
        /// This overload asks the server; the one called at the end of the reply, with two sides,
        /// begins the battles.
        /// </summary>
        public void Start(MarchRecord relation) => Server.Ask("/castle/attackStart",
            JsonTree.Create("castle_type", relation.Tree.GetInt("castle_type"), "relation_uid", relation.Uid), reply =>
            {
                // A non-empty "gone" is the reason why the fight can't take place. Returning here
                // leaves the fields of the previous march as they were.
                if (reply.GetString("gone") is { Length: > 0 } why)
                {
                    UIMgr.instance.ShowMessage(why);
                    GlobalManager.main_actor!.GetCastleController()!.SyncRelation(relation, null);
                    return;
                }
                // These fields have to be set before the series starts, because Describe reads the
                // target and the record flag, and Report sends the march and report uids.
                m_relation = relation;
                m_report_uid = reply.GetString("report_uid");
                m_isNeedRecord = reply.GetBool("is_need_record");
                Target = (CASTLE_TYPE)relation.TCastleType;
                Start(reply.GetSubJsonTree("a_player") ?? new JsonTree(), reply.GetSubJsonTree("b_player") ?? new JsonTree(), reply);
            });

        protected override void Describe(BattleParameters ps)
        {
            ps.MaxBattleTime = ConfigManager.misc.CastleMaxBattleTime;
            ps.SceneName = SceneName;
            ps.Tree.SetInt("castle_type", (int)Target);
            ps.NeedRecord = m_isNeedRecord;
            if (Target is CASTLE_TYPE.WORLD_BOSS or CASTLE_TYPE.UNION_BOSS) ps.BgmName = "bgm_boss";
            // What follows is for the world boss alone. Settings meant for other targets too must
            // stand above this return.
            if (Target != CASTLE_TYPE.WORLD_BOSS) return;
            ps.ShowBHpNumber = true;
            ps.Camera = ConfigManager.misc.WorldBossCamera;
            ps.Tree.SetString("boss_bar_layout", ConfigManager.misc.WorldBossBarLayout);
        }

        /// <summary>
        /// Sends one battle and continues with the server's reply through goOn. The same report uid
        /// goes with each battle of the series, which ties them into one report. "all_over" is
        /// worked out as the message is built, so IsOver must already count the battle being
        /// reported.
        /// </summary>
        protected override void Report(BattleResult battle, JsonTree payload, Action<JsonTree> goOn) => Server.Ask("/castle/endOneBattle", BattleHelper.Report(JsonTree.Create(
            "result", battle.result,
            "a_team_idx", ATeamIndex,
            "b_team_idx", BTeamIndex,
            "castle_type", (int)Target,
            "relation_uid", m_relation.Uid,
            "all_over", IsOver,
            "hero_state", battle.hero_state,
            "hp_dmg", payload.GetInt("hp_dmg"),
            "b_hp1", payload.GetInt("b_hp1"),
            "b_hp2", payload.GetInt("b_hp2"),
            "report_uid", m_report_uid,
            "playback_seq", battle.record)), goOn.Invoke);

        protected override void Finish(string result, JsonTree reply)
        {
            // Nobody cheers first and then reads that it was for nothing.
            if (reply.GetString("gone") is { Length: > 0 } why)
            {
                // The march can also turn out to be void after a battle. The way back hangs on the
                // OK button, so the player sees the reason before the screen changes, and no
                // result screen follows.
                UIMgr.instance.ShowOKMessageBox(why, static () => GlobalManager.instance.currentState?.ReturnToLastUI());
                return;
            }
            if (result == "success")
            {
                // A beaten cave monster is no longer a target, so it leaves the search results
                // before the success screen opens.
                if (Target == CASTLE_TYPE.CAVE_MONSTER) GlobalManager.main_actor!.GetCastleController()!.RemoveCastleFromSearchList(m_relation.TUid);
                UILevelCombatSuccess.ShowCombatLevelSuccessUI("castle", reply);
                return;
            }
            // Reached with any result other than "success". A union boss gets his own result
            // screen only if the reply carries "boss_state"; otherwise the ordinary defeat screen
            // below is used.
            if (Target == CASTLE_TYPE.UNION_BOSS && reply.HaveProperty("boss_state"))
            {
                // The boss is identified by the first hero of the enemy's first formation. If
                // there is none, the id is empty and the screen still opens.
                string monster = BPlayer.GetSubJsonTree("formation.0.heroes")?.Values.OfType<JsonTree>().FirstOrDefault()?.GetString("id") ?? "";
                UIUnionBossResult.Show(APlayer.GetSubJsonTree("formation.0.heroes") ?? JsonTree.Empty, JsonTree.Create("monster_id", monster, "name", m_relation.TName), reply);
                return;
            }
            JsonTree resources = new JsonTree();
            // Copies only amounts above zero: wood 50, water 0 and no crystal leave a tree with
            // wood alone.
            foreach (string resource in (ReadOnlySpan<string>)["wood", "water", "crystal"])
                if (reply.GetInt(resource) > 0) resources.SetInt(resource, reply.GetInt(resource));
            UILevelCombatFail.ShowCombatLevelFailYingZhan(GlobalManager.SN_CASTLE_COMBAT, reply.GetBool("yingzhan"), resources);
        }
    }
}

public static partial class SceneObjectComponentEx
{
    /// <summary>Starts the battles of a march that has arrived.</summary>
    public static void AttackStart(this CastleController castle, MarchRecord relation) => castle.Object.GetCastleBattleController()!.AttackStart(relation);

    public static CastleBattleController? GetCastleBattleController(this SceneObject o) => o.GetComponent<CastleBattleController>();
}

/*
 * Runs the fight for a floor of the tower. StartBattle checks the line-up, announces the floor to
 * the server and hands the reply to Climb, which reports each battle and finally leaves the floor
 * with the overall result. Whether the floor is large decides how many teams are checked, when the
 * series ends and how the result is judged, and BattleIndex selects the teams of each battle.
 */
namespace Dravo.Client;

/// <summary>The fight for a floor: one battle, or up to three of which two must be won.</summary>
public sealed partial class BabelController
{
    /// <summary>Battles against monsters beyond this level are kept as replays.</summary>
    private const int RecordedAboveLevel = 40;

    private readonly Climb m_climb = new();

    public void StartBattle(int levelID)
    {
        // The answer is either "ok" or the text shown to the player, and a refused line-up never
        // reaches the server.
        string error = Formations.IsValidFormation(Mode, Is3v3Level(levelID) ? TeamsOfLargeFloor : 1);
        if (error != "ok") UIMgr.instance.ShowMessage(error);
        else Server.Ask("babel/enter", JsonTree.Create("level_id", levelID), reply => m_climb.Start(levelID, reply));
    }

    /// <summary>All heroes are whole at the start of each battle.</summary>
    private sealed class Climb : BattleSeries
    {
        private int m_level_id;
        /// <summary>
        /// Sum of whole seconds, each battle rounded by itself: 61.4 and 75.6 give 61 + 76 = 137.
        /// The single reports carry the unrounded time.
        /// </summary>
        private int m_battle_use_time;
        private string m_report_uid = "";
        private BabelRow m_row = new();

        protected override string StateName => GlobalManager.SN_BABEL;

        protected override bool IsOver => !IsLarge || AWins >= 2 || BWins >= 2;

        private bool IsLarge => Is3v3Level(m_level_id);

        public void Start(int floor, JsonTree begun)
        {
            (m_level_id, m_report_uid, m_battle_use_time) = (floor, begun.GetString("report_uid"), 0);
            // An unknown floor gets a blank row, so the later steps can read m_row without a null
            // check.
            m_row = GetLevel(Key(floor)) ?? new();
            // Both sides start empty, because ReadyA and ReadyB build them for each battle.
            Start(new JsonTree(), new JsonTree(), begun);
        }

        protected override JsonTree ReadyA() => BattleHelper.InitMainPlayerPkDataByFormation(Mode, BattleIndex);

        /// <summary>
        /// The first battle uses "formation", the next ones "formation_2" and "formation_3": index
        /// 1 gives 1 + 1 = 2.
        /// </summary>
        protected override JsonTree ReadyB() =>
            BattleHelper.InitLevelPkData(m_row.Tree.GetString(BattleIndex == 0 ? "formation" : $"formation_{BattleIndex + 1}"), m_row.Level);

        protected override void Describe(BattleParameters ps)
        {
            ps.HeroState = null;
            ps.CanExitBattle = true;
            ps.MaxBattleTime = 300;
            ps.SceneName = m_row.Map;
            // The limit itself is excluded: level 40 is not recorded, 41 is.
            ps.NeedRecord = m_row.Level > RecordedAboveLevel;
            ps.CombatName = Localization.Get("s_babel_level", m_level_id);
        }

        protected override void Report(BattleResult battle, JsonTree payload, Action<JsonTree> goOn)
        {
            float time = payload.GetFloat("use_time");
            m_battle_use_time += (int)MathF.Round(time);
            Server.Ask("babel/oneBattleOver", BattleHelper.Report(JsonTree.Create("use_time", time, "level_id", m_level_id, "result", battle.result,
                "report_uid", m_report_uid, "report", battle.record)), reply => goOn(reply));
        }

        protected override void Advance()
        {
        }

        protected override void Finish(string result, JsonTree reply)
        {
            // On a large floor the wins decide, not the last battle; fewer than two mean "fail".
            // On others the single battle's result is passed on.
            string overall = IsLarge ? AWins >= 2 ? "success" : "fail" : result;
            Server.Ask("babel/leave", JsonTree.Create("use_time", m_battle_use_time, "level_id", m_level_id, "result", overall, "report_uid", m_report_uid),
                end => ShowEnd(overall, end));
        }

        private static void ShowEnd(string result, JsonTree end)
        {
            // Such a reply leads straight to the city, without a result screen or the event below.
            if (end.GetBool("repeat_request"))
            {
                CityMgr.instance.EnterCity();
                return;
            }
            if (result == "fail") UILevelCombatFail.ShowCombatLevelFail(Mode, end.GetString("level_id"));
            else UILevelCombatSuccess.ShowCombatLevelSuccessUI(Mode, end);
            UIMgr.instance.eventService.FireEvent("bebel_combat_over", JsonTree.Create("result", result));
        }
    }
}

/*
 * Works out whether the player can fight in the bracket today and fills the fight panel and its
 * countdown to match. UpdateCombat is the way in: it takes the player's seat from m_top16_map,
 * lets CanFightState judge it, and then either shows a closing text or hands over to ShowOpponent.
 * Each way ends in Count, whose countdown calls UpdateCombat again when it runs out, unless the
 * cup's week ends with it and the screen closes. Hours and days are compared in the server's local
 * time.
 */
namespace Dravo.Client;

/// <summary>The player's own match: whether he can fight, against whom, and how long.</summary>
public sealed partial class UIWorldRankMain
{
    public enum RANK_ARENA_STATE
    {
        /// <summary>
        /// The values 1 to 4 must equal the round numbers of GetRank, because CanFightState casts
        /// the round straight to this type.
        /// </summary>
        NOT_ELIGIBLE = -10, ABANDON = -3, FAIL = -1, WAIT = 0, TOP16_INTO_8 = 1, TOP8_INTO_4 = 2, TOP4_INTO_2 = 3, TOP2_INTO_1 = 4, TOMORROW = 5, WIN = 10,
    }

    private static readonly string[] s_stages =
        ["s_world_rank_match_top16_into_8", "s_world_rank_match_top8_into_4", "s_world_rank_match_top4_into_2", "s_world_rank_match_top2_into_1"];

    private static DateTimeOffset Now => GlobalManager.serverLocalTime;

    private DateTimeOffset TodayAt(int hour) => Now.Midnight().AddHours(hour);

    private int StartHour => m_matchCtrl.scoreMatchTime[0];

    private int EndHour => m_matchCtrl.scoreMatchTime[1];

    public static int GetNextSeat(int seat) => CupWeek.Next(seat);

    public static int GetRank(int index) => CupWeek.RoundOf(index);

    /// <summary>
    /// The days since the first round index s_stages, so the day of round 1 gives 0, the 16-into-8
    /// text. Before that day the result is empty and UpdateCombat falls back to the cup's general
    /// name.
    /// </summary>
    public static string FightState() => CupWeek.DayOf(Now) - CupWeek.DayOfRound(1) is >= 0 and var round ? Localization.Get(s_stages[round]) : "";

    /// <summary>
    /// The order of the checks matters: another player's uid in the next seat, or an empty seat
    /// there, decides before the day is looked at, so a beaten player gets FAIL on later days too.
    /// </summary>
    public RANK_ARENA_STATE CanFightState(int seat)
    {
        if (seat == 0) return RANK_ARENA_STATE.NOT_ELIGIBLE;
        JsonTree? next = NodeAt(GetNextSeat(seat));
        if (next?.GetString("uid") is { Length: > 0 } winner && winner != m_uid) return RANK_ARENA_STATE.FAIL;
        if (StateOf(next) == MATCH_STATE.SEAT_EMPTY) return RANK_ARENA_STATE.ABANDON;
        int round = GetRank(seat);
        if (round > CupWeek.Rounds) return RANK_ARENA_STATE.WIN;
        if (CupWeek.DayOf(Now) != CupWeek.DayOfRound(round)) return RANK_ARENA_STATE.TOMORROW;
        return StateOf(next) is MATCH_STATE.NONE or MATCH_STATE.DOING ? (RANK_ARENA_STATE)round : RANK_ARENA_STATE.WAIT;
    }

    private void UpdateCombat()
    {
        int seat = m_top16_map.GetInt("my_index");
        RANK_ARENA_STATE state = CanFightState(seat);
        xSubObject("CombatWidget")!.SetActive(state != RANK_ARENA_STATE.NOT_ELIGIBLE);
        if (state == RANK_ARENA_STATE.NOT_ELIGIBLE)
        {
            CountWithoutMatch();
            return;
        }
        SceneObject fight = xSubObject("combatBtn")!;
        fight.GetWidget<Label>("Label")!.Text = FightState() is { Length: > 0 } stage ? stage : Localization.Get("s_world_rank_match_name");
        fight.SetListener(m_matchCtrl.StartTop16Battle);
        string? end = state switch
        {
            RANK_ARENA_STATE.ABANDON => $"s_world_rank_match_abandon_{GetRank(seat)}",
            RANK_ARENA_STATE.FAIL => $"s_world_rank_match_fail_{GetRank(seat)}",
            RANK_ARENA_STATE.WIN => "s_world_rank_match_win",
            _ => null,
        };
        if (end is null)
        {
            Log.Info("state:" + state);
            ShowOpponent(seat, state);
            return;
        }
        Tell(Localization.Get(end), canFight: false);
        CountWithoutMatch();
    }

    private void ShowOpponent(int seat, RANK_ARENA_STATE state)
    {
        // Seats pair up as 1-2, 3-4 and so on: seat 5 looks at 6, and seat 6 at 5.
        JsonTree? opponent = NodeAt(seat % 2 == 1 ? seat + 1 : seat - 1);
        string name = opponent?.GetString("name") ?? "";
        bool isTomorrow = state == RANK_ARENA_STATE.TOMORROW;
        if (name.Length == 0)
            Tell(Localization.Get(StateOf(opponent) == MATCH_STATE.SEAT_EMPTY ? "s_world_rank_auto_win" : "s_world_rank_match_no_opponent"), canFight: false);
        else
            Tell(Localization.Get(isTomorrow ? "s_world_rank_match_tomorrow_opponent_name" : "s_world_rank_match_opponent_name", name), !isTomorrow);
        int day = CupWeek.DayOfRound(GetRank(seat));
        if (day > CupWeek.DayOf(Now)) CountToDay(day);
        else CountToday();
    }

    private void Tell(string text, bool canFight)
    {
        xLabel("combatLbl")!.Text = text;
        xSubObject("combatBtn")!.GetComponent<Button>()!.IsInteractable = canFight;
    }

    /// <summary>
    /// With an EndHour of 24, TodayAt gives the next midnight. On a Sunday that is already the new
    /// Monday, so MondayOf lies after Now and CloseUI runs; on a Saturday it lies before Now and
    /// UpdateCombat runs instead.
    /// </summary>
    private void CountToday()
    {
        if (Now.Hour < StartHour) Count("s_match_next_battle_time", TodayAt(StartHour));
        // The last match may go on until midnight, with which the week of the next cup begins.
        else if (Now.Hour < EndHour) Count("s_this_match_over_time", TodayAt(EndHour), CupWeek.MondayOf(TodayAt(EndHour)) > Now ? CloseUI : null);
        else Count("s_match_next_battle_time", TodayAt(StartHour).AddDays(1));
    }

    private void CountToDay(int day) => Count("s_match_next_battle_time", TodayAt(StartHour).AddDays(day - CupWeek.DayOf(Now)));

    private void CountWithoutMatch()
    {
        if (CupWeek.DayOf(Now) == 7 && Now.Hour >= EndHour) Count("s_this_match_end", Now.Midnight().AddDays(1), CloseUI);
        else CountToday();
    }

    private void Count(string text, DateTimeOffset end, Action? over = null)
    {
        xLabel("combatTime/descLbl")!.SetTextKey(text);
        // The end is a reading of the server's clock, which WhenServerShows turns into a real
        // moment before the countdown takes it.
        Object.GetWidget<XCountdown>("combatTime/countdown")!.StartCountdown(TimeMgr.instance!.WhenServerShows(end).UtcDateTime, XCountdown.MODE.D_H_M_S, over ?? UpdateCombat);
    }
}

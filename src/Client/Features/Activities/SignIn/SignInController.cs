/*
 * Answers from the player's "signin" property which cell of the month comes next and whether a
 * normal or a vip sign-in is due. OnStart fetches that tree once, and the queries measure its
 * times against the server's clock. Requests go to the server with a callback; the red prompt is
 * worked out anew when a property changes and at intervals.
 */
namespace Dravo.Client;

/// <summary>The calendar of gifts: which cell is next, and whether it can be taken now. The server keeps the record.</summary>
[ActorComponent(27)]
public sealed class SignInController : XActorBehaviour
{
    private const int SeriesForBox = 3;
    private const float CheckInterval = 600;

    private PropController m_propCtrl = null!;
    private JsonTree m_signIn = JsonTree.Empty;

    public int consecSignInCount => m_signIn.GetInt("consec_signin_count");

    /// <summary>How often the player has signed in this month.</summary>
    public int signInCount => IsSameMonth(LocalTime("signin_time"), todayZeroTime) ? m_signIn.GetInt("signin_count") : 0;

    /// <summary>The cell of today, from 0.</summary>
    public int todaySignInDate => HoursSince("signin_time") < 24 && signInCount > 0 ? signInCount - 1 : signInCount;

    /// <summary>When the sign-in day began, on the server's wall clock.</summary>
    public DateTimeOffset todayZeroTime
    {
        get
        {
            DateTimeOffset now = GlobalManager.serverLocalTime;
            // The shift back puts the hours before StartHour into the day before. With a StartHour
            // of 5, 03:00 on the 10th becomes 22:00 on the 9th, and the day began at 05:00 on the
            // 9th.
            return now.AddHours(-GameDay.StartHour).Midnight().AddHours(GameDay.StartHour);
        }
    }

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
        m_signIn = m_propCtrl.GetSubJsonTree("signin") ?? JsonTree.Empty;
        CheckIsNeedHandle();
        m_propCtrl.SetPropertyChangeEventListener("signin", this, _ => CheckIsNeedHandle());
        if (m_propCtrl.GetInt("vip_level") == 0) m_propCtrl.SetPropertyChangeEventListener("vip_level", this, _ => CheckIsNeedHandle());
        // The checks depend on hours gone by, which no property change announces, so they are also
        // repeated by the clock.
        m_waitInterval = CheckInterval;
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        base.SmartUpdate();
        CheckIsNeedHandle();
    }

    public bool IsCanNormalSignIn() => HoursSince("signin_time") > 23;

    /// <summary>Whether a player of that rank may take the last cell a second time.</summary>
    public bool IsCanVipSignIn(int myVipLevel)
    {
        // The second taking needs a normal sign-in that is still fresh and no vip one in the same
        // span.
        if (HoursSince("signin_time") > 24 || HoursSince("vip_signin_time") < 25) return false;
        // Month and count both belong to the last sign-in, so the raw count is used and not
        // signInCount. A month beginning at row 101 with 14 sign-ins gives row 114.
        int id = BeginOf(LocalTime("signin_time")) + m_signIn.GetInt("signin_count") - 1;
        if (ConfigManager.tables.Row<SigninListRow>(id) is { } cell) return cell.Vip > 0 && myVipLevel >= cell.Vip;
        Log.Error($"signin cfg null, beginID:{id} signInCount:{signInCount}");
        return false;
    }

    /// <summary>
    /// The highest possible rank passes every rank check, which leaves the times and whether the
    /// cell has a vip gift at all.
    /// </summary>
    public bool IsCanPromptVipSignIn() => IsCanVipSignIn(int.MaxValue);

    /// <summary>A row for each day of the month.</summary>
    public List<JsonTree?> GetSignInList()
    {
        DateTimeOffset day = todayZeroTime;
        int begin = BeginOf(day);
        // Rows of a month have consecutive ids. A missing row stays in the list as null, so that
        // an index still matches its day.
        return [.. Enumerable.Range(begin, DateTime.DaysInMonth(day.Year, day.Month)).Select(static id => ConfigManager.tables.Row<SigninListRow>(id))];
    }

    public void SignIn(Action<JsonTree> cb) => Server.Ask("/signin/signin", null, reply => cb(reply));

    public void GetConsecSignInRewards(Action<JsonTree> cb)
    {
        // Below three days only a message appears, and cb is not called.
        if (consecSignInCount < SeriesForBox) UIMgr.instance.ShowMessage("s_error_consec_signin_count_no_enough");
        else Server.Ask("/signin/getConsecSigninRewards", null, reply => cb(reply));
    }

    public void CheckIsNeedHandle() => Object.GetGuideController()?.SetRedPromptState("signin",
        IsCanNormalSignIn() || IsCanVipSignIn(m_propCtrl.GetInt("vip_level")) || consecSignInCount >= SeriesForBox);

    /// <summary>
    /// Somebody without a recorded time counts from DateTime.MinValue, and so as long overdue.
    /// </summary>
    private int HoursSince(string time) => XDateEx.GetHoursBetween(m_signIn.GetTime(time, DateTime.MinValue), GlobalManager.serverUTCTime);

    private DateTimeOffset LocalTime(string time) => TimeMgr.instance!.ToServerHours(m_signIn.GetTime(time, DateTime.MinValue));

    /// <summary>
    /// The key has no leading zero, as in "2024_5". An unknown month begins at 0.
    /// </summary>
    private static int BeginOf(DateTimeOffset day) => ConfigManager.tables.Row<SigninRow>($"{day.Year}_{day.Month}")?.BeginId ?? 0;

    private static bool IsSameMonth(DateTimeOffset a, DateTimeOffset b) => (a.Year, a.Month) == (b.Year, b.Month);
}

public static partial class SceneObjectComponentEx
{
    public static SignInController? GetSignInController(this SceneObject o) => o.GetComponent<SignInController>();
}

/*
 * Gives other code typed access to the player's properties and announces new levels and VIP ranks.
 * The getters go through m_psCtrl, so they work only after OnStart has fetched it. A level event
 * runs OnLevelChange, which works out the stamina gift, tells other listeners and starts
 * TellNewLevel; that waits for a quiet moment and opens the level-up screen. VIP ranks take the
 * same path without the gift. Separate fields remember the level last reckoned with and the level
 * last shown.
 */
namespace Dravo.Client;

/// <summary>
/// The player's profile, read from the property store at the moment it is asked for. Also says what a new level brings.
/// </summary>
[ActorComponent(3)]
public sealed partial class MainActorController : XActorBehaviour
{
    private const string DefaultHead = "head_icon_2";

    /// <summary>The four basic resources, in the order in which costs are listed.</summary>
    public static readonly string[] c_resource = ["money", "wood", "water", "crystal"];

    private PropController m_psCtrl = null!;
    private EventController m_eventCtrl = null!;
    private GuideController? m_guideCtrl;
    /// <summary>
    /// The level from which gifts are reckoned; it follows the real one a frame late.
    /// </summary>
    private int m_curLevel;
    /// <summary>
    /// The level last shown to the player; it can lag behind m_curLevel while a screen or fight
    /// holds the news back.
    /// </summary>
    private int m_toldLevel;
    private int m_curVipLevel;

    /// <summary>Before and after the latest new level. When it is told, some of the gift may be spent.</summary>
    private (int Before, int After) m_staminaOfLevel;

    public string uid => m_psCtrl.GetString("uid");
    public string account_uid => m_psCtrl.GetString("account_uid");
    public string id => m_psCtrl.GetString("id");
    public string actor_name => m_psCtrl.GetString("name");
    public string server_id => m_psCtrl.GetString("nation_id");
    public string nation_id => server_id;
    public string nation_name => Object.GetNationCotroller()?.nationName ?? "";
    public int level => m_psCtrl.GetInt("level");
    public int exp => m_psCtrl.GetInt("exp");
    public int needExp => actorGrowCfg?.NeedExp ?? 0;
    public int honor => m_psCtrl.GetInt("honor");
    public int vip_level => m_psCtrl.GetInt("vip_level");
    public int vip_exp => m_psCtrl.GetInt("vip_exp");
    /// <summary>
    /// Counts on ranks that start at 0 without gaps: 16 rows make 15 the highest.
    /// </summary>
    public int max_vip_level => (ConfigManager.tables.Table<VipRow>().Count) - 1;
    public string head_id => m_psCtrl.GetString("head_id");
    public string head_img => GetHeadSpriteName(head_id);
    public string gid => m_psCtrl.GetString("guild.gid");
    /// <summary>
    /// Whole seconds since 1970 as text; one day after the epoch gives "86400".
    /// </summary>
    public string create_time => ((m_psCtrl.GetTime("create_time") - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerSecond).ToString();
    public int corpsLevel => m_psCtrl.GetInt("corps_level");
    public int Power => m_psCtrl.GetInt("t_cp");
    public int BabelLevel => m_psCtrl.GetInt("babel.level");
    public bool IsTester => m_psCtrl.GetBool("is_tester");
    public string ip_country => m_psCtrl.GetString("ip_country");
    public NobilityRow? nobiltiy => Object.GetArenaController()?.nobility;
    public int nobiltiy_level => nobiltiy?.Nobility ?? 0;
    public int maxFriendCount => actorGrowCfg?.MaxFriend ?? 0;
    /// <summary>
    /// Null when the level has no row; the limits and needExp then read 0.
    /// </summary>
    public ActorGrowRow? actorGrowCfg => ConfigManager.tables.Row<ActorGrowRow>(m_psCtrl.GetString("level"));
    public string currency => "";
    public float usd_exchange_inverse => 0;

    public int money => m_psCtrl.GetInt("money");
    public int wood => m_psCtrl.GetInt("wood");
    public int water => m_psCtrl.GetInt("water");
    public int crystal => m_psCtrl.GetInt("crystal");
    public int diamond => m_psCtrl.GetInt("diamond");
    public int recharge_diamond => m_psCtrl.GetInt("recharge_diamond");
    public int stamina => m_psCtrl.GetInt("stamina");
    public int energy => m_psCtrl.GetInt("energy");
    public int maxStamina => actorGrowCfg?.MaxStamina ?? 0;
    public int maxEnergy => actorGrowCfg?.MaxEnergy ?? 0;

    /// <summary>The sprite of any player's portrait.</summary>
    public static string GetHeadSpriteName(string head_id) =>
        ConfigManager.tables.Row<ActorIconRow>(head_id)?.Res is { Length: > 0 } sprite ? sprite : DefaultHead;

    public bool IsStaminaEnough(int needStamina) => stamina >= needStamina;

    public override void OnStart()
    {
        base.OnStart();
        m_psCtrl = Object.GetPropController()!;
        m_eventCtrl = Object.GetEventController()!;
        m_guideCtrl = Object.GetGuideController();
        // Taken before the listeners are set, so the level and rank at the start aren't announced
        // as new.
        m_curLevel = m_toldLevel = level;
        m_curVipLevel = vip_level;
        m_eventCtrl.SetEventListener("property_change.level", this, _ => OnLevelChange(), once: false);
        m_eventCtrl.SetEventListener("property_change.vip_level", this, _ => OnVipLevelChange(), once: false);
        m_psCtrl.SetPropertyChangeEventListener("new_act_count", this, _ => CheckHasNewActivity());
        CheckHasNewActivity();
    }

    /// <summary>
    /// OnStart also calls this directly, for a count that is there before any change event.
    /// </summary>
    public void CheckHasNewActivity() => m_guideCtrl?.SetRedPromptState("new_act", m_psCtrl.GetInt("new_act_count") > 0);

    private void OnLevelChange()
    {
        int now = level;
        m_psCtrl.SetPrototype(ConfigManager.tables.Row<ActorGrowRow>(now));
        if (now == m_curLevel) return;
        // Takes the gifts back out of the present stamina. From 41 to 43 with gifts of 60 each,
        // 132 now means 12 before. Math.Max matters when the level falls, as Range throws on a
        // negative count; before and after are then equal.
        m_staminaOfLevel = (stamina - Enumerable.Range(m_curLevel + 1, Math.Max(0, now - m_curLevel)).Sum(GiftOf), stamina);
        m_guideCtrl?.OnLevelUp();
        GlobalManager.instance.eventService.FireEvent("role_level_up", JsonTree.Create("level", now));
        // Several gains in one reply are one step up.
        NextFrame(_ => m_curLevel = level);
        StartRoutine(TellNewLevel());
    }

    /// <summary>
    /// A level without a row gives nothing.
    /// </summary>
    private static int GiftOf(int level) => ConfigManager.tables.Row<ActorGrowRow>(level)?.StaminaRecover ?? 0;

    /// <summary>Levels that come while the player is busy are told as one.</summary>
    private IEnumerator TellNewLevel()
    {
        yield return UIMgr.instance.WaitForQuiet();
        (int last, int now) = (m_toldLevel, level);
        // Each level event starts its own routine. The first to get through shows the whole step,
        // and the others find nothing left to tell.
        if (now == last) yield break;
        m_toldLevel = now;
        UIMgr.instance.ShowUI("LevelUpUI", JsonTree.Create("lastLevel", last, "curLevel", now,
            "lastStamina", m_staminaOfLevel.Before, "curStamina", m_staminaOfLevel.After));
    }

    private void OnVipLevelChange()
    {
        // m_curVipLevel moves only when the rank is shown, so further changes during the wait may
        // start more routines; the check after the wait keeps them from showing it twice.
        if (vip_level != m_curVipLevel) StartRoutine(TellNewRank());
    }

    /// <summary>A purchase may be delivered in the middle of a fight.</summary>
    private IEnumerator TellNewRank()
    {
        yield return UIMgr.instance.WaitForQuiet();
        (int last, int now) = (m_curVipLevel, vip_level);
        if (now == last) yield break;
        m_curVipLevel = now;
        UIMgr.instance.ShowUI("VIPLevelUpUI", JsonTree.Create("lastLevel", last, "curLevel", now), false);
    }
}

public static partial class SceneObjectComponentEx
{
    public static MainActorController? GetMainActorController(this SceneObject o) => o.GetComponent<MainActorController>();
}

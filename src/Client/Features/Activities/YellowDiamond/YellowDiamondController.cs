/*
 * Answers the club pages from the player's properties and the config tables, and sends their
 * claims to the server. A claim sets no flag here; the taken checks read what the properties hold
 * at each call. GetCfgByLevel and GetNextLevelReward work as a pair: the second returns null while
 * the first has a gift to offer. Purchases go through AskHost to the host application.
 */
namespace Dravo.Client;

/// <summary>What members of a platform's club get in the game. The server keeps who is one and what he has taken.</summary>
[ActorComponent(34, Platform = Platform)]
public sealed class YellowDiamondController : XActorBehaviour
{
    private const string Platform = "tencent";

    /// <summary>
    /// Set in OnStart; the membership and taken checks fail on null before that.
    /// </summary>
    private PropController m_propCtrl = null!;

    /// <summary>Elsewhere nothing of it is to be seen.</summary>
    public static bool IsOffered => ResourceManager.serverConfig.GetString("login_platform") == Platform;

    private static GameTables Tables => ConfigManager.tables;

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
    }

    public bool IsYellowVip() => m_propCtrl.GetBool("qqinfo.is_yellow_vip");

    public bool IsYellowYearVip() => m_propCtrl.GetBool("qqinfo.is_yellow_year_vip");

    public int GetYellowVipLevel() => m_propCtrl.GetInt("qqinfo.yellow_vip_level");

    public bool IsNoviceRewardTaken() => m_propCtrl.GetBool("qqinfo.novice_vip_reward");

    /// <summary>
    /// The null check comes first because there may be no claim time yet. A time from an earlier
    /// day counts as not taken, so the gift is free again each day without any flag being reset.
    /// </summary>
    public bool IsDailyRewardTaken() => m_propCtrl.GetObject("qqinfo.daily_reward_time") is not null
        && GameDay.IsToday(m_propCtrl.GetTime("qqinfo.daily_reward_time"), GlobalManager.serverLocalTime);

    public bool IsLevelRewardTaken(int level) => m_propCtrl.GetBool($"qqinfo.level_reward_{level}");

    public List<string> GetDailyRewardByYellowDiamondLevel(int level) => YellowGifts.Daily(Tables, level);

    public List<string> GetNoviceReward() => ConfigManager.tables.Row<YellowNoviceRow>("1")!.Reward;

    public List<string> GetYearReward() => ConfigManager.tables.Row<YellowYearVipRow>("1")!.Reward;

    /// <summary>The gift for a reached player level that waits to be taken.</summary>
    public YellowLevelRow? GetCfgByLevel(int level) =>
        Tables.Rows<YellowLevelRow>().FirstOrDefault(row => row.Level is var at && at != 1 && at <= level && !IsLevelRewardTaken(at));

    /// <summary>The gift to show when none waits: the next one, or the last when all are taken.</summary>
    public YellowLevelRow? GetNextLevelReward(int level)
    {
        YellowLevelRow? last = null;
        // Needs the rows in rising order of level, since the first one above the player's level
        // ends the search. With gifts at 10, 20 and 30 and a player at 25, an untaken 20 gives
        // null, and 10 and 20 taken give 30. At level 30 with all taken the loop runs out and
        // gives 30 as the last.
        foreach (YellowLevelRow row in Tables.Rows<YellowLevelRow>())
        {
            last = null;
            int at = row.Level;
            if (at == 1) continue;
            if (at > level) return row;
            if (!IsLevelRewardTaken(at)) return null;
            last = row;
        }
        return last;
    }

    public void DoGetDailyReward(int yellowLevel, Action<JsonTree>? cb) => Claim("getDailyReward", JsonTree.Create("level", yellowLevel), cb);

    /// <summary>
    /// Takes the gift's own level, not the player's: someone at 25 may claim the gift for 20.
    /// </summary>
    public void DoGetLevelReward(int level, Action<JsonTree>? cb) => Claim("getLevelReward", JsonTree.Create("level", level), cb);

    public void DogGetNoviceReward(Action<JsonTree>? cb) => Claim("getNoviceReward", null, cb);

    public void OpenYellowDiamondHttp() => AskHost("OnYellowDiamond");

    public void OpenYellowDiamondYearHttp() => AskHost("OnYellowDiamondYear");

    /// <summary>
    /// The request name becomes the end of the path, as in qqyellow/getLevelReward. A null cb just
    /// drops the reply.
    /// </summary>
    private static void Claim(string request, JsonTree? body, Action<JsonTree>? cb) => Server.Ask($"qqyellow/{request}", body, reply => cb?.Invoke(reply));

    /// <summary>Whatever the game runs in sells memberships.</summary>
    private static void AskHost(string function)
    {
        if (PhoneHost.Current is null) UIMgr.instance.ShowMessage("s_yellow_diamond_no_host");
        else SdkBridge.CallCurrentActivityMethod(function);
    }
}

public static partial class SceneObjectComponentEx
{
    public static YellowDiamondController? GetYellowDiamondController(this SceneObject o) => o.GetComponent<YellowDiamondController>();
}

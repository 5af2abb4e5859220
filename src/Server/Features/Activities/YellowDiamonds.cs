using Dravo.Server.Http;

namespace Dravo.Server.Features;

/// <summary>
/// Gifts for members of the platform's club, where players sign in through that platform. It tells this server who is a member,
/// and signs what it tells.
/// </summary>
internal sealed class YellowDiamonds : Module
{
    private const string Platform = "tencent";
    private const string ToldAt = $"{PlayerWriter.Hidden}.qqinfo_time";

    private bool IsOffered => World.Setting("login_platform") == Platform;

    /// <summary>What friends see of a membership; null for everybody else.</summary>
    public static JsonTree? MarkOf(JsonTree record) => record.GetBool("qqinfo.is_yellow_vip", false)
        ? Trees.Of(("is_yellow_vip", true), ("is_yellow_year_vip", record.GetBool("qqinfo.is_yellow_year_vip", false)), ("yellow_vip_level", record.GetInt("qqinfo.yellow_vip_level", 0)))
        : null;

    [Endpoint("qqyellow/getNoviceReward")]
    private void TakeNovice(PlayerCall call) => TakeOnce(call, "qqinfo.novice_vip_reward", World.Tables.Need<YellowNoviceRow>("1"));

    [Endpoint("qqyellow/getLevelReward")]
    private void TakeLevel(PlayerCall call)
    {
        int level = call.Body.GetInt("level");
        YellowLevelRow? row = World.Tables.Rows<YellowLevelRow>().FirstOrDefault(row => row.Level == level);
        Refusal.When(row is null || level == 1 || level > call.Player.Int("level"), "s_error_input");
        TakeOnce(call, $"qqinfo.level_reward_{level}", row!);
    }

    /// <summary>The membership's level is the one that the platform has told, whatever the client says.</summary>
    [Endpoint("qqyellow/getDailyReward")]
    private void TakeDaily(PlayerCall call)
    {
        RequireMember(call);
        Refusal.When(GameDay.IsToday(call.Player.Time("qqinfo.daily_reward_time", default), World.Clock.LocalNow), "s_yellow_diamond_too_late");
        call.Player.Set("qqinfo.daily_reward_time", call.Now);
        List<string> reward = YellowGifts.Daily(World.Tables, call.Player.Int("qqinfo.yellow_vip_level"));
        if (call.Player.Bool("qqinfo.is_yellow_year_vip")) reward = [.. reward, .. World.Tables.Need<YellowYearVipRow>("1").Reward];
        Give(call, reward);
    }

    /// <summary>
    /// The platform tells that a membership has begun, changed or, with level 0, ended: as a proof of "uid", "level", "year" and
    /// "time", a number that grows. What was told last holds, also when an older report arrives again.
    /// </summary>
    [Page("qqyellow/report")]
    private async Task<string> Hear(PageCall call)
    {
        if (!IsOffered || ChannelProof.UserOf(World.Setting("channel_key"), "membership", call["proof"]) is not { } text || Trees.Read(text) is not { } tree) return "refused";
        RequestBody told = new RequestBody(tree);
        (string uid, int time) = (told.GetString("uid"), told.GetInt("time"));
        bool isKnown;
        lock (World.Gate) isKnown = World.Roles.FindPerson(uid) is not null;
        if (!isKnown) return "refused";
        await World.Transactions.RunOutside(work =>
        {
            PlayerWriter player = work.Other(uid);
            if (time <= player.Int(ToldAt)) return;
            player.Set(ToldAt, time);
            Enrol(player, told.GetInt("level"), told.GetBool("year"));
        });
        return "ok";
    }

    [TesterCommand("setMembership")]
    private static void SetMembership(PlayerCall call) => Enrol(call.Player, call.Body.GetInt("level"), call.Body.GetBool("year"));

    private static void Enrol(PlayerWriter player, int level, bool isForYear)
    {
        player.Set("qqinfo.is_yellow_vip", level > 0);
        player.Set("qqinfo.yellow_vip_level", level);
        player.Set("qqinfo.is_yellow_year_vip", level > 0 && isForYear);
    }

    private void RequireMember(PlayerCall call) => Refusal.Unless(IsOffered && call.Player.Bool("qqinfo.is_yellow_vip"), "s_yellow_diamond_members_only");

    private void TakeOnce(PlayerCall call, string mark, JsonTree row)
    {
        RequireMember(call);
        Refusal.When(call.Player.Bool(mark), "s_yellow_diamond_too_late");
        call.Player.Set(mark, true);
        Give(call, row.GetStringList("reward"));
    }

    private static void Give(PlayerCall call, List<string> reward)
    {
        call.Player.GiveItems(reward);
        call.Reply["reward"] = Trees.Of([.. Bag.Pairs(reward).GroupBy(static good => good.Id).Select(static good => (good.Key, (object?)good.Sum(static one => one.Count)))]);
    }
}

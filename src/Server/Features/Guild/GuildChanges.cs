using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>What can happen to a guild. Rights are the caller's to check.</summary>
internal static class GuildChanges
{
    private const string Asked = "private.guild_requests";
    private const int MostApplicants = 50;
    private const int MostRequests = 5;

    /// <summary>Since when others have come and the leader has not, and on how many days.</summary>
    private const string Missed = "missed";

    private const int MostDaysMissed = 14;

    /// <summary>Whoever hasn't answered by then may never do so.</summary>
    private static readonly TimeSpan s_longestWait = TimeSpan.FromDays(1);

    /// <summary>The record of a guild, to be changed.</summary>
    public static RecordWriter Open(this Guild guild, WorldCall call)
    {
        RecordWriter record = call.Shared($"guild:{guild.Uid}");
        if (!record.Has("nation"))
            foreach ((string name, object? value) in guild.Copy()) record.Set(name, value);
        return record;
    }

    /// <summary>Founds a guild; its first member leads it.</summary>
    public static Guild Found(WorldCall call, PlayerWriter leader, string name, string logo)
    {
        RecordWriter list = call.Shared(Guild.ListOf(leader.Role.Nation));
        string gid = $"p{leader.Role.Nation}-{list.Add("last", 1)}";
        list.Set($"guilds.{gid}", true);
        RecordWriter record = call.Shared($"guild:{gid}");
        record.Set("nation", leader.Role.Nation);
        record.Set("name", name);
        record.Set("logo", logo);
        record.Set("leader_uid", leader.Uid);
        record.Set("notice", "");
        record.Set("auto_join", false);
        Guild guild = Guild.Find(call.World, gid)!;
        guild.Admit(call, leader);
        return guild;
    }

    public static void Admit(this Guild guild, WorldCall call, PlayerWriter member)
    {
        member.WithdrawRequests(call);
        if (Guild.Of(call.World, member.Uid) is { } before) before.Dismiss(call, member);
        guild.Open(call).Set($"members.{member.Uid}", true);
        // One of the neighbours' is his, too, should they all move out.
        call.Shared(Guild.ListOf(guild.Nation)).Set($"guilds.{guild.Uid}", true);
        member.Set("guild.gid", guild.Uid);
        call.NoteInGuild(guild, "s_guild_line_joined", member.Role.Name);
        member.Did("guild.join");
    }

    /// <summary>A member goes. The next one leads if he did; without members there is no guild.</summary>
    public static void Dismiss(this Guild guild, WorldCall call, PlayerWriter member)
    {
        Rallies.LeaveGuild(call, member);
        bool hasLed = guild.LeaderUid == member.Uid;
        if (guild.Members.Count == 1)
            foreach (string applicant in guild.Applicants) guild.Forget(call, call.Other(applicant));
        guild.Open(call).Remove($"members.{member.Uid}");
        member.Set("guild.gid", "");
        member.Set("guild.request_count", 0);
        if (guild.Members.Count == 0)
        {
            call.Shared(Guild.ListOf(guild.Nation)).Remove($"guilds.{guild.Uid}");
            return;
        }
        call.NoteInGuild(guild, "s_guild_line_left", member.Role.Name);
        if (hasLed) guild.Lead(call, call.Other(guild.LeaderUid));
    }

    /// <summary>Lays a request on the leader's desk.</summary>
    public static void Ask(this Guild guild, WorldCall call, PlayerWriter applicant)
    {
        // Whoever has waited longest may ask again.
        foreach (string oldest in guild.Applicants.SkipLast(MostApplicants - 1).ToList()) guild.Forget(call, call.Other(oldest));
        guild.Open(call).Set($"requests.{applicant.Uid}", true);
        applicant.Set($"{Asked}.{guild.Uid}", call.Now);
        guild.CountRequests(call);
    }

    /// <summary>Whether somebody may ask one more guild. The one that has been silent for longest gives way.</summary>
    public static bool HasRoomForRequest(this PlayerWriter applicant, WorldCall call)
    {
        if (applicant.Keys(Asked).Count < MostRequests) return true;
        DateTime AskedAt(string guild) => applicant.Time($"{Asked}.{guild}", DateTime.MinValue);
        string oldest = applicant.Keys(Asked).MinBy(AskedAt)!;
        if (AskedAt(oldest) > call.Now - s_longestWait) return false;
        applicant.Withdraw(call, oldest);
        return true;
    }

    public static void WithdrawRequests(this PlayerWriter applicant, WorldCall call)
    {
        foreach (string guild in applicant.Keys(Asked)) applicant.Withdraw(call, guild);
    }

    private static void Withdraw(this PlayerWriter applicant, WorldCall call, string guild)
    {
        Guild.Find(call.World, guild)?.Forget(call, applicant);
        applicant.Remove($"{Asked}.{guild}");
    }

    public static void Forget(this Guild guild, WorldCall call, PlayerWriter applicant)
    {
        guild.Open(call).Remove($"requests.{applicant.Uid}");
        applicant.Remove($"{Asked}.{guild.Uid}");
        guild.CountRequests(call);
    }

    public static void Lead(this Guild guild, WorldCall call, PlayerWriter leader)
    {
        if (!guild.IsLedByNeighbour) call.Other(guild.LeaderUid).Set("guild.request_count", 0);
        guild.Open(call).Set("leader_uid", leader.Uid);
        guild.Open(call).Remove(Missed);
        guild.CountRequests(call);
        call.NoteInGuild(guild, "s_guild_line_leads", leader.Role.Name);
        leader.SendMail("guild_leader", ("ps_0", guild.Name));
        foreach (string applicant in guild.Applicants) GuildNeighbours.AnswerLater(call, guild, applicant);
    }

    /// <summary>
    /// A member looks in. Where the leader has left the game, whoever has been there longest of those who still come leads in the end. Only days
    /// on which somebody came count, so nobody loses his guild while all are away.
    /// </summary>
    public static void MissLeader(this Guild guild, PlayerCall call)
    {
        if (call.World.Roles.FindPerson(guild.LeaderUid) is not { } leader || leader == call.Role) return;
        RecordWriter record = guild.Open(call);
        int today = call.World.Clock.Day;
        if (record.Int($"{Missed}.day") == today) return;
        DateTime since = record.Time($"{Missed}.since", DateTime.MinValue);
        if (leader.LoginTime >= since || call.World.Gateway.IsConnected(leader.Uid)) record.Set(Missed, Trees.Of(("since", ServerClock.Text(call.Now)), ("days", 0)));
        record.Set($"{Missed}.day", today);
        if (record.Add($"{Missed}.days", 1) <= MostDaysMissed) return;
        PlayerWriter next = call.Other(guild.Members.First(uid => uid == call.Player.Uid || call.World.Roles.FindPerson(uid) is { } role && role.LoginTime >= since));
        guild.Lead(call, next);
        call.Post(leader.Uid, "guild_led", ("ps_0", next.Role.Name));
    }

    /// <summary>Only the leader can answer, so only he is told.</summary>
    public static void CountRequests(this Guild guild, WorldCall call)
    {
        if (!guild.IsLedByNeighbour) call.Other(guild.LeaderUid).Set("guild.request_count", guild.Applicants.Count);
    }
}

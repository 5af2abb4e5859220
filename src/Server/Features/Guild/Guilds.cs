/*
 * Answers what clients ask about guilds, from lists to founding, joining and leading. Most
 * requests first settle which guild is meant: Own takes the caller's, and Led also demands that he
 * leads it. Member and Applicant then turn a sent uid into a player who can be written to, and
 * CheckName and CheckLogo test what was typed or chosen. The changes themselves are made by Guild
 * and GuildChanges, while GuildNeighbours lets the neighbours react to a founding, a joining or a
 * request.
 */
using Dravo.Server.Content;

namespace Dravo.Server.Features;

/// <summary>Founding, joining, leaving and leading guilds. Who asks and for which guild follows from the session alone.</summary>
internal sealed class Guilds : Module
{
    private const string Feature = "GuildMainUI";
    private const int LongestNotice = 200;

    /// <summary>Row of "notice".</summary>
    private const int GuildFounded = 1;

    /// <summary>
    /// The only logos that founders and leaders may choose. GrowSample takes the third, so the
    /// table needs at least three.
    /// </summary>
    private List<string> Logos => World.Tables.Misc.UnionDefaultSetIcon;

    /// <summary>
    /// Takes a player out of everything that has to do with guilds. Unlike the endpoint of the same
    /// name it doesn't hold back a leader who still has members, and a player without a guild only
    /// loses his requests.
    /// </summary>
    public override void Leave(WorldCall call, PlayerWriter player)
    {
        player.WithdrawRequests(call);
        Guild.Of(World, player.Uid)?.Dismiss(call, player);
    }

    [Endpoint("guild/getGuildInfo")]
    private void SendOwn(PlayerCall call)
    {
        Guild guild = Own(call);
        // Stands before Describe, so that whatever it changes is already in the reply.
        guild.MissLeader(call);
        call.Reply["g"] = guild.Describe();
    }

    /// <summary>
    /// Shows guilds of the caller's own nation that still have room. With 12 members and a limit of
    /// 30, "mc" reads "12/30". "asked" can only be true where a leader decides, as an open guild
    /// takes a player at once.
    /// </summary>
    [Endpoint("guild/listGuilds")]
    private void SendOpen(PlayerCall call) => call.Reply["list"] = Guild.In(World, call.Role.Nation).Where(static guild => !guild.IsFull)
        .Select(object? (guild) => Trees.Of(("uid", guild.Uid), ("name", guild.Name), ("logo", guild.Logo), ("notice", guild.Notice),
            ("mc", $"{guild.Members.Count}/{call.Tables.Misc.UnionMaxMembers}"), ("t_cp", guild.Power), ("auto_join", guild.TakesEverybody),
            ("power", guild.Power), ("asked", !guild.TakesEverybody && guild.Applicants.Contains(call.Player.Uid)))).ToList();

    [Endpoint("guild/listMember")]
    private void SendMembers(PlayerCall call)
    {
        Guild guild = Own(call);
        Dictionary<string, DateTime> heard = call.LastHeard(ChatRoom.World, guild.Uid);
        // Members whose role can't be found are left out, so the list may be shorter than the
        // guild's count.
        call.Reply["list"] = guild.Members.Select(World.Roles.Find).OfType<Role>()
            .Select(object? (role) => Trees.Of(("uid", role.Uid), ("name", role.Name), ("head_id", role.HeadId), ("level", role.Level), ("t_cp", role.Power),
                ("login_time", ServerClock.Text(LastSeen(role))), ("house", role.IsNeighbour),
                ("is_leader", role.Uid == guild.LeaderUid))).ToList();

        // A connected member is seen now; for others the later of login and last chat message
        // counts. Login at 9:00 and a message at 9:40 give 9:40. Who hasn't spoken gets the
        // earliest possible date, so his login wins.
        DateTime LastSeen(Role role) => World.Gateway.IsConnected(role.Uid) ? call.Now
            : heard.GetValueOrDefault(role.Uid) is var spoken && spoken > role.LoginTime ? spoken : role.LoginTime;
    }

    [Endpoint("guild/listRequests")]
    private void SendRequests(PlayerCall call)
    {
        Guild guild = Led(call);
        guild.CountRequests(call); // where there are fewer neighbours than before, some who have asked are gone
        call.Reply["list"] = guild.Applicants.Select(World.Roles.Find).OfType<Role>()
            .Select(object? (role) => Trees.Of(("uid", role.Uid), ("record", Trees.Of(
                ("head_id", role.HeadId), ("name", role.Name), ("level", role.Level), ("t_cp", role.Power), ("house", role.IsNeighbour))))).ToList();
    }

    [Endpoint("guild/createGuild")]
    private void Create(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        Refusal.When(call.Player.Int("level") < call.Tables.Misc.UnionCreateNeedLevel, "s_feature_no_open");
        Refusal.Unless(call.Player.Text("guild.gid").Length == 0, "s_guild_have_one");
        // The checked name is used from here on, for the guild as for the announcement, and a bad
        // or taken one is refused before anything is paid.
        string name = CheckName(call);
        call.Player.Pay("diamond", call.Tables.Misc.UnionCreateNeedDiamond);
        Guild guild = GuildChanges.Found(call, call.Player, name, CheckLogo(call));
        call.Player.Did("guild.create");
        call.Announce(call.Role.Nation, GuildFounded, call.Role.Name, name);
        GuildNeighbours.Begin(call, guild);
    }

    /// <summary>
    /// Ends in one of three ways: an open guild admits at once, a request already made stays as it
    /// is, and otherwise a new one is put before the leader.
    /// </summary>
    [Endpoint("guild/requestJoin")]
    private void Join(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        Refusal.Unless(call.Player.Text("guild.gid").Length == 0, "s_guild_have_one");
        Guild? guild = Guild.Find(World, call.Body.GetString("gid"));
        // An unknown guild, one of another nation and one without members all get the same answer.
        Refusal.Unless(guild is not null && guild.Nation == call.Role.Nation && guild.Members.Count > 0, "s_error_input");
        Refusal.When(guild!.IsFull, "s_guild_full");
        if (guild.TakesEverybody)
        {
            guild.Admit(call, call.Player);
            GuildNeighbours.Welcome(call, guild);
            return;
        }
        // Asked before the limit on requests, so that a player who has used them all up can repeat
        // one without being refused.
        if (guild.Applicants.Contains(call.Player.Uid)) return;
        Refusal.Unless(call.Player.HasRoomForRequest(call), "s_guild_many_requests");
        guild.Ask(call, call.Player);
        GuildNeighbours.AnswerLater(call, guild, call.Player.Uid);
    }

    [Endpoint("guild/leaveGuild")]
    private void Leave(PlayerCall call)
    {
        Guild guild = Own(call);
        // A leader alone may go; with one more member he has to appoint another leader first.
        Refusal.When(guild.LeaderUid == call.Player.Uid && guild.Members.Count > 1, "s_guild_leader_stays");
        guild.Dismiss(call, call.Player);
    }

    [Endpoint("guild/approveJoin")]
    private void Approve(PlayerCall call)
    {
        Guild guild = Led(call);
        PlayerWriter applicant = Applicant(call, guild);
        // The guild may have filled up since the request was made. The refusal comes before Admit,
        // so the request isn't used up.
        Refusal.When(guild.IsFull, "s_guild_full");
        guild.Admit(call, applicant);
        applicant.SendMail("guild_joined", ("ps_0", guild.Name));
        GuildNeighbours.SayHello(call, guild, applicant.Uid);
    }

    [Endpoint("guild/denyRequest")]
    private void Deny(PlayerCall call)
    {
        Guild guild = Led(call);
        PlayerWriter applicant = Applicant(call, guild);
        guild.Forget(call, applicant);
        applicant.SendMail("guild_refused", ("ps_0", guild.Name));
    }

    [Endpoint("guild/appointLeader")]
    private void Appoint(PlayerCall call)
    {
        Guild guild = Led(call);
        PlayerWriter member = Member(call, guild);
        guild.Lead(call, member);
    }

    /// <summary>
    /// Member refuses the caller's own uid, so a leader can't get round the rule in Leave by
    /// dismissing himself.
    /// </summary>
    [Endpoint("guild/kickMember")]
    private void Dismiss(PlayerCall call)
    {
        Guild guild = Led(call);
        PlayerWriter member = Member(call, guild);
        guild.Dismiss(call, member);
        member.SendMail("guild_left", ("ps_0", guild.Name));
    }

    [Endpoint("guild/changeNotice")]
    private void ChangeNotice(PlayerCall call)
    {
        Guild guild = Led(call);
        string notice = TypedText.Read(call.Body, "notice", LongestNotice, keepsLines: true);
        // Bad words are looked for in the language of the leader who writes, not in those of his
        // readers.
        Refusal.When(World.BadWords.Matches(notice, call.Player.Text(BadWords.Language)), "s_is_bad_word_tip");
        guild.Open(call).Set("notice", notice);
    }

    /// <summary>
    /// Sets the flag alone; whoever is already waiting isn't admitted by it.
    /// </summary>
    [Endpoint("guild/setAutoJoin")]
    private void SetDoor(PlayerCall call) => Led(call).Open(call).Set("auto_join", call.Body.GetBool("auto_join"));

    [Endpoint("guild/changeLogo")]
    private void ChangeLogo(PlayerCall call) => Led(call).Open(call).Set("logo", CheckLogo(call));

    [Endpoint("guild/changeName")]
    private void ChangeName(PlayerCall call) => Rename(call, "name");

    /// <summary>The same for clients that ask from the map.</summary>
    [Endpoint("union/changeUnionName")]
    private void ChangeNameOnMap(PlayerCall call) => Rename(call, "union_name");

    private void Rename(PlayerCall call, string key)
    {
        Guild guild = Led(call);
        // As with players: it may write its own name in another way.
        string name = CheckName(call, key, except: guild.Uid);
        // CheckName passes over the guild itself, so the very same name gets this far and has to
        // be stopped before it is paid for. One that merely looks like the old name goes through.
        Refusal.When(name == guild.Name, "s_guild_name_taken");
        call.Player.Pay("diamond", call.Tables.Misc.RenameUnionNameNeedDiamond);
        guild.Open(call).Set("name", name);
    }

    // A complete player leads a guild of neighbours with somebody at the door, one on the way is a member.
    public override void GrowSample(PlayerCall call, SampleStage stage)
    {
        PlayerWriter player = call.Player;
        // Makes a second run harmless to a player who already has a guild.
        if (Guild.Of(World, player.Uid) is not null) return;
        if (!stage.HasAll)
        {
            // Where no open guild has room, the player simply stays without one.
            Guild.In(World, player.Role.Nation).FirstOrDefault(static guild => guild.TakesEverybody && !guild.IsFull)?.Admit(call, player);
            return;
        }
        // The ending has 8 characters, so a name of 5 gives 13 and stays whole, while one of 12
        // would give 20 and is cut to 16.
        Guild guild = GuildChanges.Found(call, player, $"{player.Role.Name}'s Table"[..Math.Min(16, player.Role.Name.Length + 8)], Logos[2]);
        guild.Open(call).Set("notice", "Boss at eight, soup at nine. Bring a spoon.");
        // Of eight free neighbours, numbers 0 to 4 join and 5 to 7 ask. With five or fewer, nobody
        // is left at the door.
        foreach ((int number, string uid) in GuildNeighbours.Free(World, player.Role.Nation).Take(8).Index())
        {
            if (number < 5) guild.Admit(call, call.Other(uid));
            else guild.Ask(call, call.Other(uid));
        }
    }

    private Guild Own(PlayerCall call)
    {
        Guild? guild = Guild.Of(World, call.Player.Uid);
        Refusal.When(guild is null, "s_guild_none");
        return guild!;
    }

    private Guild Led(PlayerCall call)
    {
        Guild guild = Own(call);
        Refusal.Unless(guild.LeaderUid == call.Player.Uid, "s_need_guild_leader_perm");
        return guild;
    }

    /// <summary>
    /// Expects a caller who leads the guild. His own uid is refused, and so is anybody who isn't a
    /// member now.
    /// </summary>
    private static PlayerWriter Member(PlayerCall call, Guild guild)
    {
        string uid = call.Body.GetString("mem_uid");
        Refusal.When(uid == call.Player.Uid, "s_error_input");
        Refusal.Unless(guild.Members.Contains(uid), "s_guild_member_gone");
        return call.Other(uid);
    }

    /// <summary>
    /// Only a uid on this guild's list of applicants is opened for writing.
    /// </summary>
    private static PlayerWriter Applicant(PlayerCall call, Guild guild)
    {
        string uid = call.Body.GetString("req_uid");
        Refusal.Unless(guild.Applicants.Contains(uid), "s_error_input");
        return call.Other(uid);
    }

    private string CheckLogo(PlayerCall call)
    {
        string logo = call.Body.GetString("logo");
        Refusal.Unless(Logos.Contains(logo), "s_error_input");
        return logo;
    }

    /// <summary>
    /// Names are compared within the caller's nation only, so guilds of two nations may share one.
    /// The guild given as except is passed over, which lets a renamed guild keep a similar name.
    /// </summary>
    private string CheckName(PlayerCall call, string key = "name", string except = "")
    {
        string name = TypedText.CheckName(World, call.Body.GetString(key), "s_union_name_null_tip", call.Player.Text(BadWords.Language));
        Refusal.When(Guild.In(World, call.Role.Nation).Exists(guild => guild.Uid != except && NameLook.AreAlike(guild.Name, name)), "s_guild_name_taken");
        return name;
    }
}

/*
 * Keeps the roles in memory and in the database in step while they are listed, made, renamed,
 * given up and finally deleted. Memory is read and changed under World.Gate, while the database is
 * awaited outside it; if storing fails, Create forgets the new role and Release restores the old
 * one. CheckName guards names for both Create and Rename. A released role stays restorable until
 * StartDay deletes it.
 */
using System.Globalization;
using Dravo.Server.Accounts;
using Dravo.Server.Content;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>The roles of an account: list, make, name and release them.</summary>
internal sealed class Roles : Module
{
    /// <summary>
    /// Measured by TypedText.Length, and used here for suggested names only.
    /// </summary>
    private const int LongestName = 16;
    private const int MostRolesOfAccount = 12;

    private static readonly TimeSpan s_kept = TimeSpan.FromDays(30);

    /// <summary>
    /// Three endpoints share one answer: an empty nation_id lists the account's roles in all
    /// nations, the latest login first.
    /// </summary>
    [Endpoint("userMgr/getActorInfoListAsync")]
    [Endpoint("userMgr/listAllRoleAsync")]
    [Endpoint("userMgr/getAllNationUserInfo")]
    private async Task List(OpenCall call)
    {
        string account = await call.RequireAccount();
        string nation = call.Body.GetString("nation_id");
        // ToList runs the query while the gate is held; without it the roles would be read later,
        // when others may be changing them.
        lock (World.Gate)
            call.Reply["actor_list"] = World.Roles.OfAccount(account)
                .Where(role => nation.Length == 0 || role.Nation == nation)
                .OrderByDescending(role => role.LoginTime)
                .Select(object? (role) => Describe(role))
                .ToList();
    }

    [Endpoint("userMgr/newRole")]
    private async Task Create(OpenCall call)
    {
        string account = await call.RequireAccount();
        string head = call.Body.GetString("head_id");
        string hero = call.Body.GetString("master_hero");
        Refusal.Unless(World.Tables.Misc.MainHeroId.Contains(hero), "s_error_input");
        // No portrait at all is allowed; an id without a row gives null here, which is refused
        // like a row that can't be selected.
        Refusal.Unless(head.Length == 0 || World.Tables.Row<ActorIconRow>(head)?.CanSelect == true, "s_error_input");

        Role role;
        Task stored;
        lock (World.Gate)
        {
            // The search for an earlier try comes before the other checks, because a repeated
            // message would otherwise be refused for the very name or place that its first try
            // took.
            List<Role> roles = World.Roles.OfAccount(account).ToList();
            // The reply may have been lost: the same message makes no second role.
            if (roles.Find(one => call.Body.Message.Length > 0 && one.MadeBy == call.Body.Message) is { } made)
            {
                Answer(call, made);
                return;
            }
            string nation = call.Body.GetString("nation_id");
            if (World.Nations.WhyClosed(nation) is { } reason) throw new Refusal(reason);
            Refusal.When(roles.Count >= MostRolesOfAccount, "s_too_many_roles");
            string name = CheckName(call.Body.GetString("name"), nation, account, call.Body.GetString("language"));
            // The first one has been counted with its account.
            if (roles.Count > 0 || World.Roles.ReleasedBy(account).Any()) World.Accounts.Welcome(call.Body.From);
            role = new Role
            {
                Uid = $"p{Secrets.NewReadable(11)}",
                Id = World.Roles.TakeId(),
                Account = account,
                Nation = nation,
                Name = name,
                HeadId = head,
                LoginTime = World.Clock.UtcNow,
                MadeBy = call.Body.Message,
            };
            // Begin enters the role in memory before the gate opens, so the next request already
            // counts it and finds its name taken. The task is awaited further down, since C#
            // allows no await inside a lock.
            stored = World.Database.Run(Begin(role, hero));
        }
        try
        {
            await stored;
        }
        catch
        {
            // The role was entered before it was stored, so a failure has to take it out again, or
            // its name and place would stay occupied.
            lock (World.Gate) World.Roles.Forget(role);
            throw;
        }
        Answer(call, role);
    }

    [Endpoint("userMgr/getRandomActorName")]
    private Task SuggestName(OpenCall call)
    {
        (List<string> First, List<string> Last) names = World.Content.RoleNames(call.Body.GetString("locale"));
        lock (World.Gate)
        {
            string first = names.First[World.Dice.Below(names.First.Count)];
            // Looks at the last letter of the first name. The first range ends just before the
            // Hangul syllables, so Korean names get a space.
            string gap = first[^1] is (>= '\u3040' and < '\uAC00') or (>= '\u0E00' and < '\u0E80') ? "" : " "; // Chinese, Japanese and Thai write none
            string name = first + gap + names.Last[World.Dice.Below(names.Last.Count)];
            // A whole name that measures 16 is offered as it is; one of 17 shrinks to its first
            // part.
            call.Reply["name"] = TypedText.Length(name) <= LongestName ? name : first;
        }
        return Task.CompletedTask;
    }

    [Endpoint("rename/updateActorName")]
    private void Rename(PlayerCall call)
    {
        // He may write his own name in another way, but pays for none that he has.
        string name = CheckName(call.Body.GetString("name"), call.Role.Nation, call.Role.Account, call.Player.Text(BadWords.Language), except: call.Role.Uid);
        // CheckName leaves his own role out, so an unchanged name gets through it and is caught
        // here, before he pays.
        Refusal.When(name == call.Player.Text("name"), "s_actor_name_taken");
        call.Player.Pay("diamond", call.Tables.Misc.RenameNeedDiamond);
        call.Player.Set("name", name);
    }

    /// <summary>What players gave up a month ago is gone for good.</summary>
    public override void StartDay(WorldCall call)
    {
        // A role given up 31 days ago goes, one of 29 days stays. ToList copies the list first, so
        // that deleting can't disturb the loop.
        foreach (Role role in World.Roles.ReleasedBefore(call.Now - s_kept).ToList()) call.Write(World.Roles.Delete(role));
    }

    [Endpoint("nation/unbindActor")]
    private async Task Release(OpenCall call)
    {
        // The move for which he gives it up would be refused to him.
        Refusal.Unless(call.Body.GetStringList("packs").TrueForAll(World.Packs.Holds), "s_server_renewed");
        string account = await call.RequireAccount();
        string uid = call.Body.GetString("uid");
        Role? released = null;
        try
        {
            await World.Transactions.RunOutside(work =>
            {
                // A role that doesn't exist and one of another account get the same refusal.
                Refusal.Unless(World.Roles.Find(uid)?.Account == account, "s_player_gone");
                // Nobody's castle vanishes while he stands in it.
                Refusal.When(World.Gateway.IsConnected(uid), "s_error_refresh_later");
                PlayerWriter player = work.Other(uid);
                player.SayGoodbye();
                // Set only after both checks, so a refusal leaves it null and the catch below
                // passes it by.
                released = player.Role;
                work.Write(World.Roles.Release(released, work.Now));
            });
        }
        catch (IOException) when (released is not null)
        {
            // Storing failed after the role had been released in memory, so it is put back before
            // the error goes on.
            lock (World.Gate) _ = World.Roles.Restore(released);
            throw;
        }
        // Record, session and connection are dropped only once the release is stored; a failure
        // leaves them alone.
        lock (World.Gate) World.Records.Forget(uid);
        await World.Sessions.Close(uid);
        World.Gateway.Close(uid);
    }

    /// <summary>The name as it will be stored; refuses one that nobody could use, or that somebody has.</summary>
    private string CheckName(string name, string nation, string account, string language, string except = "")
    {
        // The checked spelling replaces the typed one, so the search for namesakes and the caller
        // both use what will be stored.
        name = TypedText.CheckName(World, name, "s_actor_name_can_not_empty", language);
        Refusal.When(World.Roles.IsNameTaken(name, nation, account, except), "s_actor_name_taken");
        return name;
    }

    /// <summary>Writes a role's first record. It is whole from here on, since others may give something before he ever comes in.</summary>
    private Action<Statements> Begin(Role role, string hero)
    {
        // Must run under the gate. This first call is made for its effect in memory; its
        // statements are dropped.
        World.Roles.Enter(role);
        PlayerWriter writer = new PlayerWriter(World.Records.Begin(role.Uid), World);
        writer.Set("uid", role.Uid);
        writer.Set("id", role.Id.ToString(CultureInfo.InvariantCulture));
        writer.Set("account_uid", role.Account);
        writer.Set("nation_id", role.Nation);
        writer.Set("name", role.Name);
        writer.Set("head_id", role.HeadId);
        writer.Set("level", 1);
        writer.Set("master_hero", hero);
        writer.Set("create_time", role.LoginTime);
        writer.Prepare();
        role.Follow(writer);
        // Entered again after Prepare and Follow, so that these statements are made from the role
        // as it stands then. The sum runs the role's statements first, then the record's.
        return World.Roles.Enter(role) + World.Records.Enter([writer], "", new Answer("", []));
    }

    private static void Answer(OpenCall call, Role role)
    {
        call.Reply["actor_uid"] = role.Uid;
        call.Reply["account_uid"] = role.Account;
    }

    private static JsonTree Describe(Role role) => Trees.Of(
        ("uid", role.Uid), ("account_uid", role.Account), ("nation_id", role.Nation), ("name", role.Name),
        ("head_id", role.HeadId), ("level", role.Level), ("login_time", ServerClock.Text(role.LoginTime)));
}

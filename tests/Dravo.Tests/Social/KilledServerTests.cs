/*
 * Checks that whatever a client was told is done is still done after the server process has gone
 * down. Two players befriend each other, share a guild and take gifts on a server that keeps its
 * data in a temporary folder. The process is then restarted, and the same requests are sent again:
 * a gift taken before must be refused, and the guild must still have its member.
 */
namespace Dravo.Tests.Social;

/// <summary>The server dies right after its answers: nobody loses a friend or a guild, and no gift comes back.</summary>
[TakesLong]
public sealed class KilledServerTests : IDisposable
{
    /// <summary>
    /// The server finds its data here again after the restart. The test's own "using" ends the
    /// process before Dispose deletes the folder.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private static async Task<ServerClient> Player(ServerProcess process, string name)
    {
        ServerClient player = new ServerClient(process.Url);
        await player.Register();
        await player.CreateRole(name);
        await player.Enter();
        await player.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        await player.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 1000));
        return player;
    }

    [Fact]
    public async Task Friends_guilds_and_taken_gifts_outlive_it()
    {
        using ServerProcess process = ServerProcess.Start(_folder);
        using ServerClient anna = await Player(process, "Anna");
        using ServerClient ben = await Player(process, "Ben");
        await anna.Do("friend/requestAddFriend", ("uid", ben.Uid));
        await ben.Do("friend/agreeAddFriend", ("uid", anna.Uid));
        await anna.Do("friend/giveStamina", ("uid", ben.Uid));
        await anna.Do("guild/createGuild", ("name", "Two Spoons"), ("logo", "guild_logo_2"));
        await ben.Do("guild/requestJoin", ("gid", anna.Record.GetString("guild.gid")));
        await anna.Do("guild/approveJoin", ("req_uid", ben.Uid));
        // Kept so that the very same letter can be asked for a second time after the restart.
        string letter = (await ben.Do("mail/getMails")).GetSubJsonTreeList("mails")[0].GetString("uid");
        await ben.Do("mail/takeMail", ("mail_uid", letter));
        await ben.Do("friend/takeStamina", ("uid", anna.Uid));
        // Nothing waits between the last answer and this call, so anything answered before it was
        // stored would be lost here.
        process.Restart();

        // Both clients carry on without registering or entering again.
        Assert.Equal("s_error_input", await ben.Try("mail/takeMail", ("mail_uid", letter)));
        Assert.Equal("s_error_stamina_had_get", await ben.Try("friend/takeStamina", ("uid", anna.Uid)));
        Assert.Equal("s_error_give_stamina_tomorrow", await anna.Try("friend/giveStamina", ("uid", ben.Uid)));
        Assert.Contains((await anna.Do("guild/listMember")).GetSubJsonTreeList("list"), member => member.GetString("uid") == ben.Uid);
    }
}

using Dravo.Server;

namespace Dravo.Tests.Support;

/// <summary>A whole client with a new player in the world of a server of its own.</summary>
public sealed class PlayingClient : IDisposable
{
    private readonly ServerOptions _options;

    /// <param name="stage">How far the player has come.</param>
    /// <param name="fightProgram">Where neighbours are to fight true battles; else power decides.</param>
    /// <param name="folder">Where the server keeps everything, if it is to start again.</param>
    /// <param name="settings">The server's, where they differ from the usual ones.</param>
    public PlayingClient(string stage = SamplePlayer.New, IReadOnlyList<string>? fightProgram = null, string? folder = null, JsonTree? settings = null)
    {
        _options = new ServerOptions
        {
            PasswordRounds = 10,
            Testers = ["*"],
            Seed = 1,
            FightProgram = fightProgram,
            DataFolder = folder,
            Port = folder is null ? 0 : Loopback.FreePort(),
            Configuration = settings,
        };
        Server = GameServer.Start(_options);
        Game = new GameDriver(Server);
        Game.Step();
        Do(SamplePlayer.Enter(stage));
    }

    public GameServer Server { get; private set; }

    public GameDriver Game { get; }

    public SceneObject Actor => GlobalManager.main_actor!;

    /// <summary>The record as the client mirrors it.</summary>
    public JsonTree Record => Actor.GetPropController()!.__GetJsonTree();

    /// <summary>Ends the server and starts it again on the same records, while the client goes on.</summary>
    public void RestartServer()
    {
        Server.Dispose();
        Server = GameServer.Start(_options);
    }

    /// <summary>The player leaves and comes in again, into a city that has known nothing of him.</summary>
    public void StartAgain()
    {
        Game.Root.GotoState(GlobalManager.SN_ENTER_SERVER, false, Leave());
        Game.WaitForState(GlobalManager.SN_CITY);
    }

    /// <summary>The player stands at the door, and has said who he is.</summary>
    /// <returns>The role with which he would come in again.</returns>
    public JsonTree Leave()
    {
        JsonTree role = JsonTree.Create("account_uid", Record.GetString("account_uid"), "nation_id", Record.GetString("nation_id"), "uid", Record.GetString("uid"));
        JsonTree user = Game.Root.userInfo;
        Game.Root.GotoState(GlobalManager.SN_PLATFORM_LOGIN, true, null);
        Game.WaitFor("PlatformLoginUI");
        Game.Root.userInfo = user;
        return role;
    }

    /// <summary>Runs a routine to its end.</summary>
    public void Do(System.Collections.IEnumerator steps)
    {
        Routine routine = GlobalManager.instance.StartRoutine(steps);
        Game.Until(() => routine.IsDone, what: "the end of a routine");
    }

    /// <summary>A tester's command, such as "addItem".</summary>
    public void Command(string name, params object?[] parameters) => Do(SamplePlayer.Command(name, parameters));

    /// <summary>A request that must succeed; its changes are in the record then.</summary>
    public void Ask(string url, JsonTree? body = null)
    {
        string? answer = null;
        GlobalManager.requestMgr.Request(url, body ?? new JsonTree(), (_, _, error, _) => answer = error, isHandleError: true);
        Game.Until(() => answer is not null, what: url);
        Assert.True(answer == "ok", $"{url}: {answer}");
    }

    /// <summary>The city at nine o'clock of the next day; the client hears of it as it does of any new day.</summary>
    public void WakeUp() => WakeUp(GlobalManager.serverLocalTime.Midnight().AddDays(1).AddHours(9));

    public void WakeUp(DateTimeOffset time)
    {
        Command("modify_time", "seconds", (int)(time - GlobalManager.serverLocalTime).TotalSeconds);
        GlobalManager.requestMgr.SyncPlayerData();
        Game.Run(1);
        UIMgr.instance.ResetAllUI();
        ReadAdvice();
        UIMgr.instance.ShowUI("MainUI");
        Game.WaitFor("MainUI");
        Game.Run(2);
    }

    /// <summary>The host's advice of the day would cover what is to be seen.</summary>
    public void ReadAdvice() => World.Current.Device.Store.SetInt(UIActivityPush.KeyOf(Record.GetString("uid")), GlobalManager.gameDate.DayOfYear);

    public void Dispose()
    {
        try
        {
            Game.Dispose();
        }
        finally
        {
            Server.Dispose();
        }
        Assert.Equal(0, Server.Errors);
    }
}

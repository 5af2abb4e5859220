using System.Globalization;

namespace Dravo.Tests.Tools;

/// <summary>
/// Clicks, drags and keys by chance, on screens and in fights by chance, in a window that changes its size and loses the focus, while
/// the server answers badly now and then. On every other way it also answers late, and nobody waits for it. ./monkey plays the same for
/// as long as one likes.
/// </summary>
[Collection("client")]
[TakesLong]
public sealed class MonkeyRunTests
{
    private const int ClicksOnOneWay = 100;
    private const double SpoiltRequests = 0.03;

    private const int LongestDelay = 250;
    private const int WaysOfOnePlayer = 20;

    private const float LongestWay = 600;

    private static readonly string[] s_stages = [SamplePlayer.Complete, SamplePlayer.Middle, SamplePlayer.New];

    /// <summary>The testers' own console and phone, and screens that nobody meets in the city: of battles and of the way in, and a payment that nobody ordered.</summary>
    private static readonly string[] s_forbidden =
    [
        "TestUI", "PhonePanelUI", "CombatUI", "PlaybackCombatUI", "LevelCombatFailUI", "AltPayPromptUI", "SelectPayModeUI", "LogoUI", "GameAdviceUI", "SelectServerUI", "SelectRoleUI", "RegionSelectUI",
        "PlatformLoginUI", "SelectLoginPlatformUI", "QarvoLoginUI", "HistoricalBackgroundUI", "ActorCreateUI", "ActorCreateSuccessUI",
    ];

    private static readonly Key[] s_keys = [Key.Escape, Key.Enter, Key.Tab, Key.Backspace, Key.Space, Key.Left, Key.Down, Key.A, Key.F5];

    private static readonly string[] s_currencies = ["money", "diamond", "stamina"];

    private readonly List<string> _faults = [];

    [Fact]
    public void Whatever_is_clicked_nothing_breaks_and_there_is_always_a_way_home()
    {
        int ways = Setting("DRAVO_MONKEY_CLICKS", 600) / ClicksOnOneWay;
        int seed = Setting("DRAVO_MONKEY_SEED", 1);
        for (int way = 1; way <= ways;) way = PlayAsSomebodyNew(way, ways, seed);
        Assert.True(_faults.Count == 0, $"{_faults.Count} faults with seed {seed}\n{string.Join('\n', _faults)}");
    }

    /// <summary>For some ways, or until the monkey has left the game.</summary>
    /// <returns>The way to go on with.</returns>
    private int PlayAsSomebodyNew(int way, int ways, int seed)
    {
        string stage = s_stages[(way / WaysOfOnePlayer + seed - 1) % s_stages.Length];
        int end = Math.Min(ways, way + WaysOfOnePlayer - 1);
        using PlayingClient player = new PlayingClient(stage);
        using FaultyServer line = new FaultyServer(player.Server.Url);
        player.Do(SampleScenes.City());
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        bool isPlaying = true;
        for (; way <= end && isPlaying; way++)
        {
            RandomSource.Seed(seed * 10_000 + way);
            string? fight = stage == SamplePlayer.Complete && way % 3 == 0 ? BeginAnyFight() : null;
            ShowTools(player, false);
            line.SpoilByChance(SpoiltRequests, seed + way);
            string start = fight ?? OpenAnyScreen(player.Game);
            player.Game.IsImpatient = way % 2 == 0;
            if (player.Game.IsImpatient) line.Delay = TimeSpan.FromMilliseconds(RandomSource.Shared.Next(LongestDelay));
            Play(player.Game);
            player.Game.IsImpatient = false;
            line.Delay = TimeSpan.Zero;
            line.SpoilByChance(0, seed);
            string last = GameDriver.OpenScreens;
            bool isHome = player.Game.World.IsQuitting || ComesHome(player.Game);
            if (!isHome) Note($"no way out of {last}; open at the end: {GameDriver.OpenScreens} {Question(player.Game)} in {GlobalManager.instance.currentState?.name}");
            isPlaying = !player.Game.World.IsQuitting && GlobalManager.main_actor.IsAlive();
            if (isPlaying && !isHome)
            {
                UIMgr.instance.ResetAllUI();
                player.Do(SampleScenes.City());
            }
            if (isPlaying) ShowTools(player, true);
            if (isPlaying && FindDifference(player) is { Length: > 0 } difference) Note($"the record doesn't add up: {difference}");
            foreach (string error in player.Game.TakeErrors()) Note(string.Join('\n', error.Split('\n').Take(9)));

            void Note(string fault) => _faults.Add($"way {way} as {stage} from {start}: {fault}");
        }
        return way;
    }

    private static int Setting(string name, int usual) =>
        int.TryParse(Environment.GetEnvironmentVariable(name), CultureInfo.InvariantCulture, out int given) ? given : usual;

    private static string OpenAnyScreen(GameDriver game)
    {
        string[] names = [.. Screens.Names.Except(s_forbidden).Where(static name => !name.StartsWith("Sample", StringComparison.Ordinal)).Order(StringComparer.Ordinal)];
        string screen = names[RandomSource.Shared.Next(names.Length)];
        Screens.OpenSample(screen);
        game.Run(1);
        return screen;
    }

    /// <summary>A tester's commands open the way into all modes.</summary>
    private static string BeginAnyFight()
    {
        string mode = RestlessFighter.Modes[RandomSource.Shared.Next(RestlessFighter.Modes.Count)];
        new RestlessFighter(new XRandom((uint)RandomSource.Shared.Next(1000))).Begin(mode);
        return mode;
    }

    private static void Play(GameDriver game)
    {
        MonkeyTest.instance!.StartMonkeyTest(ClicksOnOneWay + 1);
        for (double start = game.World.Clock.UnscaledTime; MonkeyTest.instance.isRunning && !game.World.IsQuitting && game.World.Clock.UnscaledTime - start < LongestWay;)
        {
            RandomSource chance = RandomSource.Shared;
            if (chance.Next(20) == 0) game.Press(s_keys[chance.Next(s_keys.Length)]);
            if (chance.Next(150) == 0) game.World.TellFocus(chance.Next(2) == 0);
            if (chance.Next(150) == 0) game.World.Screen.SetResolution(chance.Next(320, 2560), chance.Next(300, 1300));
            game.Step();
            if (game.IsImpatient && !UIMgr.isInputEnabled) Task.Delay(1).Wait(); // the game's time doesn't run away from the server's
        }
        if (MonkeyTest.instance.isRunning && !game.World.IsQuitting) Log.Error($"the screen takes no input any more: {GameDriver.OpenScreens}");
        MonkeyTest.instance.StopMonkeyTest();
        game.World.TellFocus(true);
        game.World.Screen.SetResolution(1280, 800);
    }

    /// <summary>The back key leads home, whatever is open. A battle asks first.</summary>
    private static bool ComesHome(GameDriver game)
    {
        for (int i = 0; i < 60; i++)
        {
            // An answer on its way may end the battle, and its dialog with it, or ask whether to try again.
            game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
            if (IsHome()) return true;
            BattleState? battle = GlobalManager.instance.currentBattleState;
            bool isFighting = battle is not null;
            if (battle is { can_exit_battle: false, battleState: BATTLE_STATE.START }) game.Run(10); // who has begun it must see it through
            else if (isFighting && PlayerHand.IsReady("MessageBox") && UIMgr.instance.FrontUI is UIMessageBox) UiInput.Current!.Click(PlayerHand.Answer(0)); // at once: it may be closing
            else if (isFighting && PlayerHand.IsReady("BattlePauseUI")) UiInput.Current!.Click(game.Widget("BattlePauseUI", "ExitBtn"));
            else game.Press(Key.Escape);
            game.Run(1);
        }
        return IsHome();
    }

    private static string Question(GameDriver game) => UIMgr.instance.IsUIActive("MessageBox") ? game.TextOf("MessageBox", "Message") : "";

    /// <summary>In the city, or before it, where the back key leads out of the game.</summary>
    private static bool IsHome() => GlobalManager.instance.currentState is UserPlatformLoginState { isStartOK: true } or RoleCreateState || IsInCity();

    private static bool IsInCity() => GlobalManager.instance.currentState is { isStartOK: true, name: GlobalManager.SN_CITY }
        && UIMgr.uiRoot.Children.All(static o => !o.ActiveSelf || o.Name == "MainUI" || o.GetComponent<XUI>() is not { TakesEscape: true });

    /// <summary>The monkey is no tester: the settings lead it nowhere that a player can't go.</summary>
    private static void ShowTools(PlayingClient player, bool isTester)
    {
        foreach (string right in (string[])["is_tester", "is_report_gm"]) player.Actor.GetPropController()!.SetBool(right, isTester, false);
    }

    /// <summary>The client knows exactly what the server has stored, and nobody owes anything.</summary>
    private static string FindDifference(PlayingClient player)
    {
        // Any answer brings what time alone has changed meanwhile.
        player.Ask("sync/slowSync");
        SortedSet<string> different = [.. Leaves(player.Record)];
        GlobalManager.requestMgr.SyncPlayerData();
        player.Game.Run(1);
        different.SymmetricExceptWith(Leaves(player.Record));
        different.UnionWith(s_currencies.Where(currency => player.Record.GetInt(currency) < 0));
        return string.Join(' ', different.Take(9));
    }

    private static IEnumerable<string> Leaves(JsonTree tree, string path = "") => tree.Keys.SelectMany(key => tree.GetObject(key) switch
    {
        null => [],
        JsonTree below => Leaves(below, $"{path}{key}."),
        var value => [$"{path}{key}={value}"],
    });
}

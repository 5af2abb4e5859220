using System.Collections;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Dravo.Client;
using Dravo.Desktop.Sound;
using Dravo.Desktop.Window.Input;
using Dravo.Desktop.World3D;
using Dravo.Engine;
using Dravo.Engine.Effects;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;
using Dravo.Engine.Sound;
using Dravo.Engine.Style;
using Dravo.Engine.Ui;
using Dravo.Rules;
using Dravo.Server;
using static SDL.SDL3;

namespace Dravo.Desktop.Window;

/// <summary>The game in its window: server, client, sound and drawing, moved frame by frame until the player leaves.</summary>
public sealed class GameProgram : IDisposable
{
    private const int MinimisedFrameRate = 30;

    /// <summary>The client starts in many small steps, and nobody sees so many pictures. Where the processor draws, the login's own would come only after all of them.</summary>
    private const int OpeningFrameRate = 250;

    private readonly EndRequest _end = new(PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP);
    private readonly LogFile _log;
    private readonly LocalServer _server;
    private readonly GameWindow _window;
    private readonly WindowPlace _place;
    private readonly Curtain _curtain;
    private readonly World _world;
    private readonly ClientHost _client;
    private readonly SystemInput _input;
    private readonly WorldRenderer _scene;
    private readonly InterfacePainter _interface;
    private readonly PageFade _fade;
    private readonly PictureClock _pictures = new();
    private readonly SoundPlayer _sound;
    private readonly float _pace;
    private Task<SceneModel>? _firstScene;
    private IEnumerator? _preparing;
    private bool _hasFocus = true;
    private bool _isMinimised;
    private bool _isOpen;

    /// <param name="pace">Seconds by which each frame moves the game; 0 follows the real clock.</param>
    public GameProgram(LaunchOptions options, float pace = 0)
    {
        SpareMemory.Begin();
        WaitForLoadLevel.Covered = CleanUp;
        _pace = pace;
        Arrival.IsOn = pace == 0;
        _log = new LogFile(options.Data);
        Task<Curtain> curtain = Task.Run(static () => new Curtain()); // whoever paints first waits until the system's fonts are known
        _world = new World(new GameClock(isManual: pace > 0), new Device(options.Data));
        WebPages.Opener = WebPages.OpenWithSystem;
        JsonTree settings = options.Phone is { } phone ? PlugIn(phone) : JsonTree.Create("own_world", true);
        Task<LocalServer> server = Task.Run(() => new LocalServer(
            options.Server, Path.Combine(options.Data, "server"), options.Testers, settings: settings, isHurried: pace > 0)); // starts while the window opens
        _firstScene = Task.Run(BuildFirstScene);
        _ = Task.Run(ClientHost.Prepare);
        _place = new WindowPlace(_world.Device.Store, options);
        Task<DrawingBoard> board = curtain.ContinueWith(_ => new DrawingBoard(GameWindow.ScaleAt(_place.Width, _place.Height)), TaskScheduler.Default);
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Task.WaitAny(board); // the end would pull the fonts away from whoever still looks through them
        _window = new GameWindow(_place.Width, _place.Height);
        _scene = new WorldRenderer(_world);
        _curtain = curtain.GetAwaiter().GetResult();
        _place.Open();
        _curtain.Show();
        _scene.Prepare();
        _curtain.Show();
        _interface = new InterfacePainter(board);
        _fade = new PageFade();
        _sound = new SoundPlayer(ContentFolder.At("sound"));
        Audio.Output = _sound;
        _input = new SystemInput(_world.Input, WindowPlace.ToggleFullScreen, NextPicture);
        _world.Device.Clipboard.Reader = SDL_GetClipboardText;
        _world.Device.Clipboard.Writer = static text => SDL_SetClipboardText(text);
        _world.Screen.ResolutionWanted += WindowPlace.Resize;
        _world.Screen.PageTurned += _fade.Begin;
        _world.Screen.PageTurned += _input.TurnPage;
        _world.Drawing += Draw;
        TellSize();
        _fade.Draw(0); // takes its time only once
        PrepareFirstScene(server);
        _server = server.GetAwaiter().GetResult();
        BuiltInTexts.Provide("server", _server.Configuration);
        RequireChannel();
        _client = new ClientHost(_world);
    }

    /// <summary>Nothing is shown of a minimised window, so the screen doesn't slow its pictures down. Until there is a landscape to see, the game hurries.</summary>
    private int PicturesPerSecond => _isMinimised ? MinimisedFrameRate : _isOpen ? _world.Clock.TargetFrameRate : OpeningFrameRate;

    /// <summary>Called when a frame is complete and before it is shown.</summary>
    public Action? Drawn { get; set; }

    public void Run()
    {
        while (!_input.IsClosing && !_world.IsQuitting && !_end.Made.IsCompleted)
        {
            _pictures.Wait(PicturesPerSecond);
            _input.Report();
            NextPicture();
        }
    }

    public void Dispose()
    {
        GameWindow.Hide();
        _client.Dispose();
        Audio.Output = null;
        _sound.Dispose();
        _fade.Dispose();
        _interface.Dispose();
        _scene.Dispose();
        _curtain.Dispose();
        _server.Dispose();
        _log.Dispose();
        _input.Dispose();
        _window.Dispose();
        _end.Dispose();
    }

    /// <summary>A client that belongs to no channel of its server would look for it for ever.</summary>
    private void RequireChannel()
    {
        string channel = JsonTree.Parse(BuiltInTexts.Load("client")?.Text ?? "{}")!.GetString("channel");
        if (JsonTree.Parse(_server.Configuration)!.GetSubJsonTree("regions") is { } channels && !channels.ContainsKey(channel))
            throw new GameDataException($"client/client.json: channel is '{channel}', and the server has {string.Join(", ", channels.Keys)}");
    }

    /// <summary>The server inside believes this phone's users and payments, since both know a key that nobody else has.</summary>
    private static JsonTree PlugIn(JsonTree script)
    {
        string key = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));
        PhoneHost.Current = new SimulatedPhone(script, key);
        JsonTree settings = script.GetSubJsonTree("settings")?.Clone() ?? new JsonTree();
        settings.SetString("channel_key", key);
        return settings;
    }

    /// <summary>Behind the loading screen.</summary>
    private void CleanUp()
    {
        FigureLibrary.Shared.ForgetOld();
        _scene.ForgetOld();
        SpareMemory.Pack();
    }

    /// <summary>The player sees it first. Without the city there is no way on from it: a slip there is told before he has entered anything.</summary>
    private static async Task<SceneModel> BuildFirstScene()
    {
        SceneDescription scene = SceneLibrary.Shared.Find(UserPlatformLoginState.Scene);
        _ = Task.Run(() => Array.ForEach(scene.Effects, static ambient => EffectLibrary.Shared.Find(ambient.Effect))); // else its first picture would read them
        Task city = Task.Run(static () => SceneLibrary.Shared.Find(CityStateV2.Scene));
        SceneModel first = SceneLibrary.Shared.BuildModel(UserPlatformLoginState.Scene);
        await city;
        return first;
    }

    /// <summary>
    /// While the client talks to the server, each frame brings the landscape of the login a step nearer. Else the game would
    /// stand still for half a second at the end.
    /// </summary>
    private void PrepareFirstScene()
    {
        if (_firstScene is not { IsCompleted: true }) return;
        _preparing ??= _scene.Prepare(_firstScene.GetAwaiter().GetResult());
        if (!_preparing.MoveNext()) (_firstScene, _preparing) = (null, null);
    }

    /// <summary>The same for as long as there is no server to talk to.</summary>
    private void PrepareFirstScene(Task server)
    {
        while (_firstScene is { } scene)
        {
            Task.WaitAny(server, scene);
            if (server.IsCompleted || scene.IsFaulted) return; // what is wrong with it is told once the game can end in good order
            PrepareFirstScene();
            _curtain.Show();
        }
    }

    private void NextPicture()
    {
        float seconds = _pictures.Next();
        if (_pace > 0) seconds = _pace;
        TellWindow();
        _sound.Update(seconds);
        SpareMemory.Update(seconds);
        PrepareFirstScene();
        _world.Step(seconds);
    }

    private void TellWindow()
    {
        TellSize();
        GameWindow.FollowSize();
        _place.Follow();
        if (GameWindow.HasFocus != _hasFocus)
        {
            TimeZoneInfo.ClearCachedData(); // people travel with a game that is never quit
            _world.TellFocus(_hasFocus = !_hasFocus);
        }
        if (GameWindow.IsMinimised != _isMinimised) _world.TellPause(_isMinimised = !_isMinimised);
    }

    private void TellSize()
    {
        (int width, int height) = GameWindow.PixelSize;
        _world.Screen.TellSize(width, height);
    }

    /// <summary>The first landscape is there. Until then the game hurries.</summary>
    private void Open()
    {
        _isOpen = true;
        if (_pace == 0) _ = CompileAhead.Begin();
        GameWindow.FollowScreen();
    }

    private void Draw()
    {
        GameWindow.BeginPicture();
        if (_scene.Draw())
        {
            _curtain.PutAway();
            if (!_isOpen) Open();
        }
        else _curtain.Draw();
        if (UiRoot.Current is { } root)
        {
            _interface.Draw(root);
        }
        _fade.Draw(_world.Clock.UnscaledDeltaTime);
        Drawn?.Invoke();
        GameWindow.EndPicture();
    }
}

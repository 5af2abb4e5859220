using System.Collections;
using Dravo.Client;
using Dravo.Desktop.Window;
using Dravo.Desktop.World3D;
using Dravo.Engine;
using Dravo.Engine.Drawing;
using Dravo.Engine.Figures;
using Dravo.Engine.Shots;
using Dravo.Engine.Ui;
using Dravo.Rules;

namespace Dravo.Desktop.Shots;

/// <summary>A picture of the running client as the window shows it, taken when a routine has brought it where it should be.</summary>
/// <param name="server">Null for screens that need none.</param>
public sealed class GameShot(InterfacePainter painter, LocalServer? server)
{
    private const float Frame = 1 / 30f;

    /// <summary>Game seconds after which a routine is given up.</summary>
    private const float Patience = 90;

    /// <summary>The same for a film, which may be as long as a player's first evening.</summary>
    private const float FilmPatience = 1500;

    /// <summary>Opening movements are over then.</summary>
    private const float SettleTime = 1;

    /// <summary>Opens a screen over the city of a player who has everything. Before the login, the start of the game would hide it.</summary>
    private static IEnumerator Open(string screen)
    {
        yield return SamplePlayer.Enter(SamplePlayer.Complete);
        yield return SampleScenes.City();
        Screens.OpenSample(screen);
        yield return new WaitSeconds(SettleTime); // many ask the server for what they show
        while (!UIMgr.instance.IsUIActive(screen) || GlobalManager.requestMgr.isAwaited)
        {
            yield return null;
        }
    }

    private static readonly TimeSpan s_answerPatience = TimeSpan.FromSeconds(5);

    private string? _wanted, _sample;
    private bool _isHanging;

    /// <summary>Screens that a picture shows.</summary>
    public HashSet<string> Seen { get; init; } = [];

    /// <summary>Also tells which texts are hard to read.</summary>
    public bool MeasuresContrast { get; init; }

    /// <summary>English name of the language; for others than English it also tells which texts lack room.</summary>
    public string Language { get; init; } = Languages.English;

    /// <returns>False if the routine did not end or something went wrong on the way.</returns>
    public bool Save(IEnumerator steps, string path) => Watch(path, () => Run(steps, path, isFilm: false));

    /// <summary>A screen on which nothing is written is a layer of others, and gets no picture of its own.</summary>
    public bool SaveSample(string screen, string path)
    {
        _sample = screen;
        return Save(Open(screen), path);
    }

    /// <summary>Each picture has its own name after the film's.</summary>
    public bool Save(Film film, string path) => Watch(path, () => Run(film.Steps(Look), path, isFilm: true));

    private IEnumerator Look(string name)
    {
        for (_wanted = name; _wanted != null;)
        {
            yield return null;
        }
    }

    private static bool Watch(string path, Func<bool> run)
    {
        int faults = 0;
        void Listen(string text, string stackTrace, LogLevel level)
        {
            if (level is LogLevel.Error or LogLevel.Exception)
            {
                faults++;
                Console.Error.WriteLine($"{Path.GetFileNameWithoutExtension(path)}: {text}\n{stackTrace}");
            }
        }
        Log.Written += Listen;
        try
        {
            return run() && faults == 0;
        }
        finally
        {
            Log.Written -= Listen;
        }
    }

    private bool Run(IEnumerator steps, string path, bool isFilm)
    {
        if (server != null)
        {
            BuiltInTexts.Provide("server", server.Configuration);
        }
        else
        {
            BuiltInTexts.Withdraw("server"); // an earlier picture may have had one
        }
        World world = new World(new GameClock(isManual: true));
        world.Device.Store.SetText(LocalizationMgr.StoreKey, Language);
        (int width, int height) = GameWindow.PixelSize;
        world.Screen.TellSize(width, height);
        using WorldRenderer scene = new WorldRenderer(world, isSimple: false) { Oversampling = 2 };
        Arrival.IsOn = true; // pictures show how it ends
        PictureLoader.Waits = true;
        using ClientHost client = new ClientHost(world);
        world.Step(Frame);
        Routine routine = GlobalManager.instance.StartRoutine(steps);
        float patience = isFilm ? FilmPatience : Patience;
        for (float time = 0; !routine.IsDone && time < patience; time += Frame)
        {
            Step(world);
            if (isFilm)
            {
                world.Visuals.Advance(Frame);
            }
            if (_wanted != null)
            {
                Take(world, scene, path.Replace(".png", $"-{_wanted}.png"));
                _wanted = null;
            }
        }
        if (!routine.IsDone)
        {
            Console.Error.WriteLine($"{path}: gave up after {patience} s of game time");
        }
        if (!isFilm)
        {
            for (float time = 0; time < SettleTime; time += Frame) Step(world);
            if (_sample is null || IsWritten(_sample)) Take(world, scene, path);
            else Console.WriteLine($"{_sample}: a layer without texts");
        }
        return routine.IsDone;
    }

    private static bool IsWritten(string screen) =>
        UIMgr.instance.FindUI(screen)?.GetComponentsInChildren<Label>().Any(static label => label.Text.Length > 0) == true;

    /// <summary>Answers and figures arrive in real time, which must not run behind the game's.</summary>
    private void Step(World world)
    {
        world.Step(Frame);
        if (server != null) Task.Delay(2).Wait(); // the gateway speaks without being asked
        if (!world.Routines.AwaitsOutside) _isHanging = false;
        else if (!_isHanging) _isHanging = !SpinWait.SpinUntil(() => !world.Routines.AwaitsOutside, s_answerPatience);
    }

    private void Take(World world, WorldRenderer scene, string path)
    {
        GameWindow.BeginPicture();
        Draw();
        PictureFile.SaveWindow(path);
        Seen.UnionWith(Screens.Names.Where(UIMgr.instance.IsUIActive));
        Console.WriteLine($"{path}  {painter.DrawCalls} draw calls for the interface");
        if (MeasuresContrast && UiRoot.Current is { } shown)
        {
            foreach (string text in ContrastCheck.Run(shown, Draw)) Console.WriteLine(text);
        }
        if (Language != Languages.English)
        {
            foreach (Label label in UiRoot.Current!.Object.GetComponentsInChildren<Label>().Where(static label => label.IsCrowded)) Console.WriteLine($"  no room: \"{label.PlainText}\"");
        }
        GameWindow.EndPicture();

        void Draw()
        {
            scene.Draw();
            if (UiRoot.Current is not { } root) return;
            if (world.Visuals.Scenery == null)
            {
                painter.DrawBackdrop(root);
            }
            painter.Draw(root);
        }
    }
}

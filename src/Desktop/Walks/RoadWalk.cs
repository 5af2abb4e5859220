/*
 * Lets a scripted player go through the start of the game, and turns what happened into pictures,
 * times and an exit code. Run reads the words, makes the game on a temporary data folder and calls
 * Play, which starts Walk as a routine and then runs the game until it quits. Walk plays the
 * steps, and Save, handed to them as a callback, takes a picture whenever they ask for one.
 * Meanwhile Listen gathers logged errors, which Play prints at the end.
 */
using System.Collections;
using System.Globalization;
using Dravo.Client;
using Dravo.Desktop.Shots;
using Dravo.Desktop.Window;
using Dravo.Engine;

namespace Dravo.Desktop.Walks;

/// <summary>
/// Plays a new player's first steps in the real window, saves what there was to be seen, and prints how long the player
/// had to wait.
/// </summary>
public sealed class RoadWalk
{
    public const string Usage = """
        Dravo walk DIR [--quick] [--on] [--blow] [--window 1280x800]   plays a new player's first evening and saves pictures of it
          --blow    only to the first blow of the first fight, by somebody who reads nothing
          --on      plays on, through the whole first dungeon
          --quick   several times as fast as a player lives through it, and without a word about how long it took
        """;

    private const string Quick = "--quick";
    private const string On = "--on";
    private const string Blow = "--blow";
    private const float QuickPace = 0.2f;

    private readonly GameProgram _game;
    private readonly string _folder;
    private readonly FirstEvening _evening;
    private readonly bool _playsOn;
    /// <summary>
    /// Null unless --blow was given. It decides both what Walk plays and which numbers Play prints.
    /// </summary>
    private FirstBlow? _blow;
    private readonly List<string> _faults = [];
    private int _pictures;
    private bool _isOver;

    private RoadWalk(GameProgram game, string folder, bool playsOn)
    {
        (_game, _folder, _playsOn) = (game, folder, playsOn);
        _evening = new FirstEvening(Save);
    }

    /// <returns>The exit code: 0 if the player came home and nothing went wrong on the way.</returns>
    public static int Run(string folder, string[] words)
    {
        DirectoryInfo data = Directory.CreateTempSubdirectory("dravo-walk-");
        try
        {
            // The walk's own words are taken out first, and only the rest goes to the launch
            // options.
            if (LaunchOptions.Read([.. words.Where(static word => word is not (Quick or On or Blow)), "--data", data.FullName]) is not { } options)
            {
                Console.Error.WriteLine(Usage);
                return 2;
            }
            Directory.CreateDirectory(folder);
            using GameProgram game = new GameProgram(options, words.Contains(Quick) ? QuickPace : 0);
            return new RoadWalk(game, folder, words.Contains(On)) { _blow = words.Contains(Blow) ? new FirstBlow() : null }.Play();
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    private int Play()
    {
        // Listens before the routine starts, so that errors from its first step count too.
        Log.Written += Listen;
        GlobalManager.instance.StartRoutine(Walk());
        _game.Run();
        Log.Written -= Listen;
        foreach (string fault in _faults)
        {
            Console.Error.WriteLine(fault);
        }
        if (_blow is not null)
        {
            Print("first-blow-clicks", _blow.Clicks, "clicks");
            Print("first-blow-s", _blow.Seconds);
        }
        else if (!World.Current.Clock.IsManual)
        {
            Print("start-to-login", _evening.StartToLogin);
            Print("login-to-victory", _evening.LoginToVictory);
            Print("login-to-city", _evening.LoginToCity);
        }
        // Coming home is not enough: a single logged error also makes it 1.
        return _isOver && _faults.Count == 0 ? 0 : 1;
    }

    private IEnumerator Walk()
    {
        try
        {
            // With --blow the first evening is not played at all, only the way to the first blow.
            yield return _blow?.Play() ?? _evening.Play();
            if (_playsOn) yield return new FirstHour(Save).Play();
            // Stays false when a step above throws, as the finally block then runs without passing
            // here.
            _isOver = true;
        }
        finally
        {
            World.Current.Quit(); // also when the player got stuck
        }
    }

    /// <summary>
    /// A routine that ends only once the picture is on disk, so the player waits and the scene
    /// asked for is not left before it is saved.
    /// </summary>
    private IEnumerator Save(string name)
    {
        bool isSaved = false;
        _game.Drawn = () =>
        {
            // The number goes up with each picture, so names sort in the order of the walk: 01, 02
            // and so on.
            PictureFile.SaveWindow(Path.Combine(_folder, $"{++_pictures:00}-{name}.png"));
            (_game.Drawn, isSaved) = (null, true);
        };
        // Each yield gives control back to the game, which has to go on for Drawn to be called.
        while (!isSaved)
        {
            yield return null;
        }
    }

    private void Listen(string text, string stackTrace, LogLevel level)
    {
        // Warnings and plain messages don't spoil the walk.
        if (level is LogLevel.Error or LogLevel.Exception)
        {
            _faults.Add($"{text}\n{stackTrace}");
        }
    }

    /// <summary>
    /// The invariant culture keeps the decimal point the same on every machine; 12.3456 is printed
    /// as 12.346, and 2 as 2.
    /// </summary>
    private static void Print(string name, double value, string unit = "s") =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}\t{value:0.###}\t{unit}"));
}

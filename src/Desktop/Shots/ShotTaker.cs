/*
 * Carries out an order: each name becomes a shot, saved as a PNG in the order's folder. Run
 * prepares the client, opens a hidden window with a painter and hands over to TakeAll, which
 * refuses the whole order if a name is unknown. Take looks a name up and lets the type of what it
 * finds decide how it is saved. Films, step sequences and samples go through a GameShot; these
 * share the painter, the set of seen names and, unless a film brings its own settings, one server.
 */
using System.Collections;
using System.Reflection;
using Dravo.Client;
using Dravo.Desktop.Sheets;
using Dravo.Desktop.Studio;
using Dravo.Desktop.Window;
using Dravo.Engine.Shots;
using Dravo.Engine.Ui;
using SkiaSharp;

namespace Dravo.Desktop.Shots;

/// <summary>Takes the pictures that were asked for, each under its name. The name of a screen opens it with its sample.</summary>
public sealed class ShotTaker : IDisposable
{
    private readonly SortedDictionary<string, MethodInfo> _shots = ShotBook.Collect(typeof(ShotTaker).Assembly, typeof(ClientHost).Assembly);
    private readonly HashSet<string> _seen = [];
    private readonly ShotOrder _order;
    private readonly GameWindow _window;
    private readonly InterfacePainter _painter;
    /// <summary>
    /// Started by the first shot that needs it; Dispose asks IsValueCreated so as not to start one
    /// merely to end it.
    /// </summary>
    private readonly Lazy<LocalServer> _server = new(() => new LocalServer(null, null, ["*"], static refusal => Console.Error.WriteLine($"server: {refusal}")));

    private ShotTaker(ShotOrder order)
    {
        _order = order;
        _window = new GameWindow(order.Width, order.Height, isHidden: true);
        _painter = new InterfacePainter();
    }

    /// <returns>The exit code: 0 if every picture came out without a fault.</returns>
    public static int Run(ShotOrder order)
    {
        ClientHost.Prepare();
        LocalizationMgr.HasLongTexts = order.HasLongTexts;
        using ShotTaker taker = new ShotTaker(order);
        return taker.TakeAll();
    }

    public void Dispose()
    {
        _painter.Dispose();
        _window.Dispose();
        if (_server.IsValueCreated)
        {
            _server.Value.Dispose();
        }
    }

    private int TakeAll()
    {
        // Checked before the folder is made or a picture taken, so a mistyped name costs nothing
        // but exit code 2.
        string[] unknown = [.. _order.Names.Where(name => !_shots.ContainsKey(name) && !MapSheets.Names.Contains(name) && !UiTemplates.Has(name) && !StudioShots.Has(name))];
        if (unknown.Length > 0)
        {
            Console.Error.WriteLine($"There is no shot {string.Join(", ", unknown)}. There are: {string.Join(", ", _shots.Keys.Concat(MapSheets.Names))}");
            return 2;
        }
        Directory.CreateDirectory(_order.Folder);
        bool isFine = true;
        // All is lazy: its filter reads _seen only when the loop gets to the screens, after the
        // shots and map sheets have run. Making a list of it beforehand would lose that.
        foreach (string name in _order.Names.Count > 0 ? _order.Names : All())
        {
            // Take stands to the right of &=, which doesn't short-circuit, so the remaining shots
            // are still taken after one has failed.
            isFine &= Take(name, Path.Combine(_order.Folder, $"{name}.png"));
        }
        return isFine ? 0 : 1;
    }

    private GameShot Game(LocalServer server) => new(_painter, server) { Seen = _seen, MeasuresContrast = _order.MeasuresContrast, Language = _order.Language.Name };

    /// <summary>What the shots show as a player comes to it is not opened once more on its own.</summary>
    private IEnumerable<string> All() => _shots.Keys.Concat(MapSheets.Names).Concat(Screens.Names.Where(name => UiTemplates.Has(name) && !_seen.Contains(name)));

    private bool Take(string name, string path)
    {
        // The first source that knows the name wins: collected methods, then map sheets, then
        // studio shots. The methods are invoked without an instance or arguments.
        object? shot = _shots.TryGetValue(name, out MethodInfo? method) ? method.Invoke(null, null) : MapSheets.Names.Contains(name) ? MapSheets.Of(name) : StudioShots.Find(name);
        switch (shot)
        {
            case Sheet sheet:
                PictureFile.Save(sheet, _painter, path);
                return true;
            case SKBitmap picture:
                PictureFile.Save(picture, path);
                return true;
            case WorldShot world:
                world.Save(path);
                return true;
            case StudioShot picture:
                picture.Save(path, _order.Width, _order.Height);
                return true;
            case LiveBattleShot battle:
                battle.Save(path);
                return true;
            case SkillShot skills:
                skills.Save(path);
                return true;
            // Has to stand before the plain Film case, which would match as well; a film with
            // settings gets a server of its own, closed once it is saved.
            case Film { Settings: { } settings } film:
                using (LocalServer own = new LocalServer(null, null, ["*"], settings: settings)) return Game(own).Save(film, path);
            case Film film:
                return Game(_server.Value).Save(film, path);
            case Film[] films:
                // Stops at the first film that fails, and every film is given the same path.
                return Array.TrueForAll(films, film => Game(_server.Value).Save(film, path));
            case IEnumerator steps:
                return Game(_server.Value).Save(steps, path);
            // Null ends up here too, and the name itself is then opened as a screen with its
            // sample.
            default:
                return Game(_server.Value).SaveSample(name, path);
        }
    }
}

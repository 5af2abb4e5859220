/*
 * Plays one level in a hidden window, with the server in the same process, and reads every drawn
 * picture back to average its brightness. Measure sets up server, window, renderer and client, and
 * waits until the routine Enter is done. MeasureFight then starts the level and gets the drawing
 * as a delegate. The world's clock is manual, so both waiting and measuring have to step the world
 * themselves.
 */
using System.Collections;
using System.Diagnostics;
using Dravo.Client;
using Dravo.Desktop.Graphics;
using Dravo.Desktop.Window;
using Dravo.Desktop.World3D;
using Dravo.Engine;
using Dravo.Engine.Ui;
using Dravo.Rules;
using Dravo.Server;
using SkiaSharp;

namespace Dravo.Bench.Battle;

/// <summary>How calm a fight is for the eyes: by how much the brightness of the whole picture ever differs from that of the one before.</summary>
[Figures("light")]
internal sealed class LightFigures : IFigures
{
    private const float Frame = 1 / 30f;
    private const int Width = 480, Height = 300;
    /// <summary>
    /// At 1/30 s a picture this ends the measuring after 30 s of game time, even if the battle goes
    /// on.
    /// </summary>
    private const int MostPictures = 900;

    /// <summary>As strong as the player, so that many rage skills darken the field.</summary>
    private const string Level = "5308";

    public Task Measure(Figures print)
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1, IsHurried = true });
        // Provided before the client exists and withdrawn in the finally block, so the entry goes
        // even when the fight throws. By then client and window are disposed, while the server
        // still runs.
        BuiltInTexts.Provide("server", server.ClientConfiguration);
        try
        {
            using GameWindow window = new GameWindow(Width, Height, isHidden: true);
            using InterfacePainter painter = new InterfacePainter();
            World world = new World(new GameClock(isManual: true));
            world.Screen.TellSize(Width, Height);
            using WorldRenderer scene = new WorldRenderer(world);
            using ClientHost client = new ClientHost(world);
            world.Step(Frame);
            Routine enter = GlobalManager.instance.StartRoutine(Enter());
            Wait(world, () => enter.IsDone);
            MeasureFight(print, world, () =>
            {
                // The scene comes first, so that the interface is painted over it and counts in
                // the brightness too.
                scene.Draw();
                painter.Draw(UiRoot.Current!);
            });
        }
        finally
        {
            BuiltInTexts.Withdraw("server");
        }
        return Task.CompletedTask;
    }

    /// <summary>
    /// An iterator, so each command is created only when the routine resumes after the step before
    /// it: entering comes first.
    /// </summary>
    private static IEnumerator Enter()
    {
        yield return SamplePlayer.Enter(SamplePlayer.Middle);
        yield return SamplePlayer.Command("activateAllMainline");
        yield return SamplePlayer.Command("setMainlineAllCondition");
    }

    private static void MeasureFight(Figures print, World world, Action draw)
    {
        // The ids of area and dungeon are the level's own without its last digits: 5308 lies in
        // dungeon 53 of area 5.
        GlobalManager.main_actor!.GetMainlineController()!.EnterMainlineLevel(
            JsonTree.Create("area_id", Level[..^3], "dungeon_id", Level[..^2], "level_id", Level));
        Wait(world, static () => GlobalManager.instance.isBattleStart);
        // Darkest and brightest start at the opposite ends of the scale, so the first picture
        // replaces both.
        double greatest = 0, before = 0, darkest = 255, brightest = 0;
        for (int i = 0; i < MostPictures && !GlobalManager.instance.isBattleEnd; i++)
        {
            world.Step(Frame);
            world.Visuals.Advance(Frame);
            double now = Brightness(draw);
            // The jump is relative to the picture before: from 100 to 80 is 0.2, printed as 20 %,
            // but from 80 to 100 is 0.25. Nothing is compared for the first picture or after a
            // wholly black one, where the division would be by zero.
            if (before > 0) greatest = Math.Max(greatest, Math.Abs(now - before) / before);
            (before, darkest, brightest) = (now, Math.Min(darkest, now), Math.Max(brightest, now));
        }
        print.Print("light-darkest", darkest, "of 255");
        print.Print("light-brightest", brightest, "of 255");
        print.Print("light-jump", 100 * greatest, "%");
    }

    /// <summary>From 0 to 255; every sixth point in each direction is enough.</summary>
    private static double Brightness(Action draw)
    {
        // A picture of 480 by 300 gives 80 by 50, thus 4000 points.
        const int stride = 6;
        GameWindow.BeginPicture();
        draw();
        using SKBitmap picture = Canvas.Window.Read();
        GameWindow.EndPicture();
        double sum = 0;
        int points = 0;
        for (int y = 0; y < picture.Height; y += stride)
            for (int x = 0; x < picture.Width; x += stride, points++)
            {
                SKColor colour = picture.GetPixel(x, y);
                // The weights add up to 1, so the mean stays within 0 to 255; pure green counts as
                // about 150.
                sum += 0.299 * colour.Red + 0.587 * colour.Green + 0.114 * colour.Blue;
            }
        return sum / points;
    }

    /// <summary>
    /// Steps the world until the condition holds, which is tested first, so nothing is stepped if
    /// it already does. The limit is a minute of real time, since game time passes here as fast as
    /// the loop turns.
    /// </summary>
    private static void Wait(World world, Func<bool> isDone)
    {
        long start = Stopwatch.GetTimestamp();
        while (!isDone())
        {
            if (Stopwatch.GetElapsedTime(start).TotalMinutes > 1) throw new TimeoutException("the fight doesn't begin");
            world.Step(Frame);
            Thread.Yield();
        }
    }
}

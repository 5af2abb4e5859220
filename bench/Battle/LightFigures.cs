using Dravo.Client;
using Dravo.Desktop.Window;
using Dravo.Desktop.World3D;
using Dravo.Engine;
using Dravo.Engine.Ui;
using Dravo.Rules;
using Dravo.Server;
using Raylib_cs;

namespace Dravo.Bench.Battle;

/// <summary>How calm a fight is for the eyes: by how much the brightness of the whole picture ever differs from that of the one before.</summary>
[Figures("light")]
internal sealed class LightFigures : IFigures
{
    private const float Frame = 1 / 30f;

    /// <summary>With a few opponents, with a crowd, with a boss.</summary>
    private static readonly string[] s_levels = ["1108", "3308", "5308"];

    public Task Measure(Figures print)
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1, IsHurried = true });
        BuiltInTexts.Provide("server", server.ClientConfiguration);
        try
        {
            using GameWindow window = new GameWindow(isHidden: true);
            using InterfacePainter painter = new InterfacePainter();
            World world = new World(new GameClock(isManual: true));
            world.Screen.TellSize(GameWindow.DesignWidth, GameWindow.DesignHeight);
            using WorldRenderer scene = new WorldRenderer(world);
            using ClientHost client = new ClientHost(world);
            world.Step(Frame);
            Routine enter = GlobalManager.instance.StartRoutine(SamplePlayer.Enter(SamplePlayer.Complete));
            Wait(world, () => enter.IsDone);
            foreach (string level in s_levels) MeasureFight(print, world, level, () =>
            {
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

    private static void MeasureFight(Figures print, World world, string level, Action draw)
    {
        GlobalManager.main_actor!.GetMainlineController()!.EnterMainlineLevel(
            JsonTree.Create("area_id", level[..^3], "dungeon_id", level[..^2], "level_id", level));
        Wait(world, static () => GlobalManager.instance.isBattleStart);
        double greatest = 0, before = 0;
        int pictures = 0;
        while (!GlobalManager.instance.isBattleEnd)
        {
            world.Step(Frame);
            double now = Brightness(draw);
            if (pictures++ > 0) greatest = Math.Max(greatest, Math.Abs(now - before) / before);
            before = now;
        }
        print.Print($"light-{level}-pictures", pictures, "pictures");
        print.Print($"light-{level}-jump", 100 * greatest, "%");
        GlobalManager.instance.currentBattleState!.ForceLeaveBattlefield();
        world.Run(2, Frame);
    }

    /// <summary>From 0 to 255; one of sixteen points in each direction is enough.</summary>
    private static double Brightness(Action draw)
    {
        const int stride = 16;
        Raylib.BeginDrawing();
        draw();
        Rlgl.DrawRenderBatchActive();
        Image picture = Raylib.LoadImageFromScreen();
        Raylib.EndDrawing();
        double sum = 0;
        int points = 0;
        for (int y = 0; y < picture.Height; y += stride)
            for (int x = 0; x < picture.Width; x += stride, points++)
            {
                Color colour = Raylib.GetImageColor(picture, x, y);
                sum += 0.299 * colour.R + 0.587 * colour.G + 0.114 * colour.B;
            }
        Raylib.UnloadImage(picture);
        return sum / points;
    }

    private static void Wait(World world, Func<bool> isDone)
    {
        while (!isDone())
        {
            world.Step(Frame);
            Thread.Yield();
        }
    }
}

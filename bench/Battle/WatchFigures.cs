/*
 * Measures the endless battle on a real client with a server in the same process. Measure builds
 * both, lets a sample player enter and then runs two measurements in the same world: MeasureWaves
 * rushes through the waves in long steps, and MeasureFrames gathers a crowd and times short ones.
 * The clock is manual, so nothing in the world moves unless Step or Run is called; Wait and Finish
 * therefore step it until their condition holds. The first battle must be left before the second
 * begins.
 */
using System.Collections;
using System.Diagnostics;
using System.Numerics;
using Dravo.Client;
using Dravo.Desktop.Window;
using Dravo.Desktop.Graphics;
using Dravo.Desktop.World3D;
using Dravo.Engine;
using Dravo.Engine.Effects;
using Dravo.Engine.Ui;
using Dravo.Rules;
using Dravo.Server;

namespace Dravo.Bench.Battle;

/// <summary>The watch over the pie: how long all its waves take when nobody looks, and what a frame costs with forty fighters on the field.</summary>
[Figures("watch")]
internal sealed class WatchFigures : IFigures
{
    private const float Frame = 1 / 30f;

    /// <summary>Where nobody looks, a frame is as long as players need to call somebody.</summary>
    private const float Unseen = 0.5f;

    /// <summary>
    /// The least number at which counting begins; helpers are still called during the measurement,
    /// so there may be more.
    /// </summary>
    private const int Fighters = 40;
    private const int Warm = 30;
    /// <summary>
    /// With the warm frames this makes 180 frames, or 6 seconds of battle, for one figure.
    /// </summary>
    private const int Frames = 150;

    /// <summary>
    /// One buffer for all frames, cleared before it is filled again.
    /// </summary>
    private readonly EffectFrame _effects = new();

    public Task Measure(Figures print)
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1 });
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
            // Begin needs the main actor, so the player has to be inside before either
            // measurement.
            Finish(world, SamplePlayer.Enter(SamplePlayer.Complete));
            MeasureWaves(print, world);
            MeasureFrames(print, world, scene, painter);
        }
        finally
        {
            BuiltInTexts.Withdraw("server");
        }
        return Task.CompletedTask;
    }

    /// <summary>From the first wave to the last; the guard holds out, and helpers come whenever they can.</summary>
    private static void MeasureWaves(Figures print, World world)
    {
        bool isReset = false;
        EndlessController.ResetStartWave(() => isReset = true);
        Wait(world, () => isReset);
        EndlessBattleState battle = Begin(world);
        int waves = ConfigManager.tables.Table<EndlessMonsterRow>().Count;
        // The clock starts after Begin, so entering the level is not part of the figure. It
        // measures real time, not the time of the battle.
        long start = Stopwatch.GetTimestamp();
        // Ends as soon as the last wave is reached, not when it is beaten.
        while (battle.Wave < waves)
        {
            battle.m_guardHero!.GetBehaviorController()!.SetWudi(true);
            CallNext(battle);
            world.Step(Unseen);
        }
        print.Print("watch-waves", Stopwatch.GetElapsedTime(start).TotalSeconds, "s");
        print.Print("watch-fighters", battle.GetAllHeros().Length, "fighters");
        // MeasureFrames enters the same level again, so this battle is left and the world runs on
        // a little before that.
        battle.ForceLeaveBattlefield();
        world.Run(2, Frame);
    }

    /// <summary>Nobody dies until so many are there, and while they are watched.</summary>
    private void MeasureFrames(Figures print, World world, WorldRenderer scene, InterfacePainter painter)
    {
        EndlessBattleState battle = Begin(world);
        while (battle.GetAllHeros().Length < Fighters) Step();
        EffectView view = EffectView.From(new Vector3(0, 5, 18), Vector3.Zero);
        // The cost of the battle and of gathering its effects, with no picture drawn.
        print.Print("watch-frame-ms", FrameCost.Of(Frames, Warm, () =>
        {
            Step();
            world.Visuals.Advance(Frame);
            _effects.Clear();
            world.Visuals.DrawEffects(uint.MaxValue, view, _effects);
        }).Milliseconds, "ms");
        // The second figure is about drawing without a graphics card; where there is one, it is
        // left out.
        if (!GraphicsCard.IsMissing) return;
        // Milliseconds a frame become frames a second: 20 ms give 50.
        print.Print("watch-software-fps", 1000 / FrameCost.Of(Frames, Warm, () =>
        {
            Step();
            GameWindow.BeginPicture();
            scene.Draw();
            painter.Draw(UiRoot.Current!);
            GameWindow.EndPicture();
        }).Milliseconds, "1/s");

        void Step()
        {
            // Repeated before every step, since fighters who came in with the last one have to be
            // covered too.
            foreach (SceneObject fighter in battle.GetAllHeros()) fighter.GetBehaviorController()!.SetWudi(true);
            CallNext(battle);
            world.Step(Frame);
        }
    }

    private static EndlessBattleState Begin(World world)
    {
        // The level is not there at once: the battle may be fetched only after isBattleStart, and
        // it has to be an endless one for the cast to hold.
        GlobalManager.main_actor!.GetEndlessController()!.EnterLevel(1);
        Wait(world, static () => GlobalManager.instance.isBattleStart);
        return (EndlessBattleState)GlobalManager.instance.currentBattleState!;
    }

    private static void CallNext(EndlessBattleState battle)
    {
        // Any answer from WhyNot means that nobody can be called now; the next frame asks again.
        if (battle.WhyNot() is not null || battle.battle_heros.FirstOrDefault() is not { } hero) return;
        // The preparation is started and not waited for; the code goes straight on to look for a
        // place.
        if (battle.GetPrepareHero(hero.GetString("id")) is null) GlobalManager.instance.StartRoutine(battle.PrepareHero(hero));
        PropController guard = battle.m_guardHero!.GetPropController()!;
        // The search starts 4 beyond the guard along z: for a guard at (10, 20) it asks for (10,
        // 24). Without a free place nobody enters this time.
        if (EndlessPlaces.CheckHeroXZ(battle.m_hero_xz, guard.GetInt("init_x"), guard.GetInt("init_z") + 4, out int x, out int z))
            battle.EnterHero(hero.GetString("id"), x, z, null);
    }

    private static void Finish(World world, IEnumerator steps)
    {
        Routine routine = GlobalManager.instance.StartRoutine(steps);
        Wait(world, () => routine.IsDone);
    }

    private static void Wait(World world, Func<bool> isDone)
    {
        // The condition is asked first, so one that already holds costs no step. There is no time
        // limit: stepping the world has to bring the condition about.
        while (!isDone())
        {
            world.Step(Frame);
            Thread.Yield();
        }
    }
}

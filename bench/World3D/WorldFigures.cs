using System.Numerics;
using Dravo.Client;
using Dravo.Desktop.Sheets;
using Dravo.Desktop.Shots;
using Dravo.Desktop.Window;
using Dravo.Desktop.Graphics;
using Dravo.Desktop.World3D;
using Dravo.Engine;
using Dravo.Engine.Effects;

namespace Dravo.Bench.World3D;

/// <summary>What a picture of a full battle costs: six heroes against six monsters in the arena, at the design size.</summary>
[Figures("battle-draw-calls")]
[Figures("battle-triangles")]
[Figures("scene-cpu-ms")]
[Figures("software-fps")]
[Figures("city-start")]
internal sealed class WorldFigures : IFigures
{
    private const float Frame = 1 / 60f;
    private const int WarmFrames = 30;
    private const int Frames = 120;

    public Task Measure(Figures print)
    {
        using GameWindow window = new GameWindow(isHidden: true);
        print.Print("city-start", WorldShot.MeasureStart("zhucheng"), "s");
        using (LiveBattle battle = new LiveBattle("jingjichang", oversampling: 1, isSimple: false))
        {
            battle.Run(4);
            for (int i = 0; i < 3; i++) battle.Draw();
            print.Print("battle-draw-calls", battle.Renderer.Cost.DrawCalls, "calls");
            print.Print("battle-triangles", battle.Renderer.Cost.Triangles, "triangles");
            (double milliseconds, double bytes) = MeasureOwnWork(battle.World);
            print.Print("scene-cpu-ms", milliseconds, "ms");
            print.Print("scene-cpu-bytes", bytes, "bytes a frame");
        }
        // On a machine with a graphics card the figure would say nothing about those without.
        if (GraphicsCard.IsMissing)
        {
            print.Print("software-fps", MeasureFrames(turn: 0), "1/s");
            print.Print("software-fps-turning", MeasureFrames(turn: 0.4f), "1/s");
        }
        return Task.CompletedTask;
    }

    /// <summary>Everything of a frame but the calls to the graphics card: the game, the moving bodies, the effects.</summary>
    private static FrameCost MeasureOwnWork(Engine.World world)
    {
        EffectFrame effects = new EffectFrame();
        EffectView view = EffectView.From(new Vector3(0, 5, 18), Vector3.Zero);
        return FrameCost.Of(Frames, WarmFrames, () =>
        {
            world.Step(Frame);
            world.Visuals.Advance(Frame);
            effects.Clear();
            world.Visuals.DrawEffects(uint.MaxValue, view, effects);
        });
    }

    /// <param name="turn">Pixels by which the player drags the camera in each frame.</param>
    private static double MeasureFrames(float turn)
    {
        using LiveBattle battle = new LiveBattle("jingjichang", oversampling: 1);
        battle.Run(4);
        return 1000 / FrameCost.Of(Frames, WarmFrames, () =>
        {
            if (turn != 0) GlobalManager.mainCamera!.Object.SendMessage("OnDrag", new Vector2(turn, 0));
            battle.World.Step(Frame);
            battle.Draw();
        }).Milliseconds;
    }
}

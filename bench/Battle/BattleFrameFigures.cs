using System.Numerics;
using Dravo.Client;
using Dravo.Engine;
using Dravo.Engine.Effects;
using Dravo.Engine.Style;
using Dravo.Engine.Ui;
using Dravo.Rules;

namespace Dravo.Bench.Battle;

/// <summary>
/// What a frame of a battle costs that somebody watches: the game, moving bodies, effects, health bars and texts; all but
/// the calls to the graphics card. Six heroes fight six others.
/// </summary>
[Figures("battle-frame")]
internal sealed class BattleFrameFigures : IFigures
{
    private const float Frame = 1 / 60f;
    private const int WarmFrames = 240;
    private const int Frames = 600;

    private readonly EffectFrame _effects = new();
    private readonly DrawingBoard _board = new(1);

    public Task Measure(Figures print)
    {
        using ClientHost client = new ClientHost(new World(new GameClock(isManual: true)));
        client.World.Visuals.AreDrawn = true;
        client.World.Step(Frame); // the camera starts
        HeadlessBattle.View = new BareBattleView();
        HeadlessBattle.Start(HeadlessBattle.Between(Side("a"), Side("b")));
        (double milliseconds, double bytes) = Run(client.World);
        print.Print("battle-frame-ms", milliseconds, "ms");
        print.Print("battle-frame-memory", bytes, "bytes");

        FieldBattleState battle = HeadlessBattle.Start(HeadlessBattle.Between(Side("a"), Side("b")));
        foreach (SceneObject fighter in battle.GetAllHeros())
        {
            fighter.GetBehaviorController()!.SetAutoUseSkill(false);
            fighter.GetBehaviorController()!.SetNoMove(true);
            fighter.GetAvatarController()!.ShowCombatBloodBar(1000);
        }
        print.Print("battle-frame-quiet-memory", Run(client.World).Bytes, "bytes");
        HeadlessBattle.View = new SilentBattleView();
        _board.Dispose();
        return Task.CompletedTask;
    }

    private FrameCost Run(World world)
    {
        EffectView view = EffectView.From(new Vector3(0, 5, 18), Vector3.Zero);
        return FrameCost.Of(Frames, WarmFrames, () =>
        {
            world.Step(Frame);
            world.Visuals.Advance(Frame);
            _effects.Clear();
            world.Visuals.DrawEffects(uint.MaxValue, view, _effects);
            UiRoot.Current!.Draw(_board);
        });
    }

    /// <summary>Strong enough for a fight that outlasts the measuring.</summary>
    private static JsonTree Side(string name) => HeadlessBattle.Side(name, 30, "100", "108", "116", "124", "131", "135");
}

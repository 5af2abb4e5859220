/*
 * Plays each effect of the shared library in steps of a tenth of a second and demands that drawing
 * it and finding its figure look allocate nothing. View, place, frame and effect are made before
 * the measuring starts, so their own memory does not count.
 */
using Dravo.Engine.Effects;

namespace Dravo.Tests.World3D;

public sealed class EffectDrawingTests
{
    /// <summary>A fight has dozens of them in the air, each drawn in every frame.</summary>
    [Fact]
    public void Drawing_an_effect_makes_no_garbage()
    {
        EffectView view = EffectView.From(new Vector3(0, 5, 18), Vector3.Zero);
        EffectPlace place = new EffectPlace(new Vector3(-4, 1, 0), new Vector3(-4, 0, 0), new Vector3(4, 1, 0), new Vector3(4, 0, 0));
        EffectFrame frame = new EffectFrame();
        foreach (string name in EffectLibrary.Shared.Names)
        {
            RunningEffect effect = new RunningEffect(EffectLibrary.Shared.Find(name), place);
            long bytes = Quiet.Bytes(() =>
            {
                for (effect.Time = 0; effect.Time < effect.Effect.Length; effect.Time += 0.1f)
                {
                    // One frame serves all draws; without emptying it, sprites would pile up and
                    // its storage would have to grow.
                    frame.Clear();
                    effect.Draw(view, frame);
                    effect.FindFigureLook();
                }
            });
            Assert.True(bytes == 0, $"{name}: {bytes} bytes");
        }
    }
}

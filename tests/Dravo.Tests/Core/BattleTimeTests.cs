/*
 * Checks that a battle component's GetTime still grows by one frame per step when the world's
 * clock starts at sixty days.
 */
namespace Dravo.Tests.Core;

[Collection("client")]
public sealed class BattleTimeTests
{
    private sealed class Halo : XBattleSmartBehaviour;

    /// <summary>Halos circle on heroes' pages by the battle's clock, which runs on while nobody fights.</summary>
    [Fact]
    public void After_weeks_without_a_fight_its_pictures_still_lie_evenly_apart()
    {
        using World world = new World(new GameClock(isManual: true, TimeSpan.FromDays(60)));
        BattleTime clock = new SceneObject("clock").AddComponent<BattleTime>();
        Step();
        Halo halo = new SceneObject("halo").AddComponent<Halo>();
        Step();
        for (int i = 0; i < 5; i++)
        {
            float before = halo.GetTime();
            Step();
            // Sixty days are 5,184,000 seconds, where neighbouring floats lie 0.5 apart:
            // differences of a float counted from there would miss the tolerance of 0.001.
            Assert.Equal(CoreWorld.Frame, halo.GetTime() - before, 0.001f);
        }

        void Step()
        {
            world.Step(CoreWorld.Frame);
            clock.ManualUpdate();
        }
    }
}

/*
 * Checks the page and the promises of hero halls on a playing client: that a hall without heroes
 * can be drawn, and that each level's description differs from the next.
 */
namespace Dravo.Tests.Heroes;

[Collection("client")]
public sealed class HallTests
{
    [Fact]
    public void A_hall_that_waits_for_its_first_friend_is_drawn_all_the_same()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        JsonTree halls = ConfigManager.tables.Table("hero_collection");
        // Tables are frozen against changes, so this must come before the made row is put in.
        halls.frozen = false;
        halls["1"] = MadeRow.Of<HeroCollectionRow>("1", "name", "s_hall_1", "heros", new List<string>(), "effect_id", "hall_1", "start_q_level", 1);
        Screens.OpenSample("PantheonUI");
        player.Game.Run(0.5f);
        Assert.Equal(Localization.Get("s_hall_waits"), UIMgr.instance.FindUI("PantheonUI")!.GetComponent<XUI>()!.xLabel("now_way")!.Text);
    }

    [Fact]
    public void Each_step_of_a_hall_promises_more_than_the_one_before()
    {
        using PlayingClient player = new PlayingClient();
        // Stops where the hall's starting level plus its own level reaches the highest quality
        // step, because no further rise exists there.
        foreach (HeroCollectionRow hall in ConfigManager.tables.Rows<HeroCollectionRow>())
            for (int level = 0; hall.StartQLevel + level < QualitySteps.HighestLevel; level++)
                Assert.NotEqual(XEffect.GetEffectDesc(hall.EffectId, level), XEffect.GetEffectDesc(hall.EffectId, level + 1));
    }
}

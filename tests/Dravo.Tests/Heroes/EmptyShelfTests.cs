/*
 * Empties the client's shared config tables one at a time and checks that the screen drawn from
 * each does not stay open. The tables are reached through the static ConfigManager, so the local
 * Empty changes the same rows that the screens read. It hands the emptied table back, which lets
 * the last part put a single hall into it and see the page open.
 */
namespace Dravo.Tests.Heroes;

/// <summary>Whoever runs a server may do without titles, outfits, mounts or halls.</summary>
[Collection("client")]
public sealed class EmptyShelfTests
{
    [Fact]
    public void Pages_without_anything_to_show_stay_closed()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        foreach ((string screen, string table) in (ReadOnlySpan<(string, string)>)
            [("TitleUI", "title"), ("SkinUI", "skinList"), ("MountUI", "mount_type"), ("HeroFormUI", "form"), ("PantheonUI", "hero_collection")])
        {
            Empty(table);
            Screens.OpenSample(screen);
            // Half a second of game time must pass before the check, so that the screen has had
            // its chance to open or close.
            player.Game.Run(0.5f);
            Assert.False(UIMgr.instance.IsUIActive(screen));
        }

        // A hall that waits for its first friend is drawn all the same.
        Empty("hero_collection")["1"] = MadeRow.Of<HeroCollectionRow>("1", "name", "s_hall_1", "heros", new List<string>(), "effect_id", "hall_1", "start_q_level", 1);
        Screens.OpenSample("PantheonUI");
        player.Game.Run(0.5f);
        Assert.Equal(Localization.Get("s_hall_waits"), UIMgr.instance.FindUI("PantheonUI")!.GetComponent<XUI>()!.xLabel("now_way")!.Text);

        // Returns the live table and not a copy, so a row added to the result is what the next
        // opened screen finds.
        static JsonTree Empty(string table)
        {
            JsonTree rows = ConfigManager.tables.Table(table);
            rows.frozen = false;
            rows.Clear();
            rows.frozen = false;
            return rows;
        }
    }
}

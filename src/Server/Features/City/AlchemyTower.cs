/*
 * A kettle is a slot under alchemy.slots, filled only while something brews or waits in it. Put
 * takes one item, finds the box that needs it and fills the slot; Take hands out the box once the
 * time in cd has come and removes the slot, which frees the kettle. Both endpoints get their
 * number through Kettle, and the sample fills its slots through Fill as Put does.
 */
namespace Dravo.Server.Features;

/// <summary>Something odd goes in, and hours later a box comes out. There are two kettles.</summary>
internal sealed class AlchemyTower : Module
{
    private const int Kettles = 2;

    public override void Prepare(PlayerWriter player) => player.SetMissing("alchemy.slots", new JsonTree());

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        AlchemyRow box = player.Tables.Rows<AlchemyRow>().Last();
        Fill(player, 1, box, 7200);
        if (stage.HasAll) Fill(player, 2, player.Tables.Rows<AlchemyRow>().First(), 0);
    }

    [Endpoint("alchemy/openAlchemyBox")]
    private void Put(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature("alchemy");
        int kettle = Kettle(call);
        Refusal.When(player.Text($"alchemy.slots.{kettle}.box_id").Length > 0, "s_alchemy_slot_full");
        string item = call.Body.GetString("item_id");
        AlchemyRow box = call.Tables.Rows<AlchemyRow>().FirstOrDefault(row => row.NeedItemId == item) ?? throw new Refusal("s_none_alchemy_need_item");
        player.TakeItem(item, 1);
        // The brewing time is reckoned once, with the lesson's level at this moment; a level
        // learned later doesn't shorten it.
        Fill(player, kettle, box, Brewing.Seconds(call.Tables, box, Lessons.LevelOf(player, Brewing.Lesson)));
        player.Did("alchemy.brew", of: box.Id);
    }

    [Endpoint("alchemy/getAlchemyBox")]
    private void Take(PlayerCall call)
    {
        string slot = $"alchemy.slots.{Kettle(call)}";
        string box = call.Player.Text($"{slot}.box_id");
        // An empty kettle has no box_id and gets the same refusal as one that still brews.
        Refusal.When(box.Length == 0 || call.Player.Time($"{slot}.cd", call.Now) > call.Now, "s_alchemy_not_ready");
        call.Player.Remove(slot);
        call.Player.GiveItem(box, 1);
        call.Reply["item_list"] = new List<string> { box, "1" };
    }

    private static int Kettle(PlayerCall call)
    {
        int kettle = call.Body.GetInt("slot_id");
        Refusal.Unless(kettle is >= 1 and <= Kettles, "s_error_input");
        return kettle;
    }

    /// <summary>
    /// cd is the moment when the box is ready, not a duration; with 0 seconds Take lets it pass at
    /// once.
    /// </summary>
    private static void Fill(PlayerWriter player, int kettle, AlchemyRow box, int seconds) => player.Set($"alchemy.slots.{kettle}", Trees.Of(
        ("box_id", box.Id), ("cd_start_time", ServerClock.Text(player.Now)), ("cd", ServerClock.Text(player.Now.AddSeconds(seconds)))));
}

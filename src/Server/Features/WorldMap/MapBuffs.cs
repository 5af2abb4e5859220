namespace Dravo.Server.Features;

/// <summary>Helpers for some hours: better harvests from the map, and teams that fight harder there.</summary>
internal sealed class MapBuffs : Module
{
    public const string Harvest = "buff_harvest";
    public const string Lunch = "buff_lunch";

    // Teams that have come home meanwhile had his help on the way.
    public override int Order => 2;

    public override void PassTime(PlayerWriter player)
    {
        foreach (string item in player.Keys("buff"))
            if (player.Time($"buff.{item}.end_time", player.Now) <= player.Now) player.Remove($"buff.{item}");
    }

    /// <summary>So many percent more; 0 when none ran at that time.</summary>
    public static int Percent(PlayerWriter player, string item, DateTime time) =>
        player.Has($"buff.{item}") && player.Time($"buff.{item}.end_time", time) > time ? player.Tables.Misc.Tree.GetInt($"{item}_percent") : 0;

    [Endpoint("/buff/buyBuff")]
    private void Use(PlayerCall call)
    {
        string item = call.Body.GetString("item_id");
        ItemRow? row = item is Harvest or Lunch ? call.Tables.Row<ItemRow>(item) : null;
        Refusal.When(row is null, "s_error_input");
        if (call.Player.CountItem(item) > 0) call.Player.TakeItem(item, 1);
        else call.Player.Pay("diamond", row!.BuyPriceDiamond);
        DateTime running = call.Player.Time($"buff.{item}.end_time", call.Now);
        call.Player.Set($"buff.{item}.end_time", (running > call.Now ? running : call.Now).AddMinutes(row!.Mins));
    }
}

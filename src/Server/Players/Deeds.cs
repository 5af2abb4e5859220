namespace Dravo.Server.Players;

/// <summary>Something that a role has done: its name, how often or how much, and the id of what it was done to.</summary>
internal readonly record struct Deed(string Name, int Count, string Of);

/// <summary>
/// The one place where features tell what a role has done. Quests, achievements and activities listen by
/// <see cref="Module.Notice"/>, so that no feature needs to know who counts what.
/// </summary>
internal static class Deeds
{
    /// <summary>A currency was paid; counts the amount and names the currency.</summary>
    public const string Paid = "pay";

    /// <summary>Money was paid; counts the diamonds that it bought and names the row of "recharge".</summary>
    public const string Recharged = "recharge";

    /// <summary>A card that pays out each day was bought; names its quest.</summary>
    public const string CardBought = "month_card";

    /// <summary>The player's level has risen; counts the new levels.</summary>
    public const string LevelUp = "level.up";

    public static void Did(this PlayerWriter player, string name, int count = 1, string of = "")
    {
        // What neighbours have reached follows from the day.
        if (player.World.Roles.FindPerson(player.Uid) is null) return;
        Deed deed = new Deed(name, count, of);
        player.World.Told?.Invoke(deed);
        foreach (Module module in player.World.Endpoints.Modules) module.Notice(player, deed);
    }
}

/*
 * Runs through a player's small daily tasks as plain requests, each finished before the next
 * begins. Run does those that are open to the player, and goes on when one is refused. TryLuck and
 * IsAskedFor stand apart from Run for other callers, though MeetFriends also uses IsAskedFor to
 * decide on a friendly battle. What to do is read from the record, which the requests themselves
 * change, so counts are taken again where a loop depends on them.
 */
namespace Dravo.Client;

/// <summary>What a day asks for besides battles and heroes: friends and their gifts, a word in the chat, boxes, brews and the Lucky Pot.</summary>
public static class RoadErrands
{
    private const int Friends = 30;
    private const int Kettles = 2;

    private static JsonTree Record => Orders.Record;

    public static void Run()
    {
        if (RoadHeroes.IsOpen("friend")) MeetFriends();
        if (RoadHeroes.IsOpen("world_chat")) Orders.Ask("chat/speak", "channel", "world", "words", "Good evening, everybody.");
        OpenBoxes();
        if (RoadHeroes.IsOpen("alchemy")) Brew();
    }

    /// <summary>Whether a quest that is to be seen still wants this.</summary>
    public static bool IsAskedFor(string deed) => Record.GetSubJsonTree("tasks")!.Values.OfType<JsonTree>().Any(quest => quest.GetString("status") == "open"
        && ConfigManager.tables.Need<QuestTypeRow>(quest.GetString("type")) is { Category: 2 } kind && kind.Deed == deed
        && quest.GetInt("value") < ConfigManager.tables.Need<QuestRow>(quest.GetString("cur_task")).TargetValue);

    public static void TryLuck()
    {
        Orders.Ask("jackpot/refreshLuckData");
        // Ends when no chance is left or a draw is refused; without the second condition a refusal
        // would repeat for ever.
        while (Record.GetInt("jackpot.chance") > 0 && Orders.Ask("jackpot/luckDraw")) { }
    }

    private static void MeetFriends()
    {
        foreach (string uid in Uids("friend.requests")) Orders.Ask("friend/agreeAddFriend", "uid", uid);
        // Waiting requests are accepted first, so the new friends already count towards the 30.
        if (Uids("friend.friends").Count < Friends)
        {
            Orders.Ask("friend/refreshSuggestFriends");
            foreach (string uid in Uids("friend.suggest_friend.friends")) Orders.Ask("friend/requestAddFriend", "uid", uid);
            Orders.Wait(TimeSpan.FromMinutes(1)); // until they have read it
        }
        Orders.Ask("friend/giveAllStamina");
        Orders.Ask("friend/takeAllStamina");
        // The pattern also covers an empty list: without a friend there is no battle.
        if (IsAskedFor("friend.battle") && Uids("friend.friends") is [var friend, ..]) RoadArenas.Spar(friend);
    }

    private static void OpenBoxes()
    {
        // The IDs are gathered into an array first, because opening boxes changes the items that
        // are being read. Distinct handles an ID once even if several items share it.
        foreach (string id in Record.GetSubJsonTree("items")!.Values.OfType<JsonTree>().Select(static item => item.GetString("id")).Distinct().ToArray())
        {
            if (ConfigManager.tables.Row<ItemRow>(id) is not { } box) continue;
            if (box.IgBox.Length > 0) Orders.Ask("item/openRandomBox", "item_id", id, "count", RoadHeroes.Count(id));
            // These boxes are opened one at a time, always for the first thing on offer, until
            // none is left or the server refuses.
            while (box is { SpecialBoxDiamond: 0, SpecialBoxItem: [var first, ..] } && RoadHeroes.Count(id) > 0
                && Orders.Ask("item/openRewardBox", "item_id", id, "select_id", first)) { }
        }
    }

    private static void Brew()
    {
        for (int kettle = 1; kettle <= Kettles; kettle++)
        {
            Orders.Ask("alchemy/getAlchemyBox", "slot_id", kettle);
            // Takes the last row of the table whose ingredient the player owns. It is looked up
            // for each kettle, since the one before may have used the ingredient up.
            if (ConfigManager.tables.Rows<AlchemyRow>().LastOrDefault(static brew => RoadHeroes.Count(brew.NeedItemId) > 0) is { } best)
                Orders.Ask("alchemy/openAlchemyBox", "slot_id", kettle, "item_id", best.NeedItemId);
        }
    }

    /// <summary>
    /// A list that the record doesn't have counts as empty.
    /// </summary>
    private static List<string> Uids(string list) => Record.GetSubJsonTree(list)?.GetKeys() ?? [];
}

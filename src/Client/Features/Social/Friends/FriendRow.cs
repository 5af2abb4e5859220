/*
 * Fills a row for another player, turns a tree of players into a list and asks before something is
 * done to one of them. Screens call Of for the list and then Fill for a row. Names go through
 * MarkedText.Escape, as players choose them and a label would read markup in them.
 */
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>Another player in the lists of friends, requests and suggestions.</summary>
internal static class FriendRow
{
    public static void Fill(Widget row, JsonTree player, string leastNobility = "")
    {
        // leastNobility steps in for a player whose data has no nobility.
        string nobility = player.GetString("nobility", leastNobility);
        row.GetWidget<XSpriteTexture>("head/Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(player.GetString("head_id")));
        row.GetWidget<SpriteWidget>("Nobility")!.SetSpriteName(ConfigManager.tables.Row<NobilityRow>(nobility)?.Icon);
        row.GetWidget<Label>("ActorName")!.Text = MarkedText.Escape($"{player.GetString("name")} ({WidgetEx.Level(player.GetString("level"))})");
        row.GetWidget<Label>("CombatPower")!.SetInt(player.GetInt("combat_power"));
        row.GetWidget<Label>("CombatChance")!.Text = "";
        row.Object.FindSubObjectRecursive("house")!.SetActive(player.GetBool("house"));
    }

    /// <summary>The rows of a list by the uid of the player.</summary>
    public static List<(string Uid, JsonTree Player)> Of(JsonTree? players) =>
        [.. (players ?? JsonTree.Empty).Where(static pair => pair.Value is JsonTree).Select(static pair => (pair.Key, (JsonTree)pair.Value!))];

    /// <summary>
    /// Cancelling does nothing, as no action is passed for it.
    /// </summary>
    public static void Ask(string question, JsonTree player, Action yes) => UIMgr.instance.ShowOKCancelMessageBox(
        Localization.Get(question, Engine.Text.MarkedText.Escape(player.GetString("name"))), yes, null);
}

namespace Dravo.Client;

/// <summary>A player's line in any ranking: place, face, name, nobility and score. The player's own line is marked.</summary>
public sealed class XRankRow : XPart
{
    /// <summary>Rankings call their scores by names of their own.</summary>
    [Layout] public string value_name { get; set; } = "value";

    /// <param name="place">From 1.</param>
    /// <param name="player">"uid", "name", "nobility" and "head_id" as the server lists them.</param>
    public void SetPlayer(int place, JsonTree player, string score)
    {
        // What the player has changed since the list was asked for is shown at once.
        PropController? own = GlobalManager.main_actor?.GetPropController();
        bool isOwn = own is not null && own.GetString("uid") is { Length: > 0 } uid && uid == player.GetString("uid");
        string head = isOwn ? own!.GetString("head_id") : player.GetString("head_id");
        string nobility = isOwn ? own!.GetString("arena.nobility") : player.GetString("nobility");

        Part<XRankNo>("rankNo").SetNo(place);
        Part<XSpriteTexture>("icon_nobility/Icon").SetTextureBySpriteName(MainActorController.GetHeadSpriteName(head.Length > 0 ? head : "1"));
        Label name = Part<Label>("name");
        name.SetActorName(isOwn ? own!.GetString("name") : player.GetString("name"));
        name.TextColour = isOwn ? XColorTable.NameToColor("yellow") : null;
        string title = isOwn ? own!.GetString("title.activated") : player.GetString("title_id");
        IEnumerable<string> honours = [ConfigManager.tables.Row<NobilityRow>(nobility)?.Name ?? "", ConfigManager.tables.Row<TitleRow>(title)?.Name ?? ""];
        Part<Label>("nobility_level").Text = LocalizationMgr.Habits.List(honours.Where(static key => key.Length > 0).Select(Localization.Get));
        Part<Label>(value_name).Text = score;
        Object.GetComponent<Widget>()!.IsSelected = isOwn;
    }
}

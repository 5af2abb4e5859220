/*
 * Draws one server, both for the list and for the panel of the current choice. SetNation fills the
 * whole element and calls ShowMark for the badge, whose text and colour come from MarkOf. RoleOn
 * decides between the player's face, name and level and the castle of a server without a role.
 */
namespace Dravo.Client;

/// <summary>How one server shows: its mark, its name and who the player is there.</summary>
public sealed partial class UISelectServer
{
    private static (string Text, string Colour) MarkOf(JsonTree nation)
    {
        // The opening time goes before the status: a "hot" server that opens tomorrow still gets
        // the mark for one not yet open. Without open_time, MinValue lies in the past and the
        // status decides.
        if (nation.GetTime("open_time", DateTime.MinValue) > GlobalManager.serverUTCTime) return ("s_btn_pre_nation", "white");
        return nation.GetString("status") switch
        {
            "hot" => ("s_btn_hot_nation", "orange"),
            "new" => ("s_btn_new_nation", "green"),
            "full" => ("s_btn_full_nation", "red"),
            "recommend" => ("s_btn_recommend_nation", "green"),
            _ => ("", ""),
        };
    }

    /// <summary>Whether a server is new, busy or full.</summary>
    internal static void ShowMark(SceneObject element, JsonTree nation)
    {
        (string text, string colour) = MarkOf(nation);
        SceneObject info = element.FindSubObjectRecursive("info")!;
        info.SetActive(text.Length > 0);
        if (text.Length > 0)
        {
            Label mark = info.GetComponentInChildren<Label>()!;
            mark.SetTextKey(text);
            // A font_color sent with the server goes before the colour from MarkOf.
            mark.TextColour = XColorTable.NameToColor(nation.GetString("font_color") is { Length: > 0 } own ? own : colour);
        }
    }

    private void SetNation(SceneObject element, JsonTree nation)
    {
        ShowMark(element, nation);
        JsonTree? role = RoleOn(nation);
        element.FindSubObjectRecursive("castle")!.SetActive(role is null);
        element.FindSubObjectRecursive("face")!.SetActive(role is not null);
        if (role is not null) element.GetWidget<XSpriteTexture>("face/Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(role.GetString("head_id")));
        string who = role is null ? "" : $"{role.GetString("name")}  {WidgetEx.Level(role.GetInt("level"))}";
        element.GetWidget<Label>("Name")!.Text = Localization.Get("s_server_name", Localization.Get(nation.GetString("name")), who);
    }
}

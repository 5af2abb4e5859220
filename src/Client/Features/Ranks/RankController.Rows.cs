/*
 * Fills one row of a rank list from one player's JSON. UIRank picks setNationItem or setWorldItem
 * and hands over the row's parts, and both lean on the same small helpers. Where the row is the
 * player's own, face and title, and in the nation lists the level, come from m_propCtrl and not
 * from the fetched row. OnStart must have set m_propCtrl before.
 */
namespace Dravo.Client;

/// <summary>What the rows of the rank lists say.</summary>
public sealed partial class RankController
{
    private const string Blank = " ";

    public void setNationItem(string tabName, JsonTree msg, SceneObject sender, SceneObject content1, SceneObject content2,
        SceneObject content_icon1, SceneObject content_icon2)
    {
        string level = IsOwn(msg) ? m_propCtrl.GetString("level") : msg.GetString("level");
        switch (tabName)
        {
            case "level":
                Fill(msg, sender, null, WidgetEx.Level(level), Blank, null);
                break;
            case "power":
                Fill(msg, sender, WidgetEx.Level(level), msg.GetString("hero_count"), Digits(msg, "cp"), "icon_combat_power");
                break;
            case "pass":
                Fill(msg, sender, Blank, WidgetEx.Level(level), Digits(msg, "stars"), "Star");
                break;
        }

        // The three nation tabs share one list, so this sets the optional parts either on or off
        // for each player. A null icon hides the second icon.
        void Fill(JsonTree player, SceneObject place, string? below, string first, string second, string? icon)
        {
            ShowFace(player, place);
            place.Find("name1")!.SetActive(false);
            place.Find("name2")!.SetActive(true);
            place.GetWidget<Label>("name2")!.Text = NameOf(player);
            // Blank hides this label just as null does: on "pass" the " " is written but stays
            // unseen.
            place.FindSubObjectRecursive("level")!.SetActive(!string.IsNullOrWhiteSpace(below));
            if (below is not null) place.GetWidget<Label>("level")!.Text = below;
            Write(content1, first);
            Write(content2, second);
            content_icon1.SetActive(false);
            content_icon2.SetActive(icon is not null);
            if (icon is not null) content_icon2.GetComponentInChildren<SpriteWidget>(true)!.SetSpriteName(icon);
        }
    }

    public void setWorldItem(string tabName, JsonTree msg, SceneObject sender, SceneObject content1, SceneObject content2,
        SceneObject content_icon1, SceneObject content_icon2)
    {
        // With another tab name the row stays as it was.
        if (tabName != "power_status") return;
        ShowFace(msg, sender);
        sender.GetWidget<Label>("name")!.Text = NameOf(msg);
        sender.FindSubObjectRecursive("level")!.SetActive(false);
        Write(content1, msg.GetString("hero_count"));
        Write(content2, Digits(msg, "cp"));
        content_icon1.SetActive(false);
        // The sprite isn't set here as it is for the nation; the icon is only switched on.
        content_icon2.SetActive(true);
    }

    /// <summary>Somebody in another nation may have the same name.</summary>
    public bool IsOwn(JsonTree row) => row.GetString("uid") == m_propCtrl.GetString("uid");

    private static string Digits(JsonTree row, string key) => WidgetEx.Digits(row.GetInt(key));

    private static void Write(SceneObject content, string text) => content.GetComponentInChildren<Label>(true)!.Text = text;

    private void ShowFace(JsonTree row, SceneObject sender) => sender.GetWidget<XSpriteTexture>("icon_nobility/Icon")!
        .SetTextureBySpriteName(MainActorController.GetHeadSpriteName(IsOwn(row) ? m_propCtrl.GetString("head_id", "1") : row.GetString("head_id", "1")));

    /// <summary>
    /// Without a title GetTitleName gives "", and the text is then the name and a space.
    /// </summary>
    private string NameOf(JsonTree row) =>
        $"{row.GetString("name")} {GetTitleName(IsOwn(row) ? m_propCtrl.GetString("title.activated") : row.GetString("title_id"))}";
}

namespace Dravo.Client;

/// <summary>A level of the march: whoever stands there, or a lock.</summary>
public sealed class XBloodBattleLevel : XUIBehaviour
{
    public void SetLevel(string levelID) => Guard.Run(() => SetLevel(ConfigManager.tables.Need<BloodBattleRow>(levelID)));

    public void SetLevel(JsonTree level_data) => Guard.Run(() =>
    {
        Clear();
        bool isOpen = level_data.GetBool("activate");
        JsonTree match = level_data.GetSubJsonTree("match") ?? JsonTree.Empty;
        xSubObject("Locked")!.SetActive(!isOpen);
        xSubObject("Face")!.SetActive(isOpen);
        xLabel("matchName")!.Text = isOpen && !match.IsEmpty() ? Localization.Get(match.GetString("name")) : WhyClosed(level_data);
        xLabel("matchName")!.Style = isOpen ? "name" : "muted";
        xLabel("level")!.Text = isOpen && !match.IsEmpty() ? WidgetEx.Level(match.GetString("level")) : " ";
        if (isOpen) xWidget<XSpriteTexture>("Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(match.GetString("head_id", "1")));
        xLabel("Name")!.SetInt(level_data.GetInt("id"));
        xSubObject("Passed")!.SetActive(BloodBattleController.IsLevelPass(level_data));
    });

    public void SetEnable(bool b) => Object.GetComponent<TouchArea>()!.Enabled = b;

    public void SetGray(bool b) => xWidget<XSpriteTexture>("Icon")!.IsGrey = b;

    /// <summary>As on a level where nobody has fought.</summary>
    public void Clear()
    {
        SetGray(false);
        xSubObject("Passed")!.SetActive(false);
        SetEnable(true);
    }

    /// <summary>This is where the player stands.</summary>
    public void SetCurrent(bool b) => xSubObject("Current")!.SetActive(b);

    public void SetListener(JsonTree userdata, Action<JsonTree> cb) => Object.SetListener(() => cb(userdata));

    private static string WhyClosed(JsonTree level_data)
    {
        int opens = level_data.GetInt("activate_level");
        return GlobalManager.main_actor!.GetPropController()!.GetInt("level") < opens
            ? Localization.Get("s_blood_battle_n_level_activate", opens) : Localization.Get("s_unknown");
    }
}

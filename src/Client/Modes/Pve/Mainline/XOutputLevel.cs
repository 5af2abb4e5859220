using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>A level of the campaign where something is found.</summary>
public sealed class XOutputLevel : XUIBehaviour
{
    public void SetLevel(string levelID) => Guard.Run(() =>
    {
        JsonTree level = ConfigManager.GetConfig("levels", levelID) ?? throw new KeyNotFoundException("there is no level " + levelID);
        SetLevel(ConfigManager.GetConfig("mainline_area", level.GetString("area_id"))!, ConfigManager.GetConfig("dungeons", level.GetString("dungeon_id"))!, level);
    });

    public void SetLevel(JsonTree area, JsonTree dungeon, JsonTree level) => Guard.Run(() =>
    {
        string id = level.GetString("id");
        XViewBox box = xWidget<XViewBox>("Box")!;
        box.Clear();
        box.SetIcon(level.GetString("icon"));
        box.SetGray(GlobalManager.main_actor?.GetMainlineController()?.IsMainlineLevelActivate(id) != true);
        box.SetBorder(XViewBox.GetFindingQualityBorder(level.GetInt("border", 1)));
        xSubObject("BossTag")!.SetActive(MainlineController.TypeOf(level) == MAINLINE_LEVEL_TYPE.Boss);
        xLabel("BigArea")!.SetTextKey(area.GetString("name"));
        xLabel("LevelInfo")!.Text = $"{Localization.Get(dungeon.GetString("name"))}.{MainlineController.GetLevelName(id)}";
    });

    public void SetListener(JsonTree userdata, UIEventCallback cb) => Object.GetComponentInChildren<Button>()!.SetListener(() => cb(userdata));
}

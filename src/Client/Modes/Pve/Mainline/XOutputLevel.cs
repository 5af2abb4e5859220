/*
 * Shows a level as a place where something can be found, with its picture, area, dungeon and
 * number. The overload with an id gathers the three table rows and hands them to the other, which
 * draws; both run inside Guard.Run. An unknown level id throws there before anything is drawn.
 */
namespace Dravo.Client;

/// <summary>A level of the campaign where something is found.</summary>
public sealed class XOutputLevel : XUIBehaviour
{
    public void SetLevel(string levelID) => Guard.Run(() =>
    {
        LevelsRow level = ConfigManager.tables.Row<LevelsRow>(levelID) ?? throw new KeyNotFoundException("there is no level " + levelID);
        SetLevel(ConfigManager.tables.Row<MainlineAreaRow>(level.AreaId)!, ConfigManager.tables.Row<DungeonsRow>(level.DungeonId)!, level);
    });

    public void SetLevel(MainlineAreaRow area, DungeonsRow dungeon, LevelsRow level) => Guard.Run(() =>
    {
        string id = level.Id;
        XViewBox box = xWidget<XViewBox>("Box")!;
        box.Clear();
        box.SetIcon(level.Icon);
        // Comparing with true makes a missing player or controller count as "not active", so the
        // picture is then grey.
        box.SetGray(GlobalManager.main_actor?.GetMainlineController()?.IsMainlineLevelActivate(id) != true);
        box.CutIconToEightCorners();
        box.SetBorder(XViewBox.GetFindingQualityBorder(level.Border));
        xSubObject("BossTag")!.SetActive(MainlineController.TypeOf(level) == MAINLINE_LEVEL_TYPE.Boss);
        xLabel("BigArea")!.SetTextKey(area.Name);
        xLabel("LevelInfo")!.Text = $"{Localization.Get(dungeon.Name)}.{MainlineController.GetLevelName(id)}";
    });

    /// <summary>The picture leads there, and so does "Go".</summary>
    public void SetListener(JsonTree userdata, Action<JsonTree> cb)
    {
        // Every button found below this object gets the same callback and the same userdata.
        foreach (Button button in Object.GetComponentsInChildren<Button>()) button.SetListener(() => cb(userdata));
    }
}

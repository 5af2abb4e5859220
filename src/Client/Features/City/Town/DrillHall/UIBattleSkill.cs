/*
 * Draws the drills in rows by their ids, each with its progress, lock and mark, and opens
 * UIBattleSkillStudy for the one that is pressed. UpdateUI redraws the whole grid: on show, when
 * the hall or a resource changes, and when the study screen sends it the "UpdateUI" event. Nothing
 * about a drill is kept between draws; Drill reads levels from the town controller each time.
 */
namespace Dravo.Client;

/// <summary>All drills in a grid: what is learned, what could be, and what is in the way.</summary>
[Screen("BattleSkillUI")]
public sealed class UIBattleSkill : XUI
{
    private const int Rows = 9;
    /// <summary>
    /// A drill's id holds its row: 1002 / 1000 is 1 in whole numbers, so it goes to row 1. Rows 1
    /// to 9 thus take the ids 1000 to 9999.
    /// </summary>
    private const int IdsOfRow = 1000;

    private TownController m_townCtrl = null!;

    public static void Show() => UIMgr.instance.ShowUI("BattleSkillUI", new JsonTree());

    public override void OnStart()
    {
        base.OnStart();
        m_townCtrl = GlobalManager.main_actor!.GetTownController()!;
        GlobalManager.main_actor!.GetPropController()!.SetPropertyChangeEventListener(["war_temple", "wood", "water", "crystal"], this, UpdateUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        for (int row = 1; row <= Rows; row++)
        {
            // A row the template has no place for is skipped.
            if (xSubObject(row.ToString(CultureInfo.InvariantCulture)) is not { } place) continue;
            List<WarTempleSkillRow> drills = [.. ConfigManager.tables.Rows<WarTempleSkillRow>().Where(drill => int.Parse(drill.Id, CultureInfo.InvariantCulture) / IdsOfRow == row)];
            place.GetComponentInChildren<XList>(includeInactive: true)!.Fill(drills, (slot, drill) => ShowDrill(slot.Object, new Drill(drill)));
        }
    }

    private void ShowDrill(SceneObject slot, Drill drill)
    {
        (int level, int most) = (drill.Level, drill.MaxLevel);
        slot.GetWidget<Label>("name")!.SetTextKey(drill.Row.Name);
        slot.GetWidget<SpriteWidget>("talent")!.SetSpriteName(HeroController.GetClassIconName(drill.Row.Talent));
        Slider progress = slot.GetWidget<Slider>("progress")!;
        (progress.Value, progress.Text) = (level / (float)most, WidgetEx.Share(level, most));
        // A drill at its last level has no next row, so it can't be locked.
        bool isLocked = drill.Next is { } next && Drill.IsLocked(next);
        SpriteWidget icon = slot.GetWidget<SpriteWidget>("icon")!;
        icon.SetSpriteName(drill.Row.Icon);
        icon.Colour = isLocked ? SkiaSharp.SKColors.DimGray : SkiaSharp.SKColors.White;
        slot.FindSubObjectRecursive("lock")!.SetActive(isLocked);
        // A locked drill gets no mark, as the lock already says why it can't begin.
        ShowMark(slot, isLocked ? "" : MarkOf(drill));
        slot.SetListener(() => UIBattleSkillStudy.Show(drill.Row, level, most));
    }

    /// <summary>An arrow on the drill that runs, a cross on what the player can't begin yet.</summary>
    private string MarkOf(Drill drill)
    {
        // Tested before the costs, so the running drill keeps its arrow even if the player
        // couldn't pay for another level.
        if (m_townCtrl.isBattleTempleSkillUpgrade && m_townCtrl.getUpgradingSkill == drill.Id) return "rank_up";
        if (drill.Next is not { } next) return "";
        return XResourceNeed.FindShort(next, "cost_{0}") is not null || m_townCtrl.battleTempleLevel < next.NeedBuildingLevel ? "icon_del" : "";
    }

    /// <summary>
    /// An empty name hides the mark, which clears what an earlier draw left in the slot.
    /// </summary>
    private static void ShowMark(SceneObject slot, string mark)
    {
        SceneObject place = slot.FindSubObjectRecursive("un")!;
        place.SetActive(mark.Length > 0);
        if (mark.Length > 0) place.GetComponent<SpriteWidget>()!.SetSpriteName(mark);
    }
}

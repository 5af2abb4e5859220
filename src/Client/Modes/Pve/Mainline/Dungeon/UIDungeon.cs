/*
 * Fills the level list with a card for each level and ties its touch to the choice of that level.
 * The base class LevelScreen holds the levels and the selection; this class supplies the drawing
 * through UpdateLevelList and SetHighlight.
 */
namespace Dravo.Client;

/// <summary>The levels of a dungeon as a list of cards; one of them is always chosen.</summary>
[Screen("DungeonUI")]
public sealed class UIDungeon : LevelScreen
{
    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("DungeonUI", JsonTree.Create("areaID", "1", "dungeonID", "11"));

    protected override void ShowCompanions() => UISystemBar.ShowSystemBar();

    public override void UpdateUI()
    {
        base.UpdateUI();
        CheckShowLevelInfo();
    }

    protected override void UpdateLevelList() =>
        xWidget<XList>("LevelList")!.Fill(m_levelList, (card, level) => Fill(card.Object.GetComponent<XLevel>()!, level));

    protected override void SetHighlight(int index, bool isChosen)
    {
        // The index is a place in m_levelList, as Fill makes the cards in that order; the list
        // must be filled before this is called.
        Widget card = xWidget<XList>("LevelList")![index];
        card.Object.GetComponent<XLevel>()!.SetHighlight(isChosen);
        // Scrolls to the chosen card alone, so taking the highlight off another does not move the
        // list.
        if (isChosen) ScrollView.At(card.Object)?.SetSceneObjectOnView(card.Object, false);
    }

    private void Fill(XLevel card, JsonTree level)
    {
        card.SetStage(level, false);
        bool isChoosable = IsChoosable(level);
        card.SetEnable(isChoosable);
        card.SetGray(isChoosable);
        // A touch on a closed level explains itself with a message, except in a task, where the
        // card gets no listener here.
        if (isChoosable) card.SetListener(JsonTree.Empty, _ => SelectLevel(level.GetString("id")));
        else if (!IsTask) card.SetListener(JsonTree.Empty, static _ => UIMgr.instance.ShowMessage("s_level_not_activate"));
    }
}

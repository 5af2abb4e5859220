/*
 * Turns the title table into shelf entries and tells the shelf what each one says, shows and does
 * when taken. Things asks the title controller anew on every evaluation, so UpdateUI is enough to
 * bring in a changed title. Taking one goes from the confirmation box to the server request and
 * then to the callback that reports and redraws.
 */
namespace Dravo.Client;

/// <summary>All titles there are: those that were earned can be worn, the others say what is missing.</summary>
[Screen("TitleUI")]
public sealed class UITitle : GrowthShelf
{
    private static TitleController Titles => Player.GetTitleController()!;

    protected override IReadOnlyList<Thing> Things => [.. ConfigManager.tables.Rows<TitleRow>().Where(static row => !row.Close).Select(static row =>
    {
        string id = row.Id;
        // Only an earned title gets its state from StateOf; the others show progress against the
        // row's target, such as 3 of 10.
        bool isOwned = Titles.IsEarned(id), isWorn = Titles.activitedTitleID == id;
        string state = isOwned ? StateOf(isOwned, isWorn) : Localization.Get("s_title_progress", WidgetEx.Digits(Titles.ProgressOf(id)), WidgetEx.Digits(row.TargetValue));
        return new Thing(id, "medal", row.Name, state, row.Quality + 1, isOwned, isWorn);
    })];

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not null) Titles.ForgetNew();
    }

    protected override GrowthStep StepOf(string id) => Titles.NextStep(id);

    /// <summary>What it says, what it gives whoever wears it, and how it is earned.</summary>
    protected override string About(string id)
    {
        TitleRow row = ConfigManager.tables.Row<TitleRow>(id)!;
        string way = Localization.Get(row.CondDesc, WidgetEx.Digits(row.TargetValue));
        return $"{Localization.Get(row.Desc)}\n{TitleController.GetPropString(id)}\n{way}";
    }

    /// <summary>
    /// The id plays no part: the player's own figure is previewed for every title.
    /// </summary>
    protected override void ShowModel(XModelPreviewer view, string id) => view.PreviewHero(Host, 1, Stage);

    protected override bool IsUrgent(string id) => false;

    protected override string? WearText(Thing thing) => null;

    /// <summary>
    /// Nothing is sent before OK is pressed. The closing message reads the title's name from the
    /// controller at that moment, not from the captured entry.
    /// </summary>
    protected override void Take(Thing thing) => UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("is_change_title", Localization.Get(thing.Name)), () =>
        Growth.Take(done => Server.Ask("/title/activateTitle", JsonTree.Create("id", thing.Id), done), () =>
        {
            UIMgr.instance.ShowMessage(Localization.Get("s_title_tip_2", Titles.activatedTitleName));
            UpdateUI();
        }), null);
}

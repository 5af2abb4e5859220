/*
 * Runs a screen with a shelf of things, one of them on the stage, and a panel for making it grow.
 * A derived class supplies the things, their growth steps and models, and what taking and wearing
 * do. OnShow settles which thing is chosen, UpdateUI draws shelf and stage from that choice, and a
 * click on the shelf changes Chosen and draws again. Chosen must be the id of something in Things
 * whenever the screen is drawn or the wear button pressed.
 */
namespace Dravo.Client;

/// <summary>Base of the screens with things of which one is worn at a time, while all of them make a hero stronger.</summary>
public abstract class GrowthShelf : XUI
{
    /// <param name="Quality">Picks the colour of the name.</param>
    protected readonly record struct Thing(string Id, string Icon, string Name, string State, int Quality, bool IsOwned, bool IsWorn);

    /// <summary>Mounts and long tools are whole in the picture there.</summary>
    protected const string Stage = "preview_whole";

    protected GrowthShelf()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        isNeedGoBack = true;
    }

    protected static SceneObject Player => GlobalManager.main_actor!;

    /// <summary>The player's own figure.</summary>
    protected static JsonTree Host => Player.GetHeroController()!.GetMasterHero()!;

    /// <summary>The thing on the stage.</summary>
    protected string Chosen { get; set; } = "";

    protected XGrowth Growth => xWidget<XGrowth>("growth")!;

    /// <summary>
    /// Read anew for each drawing, so it should reflect the present state. It must not be empty, as
    /// a first thing is always looked for.
    /// </summary>
    protected abstract IReadOnlyList<Thing> Things { get; }

    public override void OnStart()
    {
        base.OnStart();
        // The thing is looked up at the press, so the button acts on the current choice and state.
        xButton("wear").SetListener(() => Wear(Things.First(thing => thing.Id == Chosen)));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is null) return;
        IReadOnlyList<Thing> things = Things;
        // An earlier choice is kept while it still exists. Otherwise the worn thing is taken, and
        // with none worn the first of the list: for A, B and C with B worn, it is B.
        if (!things.Any(thing => thing.Id == Chosen)) Chosen = things.Where(static thing => thing.IsWorn).Concat(things).First().Id;
        UpdateUI();
        XList shelf = xWidget<XList>("shelf")!;
        // Relies on UpdateUI having marked the chosen row just before.
        ScrollView.At(shelf.Object)?.SetSceneObjectOnView(shelf.First(static row => row.IsSelected).Object, true);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // What was done here can change the player's power, so the main screen is told to update
        // it, but not while the game is shutting down.
        if (!GlobalManager.isQuitting) UIMgr.instance.OnEvent("MainUI", "UpdatePower", null);
    }

    protected void UpdateUI()
    {
        // A late call, such as from a reply after closing, draws nothing.
        if (!IsActive()) return;
        IReadOnlyList<Thing> things = Things;
        xWidget<XList>("shelf")!.Fill(things, (row, thing) =>
        {
            XViewBox box = row.GetWidget<XViewBox>("vb")!;
            box.SetMaskTexture("hero");
            box.SetIcon(thing.Icon);
            box.SetBorder(XViewBox.GetMonsterQualityBorder(thing.Quality));
            box.SetGray(!thing.IsOwned);
            Label name = row.GetWidget<Label>("name")!;
            name.SetTextKey(thing.Name);
            name.TextColour = XColorTable.QualityToColor(thing.Quality);
            row.GetWidget<Label>("state")!.Text = thing.State;
            row.Object.FindSubObjectRecursive("worn")!.SetActive(thing.IsWorn);
            // Exactly the rows with the chosen id are selected, and OnShow scrolls to the first of
            // them.
            row.IsSelected = thing.Id == Chosen;
            row.Object.ShowGuidePoint(IsUrgent(thing.Id));
            row.Object.SetListener(() =>
            {
                Chosen = thing.Id;
                UpdateUI();
            });
        });
        Thing chosen = things.First(thing => thing.Id == Chosen);
        Label title = xLabel("thing")!;
        title.SetTextKey(chosen.Name);
        title.TextColour = XColorTable.QualityToColor(chosen.Quality);
        // A negative count hides the stars, while 0 shows them with none reached. The value is
        // raised to 0 for the widget, which is set in either case.
        int stars = StarsOf(chosen.Id);
        xSubObject("stars")!.SetActive(stars >= 0);
        xSubObject("stars")!.GetComponent<XStarLevel>()!.SetStarLevel(Math.Max(0, stars), "");
        xLabel("about")!.Text = About(chosen.Id);
        ShowModel(xWidget<XModelPreviewer>("view")!, chosen.Id);
        // Null hides the button; any text shows it.
        string? wear = WearText(chosen);
        xSubObject("wear")!.SetActive(wear is not null);
        Object.GetWidget<Label>("wear/Text")!.SetTextKey(wear);
        // The panel's action holds the thing as it was at this drawing, so a change of state needs
        // another UpdateUI.
        Growth.Show(StepOf(chosen.Id), () => Take(chosen));
    }

    /// <summary>Writes the states anew, where time changes them.</summary>
    protected void UpdateStates()
    {
        // Pairs things and rows by position. The things must still have the order and at most the
        // number of the last UpdateUI; if they have changed, that has to run first.
        IReadOnlyList<Thing> things = Things;
        XList shelf = xWidget<XList>("shelf")!;
        for (int i = 0; i < things.Count; i++) shelf[i].GetWidget<Label>("state")!.Text = things[i].State;
    }

    protected abstract GrowthStep StepOf(string id);

    /// <summary>
    /// Called from the growth panel with the chosen thing.
    /// </summary>
    protected abstract void Take(Thing thing);

    /// <summary>Whether a red point leads to a thing.</summary>
    protected virtual bool IsUrgent(string id) => StepOf(id).IsReady;

    protected abstract void ShowModel(XModelPreviewer view, string id);

    /// <summary>Below 0 for things without stars.</summary>
    protected virtual int StarsOf(string id) => -1;

    protected virtual string About(string id) => "";

    /// <summary>What the button below the stage says; none while there is nothing to do.</summary>
    protected virtual string? WearText(Thing thing) => thing is { IsOwned: true, IsWorn: false } ? "s_shelf_wear" : null;

    /// <summary>
    /// Gets the chosen thing when the wear button is pressed; without an override nothing happens.
    /// </summary>
    protected virtual void Wear(Thing thing)
    {
    }

    /// <summary>
    /// Worn is tested before owned, so a worn thing is called worn whatever the first argument
    /// says.
    /// </summary>
    protected static string StateOf(bool isOwned, bool isWorn) => Localization.Get(isWorn ? "s_shelf_worn" : isOwned ? "s_shelf_owned" : "s_shelf_new");
}

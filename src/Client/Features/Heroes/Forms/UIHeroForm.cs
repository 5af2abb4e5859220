/*
 * Lets a player put forms on a hero, lengthen them and raise their level. OnShow sets the hero and
 * the chosen form before the base class draws the shelf from Things. The page offers two actions
 * that mirror each other: Take improves the worn form or puts on another, and Wear lengthens the
 * worn form or improves another. Both end in PutOn or Improve, which send the request and refresh
 * the page. Meanwhile SmartUpdate keeps the countdown going and notices when a form runs out.
 */
namespace Dravo.Client;

/// <summary>The forms of a hero: put on for a day, improved for good.</summary>
[Screen("HeroFormUI")]
public sealed class UIHeroForm : GrowthShelf
{
    private HeroRecord m_hero = JsonTree.Empty;
    /// <summary>
    /// The form worn at the last look, empty for none; SmartUpdate compares with it to see one end.
    /// </summary>
    private string m_worn = "";

    /// <summary>
    /// Built anew at each reading, so levels, time left and the worn mark are those of the moment.
    /// </summary>
    protected override IReadOnlyList<Thing> Things => [.. ConfigManager.tables.Rows<FormRow>().Select(row =>
    {
        string id = row.Id;
        int level = HeroFormController.GetHeroFormLevel(m_hero, id);
        bool isWorn = HeroFormController.IsHeroFormActivate(m_hero, id);
        string state = isWorn
            ? Localization.Get("s_hero_form_left", level, XCountdown.FormatTimeString(HeroFormController.GetHeroFormCountDownSeconds(m_hero, id)))
            : Localization.Get("s_hero_form_level", level);
        // Whole-number division: a NeedQuality of 4 or 5 both give 2.
        return new Thing(id, row.Icon, row.Name, state, row.NeedQuality / 2, HeroFormController.IsHeroFormOpen(m_hero, id), isWorn);
    })];

    public static void Show(string hero_uid, string curSelectFormID) => UIMgr.instance.ShowUI("HeroFormUI", JsonTree.Create("hero_uid", hero_uid, "form_id", curSelectFormID));

    [Sample]
    private static void OpenSample() => Show(GlobalManager.main_actor!.GetHeroController()!.First().GetString("uid"), "");

    public override void OnStart()
    {
        base.OnStart();
        xButton("ruleBtn").SetListener(static () => UIRule.Show(UIRule.RULE_TYPE.FORM, HoursOf(ConfigManager.tables.Rows<FormRow>().First().KeepTime), HoursOf(HeroForms.LongestSeconds)));
        StartSmartUpdate();
    }

    /// <summary>
    /// Drops what is left of an hour: 86400 seconds give 24, and 5400 give 1.
    /// </summary>
    private static int HoursOf(int seconds) => seconds / 3600;

    public override void OnShow(XEvent e)
    {
        m_hero = GlobalManager.main_actor?.GetHeroController()?.GetHeroByUID(e.ps.GetString("hero_uid")) ?? JsonTree.Empty;
        Chosen = e.ps.GetString("form_id");
        m_worn = HeroFormController.GetHeroActivateFormID(m_hero);
        // The fields come first because the base class draws from them; without a hero it isn't
        // called at all.
        if (m_hero.Tree.Count > 0) base.OnShow(e);
    }

    /// <summary>The time of a form runs. Once it is over, the server's next answer takes the form's power from the hero.</summary>
    public override void SmartUpdate()
    {
        if (m_hero.Tree.Count == 0 || !IsActive()) return;
        string worn = HeroFormController.GetHeroActivateFormID(m_hero);
        // True for a single tick: with a form worn before and none now the server is asked, then
        // m_worn becomes empty and the next tick passes by. UpdateUI follows the answer.
        if (worn.Length == 0 && m_worn.Length > 0) Ask("property_cd/sync", null, UpdateUI, options: AskOptions.Silent | AskOptions.Beside);
        // The second condition includes the tick in which the form ends, so that its countdown
        // disappears at once.
        if (worn.Length > 0 || m_worn.Length > 0) UpdateStates();
        m_worn = worn;
    }

    /// <summary>
    /// Must agree with Take: NextStep describes the next level for a worn form and putting on for
    /// any other, which is what Take then does.
    /// </summary>
    protected override GrowthStep StepOf(string id) => HeroFormController.NextStep(m_hero, id);

    protected override void ShowModel(XModelPreviewer view, string id)
    {
        view.PreviewHero(m_hero, 1, Stage);
        // As the hero would look in it.
        view.SetFx(JsonTree.Create("form", JsonTree.Create("id", ConfigManager.tables.Row<FormRow>(id)!.FxId, "ot", DateTime.MaxValue)));
    }

    protected override bool IsUrgent(string id) => false;

    /// <summary>What the price on the page isn't for: another day of the worn form, a level of another.</summary>
    protected override string? WearText(Thing thing) => thing.IsWorn ? "s_hero_form_longer"
        : thing.IsOwned && HeroFormController.GetHeroFormLevel(m_hero, thing.Id) < RowOf(thing).MaxLevel ? "s_hero_form_improve" : null;

    protected override void Take(Thing thing)
    {
        if (thing.IsWorn) Improve(thing);
        else PutOn(thing);
    }

    /// <summary>
    /// Does the opposite of Take, so the step is built with improves turned round. Its reason for
    /// refusal is shown before any question is asked.
    /// </summary>
    protected override void Wear(Thing thing)
    {
        if (HeroFormController.StepOf(m_hero, thing.Id, improves: !thing.IsWorn).WhyNot is { Length: > 0 } reason)
        {
            UIMgr.instance.ShowMessage(reason);
            return;
        }
        if (thing.IsWorn)
        {
            PutOn(thing);
            return;
        }
        int level = HeroFormController.GetHeroFormLevel(m_hero, thing.Id);
        string question = Localization.Get("s_hero_form_improve_tip", Localization.Get(thing.Name), level + 1, HeroFormController.PriceOf(RowOf(thing).UpNeedItems, RowOf(thing).NeedMoney));
        // The gain is the power of the hero with the form at the next level less that at the
        // present one: for level 2, PowerAt(3) - PowerAt(2). Both go through HeroForms.Changed, so
        // the difference comes from the level alone.
        string gain = Localization.Get("s_equip_power", $"+{WidgetEx.Digits(PowerAt(level + 1) - PowerAt(level))}");
        UIMgr.instance.ShowOKCancelMessageBox($"{question}\n{Localization.Get("s_chat_portable", Localization.Get(thing.Name), gain)}", () => Improve(thing), null);

        int PowerAt(int step) => HeroStrength.PowerOf(HeroForms.Changed(m_hero, thing.Id, step), ConfigManager.tables);
    }

    /// <summary>
    /// Things are made from these same rows, so the row of a thing exists.
    /// </summary>
    private static FormRow RowOf(Thing thing) => ConfigManager.tables.Row<FormRow>(thing.Id)!;

    /// <summary>For the first time or for longer: it costs the same.</summary>
    private void PutOn(Thing thing)
    {
        // Time left is added to, not replaced: 3600 seconds left and a KeepTime of 86400 make
        // 90000, or 25 hours. For a form that isn't worn the first part is 0.
        int seconds = HeroFormController.GetHeroFormCountDownSeconds(m_hero, thing.Id) + RowOf(thing).KeepTime;
        // The sum is tested, not the time left, so a form can't be lengthened if that would pass
        // the limit; reaching it exactly is allowed.
        if (seconds > HeroForms.LongestSeconds)
        {
            UIMgr.instance.ShowMessage("s_hero_form_long_enough");
            return;
        }
        string question = Localization.Get(thing.IsWorn ? "s_hero_form_activate_tip_2" : "s_hero_form_activate_tip", Localization.Get(thing.Name), XCountdown.FormatTimeString(seconds),
            HeroFormController.PriceOf(RowOf(thing).StartNeedItems, RowOf(thing).NeedMoney));
        // What is left of the one that he wears is gone with it.
        foreach (Thing worn in Things.Where(one => one.IsWorn && one.Id != thing.Id)) question += $"\n{Localization.Get(worn.Name)}: {worn.State}";
        // Nothing is sent until the player agrees. The page is updated after the answer, when the
        // new end is known.
        UIMgr.instance.ShowOKCancelMessageBox(question, () => Growth.Take(done => HeroFormController.ActivateHeroForm(m_hero.Uid, thing.Id, done), UpdateUI), null);
    }

    /// <summary>
    /// The level in the message is read in the callback rather than before the request, so that it
    /// names the level reached.
    /// </summary>
    private void Improve(Thing thing) => Growth.Take(done => HeroFormController.UpgradeHeroFormLevel(m_hero.Uid, thing.Id, done), () =>
    {
        UIMgr.instance.ShowMessage(Localization.Get("hero_form_upgrade_success", Localization.Get(thing.Name), HeroFormController.GetHeroFormLevel(m_hero, thing.Id)));
        UpdateUI();
    });
}

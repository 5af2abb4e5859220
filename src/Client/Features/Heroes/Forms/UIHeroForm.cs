namespace Dravo.Client;

/// <summary>The forms of a hero: put on for a day, improved for good.</summary>
[Screen("HeroFormUI")]
public sealed class UIHeroForm : GrowthShelf
{
    private JsonTree m_hero = JsonTree.Empty;

    protected override IReadOnlyList<Thing> Things => [.. ConfigManager.tables.Rows<FormRow>().Select(row =>
    {
        string id = row.Id;
        int level = HeroFormController.GetHeroFormLevel(m_hero, id);
        bool isWorn = HeroFormController.IsHeroFormActivate(m_hero, id);
        string state = isWorn
            ? string.Format(Localization.Get("s_hero_form_left"), level, XCountdown.FormatTimeString(HeroFormController.GetHeroFormCountDownSeconds(m_hero, id)))
            : string.Format(Localization.Get("s_hero_form_level"), level);
        return new Thing(id, row.Icon, row.Name, state, row.NeedQuality / 2, HeroFormController.IsHeroFormOpen(m_hero, id), isWorn);
    })];

    public static void Show(string hero_uid, string curSelectFormID) => UIMgr.instance.ShowUI("HeroFormUI", JsonTree.Create("hero_uid", hero_uid, "form_id", curSelectFormID));

    [Sample]
    private static void OpenSample() => Show(GlobalManager.main_actor!.GetHeroController()!.First().GetString("uid"), "");

    public override void OnShow(XEvent e)
    {
        m_hero = GlobalManager.main_actor?.GetHeroController()?.GetHeroByUID(e.ps.GetString("hero_uid")) ?? JsonTree.Empty;
        Chosen = e.ps.GetString("form_id");
        if (m_hero.Count > 0) base.OnShow(e);
    }

    protected override GrowthStep StepOf(string id) => HeroFormController.NextStep(m_hero, id);

    protected override void ShowModel(XModelPreviewer view, string id)
    {
        view.PreviewHero(m_hero, 1, Stage);
        // As the hero would look in it.
        view.SetFx(JsonTree.Create("form", JsonTree.Create("id", ConfigManager.tables.Row<FormRow>(id)!.FxId, "ot", DateTime.MaxValue)));
    }

    protected override bool IsUrgent(string id) => false;

    protected override string? WearText(Thing thing) => thing.IsWorn ? "s_hero_form_longer" : null;

    protected override void Take(Thing thing)
    {
        if (thing.IsWorn) Ask("/hero_form/reqUpgradeHeroForm", thing);
        else Wear(thing);
    }

    /// <summary>For the first time or for longer: it costs the same.</summary>
    protected override void Wear(Thing thing)
    {
        int seconds = HeroFormController.GetHeroFormCountDownSeconds(m_hero, thing.Id) + ConfigManager.tables.Row<FormRow>(thing.Id)!.KeepTime;
        string question = string.Format(Localization.Get(thing.IsWorn ? "s_hero_form_activate_tip_2" : "s_hero_form_activate_tip"), Localization.Get(thing.Name), XCountdown.FormatTimeString(seconds));
        UIMgr.instance.ShowOKCancelMessageBox(question, () => Ask("/hero_form/reqActivateHeroForm", thing), null);
    }

    private void Ask(string path, Thing thing) => Growth.Take(path, JsonTree.Create("hero_uid", m_hero.GetString("uid"), "form_id", thing.Id), UpdateUI);
}

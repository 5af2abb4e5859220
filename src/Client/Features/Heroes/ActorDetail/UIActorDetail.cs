/*
 * Shows the player's own values, his progress, title and leading hero, with buttons to other
 * screens. OnStart ties the buttons, red points and property listeners to the main actor; OnShow
 * and the UpdateUI message then draw everything. A change of stamina rewrites just its label,
 * while the other watched properties redraw all the actor's values through UpdateActorInfo.
 */
namespace Dravo.Client;

/// <summary>The player's own page: what he has reached, and the ways to all that his figure wears.</summary>
[Screen("ActorDetailUI")]
public sealed class UIActorDetail : XUI
{
    /// <summary>A button, the screen behind it, and the red point that it follows.</summary>
    private static readonly (string Button, string Screen, string Point)[] s_ways =
        [("Skin", "SkinUI", "actor.skin"), ("ride", "MountUI", "actor.ride"), ("titles", "TitleUI", "actor.title"), ("nobility_list", "NobilityListUI", ""), ("BuffUse", "BuffUseUI", ""), ("switch_setting", "SettingUI", "")];

    private MainActorController m_actorCtrl = null!;
    private GuideController m_guideCtrl = null!;

    public UIActorDetail()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        isNeedGoBack = true;
    }

    public override void OnStart()
    {
        base.OnStart();
        if (GlobalManager.main_actor is not { } actor) return;
        (m_actorCtrl, m_guideCtrl) = (actor.GetMainActorController()!, actor.GetGuideController()!);
        // An entry with an empty point has a button but no red point, so here and in
        // CheckGuidePoint it is passed over.
        foreach ((string button, string screen, string point) in s_ways)
        {
            xButton(button).SetListener(() => Roads.Open(screen));
            if (point.Length > 0) m_guideCtrl.SetEventListener(point, this, _ => CheckGuidePoint());
        }
        xButton("rename").SetListener(static () => Roads.Open("ChangeNameUI"));
        PropController properties = actor.GetPropController()!;
        // Stamina has its own listener, which spares the rest of the page, the hero model
        // included, a redraw.
        properties.SetPropertyChangeEventListener(["stamina"], this, ShowStamina);
        foreach (string path in (string[])["name", "skin", "ride", "title", "vip_exp"]) properties.SetPropertyChangeEventListener(path, this, _ => UpdateActorInfo());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not null) UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        UpdateActorInfo();
        CheckGuidePoint();
    }

    private void CheckGuidePoint()
    {
        foreach ((string button, string _, string point) in s_ways)
            if (point.Length > 0) xSubObject(button)!.ShowGuidePoint(m_guideCtrl.IsNeedHandle(point));
    }

    private void UpdateActorInfo()
    {
        // The property listeners are set once at the start and can fire while the page is closed;
        // OnShow draws it all again anyway.
        if (!IsActive()) return;
        SceneObject actor = GlobalManager.main_actor!;
        PropController properties = actor.GetPropController()!;
        xLabel("name")!.SetActorName(m_actorCtrl.actor_name);
        Write("id", m_actorCtrl.id);
        Write("power_value", WidgetEx.Digits(m_actorCtrl.Power));
        Write("team_level", WidgetEx.Digits(m_actorCtrl.level));
        ShowStamina();
        Write("max_hero_level", properties.GetString("max_hero_level"));
        Write("nobility_name", Localization.Get(m_actorCtrl.nobiltiy?.Name ?? ""));
        Write("nation", m_actorCtrl.nation_name);
        Write("vip_level", WidgetEx.Digits(m_actorCtrl.vip_level));
        // At the highest level a need of 0 is passed, which ShowProgress takes as having no next
        // level.
        ShowProgress("exp", m_actorCtrl.exp, HeroController.IsHighestLevel(m_actorCtrl.level) ? 0 : m_actorCtrl.needExp);
        // The need stands in the row of the next level: at vip_level 3 it is row 4. Past the end
        // of the table there is no row, and 0 gives the full bar.
        ShowProgress("vip_exp", m_actorCtrl.vip_exp, ConfigManager.tables.Row<VipRow>(m_actorCtrl.vip_level + 1)?.Diamond ?? 0);
        string title = actor.GetTitleController()!.activatedTitleName;
        Write("title_worn", title.Length > 0 ? title : Localization.Get("s_actor_no_title"));
        // Without a master hero the method ends here, so anything that does not depend on the hero
        // has to be written above this line.
        if (actor.GetHeroController()!.GetMasterHero() is not { } host) return;
        XModelPreviewer model = xWidget<XModelPreviewer>("modelPreview")!;
        model.prefixAnimName = "Win";
        model.PreviewHero(host, 1);
        xLabel("hero_name")!.SetTextKey(host.prototype!.GetString("name"));
    }

    private void ShowStamina() => Write("stamina", WidgetEx.Share(m_actorCtrl.stamina, m_actorCtrl.maxStamina));

    private void Write(string label, string text) => xLabel(label)!.Text = text;

    /// <summary>Without a next level the bar is full and only what was gathered is told.</summary>
    private void ShowProgress(string name, int have, int need)
    {
        // With 30 of 120 the share is written; with a need of 0 only the digits of 30 are.
        Write(name, need > 0 ? WidgetEx.Share(have, need) : WidgetEx.Digits(have));
        // The cast keeps the division from dropping its fraction: 30 of 120 gives 0.25, where
        // whole numbers would give 0. Having 150 of 120 is held at 1, and a need of 0 never
        // reaches the division.
        xWidget<Slider>(name + "_progress")!.Value = need > 0 ? Math.Min(1, (float)have / need) : 1;
    }
}

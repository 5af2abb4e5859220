/*
 * Shows a captured hero and lets the player keep him or let him go. Show wraps the record under
 * "captive", OnShow unpacks it into m_captive_hero, and Release takes the uid from that field once
 * the player confirms. Keeping him sends no request from here, while letting him go runs through
 * TownController.CaptiveRelease.
 */
namespace Dravo.Client;

/// <summary>After a battle that has won a guest: he stays and peels, or goes home at once.</summary>
[Screen("CaptiveUI")]
public sealed class UICaptive : XUI
{
    private TownController m_townCtrl = null!;
    private HeroRecord m_captive_hero = JsonTree.Empty;

    /// <param name="captive">The hero's record with "uid", "id", "t_cp" and the name of his player as "actor_name".</param>
    public static void Show(JsonTree captive) => UIMgr.instance.ShowUI("CaptiveUI", JsonTree.Create("captive", captive));

    [Sample]
    private static void OpenSample() => Show(JsonTree.Create("uid", "guest", "id", "101", "t_cp", "4200", "actor_name", "Fenna", "level", 20, "quality", 3));

    public override void OnStart()
    {
        base.OnStart();
        m_townCtrl = GlobalManager.main_actor!.GetTownController()!;
        xButton("Detain").SetListener(() =>
        {
            UIMgr.instance.ShowMessage("s_detain_success");
            CloseUI();
        });
        xButton("Release").SetListener(() => UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_release_sure"), Release, null));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_captive_hero = e.ps.GetSubJsonTree("captive") ?? JsonTree.Empty;
        // An id without a row in the object table ends the drawing here, but m_captive_hero is
        // already replaced, so Release works on the new record.
        if (ConfigManager.tables.Row<ObjectRow>(m_captive_hero.Id) is not { } row) return;
        if (!m_captive_hero.Tree.frozen) m_captive_hero.Tree.prototype ??= row;
        xWidget<XViewBox>("hero_viewbox")!.SetHero(m_captive_hero);
        xWidget<XHeroNameLabel>("name")!.hero = row;
        xLabel("heroAttach")!.SetInt(m_captive_hero.TCp);
        xLabel("tip")!.Text = Localization.Get("s_captive_left_tips", m_captive_hero.Tree.GetString("actor_name"));
    }

    /// <summary>
    /// The message and the closing sit in the callback, so the screen stays open until the release
    /// has been answered.
    /// </summary>
    private void Release() => m_townCtrl.CaptiveRelease(m_captive_hero.Uid, () =>
    {
        UIMgr.instance.ShowMessage("s_release_success");
        CloseUI();
    });
}

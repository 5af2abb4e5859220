/*
 * Opens a small window with a preview of one hero next to the object that was pressed. Show packs
 * both into the event data, and OnShow unpacks them, fills the preview and places the frame. A
 * click on the screen closes it.
 */
namespace Dravo.Client;

/// <summary>Somebody else's copy of a hero, beside what was pressed.</summary>
[Screen("HeroViewUI")]
public sealed class UIHeroView : XUI
{
    private static readonly string[] s_hosts = ["139", "140"];

    public UIHeroView() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(SceneObject go, HeroRecord hero) => UIMgr.instance.ShowUI("HeroViewUI", JsonTree.Create("pos_object", go, "hero", hero));

    [Sample]
    private static void OpenSample()
    {
        HeroRecord hero = GlobalManager.main_actor!.GetHeroController()!.First().Clone();
        hero.Tree.SetString("cp", hero.Tree.GetString("t_cp"));
        Show(UIMgr.uiRoot, hero);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // The anchor may have been destroyed since it was pressed. Without it or a hero, nothing
        // is filled in or placed.
        if (e.ps.GetSceneObject("pos_object") is not { IsDestroyed: false } anchor || e.ps.GetSubJsonTree("hero")?.As<HeroRecord>() is not { } hero) return;
        XHeroPreviewer preview = xWidget<XHeroPreviewer>("hero_view")!;
        preview.show_level = true;
        // For these ids the type and the mount are set before the hero is handed to the preview.
        // The mount is the "ride" that UIHeroRank copied from the ranking entry.
        if (s_hosts.Contains(hero.Id))
        {
            hero.Tree.SetString("type", "master");
            preview.SetMount(hero.Tree.GetString("ride"));
        }
        preview.hero = hero;
        preview.SetPower(hero.Tree.GetInt("cp"));
        UIMgr.PlaceBeside(anchor, topFrame!);
    }

    public override void OnClickScreen() => CloseUI();
}

/*
 * Sorts a hero's bonds into those that his last step of quality has strengthened and the rest.
 * ShowChange and ShowNew differ only in the type they put into the event. For CHANGE, OnShow asks
 * FetterController again which bonds grew; for NEW that list stays empty and the hero's bonds all
 * go into the second one.
 */
namespace Dravo.Client;

/// <summary>Tells of the friends of a hero who has just joined, or of bonds that grew with him. A click anywhere closes it.</summary>
[Screen("FetterChangeUI")]
public sealed class UIFetterChange : XUI
{
    public enum SHOW_TYPE { CHANGE = 1, NEW = 2 }

    private FetterController m_karmaCtrl = null!;

    public UIFetterChange()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        m_clickThrough = true;
        holdsNews = true;
    }

    public static void ShowChange(HeroRecord hero) => Show(hero, SHOW_TYPE.CHANGE);

    public static void ShowNew(HeroRecord hero) => Show(hero, SHOW_TYPE.NEW);

    [Sample]
    private static void OpenSample() => ShowNew(GlobalManager.main_actor!.GetHeroController()!.GetHeroByID("100") ?? GlobalManager.main_actor!.GetHeroController()!.First());

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (e.ps.GetSubJsonTree("hero")?.As<HeroRecord>() is not { } hero) return;
        m_karmaCtrl = GlobalManager.main_actor!.GetFetterController()!;
        List<JsonTree> grown = e.ps.GetInt("type") == (int)SHOW_TYPE.CHANGE ? m_karmaCtrl.GetGrownFetters(hero) : [];
        // The lists are matched by id, not by object: bonds seen from the friend's side are copied
        // anew on each call, but the copies keep the id of their row.
        HashSet<string> told = [.. grown.Select(static bond => bond.GetString("id"))];
        // The hero's own level can stand for the grown bonds, since GetGrownFetters keeps only
        // friends at his step or above.
        int level = FetterController.GetFetterLevel(hero);
        xWidget<XList>("changeList")!.Fill(grown, (row, bond) =>
        {
            row.GetWidget<XBond>("new")!.Show(bond, hero, level);
            // The gain before is taken from one level lower: at level 4, the old line shows what
            // level 3 gave.
            string old = FetterController.GetAttrNameByEffectID(level - 1, bond.GetString("effect_id"));
            row.GetWidget<Label>("old")!.Text = Localization.Get("s_bond_before", old);
        });
        List<JsonTree> others = FetterController.GetFetterListByHeroID(hero.Id).FindAll(bond => !told.Contains(bond.GetString("id")));
        xWidget<XList>("noChangeList")!.Fill(others, (row, bond) => row.Object.GetComponent<XBond>()!.Show(bond, hero));
    }

    public override void OnClickScreen() => CloseUI();

    private static void Show(HeroRecord hero, SHOW_TYPE type) => UIMgr.instance.ShowUI("FetterChangeUI", JsonTree.Create("hero", hero, "type", (int)type));
}

/*
 * Lists the later rises of one bond, with the gain at each and both heroes as they would look at
 * that step. Show flattens hero, friend, effect and present level into the event, and OnShow
 * builds a row for each rise above that level. GetLimitLevel is plain arithmetic apart from the
 * window: below quality 5 it gives 1, quality 5 with sub-quality 3 gives 5, and quality 6 with
 * sub-quality 0 gives 7.
 */
namespace Dravo.Client;

/// <summary>The steps of quality at which a bond will give more.</summary>
[Screen("KarmaDetailUI")]
public sealed class UIFetterDetail : XUI
{
    public UIFetterDetail() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string hero, JsonTree bond, int level) => UIMgr.instance.ShowUI("KarmaDetailUI", JsonTree.Create(
        "one_hero_id", hero, "two_hero_id", bond.GetString("trigger_hero_id"), "effect_id", bond.GetString("effect_id"), "fetter_level", level));

    [Sample]
    private static void OpenSample() => Show("100", FetterController.GetFetterListByHeroID("100")[0], 1);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        JsonTree ps = e.ps;
        if (ps.Count == 0) return;
        // Only rises strictly above the present level are kept: at level 3 the list starts with
        // level 4, and past the last rise it is empty.
        xWidget<XList>("fetter_list")!.Fill(Bonds.Rises(ps.GetString("effect_id"), ConfigManager.tables).Where(rise => rise.Level > ps.GetInt("fetter_level")).ToList(), (row, rise) =>
        {
            (QualityStep step, int level) = rise;
            Label name = row.GetWidget<Label>("name")!;
            name.Text = $"{HeroController.QualityToName(step.Quality)} +{step.SubQuality} {WidgetEx.Level(level)}";
            name.TextColour = XColorTable.QualityToColor(step.Quality);
            row.GetWidget<Label>("attr")!.Text = FetterController.GetAttrNameByEffectID(level, ps.GetString("effect_id"));
            XFetterHeroList heroes = row.GetWidget<XFetterHeroList>("heros")!;
            heroes.hero_list = GlobalManager.main_actor!.GetFetterController()!.GetFetterHeros(ps.GetString("one_hero_id"), ps.GetString("two_hero_id"), step.Quality, step.Quality, step.SubQuality);
            // The heroes in hero_list are copies set to the quality of this step, so the tick has
            // to look up the player's own hero by id. In the row for level 4, a hero whose quality
            // allows 4 or more gets a tick; one at 3, or one the player lacks, does not.
            foreach ((Widget place, JsonTree hero) in heroes.Object.GetComponent<XList>()!.Zip(heroes.hero_list))
                place.Object.GetComponent<XViewBox>()!.SetTick(GlobalManager.main_actor!.GetHeroController()!.GetHeroByID(hero.GetString("id")) is { } own && FetterController.GetFetterLevel(own) >= level);
        });
    }

    public override void OnClickScreen() => CloseUI();

    /// <summary>The highest level of a bond at a step of quality.</summary>
    public static int GetLimitLevel(int quality, int sub_quality) =>
        quality < 5 ? 1 : quality == 5 ? sub_quality + 2 : 10 * quality + sub_quality - 53;
}

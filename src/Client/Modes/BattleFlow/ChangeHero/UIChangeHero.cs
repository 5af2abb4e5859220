/*
 * Lets the player pick one hero for the skill preview, out of those he owns and those he has not
 * activated. Show packs the current hero and both teams into the event, OnShow unpacks them, and
 * UpdateUI fills the list and selects the current hero. Each press on a box goes through Choose,
 * which keeps the hero in m_selected_hero and rewrites the figures on the left. "Ok" starts the
 * preview with that hero, passes both teams on as they came, and closes the screen.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>Whose skills the preview battle shows: any hero, owned or not, as strong as all who are shown there.</summary>
[Screen("ChangeHeroUI")]
public sealed class UIChangeHero : XUI
{
    /// <summary>A value of "target_type".</summary>
    private const int OfFriends = 4;

    /// <summary>
    /// These only label the hero, as the quality name followed by "+4"; the figures themselves come
    /// from GenerateAHeroData.
    /// </summary>
    private const int ShownQuality = 5, ShownStep = 4;

    private HeroRecord m_selected_hero = JsonTree.Empty;
    private List<string> a_team = [], b_team = [];

    /// <param name="aHero">The hero who is shown now.</param>
    /// <param name="a_team">Ids of those beside him; they stay.</param>
    /// <param name="b_team">Ids of the others.</param>
    public static void Show(JsonTree aHero, List<string> a_team, List<string> b_team) =>
        UIMgr.instance.ShowUI("ChangeHeroUI", JsonTree.Create("aHero", aHero, "a_team", a_team, "b_team", b_team));

    [Sample]
    private static void OpenSample() => Show(SkillController.GenerateAHeroData("101"), [], []);

    public override void OnStart()
    {
        base.OnStart();
        xButton("Ok").SetListener(() =>
        {
            // Only the id of the choice is used. The hero for the preview is generated from it, so
            // the level and gear of an owned one play no part.
            HeroRecord hero = SkillController.GenerateAHeroData(m_selected_hero.Id);
            GlobalManager.main_actor!.GetSkillController()!.StartHeroSkillPreview(hero, a_team, b_team);
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_selected_hero = e.ps.GetSubJsonTree("aHero") ?? JsonTree.Empty;
        (a_team, b_team) = (e.ps.GetStringList("a_team"), e.ps.GetStringList("b_team"));
        UpdateUI();
    }

    public void UpdateUI()
    {
        HeroController heroes = GlobalManager.main_actor!.GetHeroController()!;
        List<JsonTree> all = [.. heroes.GetOwnHeros(static _ => true), .. heroes.GetNoActivateHeros(static _ => true)];
        // The order is worked out once per UpdateUI. A later Choose moves the mark but doesn't
        // sort the list again.
        xWidget<XList>("hero_list")!.Fill([.. all.OrderByDescending(hero => KeyOf(hero))], (row, hero) =>
        {
            XViewBox box = row.Object.GetComponentInChildren<XViewBox>()!;
            // Choose finds the box of a hero by this name, so it has to be the hero's id.
            box.Object.Name = hero.As<HeroRecord>().Id;
            box.showTip = false;
            box.SetHero(hero);
            // Set after SetHero, so that every box has the same border whatever the quality of the
            // hero in it.
            box.SetBorder("hero_quality_orange_4");
            box.SetListener(null, _ => Choose(hero));
        });
        ScrollView.At(xSubObject("hero_panel"))?.ResetPosition();
        // Must follow Fill, because it marks the selected box among those that now exist.
        Choose(m_selected_hero);
    }

    /// <summary>Whether the chosen one has a skill that is meant for friends.</summary>
    public bool ThisHeroUseSupportSkill() => (m_selected_hero.Tree.GetSubJsonTree("skill") ?? JsonTree.Empty).Keys
        .Exists(static id => ConfigManager.tables.Row<SkillRow>(id) is { TargetType: OfFriends, SkillType: not (int)SKILL_TYPE.STATE_SKILL });

    /// <summary>The Host first, then whoever is chosen, then the strongest.</summary>
    private long KeyOf(HeroRecord hero)
    {
        // Each part outweighs the next at usual sizes. Star 5, quality 4, level 60 and row 2 give
        // 50,000 + 4,000 + 6,000 - 2 = 59,998. The long factors keep the products below from
        // overflowing an int.
        long key = HeroController.GetHeroStar(hero) * 10_000L + hero.Quality * 1000L + hero.Level * 100L - hero.FormationRow;
        return hero.Type == "master" ? key * 10_000 : hero == m_selected_hero ? key * 20_000 : key;
    }

    private void Choose(HeroRecord hero)
    {
        m_selected_hero = hero;
        string id = hero.Id;
        // Goes over all the boxes, so the earlier choice loses its mark in the same pass.
        foreach (XViewBox box in xSubObject("hero_list")!.GetComponentsInChildren<XViewBox>()) box.SetSelected(box.Object.Name == id);
        JsonTree shown = SkillController.GenerateAHeroData(id);
        SKColor colour = XColorTable.QualityToColor(ShownQuality);
        Write("heroName", Localization.Get(hero.Name2), colour);
        Write("qualityLbl", $"{HeroController.QualityToName(ShownQuality)}+{ShownStep}", colour);
        // One name serves for both sides: "attack" reads "n_cp.attack" and writes to "attackLbl".
        foreach (string property in (ReadOnlySpan<string>)["attack", "physical_defense", "magical_defense", "max_hp"])
            Write(property + "Lbl", WidgetEx.Digits(shown.GetInt("n_cp." + property)), null);
    }

    /// <summary>
    /// A null colour is written too and so removes a tint that the label had.
    /// </summary>
    private void Write(string label, string text, SKColor? colour)
    {
        Label shown = xLabel("leftArea/" + label)!;
        (shown.Text, shown.TextColour) = (text, colour);
    }
}

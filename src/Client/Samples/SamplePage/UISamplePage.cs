/*
 * Fills a page once, in OnStart, with fixed values for its lists, countdown and stars. Fill works
 * out each hero box from its index alone, so a box looks the same whenever the page is started.
 */
namespace Dravo.Client;

/// <summary>A full-screen page with everything that a player can touch.</summary>
[Screen("SamplePageUI")]
public sealed class UISamplePage : XUI
{
    private static readonly string[] s_people = ["shield_maiden_f", "dwarf_axeman", "elf_archer_f", "wizard_m", "shadow_f", "ranger_m", "jester_m", "knight_m"];
    private static readonly string[] s_borders =
        ["hero_quality_orange_2", "hero_quality_red_1", "hero_quality_purple_3", "hero_quality_blue_2"];

    public UISamplePage()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        animationMode = ANIMATION_MODE.ALPHA;
    }

    public override void OnStart()
    {
        base.OnStart();
        xWidget<UIToggleEx>("FuncTab")!.SetTab("Skills", false);
        XList heroes = xWidget<XList>("heroes")!;
        heroes.Resize(24);
        for (int i = 0; i < heroes.count; i++) Fill(heroes[i].Object.GetComponent<XViewBox>()!, i);
        XList skills = xWidget<XList>("skills")!;
        skills.Resize(4);
        // The levels fall from 42 to 39.
        for (int i = 0; i < skills.count; i++) skills[i].GetWidget<Label>("level")!.Text = WidgetEx.Level(42 - i);
        xWidget<XCountdown>("time")!.StartCountdown(8049, null);
        xWidget<XStarLevel>("stars")!.SetStarLevel(4);
    }

    /// <summary>
    /// Eight icons and four borders repeat over the 24 boxes. Box 5, for example, gets icon 5,
    /// border 1, the text 37, 5 - 2 = 3 stars and a guide point; boxes 21 to 23 are grey.
    /// </summary>
    private static void Fill(XViewBox box, int i)
    {
        box.Clear();
        box.SetIcon(s_people[i % s_people.Length]);
        box.SetBorder(s_borders[i % s_borders.Length]);
        box.SetLtText((42 - i).ToString());
        box.SetStarLevel(5 - i % 3);
        if (i == 1) box.SetSelected(true);
        if (i is 2 or 5) box.SetGuidePoint(true);
        if (i > 20) box.SetGray(true);
    }
}

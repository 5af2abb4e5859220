/*
 * Shows the old and the new step of a hero side by side, with the properties that rose between
 * them. Show packs its arguments into a tree and OnShow reads them back by the same keys, so both
 * must change together. Whether the two qualities differ decides if the screen waits for a click
 * or closes itself after Glance seconds.
 */
namespace Dravo.Client;

/// <summary>
/// Celebrates a hero's new step of quality. A new colour stays until a click; the steps between are many, so they are shown for a
/// moment while the player goes on.
/// </summary>
[Screen("HeroQualityLevelupUI")]
public sealed class UIHeroQualityLevelup : XUI
{
    private const float Glance = 1.2f;

    public UIHeroQualityLevelup()
    {
        m_clickThrough = true;
        holdsNews = true;
    }

    public static void Show(HeroRecord hero, int old_quality, int old_sub_quality, int now_quality, int now_sub_quality, JsonTree old_cp, JsonTree new_cp) =>
        UIMgr.instance.ShowUI("HeroQualityLevelupUI", JsonTree.Create(
            "hero", hero, "old_quality", old_quality, "old_sub_quality", old_sub_quality, "now_quality", now_quality, "now_sub_quality", now_sub_quality,
            "old_cp", old_cp, "new_cp", new_cp));

    public override void OnShow(XEvent e)
    {
        // Only the quality counts, not the sub-step: from 2 +3 to 3 +0 is a new colour, from 2 +1
        // to 2 +2 is not.
        bool isNewColour = e.ps.GetInt("old_quality") != e.ps.GetInt("now_quality");
        modal = isNewColour ? MODAL_TYPE.MODAL_WITH_DARK : MODAL_TYPE.NONE;
        base.OnShow(e);
        xSubObject("hint")!.SetActive(isNewColour);
        // Started before the hero is looked at, so a step inside a colour still closes by itself
        // when no hero record came along.
        if (!isNewColour) StartRoutine(Leave(WhileShown<bool>(_ => CloseUI())));
        if (e.ps.GetSubJsonTree("hero")?.As<HeroRecord>() is not { } hero) return;
        ShowStep("cur_quality", hero, e.ps.GetInt("old_quality"), e.ps.GetInt("old_sub_quality"));
        ShowStep("next_quality", hero, e.ps.GetInt("now_quality"), e.ps.GetInt("now_sub_quality"));
        xWidget<XList>("grow_info")!.FillGains(e.ps.GetSubJsonTree("old_cp") ?? JsonTree.Empty, e.ps.GetSubJsonTree("new_cp") ?? JsonTree.Empty);
    }

    public override void OnClickScreen() => CloseUI();

    private static IEnumerator Leave(Action<bool> close)
    {
        yield return new WaitSeconds(Glance);
        close(true);
    }

    /// <summary>
    /// The box and its label share a name: "cur_quality" goes with "lbl_cur_quality". The border
    /// follows the running number of the step, so it takes the sub-step into account too.
    /// </summary>
    private void ShowStep(string name, HeroRecord hero, int quality, int sub_quality)
    {
        XViewBox box = xWidget<XViewBox>(name)!;
        box.SetHeroIcon(hero.Id);
        box.SetBorder(XViewBox.GetHeroQualityBorder(MemoryController.GetQualitySN(hero.Id, quality, sub_quality)));
        xLabel("lbl_" + name)!.ShowQualityStep(quality, sub_quality);
    }
}

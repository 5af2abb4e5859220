namespace Dravo.Client;

/// <summary>Celebrates a hero's new step of quality. A click anywhere closes it.</summary>
[Screen("HeroQualityLevelupUI")]
public sealed class UIHeroQualityLevelup : XUI
{
    public UIHeroQualityLevelup()
    {
        m_clickThrough = true;
        holdsNews = true;
    }

    public static void Show(JsonTree hero, int old_quality, int old_sub_quality, int now_quality, int now_sub_quality, JsonTree old_cp, JsonTree new_cp) =>
        UIMgr.instance.ShowUI("HeroQualityLevelupUI", JsonTree.Create(
            "hero", hero, "old_quality", old_quality, "old_sub_quality", old_sub_quality, "now_quality", now_quality, "now_sub_quality", now_sub_quality,
            "old_cp", old_cp, "new_cp", new_cp));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (e.ps.GetSubJsonTree("hero") is not { } hero) return;
        (int old, int oldSub) = (e.ps.GetInt("old_quality"), e.ps.GetInt("old_sub_quality"));
        GainTable.ShowStep(xLabel("lbl_cur_quality")!, old, oldSub);
        GainTable.ShowStep(xLabel("lbl_next_quality")!, e.ps.GetInt("now_quality"), e.ps.GetInt("now_sub_quality"));
        int number = MemoryController.GetQualitySN(hero.GetString("id"), old, oldSub);
        ShowPicture("cur_quality", hero, number);
        ShowPicture("next_quality", hero, number + 1);
        JsonTree after = e.ps.GetSubJsonTree("new_cp") ?? JsonTree.Empty;
        GainTable.Fill(xWidget<XLayout>("grow_info")!, after.GetKeys(), e.ps.GetSubJsonTree("old_cp") ?? JsonTree.Empty, after);
    }

    public override void OnClickScreen() => CloseUI();

    private void ShowPicture(string name, JsonTree hero, int step)
    {
        XViewBox box = xWidget<XViewBox>(name)!;
        box.SetHeroIcon(hero.GetString("id"));
        box.SetBorder(XViewBox.GetHeroQualityBorder(step));
    }
}

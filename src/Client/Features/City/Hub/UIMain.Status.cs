/*
 * Writes the player's state into the hub, area by area. The methods take no arguments and read
 * their values afresh, so the full refresh in UpdateUI and the property listeners can both call
 * them at any time after OnStart has set the controllers. Two fields carry over from call to call,
 * m_oldPower and m_mails; they hold what was last seen, so that a gain can be told from a loss.
 */
namespace Dravo.Client;

/// <summary>What the hub tells of the player.</summary>
public sealed partial class UIMain
{
    private const float CountTime = 0.8f;
    private const float ModelScale = 0.8f;

    private void UpdateName() => xLabel("name")!.Text = m_propCtrl!.GetString("name");

    private void UpdateHead() => xWidget<XSpriteTexture>("portrait_area/Icon")!.SetTextureBySpriteName(m_mainActorCtrl!.head_img);

    private void UpdateLevel()
    {
        xLabel("LevelArea/level")!.Text = m_propCtrl!.GetString("level");
        int need = m_mainActorCtrl!.needExp;
        // With 30 of 120 points the bar stands at 0.25. A need of zero shows a full bar and avoids
        // the division.
        xWidget<Slider>("LevelArea/progress")!.Value = need > 0 ? (float)m_mainActorCtrl.exp / need : 1;
    }

    /// <summary>A gain counts up, a loss is just shown.</summary>
    [Message]
    public void UpdatePower()
    {
        // The message and OnForeground do not check for a player themselves, so it is done here.
        if (m_mainActorCtrl is not { } actor) return;
        int power = actor.Power;
        Label label = xLabel("power")!;
        // From 1000 to 1265 the label counts up in 0.8 seconds; an equal or lower value, or a
        // label without a counter, is set at once. OnStart stores the current power, so the first
        // showing does not count up from zero.
        if (power > m_oldPower && label.Object.GetComponent<XCounter>() is { } counter)
        {
            counter.StartCount(m_oldPower, power, CountTime);
            counter.StartTween(CountTime);
        }
        else
        {
            label.SetInt(power);
        }
        m_oldPower = power;
    }

    private void UpdateVip()
    {
        int rank = m_mainActorCtrl!.vip_level;
        SceneObject area = xSubObject("VipArea")!;
        area.SetActive(rank >= 1);
        if (rank < 1) return;
        area.GetComponentInChildren<Label>()!.SetInt(rank);
        // The need stands in the row of the next rank: at rank 3, row 4 is read. Where there is no
        // next row the need is 0 and the bar is full.
        float need = ConfigManager.tables.Row<VipRow>(rank + 1)?.Diamond ?? 0;
        area.GetComponentInChildren<Slider>()!.Value = need > 0 ? m_mainActorCtrl.vip_exp / need : 1;
    }

    private void UpdateMailBox()
    {
        int mails = m_propCtrl!.GetInt("mail_count");
        // From 2 to 3 mails it sounds, from 3 to 1 it does not. The count is stored afterwards, so
        // that a refresh without new mail stays quiet.
        if (mails > m_mails) Moments.Heard("mail");
        m_mails = mails;
        xSubObject("mail_box")!.SetActive(mails > 0 || ConfigManager.misc.AlwaysShowMail);
    }

    private void ShowDoubleExp()
    {
        SceneObject area = xSubObject("doubleExp")!;
        // A missing end reads as the earliest possible date, which hides the area. The clock calls
        // this same method when it ends, and the comparison with server time then hides it.
        DateTime end = m_propCtrl!.__GetJsonTree().GetTime("exp_multi_e_time", DateTime.MinValue);
        area.SetActive(end > GlobalManager.serverUTCTime);
        area.GetWidget<XCountdown>("countdown")?.StartCountdown(end, ShowDoubleExp);
    }

    private void UpdateNextFunction()
    {
        // Without a guide controller, or with nothing left to open, the tree is empty and the hint
        // is hidden.
        JsonTree next = m_guideCtrl?.GetNextNewFunctionActivate() ?? JsonTree.Empty;
        SceneObject hint = xSubObject("newFunction")!;
        hint.SetActive(next.Count > 0);
        if (next.Count > 0)
            hint.GetWidget<Label>("Label")!.Text =
                $"{Localization.Get("s_open_function", next.GetInt("level"))}\n[FF6600FF]{Localization.Get(next.GetString("name"))}[-]";
    }

    /// <summary>The level that is next, on the way to it.</summary>
    private void UpdateCampaign()
    {
        MainlineController? mainline = GlobalManager.main_actor!.GetMainlineController();
        LevelsRow? level = mainline?.GetLastActivateLevelID() is { } id ? ConfigManager.tables.Row<LevelsRow>(id) : null;
        xLabel("Campaign/Note")!.SetTextKey(level?.Name ?? "");
    }

    /// <summary>The player's own figure and his two strongest heroes.</summary>
    private void UpdateHeroList()
    {
        if (GlobalManager.main_actor!.GetHeroController() is not { } heroes) return;
        List<JsonTree> shown = heroes.GetOwnHeros(static hero => hero.As<HeroRecord>().Type == "hero");
        // Comparing b with a puts the highest t_cp first. The master goes in after sorting, so he
        // keeps the first place whatever his power: with heroes at 300, 900 and 500, the places
        // show him, 900 and 500.
        shown.Sort(static (a, b) => b.GetInt("t_cp").CompareTo(a.GetInt("t_cp")));
        if (heroes.GetMasterHero() is { } master) shown.Insert(0, master);
        xLabel("hero_list/title_worn")!.Text = GlobalManager.main_actor!.GetTitleController()!.activatedTitleName;
        for (int i = 1; i <= 3; i++)
        {
            SceneObject place = xSubObject($"hero_list/hero_{i}")!;
            place.Parent!.SetActive(i <= shown.Count); // with its pedestal
            if (i > shown.Count) continue;
            // Declared inside the loop so that each listener keeps its own hero.
            HeroRecord hero = shown[i - 1];
            place.GetComponent<XModelPreviewer>()!.PreviewHero(hero, ModelScale);
            place.SetListener(() => UIMgr.instance.ShowUI("HeroListUI", JsonTree.Create("hero", hero)));
        }
    }
}

/*
 * Plays the return of a team in timed steps: first the banner, then the heroes one by one, then
 * the rewards, and the buttons near the end. OnShow takes the data and StartAnimation queues the
 * banner's end, which calls UpdateUI to queue the rest. The steps share one sequence, m_seq, which
 * is cleared before each new set. A click hurries it, and the back button or Escape leaves the
 * screen once the buttons are there.
 */
namespace Dravo.Client;

/// <summary>A team is back: who was out there, and what they have brought.</summary>
[Screen("WorldMapCombatSuccessUI")]
public sealed class UIWorldMapCombatSuccess : XUI
{
    /// <summary>
    /// Seconds: the banner's time alone, the gap between two slots, and the wait of the buttons
    /// after the last hero's step.
    /// </summary>
    private const float BannerTime = 0.3f;
    private const float Step = 0.2f;
    private const float ButtonDelay = 0.5f;

    /// <summary>Those whom the list shows at once; nobody waits for the others, who come together with the last of these.</summary>
    private const int SeenHeroes = 12;

    private JsonTree m_info = JsonTree.Empty;
    private JsonTree m_rewards = JsonTree.Empty;
    private List<JsonTree> m_team = [];
    private string m_captain = "";
    /// <summary>
    /// Set in StartAnimation, so clicks and steps depend on OnShow having run.
    /// </summary>
    private TimeSequence m_seq = null!;

    public UIWorldMapCombatSuccess()
    {
        modal = MODAL_TYPE.MODAL;
        holdsNews = true;
    }

    /// <param name="team">Heroes by uid; those of others are left out.</param>
    public static void ShowCombatLevelSuccessUI(JsonTree rewards, JsonTree team, string captain, string castle_type, bool yingzhan)
    {
        HeroController heroes = GlobalManager.main_actor!.GetHeroController()!;
        // The uids are the keys of the tree. They are filtered before the lookup, so that heroes
        // of others are never asked for.
        ShowCombatLevelSuccessUI(rewards, [.. team.Keys.Where(heroes.IsOwnHeroByUID).Select(uid => heroes.GetHeroByUID(uid)!)], captain, castle_type, yingzhan);
    }

    public static void ShowCombatLevelSuccessUI(JsonTree rewards, List<JsonTree> heroList, string captain, string castle_type, bool yingzhan) =>
        UIMgr.instance.ShowUI("WorldMapCombatSuccessUI", JsonTree.Create("rewards", rewards, "team", heroList, "captain", captain, "castle_type", castle_type, "yingzhan", yingzhan));

    [Sample]
    private static void OpenSample() => ShowCombatLevelSuccessUI(JsonTree.Create("wood", 5200, "money", 12_000, "union_score", 35, "5032", 3), [.. GlobalManager.main_actor!.GetHeroController()!.Take(25)],
        GlobalManager.main_actor!.GetHeroController()!.First().GetString("uid"), "2", false);

    public override void OnStart()
    {
        base.OnStart();
        topFrame!.SetListener(OnClickScreen);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_info = e.ps;
        m_rewards = e.ps.GetSubJsonTree("rewards") ?? JsonTree.Empty;
        m_team = e.ps.GetSubJsonTreeList("team");
        m_captain = e.ps.GetString("captain");
        xSubObject("Result")!.SetActive(false);
        StartAnimation();
    }

    /// <summary>All at once.</summary>
    public override void OnClickScreen()
    {
        // The banner is still coming.
        if (!xSubObject("HeroList")!.ActiveSelf) UpdateUI();
        // During the banner UpdateUI has just replaced the queue, so it is the heroes, rewards and
        // buttons that are hurried, not merely the banner.
        m_seq.Hurry();
    }

    /// <summary>Escape goes on as soon as the button does.</summary>
    public override void OnEscape()
    {
        // The first Escape thus finishes the show and a later one leaves, just as a click on the
        // back button would.
        if (xSubObject("FuncBtns")!.ActiveInHierarchy) RetureCity();
        else OnClickScreen();
    }

    public void RetureCity()
    {
        CloseUI();
        // Without a battle state, closing the screen is all that happens.
        GlobalManager.instance.currentBattleState?.ReturnToLastUI();
    }

    private void StartAnimation()
    {
        // HeroList must be among these: OnClickScreen takes its being hidden as the sign that the
        // banner is still there.
        foreach (string part in (ReadOnlySpan<string>)["ItemTitle", "FuncBtns", "rewardList", "Desc", "HeroList"]) xSubObject(part)!.SetActive(false);
        bool hasStars = m_rewards.GetInt("star_level") >= 1;
        SceneObject result = xSubObject("Result")!;
        result.SetActive(true);
        result.FindSubObjectRecursive("SuccessWithStarLevel")!.SetActive(hasStars);
        result.FindSubObjectRecursive("SuccessWithoutStarLevel")!.SetActive(!hasStars);
        m_seq = Object.CheckAddComponent<TimeSequence>();
        // The component may still be there from an earlier showing, with steps that belong to the
        // old data.
        m_seq.Clear();
        At(BannerTime, () =>
        {
            // The screen may have been hidden while the banner was up; then nothing more is built.
            if (Object.ActiveInHierarchy) UpdateUI();
        });
        m_seq.Begin();
    }

    private void UpdateUI()
    {
        // Drops the banner's own step when a click comes before it, or the lists would be built a
        // second time.
        m_seq.Clear();
        Reveal("HeroList", m_team, 0, ShowHero);
        // When the last hero's step is due: 5 heroes give 1.0 second, 25 heroes give 2.4, as only
        // 12 count.
        float end = Step * Math.Min(m_team.Count, SeenHeroes);
        xSubObject("ItemTitle")!.SetActive(true);
        Label title = xSubObject("ItemTitle")!.GetComponentInChildren<Label>()!;
        // In this case a description takes the place of the rewards, which are not listed at all.
        if (m_info.GetBool("yingzhan"))
        {
            title.SetTextKey("s_fail_resouce");
            xSubObject("Desc")!.SetActive(true);
        }
        else
        {
            // The castle type arrives as text and is compared as such.
            title.SetTextKey(m_info.GetString("castle_type") == "2" ? "s_occupy_over_get_rewards" : "s_found_items");
            ScrollView.At(xSubObject("ItemListScrollView"))?.ResetPosition();
            Reveal<ID_Count>("rewardList", [.. m_rewards.Keys.Select(id => new ID_Count(id, m_rewards.GetInt(id)))], end, ShowReward);
        }
        // Counted from the heroes and not from the rewards. With 5 heroes the buttons come at 1.5
        // seconds, while a third reward follows at 1.6.
        At(end + ButtonDelay, ShowButtons);
        m_seq.Begin();
    }

    /// <summary>Shows one after the other, beginning a step after a time.</summary>
    private void Reveal<T>(string name, List<T> what, float start, Action<SceneObject, T> show)
    {
        // The list must be shown before its widget can be found; the slots are hidden one by one
        // below.
        xSubObject(name)!.SetActive(true);
        XList list = xWidget<XList>(name)!;
        list.Resize(what.Count);
        for (int i = 0; i < what.Count; i++)
        {
            (SceneObject slot, T one) = (list[i].Object, what[i]);
            slot.SetActive(false);
            // Times count from the start of the sequence. From start 0 the first slot comes at 0.2
            // seconds, the twelfth at 2.4, and those after it at 2.4 as well. The slot is filled
            // only when it appears.
            At(start + Step * Math.Min(i + 1, SeenHeroes), () =>
            {
                slot.SetActive(true);
                show(slot, one);
            });
        }
    }

    private void ShowHero(SceneObject slot, JsonTree hero)
    {
        slot.GetComponentInChildren<XViewBox>()!.SetHero(hero);
        if (slot.FindSubObjectRecursive("SuperScript") is not { } mark) return;
        bool isCaptain = hero.As<HeroRecord>().Uid == m_captain;
        // Set both ways, as a slot may have held the captain before.
        mark.SetActive(isCaptain);
        if (isCaptain) mark.GetWidget<Label>("SLabel")!.SetTextKey("s_captain");
    }

    private static void ShowReward(SceneObject slot, ID_Count reward)
    {
        slot.GetWidget<SpriteWidget>("icon")!.SetSpriteName(Goods.IconOf(reward.id));
        slot.GetWidget<Label>("count")!.SetInt(reward.count);
    }

    private void ShowButtons()
    {
        SceneObject buttons = xSubObject("FuncBtns")!;
        buttons.SetActive(true);
        buttons.FindSubObjectRecursive("Back")!.SetListener(RetureCity);
        SceneObject statistics = buttons.FindSubObjectRecursive("CombatStat")!;
        // Statistics are offered only if the configuration supports them and a battle state
        // exists.
        statistics.SetActive(ConfigManager.misc.SupportCombatStat && GlobalManager.instance.currentBattleState is not null);
        statistics.SetListener(UICombatStat.Show);
    }

    /// <summary>
    /// Only queues the step; the callers call Begin after the last one. The step is passed to
    /// Guard.Run as an argument, which lets the inner lambda be static.
    /// </summary>
    private void At(float seconds, Action step) => m_seq.AddDelayedAction(seconds, null, (_, _) => Guard.Run(step, static s => s()));
}

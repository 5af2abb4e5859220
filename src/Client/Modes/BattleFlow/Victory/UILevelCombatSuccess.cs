/*
 * Presents a won battle as a timeline. ShowCombatLevelSuccessUI collects the reply and the
 * player's side, OnShow stores them, and StartAnimation shows the banner and plans UpdateUI for
 * 0.3 seconds later. UpdateUI then replaces the timeline in m_seq with stars, heroes, items and
 * finally the buttons. The active state of Board and FuncBtns tells the input handlers how far the
 * show has come, so both must be hidden before it starts.
 */
namespace Dravo.Client;

/// <summary>
/// The end of a won battle: first the banner, then stars, heroes and rewards one after the other, and last the ways on. A click shows all at once.
/// A mode opens it with the server's reply while its battle is still the current state.
/// </summary>
[Screen("LevelCombatSuccessUI")]
public sealed partial class UILevelCombatSuccess : XUI
{
    private const string Mainline = "mainline";
    private const float BannerTime = 0.3f;
    private const float Step = 0.2f;
    private const float ButtonDelay = 0.5f;

    private JsonTree m_rewards = JsonTree.Empty;
    private List<JsonTree> m_team = [];
    private SceneObject m_result = null!;
    private string m_type = "";
    private TimeSequence m_seq = null!;
    private List<string> m_dead = [];
    private HeroRecord? m_captive_hero;

    public UILevelCombatSuccess() => modal = MODAL_TYPE.MODAL;

    private int StarLevel => m_rewards.GetInt("star_level");

    private XList HeroList => Object.GetWidget<XList>("HeroList")!;

    private XList ItemList => Object.GetWidget<XList>("ItemList")!;

    public static void ShowCombatLevelSuccessUI(string type, JsonTree rewards)
    {
        // The team and the list of the dead are read from the running battle, not from the reply.
        // Once that battle is no longer the current state, nothing is opened.
        if (GlobalManager.instance.currentBattleState?.aPlayerFormation is not { } side) return;
        UIMgr.instance.ShowUI("LevelCombatSuccessUI", JsonTree.Create(
            "type", type, "rewards", rewards, "team", side.GetInitHeroList(), "dead", side.GetInitHeroDeadUidList()));
    }

    public override void OnStart()
    {
        base.OnStart();
        topFrame!.SetListener(OnClickScreen);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_result = xSubObject("Result")!;
        // Must be set before the captive is read below and before StartAnimation, since StarLevel
        // looks into this tree to choose the banner.
        m_rewards = e.ps.GetSubJsonTree("rewards") ?? JsonTree.Empty;
        m_team = [.. e.ps.GetSubJsonTreeList("team")];
        m_team.Reverse();
        m_type = e.ps.GetString("type");
        m_result.SetActive(false);
        m_dead = e.ps.GetStringList("dead");
        m_captive_hero = m_rewards.GetSubJsonTree("captive_hero");
        TurnRays();
        StartAnimation();
    }

    [Message] public void ShowContent() => UpdateUI();

    private void StartAnimation()
    {
        // Comes first because a screen shown again may still have Board and FuncBtns active from
        // last time, and a click would then be taken for one after the show.
        ClearContent();
        m_seq = Object.CheckAddComponent<TimeSequence>();
        m_seq.Clear();
        ShowResult();
        At(BannerTime, () =>
        {
            // The screen may have been hidden or closed during the wait, and then its content is
            // not built.
            if (Object.ActiveInHierarchy) UpdateUI();
        });
        m_seq.Begin();
    }

    private void ClearContent()
    {
        foreach (string part in (ReadOnlySpan<string>)["StarLevel", "HeroList", "ItemTitle", "ItemList", "FuncBtns", "Board"]) xSubObject(part)!.SetActive(false);
    }

    private void ShowResult()
    {
        bool hasStars = StarLevel >= 1;
        m_result.SetActive(true);
        m_result.FindSubObjectRecursive("SuccessWithStarLevel")!.SetActive(hasStars);
        m_result.FindSubObjectRecursive("SuccessWithoutStarLevel")!.SetActive(!hasStars);
        xSubObject("Star")!.SetActive(hasStars);
        xSubObject("NoStar")!.SetActive(!hasStars);
        PopIn.Begin(m_result, 1.4f);
    }

    private void UpdateUI()
    {
        try
        {
            // Drops the steps still waiting, including the banner's own call to this method, so
            // that a click during the banner doesn't build the content twice.
            m_seq.Clear();
            float start = ShowStars();
            xSubObject("Board")!.SetActive(true);
            xSubObject("Rewards")!.SetActive(!JsonTree.IsNullOrEmpty(Drops));
            float end = ShowHeroes(start);
            update_items(end);
            // Counted from the time ShowHeroes returns: with an end of 1.2 the buttons come at 1.7
            // seconds. What update_items plans does not move them.
            At(end + ButtonDelay, ShowFunctions);
            m_seq.Begin();
            if (m_captive_hero is not null) UpdateCaptive();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    /// <summary>A step that fails must not keep the later ones from coming.</summary>
    private void At(float seconds, Action step) =>
        m_seq.AddDelayedAction(seconds, null, (_, _) => Guard.Run(step, static s => s()));

    private void TurnRays()
    {
        SceneObject rays = xSubObject("Rays")!;
        // Turned back first, so that the loop begins at zero and not where an earlier showing left
        // the rays.
        rays.LocalRotation = Quaternion.Identity;
        TweenRotation.Begin(rays, 9, Rotations.Euler(0, 0, 20)).Repeat = TweenRepeat.Loop;
    }
}

/*
 * Runs the closing part of the victory screen, where FuncBtns being active marks that the show is
 * over. ShowFunctions, timed last by UpdateUI, turns it on; until then a click, escape or enter
 * only hurries the timeline in m_seq. Afterwards escape closes the screen and lets the current
 * state return to its last UI, while retry enters the campaign level again.
 */
namespace Dravo.Client;

/// <summary>Where the player can go from here.</summary>
public sealed partial class UILevelCombatSuccess
{
    private readonly MeantPress m_retry = new();

    private void ShowFunctions()
    {
        SceneObject functions = xSubObject("FuncBtns")!;
        functions.SetActive(true);
        m_retry.Offer();
        functions.FindSubObjectRecursive("Back")!.SetListener(RetureCity);
        SceneObject retry = functions.FindSubObjectRecursive("Retry")!;
        retry.SetActive(m_type == Mainline);
        retry.SetListener(OnRetry);
        UpdateCombatStat();
    }

    private void UpdateCombatStat()
    {
        SceneObject statistics = xSubObject("CombatStat")!;
        statistics.SetActive(ConfigManager.misc.SupportCombatStat);
        statistics.SetListener(UICombatStat.Show);
    }

    public override void OnClickScreen()
    {
        if (xSubObject("FuncBtns")!.ActiveSelf) return;
        m_retry.Hurry();
        // The banner is still coming.
        if (!xSubObject("Board")!.ActiveSelf) UpdateUI();
        // Has to follow UpdateUI, which clears m_seq and fills it with the content steps. Hurried
        // before that, the timeline would hold no more than the wait for the banner.
        m_seq.Hurry();
    }

    /// <summary>Not before the player has seen what he won.</summary>
    public override void OnEscape()
    {
        if (xSubObject("FuncBtns")!.ActiveSelf) RetureCity();
        else OnClickScreen();
    }

    public override void OnEnter()
    {
        if (xSubObject("FuncBtns")!.ActiveSelf) base.OnEnter();
        else OnClickScreen();
    }

    private void RetureCity()
    {
        CloseUI();
        GlobalManager.instance.currentState?.ReturnToLastUI();
    }

    private void OnRetry()
    {
        if (!m_retry.IsMeant()) return;
        if (m_type == Mainline && GlobalManager.main_actor?.GetMainlineController() is { } campaign) campaign.EnterMainlineLevel(campaign.levelInfo);
    }

    [Message]
    public void UpdateCaptive()
    {
        if (m_captive_hero is { } captive) UIMgr.instance.ShowUI("CaptiveUI", captive);
    }
}

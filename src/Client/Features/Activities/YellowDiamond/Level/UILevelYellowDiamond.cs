/*
 * Chooses which level gift the page shows and claims it through the club controller. OnShow and
 * the reply to a claim both run UpdateUI, which sends a member with nothing to take to ShowNext
 * and everyone else to ShowCurrent. Only ShowCurrent stores m_rewardLevel, the level that the take
 * button sends; ShowNext leaves it alone and disables the button.
 */
namespace Dravo.Client;

/// <summary>Gifts for reached player levels, one after the other.</summary>
[Screen("LevelYellowDiamondUI")]
public sealed class UILevelYellowDiamond : YellowDiamondPage
{
    private int m_rewardLevel;

    private static int Level => GlobalManager.main_actor!.GetPropController()!.GetInt("level");

    public static void Show() => UIMgr.instance.ShowUI("LevelYellowDiamondUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("GetBtn").SetListener(() => Club.DoGetLevelReward(m_rewardLevel, reply =>
        {
            Float(reply);
            UpdateUI();
        }));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    private void UpdateUI()
    {
        // GetNextLevelReward gives null while a reached gift is untaken. With gifts at 10 and 20
        // and a player at 25, an untaken 20 leads to ShowCurrent, and both taken lead to ShowNext
        // with 20.
        if (IsMember && Club.GetNextLevelReward(Level) is { } next) ShowNext(next);
        else ShowCurrent();
    }

    private void ShowCurrent()
    {
        // Who is no member sees the next gift ahead, or the first untaken one if a reached gift is
        // still open; it is drawn locked either way.
        YellowLevelRow? row = IsMember ? Club.GetCfgByLevel(Level) : Club.GetNextLevelReward(Level) ?? Club.GetCfgByLevel(Level);
        if (row is null)
        {
            xWidget<XList>("list")!.Resize(0);
            return;
        }
        m_rewardLevel = row.Level;
        ShowReward(row, isLocked: !IsMember);
        ShowButtons(Club.IsLevelRewardTaken(m_rewardLevel));
        xLabel("desc")!.Text = Localization.Get(IsMember ? "s_yellow_diamond_level_tip" : "s_yellow_diamond_level_no_vip", m_rewardLevel);
    }

    /// <summary>Nothing to take now: what the next level brings, or the last that was taken.</summary>
    private void ShowNext(YellowLevelRow row)
    {
        int at = row.Level;
        // True only for the last gift once it is taken; otherwise the row lies above the player's
        // level.
        bool isReached = Level >= at;
        ShowReward(row, isLocked: !isReached);
        ShowButtons(isReached, canTake: false);
        xLabel("desc")!.Text = Localization.Get(isReached ? "s_yellow_diamond_max_level" : "s_yellow_diamond_next_level", at);
    }

    private void ShowReward(YellowLevelRow row, bool isLocked) => xWidget<XList>("list")!.Fill(JsonTree.ToID_CountArray(row.Reward), (shown, good) =>
    {
        shown.GetWidget<XViewBox>("vb")!.SetItem(good.id);
        shown.GetWidget<Label>("Count")!.Text = $"X {good.count}";
        shown.Object.FindSubObjectRecursive("lock")!.SetActive(isLocked);
    });

    [Sample] private static void OpenSample() => OpenSample("level");
}

/*
 * Opens a hero's skills and carries their raising through. OnShow takes the hero from the event,
 * chooses the first skill if none is chosen, and calls UpdateUI, which redraws the list and then
 * the selection. RaiseOnce and RaiseMost check the money, hand the request to the skill controller
 * and end in Celebrate, which redraws the page. The controllers are set in OnShow, so GetTotalNeed
 * and the raising need a hero to have been shown first.
 */
namespace Dravo.Client;

/// <summary>The page of the hero list where a hero's skills rise.</summary>
[Screen("SkillUI")]
public sealed partial class UISkill : XUI
{
    private const int MostLevelsAtOnce = 100;
    private const float TipTime = 2.2f;

    private HeroRecord m_hero = JsonTree.Empty;
    private SkillRecord? m_cur_skill;
    private PropController m_psCtrl = null!;
    private SkillController m_skillCtrl = null!;

    public UISkill() => m_mutexGroup = "Hero";

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("SkillUI", GlobalManager.main_actor!.GetHeroController()!.First());

    public override void OnStart()
    {
        base.OnStart();
        if (GlobalManager.main_actor?.GetPropController() is { } properties)
        {
            properties.SetPropertyChangeEventListener("hero", this, OnHeroesChanged);
            properties.SetPropertyChangeEventListener(["skill_points", "property_cd"], this, ShowNextPoint);
        }
        xButton("display").SetListener(() => m_skillCtrl.StartHeroSkillPreview(m_hero.Id));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (e.ps.Count == 0 || GlobalManager.main_actor is not { } actor) return;
        (m_psCtrl, m_skillCtrl) = (actor.GetPropController()!, actor.GetSkillController()!);
        // Another hero drops the chosen skill, which belonged to the one before; the same hero
        // keeps it. With no skills at all the choice stays null and UpdateUI selects nothing.
        if (m_hero.Tree != e.ps) (m_hero, m_cur_skill) = (e.ps, null);
        m_cur_skill ??= m_skillCtrl.GetSkillList(m_hero).FirstOrDefault();
        ShowNextPoint();
        UpdateUI();
    }

    /// <summary>The question is open whether to practise so much.</summary>
    internal bool IsAsking { get; private set; }

    internal bool IsChosen(SkillRecord skill) => m_cur_skill?.SkillId == skill.SkillId;

    [Message]
    public void UpdateUI()
    {
        UpdateSkillsList();
        if (m_cur_skill is { } skill) Select(skill);
    }

    /// <summary>Levels that the player can pay for now, and what they cost.</summary>
    public (int Count, int Money, int Points) GetTotalNeed(SkillRecord skill, int skillLevel)
    {
        (int money, int points) = (m_psCtrl.GetInt("money"), m_psCtrl.GetInt("skill_points"));
        (int count, int allMoney, int allPoints) = (0, 0, 0);
        // Climbs from the present level one step at a time and also ends where a level has no row
        // or MostLevelsAtOnce is reached.
        while (count < MostLevelsAtOnce && SkillController.GetSkillLevelUpConfig(skillLevel + count) is { } row)
        {
            (int needMoney, int needPoints) = (row.NeedMoney, row.NeedSkillPoints);
            // The sums so far plus this step must fit the purse. With 500 money, 5 points and
            // steps of 200 money and 2 points, two steps pass; the third would need 600, so the
            // result is 2, 400 and 4.
            bool isOver = SkillController.IsSkillLevelEqualeMaxLevel(skillLevel + count) || allMoney + needMoney > money || allPoints + needPoints > points
                || skillLevel + count >= m_hero.Level || !SkillController.IsCanLevelUpSkillByHeroQuality(m_hero, row);
            if (isOver) break;
            count++;
            allMoney += needMoney;
            allPoints += needPoints;
        }
        return (count, allMoney, allPoints);
    }

    /// <summary>How long the next skill point takes; nothing while there are as many as can be.</summary>
    private void ShowNextPoint()
    {
        // Without an actor or a countdown controller this is 0, which hides the countdown.
        int seconds = GlobalManager.main_actor?.GetPropertyCDController()?.GetRemainingSeconds("skill_points") ?? 0;
        xSubObject("next_point")!.SetActive(seconds > 0);
        xWidget<XCountdown>("next_point")!.ResetTo(seconds);
    }

    private void OnHeroesChanged(XEvent e)
    {
        // A hidden page skips the change, since OnShow redraws everything anyway.
        if (IsActive()) UpdateUI();
    }

    private bool CheckAndShowBuyMoney(int needMoney)
    {
        if (m_psCtrl.GetInt("money") >= needMoney) return true;
        UIMgr.instance.ShowOKCancelMessageBox("s_not_enough_money_make_sure_buy_money", static () => UIBuyMoney.Show(0, true), null);
        return false;
    }

    private void RaiseOnce(SkillRecord skill)
    {
        int price = SkillController.GetSkillLevelUpConfig(skill.Level)?.NeedMoney ?? 0;
        if (CheckAndShowBuyMoney(price)) m_skillCtrl.UpgradeSkill(m_hero.Uid, skill.SkillId, () => Celebrate(skill));
    }

    private void RaiseMost(SkillRecord skill)
    {
        int level = skill.Level;
        // Looks at the price of the first level alone: whoever cannot pay even that is offered
        // money before any levels are counted.
        if (!CheckAndShowBuyMoney(SkillController.GetSkillLevelUpConfig(level)?.NeedMoney ?? 0)) return;
        (int count, int money, int points) = GetTotalNeed(skill, level);
        if (count == 0)
        {
            UIMgr.instance.ShowMessage(level >= m_hero.Level ? "s_skill_needs_hero_level" : "s_skill_no_points");
            return;
        }
        // Raised before the question opens and lowered by either answer, so a new way out of the
        // box must lower it too.
        IsAsking = true;
        UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_upgrade_max_level_tip", WidgetEx.Digits(money), points, count), () =>
        {
            IsAsking = false;
            // Asks for the count that the question named, even if money or points have changed
            // since.
            m_skillCtrl.UpgradeMaxLevel(m_hero.Uid, skill.SkillId, count, () => Celebrate(skill));
        }, () => IsAsking = false);
    }

    private void Celebrate(SkillRecord skill)
    {
        UIFlowTip.FlowTip(Vector3.Zero, WorthOf(skill), TipTime, "flow_tip", "sound/ui_skill_upgrade");
        // The page may have closed before the reply came; the tip still appears, but nothing is
        // redrawn.
        if (IsActive()) UpdateUI();
    }
}

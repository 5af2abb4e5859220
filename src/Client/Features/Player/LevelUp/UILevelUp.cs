/*
 * Shows a level change from four numbers that MainActorController passes when it opens the screen:
 * the level and the stamina, each before and after. OnShow first lifts the screen above running
 * reward notes, then starts the counter and the hero, then fills the rows of old and new values.
 * The limits aren't passed; they come from the ActorGrowRow of each level.
 */
namespace Dravo.Client;

/// <summary>Celebrates a new level: the player's hero jumps, the number grows, and below stands what it brings. A click anywhere closes it.</summary>
[Screen("LevelUpUI")]
public sealed class UILevelUp : XUI
{
    private const float CountTime = 0.6f;

    public UILevelUp()
    {
        m_clickThrough = true;
        holdsNews = true;
    }

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("LevelUpUI", JsonTree.Create("lastLevel", 41, "curLevel", 42, "lastStamina", 12, "curStamina", 72));

    public override void OnShow(XEvent e)
    {
        UIMgr.instance.PlaySound("sound/ui_actor_level_up");
        base.OnShow(e);
        if (UIMgr.instance.FindUI("FlowTipUI")?.GetComponent<UIFlowTip>() is { IsFlowing: true } tips) StandOver(tips);
        (int last, int now) = (e.ps.GetInt("lastLevel"), e.ps.GetInt("curLevel"));
        Celebrate(last, now);
        // The two levels may lie several apart, since gains are told together. A level without a
        // row shows the defaults of an empty one.
        ActorGrowRow before = ConfigManager.tables.Row<ActorGrowRow>(last) ?? new();
        ActorGrowRow after = ConfigManager.tables.Row<ActorGrowRow>(now) ?? new();
        setTextInfo("ActorLevel", Text(last), Text(now));
        setTextInfo("HeroLevelLimit", $"{before.MaxHeroLevel}", $"{after.MaxHeroLevel}");
        setTextInfo("StaminaLimit", $"{before.MaxStamina}", $"{after.MaxStamina}");
        setTextInfo("Stamina", Text(e.ps.GetInt("lastStamina")), Text(e.ps.GetInt("curStamina")));
    }

    public override void OnClickScreen() => CloseUI();

    /// <summary>The notes of the reward that has brought the level would run across the hero's face.</summary>
    private void StandOver(UIFlowTip tips)
    {
        // Notes at depth 100 put this screen at 120.
        UIMgr.SetDepth(Object, tips.depth + 20);
        UIMgr.AdjustDepthRecursive(Object, false, 0);
    }

    private void Celebrate(int last, int now)
    {
        // The counter starts before the hero is looked up, so the number still grows when there is
        // no master hero.
        XCounter counter = xWidget<XCounter>("NewLevel")!;
        counter.StartCount(last, now, CountTime);
        counter.StartTween(CountTime);
        if (GlobalManager.main_actor?.GetHeroController()?.GetMasterHero()?.As<HeroRecord>() is not { } hero) return;
        XModelPreviewer figure = xWidget<XModelPreviewer>("hero")!;
        figure.prefixAnimName = "Win";
        figure.PreviewHero(hero, 1);
    }

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    private void setTextInfo(string group, string lastValue, string curValue)
    {
        // The layout must have each group, with both labels in it; a missing one throws here.
        SceneObject row = Object.FindSubObjectRecursive(group)!;
        row.GetWidget<Label>("lastValue")!.Text = lastValue;
        row.GetWidget<Label>("curValue")!.Text = curValue;
    }
}

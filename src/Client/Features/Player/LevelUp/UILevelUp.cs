using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>Celebrates a new level and tells what it brings. A click anywhere closes it.</summary>
[Screen("LevelUpUI")]
public sealed class UILevelUp : XUI
{
    public UILevelUp()
    {
        m_clickThrough = true;
        holdsNews = true;
    }

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("LevelUpUI", JsonTree.Create("lastLevel", 41, "curLevel", 42));

    public override void OnShow(XEvent e)
    {
        UIMgr.instance.PlaySound("sound/ui_actor_level_up");
        base.OnShow(e);
        (int last, int now) = (e.ps.GetInt("lastLevel"), e.ps.GetInt("curLevel"));
        ActorGrowRow before = ConfigManager.tables.Row<ActorGrowRow>(last) ?? new();
        ActorGrowRow after = ConfigManager.tables.Row<ActorGrowRow>(now) ?? new();
        setTextInfo("ActorLevel", Text(last), Text(now));
        setTextInfo("HeroLevelLimit", $"{before.MaxHeroLevel}", $"{after.MaxHeroLevel}");
        setTextInfo("StaminaLimit", $"{before.MaxStamina}", $"{after.MaxStamina}");
        int stamina = GlobalManager.main_actor?.GetPropController()?.GetInt("stamina") ?? 0;
        setTextInfo("Stamina", Text(stamina - before.StaminaRecover), Text(stamina));
    }

    public override void OnClickScreen() => CloseUI();

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    private void setTextInfo(string group, string lastValue, string curValue)
    {
        SceneObject row = Object.FindSubObjectRecursive(group)!;
        row.GetWidget<Label>("lastValue")!.Text = lastValue;
        row.GetWidget<Label>("curValue")!.Text = curValue;
    }
}

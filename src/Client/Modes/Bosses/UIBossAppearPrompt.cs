/*
 * Shows a passing notice with the boss's name and a button that closes it and opens the world boss
 * screen.
 */
namespace Dravo.Client;

/// <summary>A short word that a world boss has come. It goes away by itself.</summary>
[Screen("BossAppearPromptUI")]
public sealed class UIBossAppearPrompt : PassingUI
{
    [Sample]
    private static void OpenSample() => Show("s_world_boss_1");

    public static void Show(string name) => UIMgr.instance.ShowUI("BossAppearPromptUI", JsonTree.Create("name", name));

    public override void OnStart()
    {
        base.OnStart();
        xButton("go").SetListener(() =>
        {
            CloseUI();
            Roads.Open("WorldBossUI");
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xLabel("text")!.Text = Localization.Get("s_boss_has_come", Localization.Get(e.ps.GetString("name")));
        SceneObject frame = xSubObject("UI")!;
        // Set to double size on each showing, because the tween below leaves the frame at normal
        // size and a later notice would otherwise not shrink in.
        frame.LocalScale = new Vector3(2, 2, 2);
        TweenScale.Begin(frame, 0.2f, Vector3.One);
        StayFor(ConfigManager.misc.BossAppearPromptKeepTime);
    }
}

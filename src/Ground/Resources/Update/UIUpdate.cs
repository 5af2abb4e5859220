/*
 * Draws the start-up's progress as a bar, a percentage and a line of text. Show passes the
 * UpdateState in, OnShow keeps it, and OnRenderFrameUpdate reads its values anew each frame, so
 * nobody has to notify the screen.
 */
namespace Dravo.Client;

/// <summary>How far the start-up is.</summary>
[Screen("UpdateUI")]
public sealed class UIUpdate : XUI
{
    private UpdateState? m_updateState;
    private Slider m_slider = null!;
    private Label m_value = null!;
    private Label m_updateDesc = null!;

    public UIUpdate() => uiType = UI_TYPE.FULL_SCREEN;

    public static void Show(UpdateState? state) => UIMgr.instance.ShowUI("UpdateUI", JsonTree.Create("update_state", state));

    public override void OnStart()
    {
        base.OnStart();
        m_slider = xWidget<Slider>("progress")!;
        m_value = xLabel("progress_value")!;
        m_updateDesc = xLabel("update_desc")!;
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_updateState = e.ps.GetObject("update_state") as UpdateState;
        m_slider.Value = 0;
        xLabel("core_version")!.Text = VersionNo.core_version_string;
    }

    public override void OnRenderFrameUpdate()
    {
        // The state is null when the screen was opened from another game state; there is nothing
        // to read then.
        if (m_updateState is null) return;
        float progress = m_updateState.progress;
        m_slider.Value = progress;
        // Cuts down to whole percents instead of rounding: 0.678 becomes 67 and then 0.67, so 100
        // % doesn't show early.
        m_value.Text = LocalizationMgr.Habits.Percent((int)(progress * 100) / 100d);
        m_updateDesc.Text = m_updateState.update_desc;
    }
}

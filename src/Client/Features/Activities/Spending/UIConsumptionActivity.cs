/*
 * Shows the player's spending against the targets of a running activity. Show asks for the
 * activity first and opens the screen with the answer. OnShow takes the record and the score from
 * it, then UpdateRewardList fills the rows and m_targeList, from which SetTargetLine places the
 * marks along the bar.
 */
namespace Dravo.Client;

/// <summary>How many diamonds the player has spent in these days, and what that brings. The post delivers it.</summary>
[Screen("ConsumptionActivityUI")]
public sealed class UIConsumptionActivity : XUI
{
    private const int Markers = 8;

    private ActivityRecord m_act = JsonTree.Empty;
    private int m_score;
    private List<int> m_targeList = [];

    public UIConsumptionActivity() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(JsonTree data) => RunningActivity.Ask(data, static act => UIMgr.instance.ShowUI("ConsumptionActivityUI", act));

    [Sample]
    private static void OpenSample()
    {
        ActivityRecord act = new JsonTree { prototype = ConfigManager.tables.Row<ActivityRow>("thanks") };
        act.Tree["ps_0"] = 640;
        UIMgr.instance.ShowUI("ConsumptionActivityUI", act);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_act, m_score) = (e.ps, e.ps.GetInt("ps_0"));
        xLabel("Title")!.SetTextKey(m_act.Name);
        xLabel("time_desc")!.Text = RunningActivity.PeriodOf(m_act);
        RunningActivity.CountDown(this, m_act);
        // This must come before SetTargetLine, which reads the targets it collects.
        UpdateRewardList();
        SetTargetLine();
    }

    public int GetMaxScore() => m_targeList.Count > 0 ? m_targeList.Max() : 0;

    private void UpdateRewardList()
    {
        // Reward is a flat list of target and reward in turn: [100, a, 500, b] gives two steps. A
        // last entry without a partner is dropped, and a target that is no number throws.
        List<(int Target, string Reward)> steps = [.. m_act.Reward.Chunk(2).Where(static pair => pair.Length == 2)
            .Select(static pair => (int.Parse(pair[0], CultureInfo.InvariantCulture), pair[1]))];
        m_targeList = [.. steps.Select(static step => step.Target)];
        xWidget<XList>("rewardList")!.Fill(steps, (row, step) =>
        {
            row.GetWidget<Label>("targetLbl")!.Text = Localization.Get("s_accu_consume", WidgetEx.Digits(step.Target));
            row.GetWidget<XRewardRow>("layout")!.SetRewards(RunningActivity.RewardOf(m_act, step.Reward));
            // The cast keeps the fraction, which whole numbers would cut to 0, and Min holds the
            // slider at full once the target is passed.
            row.GetWidget<Slider>("progress")!.Value = Math.Min(1, m_score / (float)step.Target);
            row.GetWidget<Label>("progressLbl")!.Text = m_score >= step.Target ? Localization.Get("s_finish") : WidgetEx.Share(m_score, step.Target);
        });
    }

    /// <summary>Marks along the bar: one for each target but the last, which is the bar's end, and one for the player.</summary>
    private void SetTargetLine()
    {
        int most = GetMaxScore();
        // All eight marks are visited, so those without a target are hidden. With targets 100, 500
        // and 1000, the marks 0 and 1 are shown and the rest are not.
        for (int n = 0; n < Markers; n++) Place(xSubObject($"targetLine/{n}")!, n < m_targeList.Count && m_targeList[n] < most ? m_targeList[n] : null, most);
        Place(xSubObject("mark")!, m_score > 0 && m_score < most ? m_score : null, most);
        xWidget<Slider>("bar")!.Value = most > 0 ? Math.Min(1, m_score / (float)most) : 0;
    }

    private void Place(SceneObject mark, int? value, int most)
    {
        mark.SetActive(value is not null);
        // Leaving here also keeps an empty list of targets, where most is 0, away from the
        // division below.
        if (value is not { } shown) return;
        mark.GetComponentInChildren<Label>()!.SetInt(shown);
        Widget widget = mark.GetComponent<Widget>()!;
        // The shift counts from the middle of the bar: on a width of 400, 250 of 1000 gives 400 *
        // (0.25 - 0.5) = -100.
        widget.Shift = widget.Shift with { X = MathF.Floor(xWidget<Slider>("bar")!.Width * ((float)shown / most - 0.5f)) };
    }
}

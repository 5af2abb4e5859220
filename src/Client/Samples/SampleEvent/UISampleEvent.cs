/*
 * Fills a page of events with sample data made from each event's number. OnStart sizes the list by
 * the names in the localized text, fills its rows and chooses the first event. A click on a row
 * runs Choose, which moves the selection and refills the picture, story, countdown, tasks and
 * trades. Nothing is kept between choices, so everything that depends on the event must be set in
 * Choose.
 */
namespace Dravo.Client;

/// <summary>To copy for a page of events: what runs to the left, the chosen one with its tabs to the right.</summary>
[Screen("SampleEventUI")]
public sealed class UISampleEvent : XUI
{
    private static readonly string[] s_icons = ["apple", "star", "pool"];
    /// <summary>
    /// Names and stories are split once, when the screen is made, and an event's number is its
    /// place among the names.
    /// </summary>
    private readonly string[] m_names = Localization.Get("s_event_names").Split('|');
    private readonly string[] m_stories = Localization.Get("s_event_stories").Split('|');

    public UISampleEvent() => uiType = UI_TYPE.FULL_SCREEN;

    public override void OnStart()
    {
        base.OnStart();
        xWidget<UIToggleEx>("pages")!.SetTab("tasks", false);
        XList events = xWidget<XList>("events")!;
        events.Resize(m_names.Length);
        for (int i = 0; i < events.count; i++) FillEvent(events[i], i);
        xLabel("money")!.SetInt(Goods.Owned("money"));
        xLabel("diamond")!.SetInt(Goods.Owned("diamond"));
        // Needs the rows to be there already, since it marks one of them as selected.
        Choose(0);
    }

    private void FillEvent(Widget row, int number)
    {
        // Icons repeat when there are more events than icons: the fourth event shows the apple
        // again.
        row.GetWidget<SpriteWidget>("icon")!.SetSpriteName(s_icons[number % s_icons.Length]);
        row.GetWidget<Label>("name")!.Text = m_names[number];
        row.Object.ShowGuidePoint(number == 1);
        row.Object.SetListener(() => Choose(number));
    }

    private void Choose(int number)
    {
        XList events = xWidget<XList>("events")!;
        for (int i = 0; i < events.count; i++) events[i].IsSelected = i == number;
        xWidget<SpriteWidget>("picture")!.SetSpriteName(s_icons[number % s_icons.Length]);
        xLabel("event")!.Text = m_names[number];
        // There may be fewer stories than names, as they repeat too; Split gives at least one
        // entry, so the remainder never divides by zero.
        xLabel("story")!.Text = m_stories[number % m_stories.Length];
        // Each event runs 86,400 longer than the one before it: number 2 starts at 372,800.
        xWidget<XCountdown>("rest")!.StartCountdown(200_000 + number * 86_400, null);
        XList tasks = Object.GetWidget<XList>("task_list")!;
        tasks.Resize(6);
        // The needs run from 5 to 30. Event 0 has 12, so its first two tasks can be taken; event 3
        // has 15 and reaches the third.
        for (int i = 0; i < tasks.count; i++) FillTask(tasks[i], have: 12 + number, need: 5 * (i + 1));
        XList trades = Object.GetWidget<XList>("trade_list")!;
        trades.Resize(6);
        for (int i = 0; i < trades.count; i++) FillTrade(trades[i], i + 1);
    }

    private static void FillTask(Widget row, int have, int need)
    {
        row.GetWidget<Label>("task")!.Text = Localization.Get("s_event_task", need);
        // The cast keeps the fraction from being cut to a whole number. The text stops at the
        // need, so 12 of 5 reads "5 / 5", while the bar is given 2.4.
        Slider done = row.GetWidget<Slider>("done")!;
        (done.Value, done.Text) = (have / (float)need, $"{Math.Min(have, need)} / {need}");
        row.GetWidget<XRewardRow>("rewards")!.SetRewards(["5004", $"{need}", "5060", "1"]);
        row.GetWidget<Button>("take")!.IsInteractable = have >= need;
    }

    private static void FillTrade(Widget row, int count)
    {
        // The button follows the answer of SetNeeds. The price is three for one: the first row
        // asks 3 and gives 1, the sixth asks 18 and gives 6.
        row.GetWidget<Button>("swap")!.IsInteractable = row.GetWidget<XItemNeeds>("needs")!.SetNeeds([new ID_Count("5004", count * 3)]);
        row.GetWidget<XRewardRow>("gets")!.SetRewards(["5005", $"{count}"]);
    }
}

/*
 * Presents one activity with its text, a model and a countdown, and leads to the screen that
 * belongs to it. Show asks for the activity first and then waits in OpenWhenQuiet until nothing
 * else claims the player's attention. Follow stores the day on the device, reports the activity as
 * viewed and passes it to ShowUI, which picks the screen by Tag and Type.
 */
namespace Dravo.Client;

/// <summary>What the host points at today. It comes again until the player has followed it once.</summary>
[Screen("ActivityPushUI")]
public sealed class UIActivityPush : XUI
{
    private const string DEF_HERO_ID = "127";
    private const float ModelScale = 0.8f;

    private ActivityRecord m_act = JsonTree.Empty;
    private int m_day;

    public UIActivityPush()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        holdsNews = true;
    }

    /// <summary>Where the device keeps the day on which the player last followed.</summary>
    public static string KeyOf(string uid) => uid + "daily_activity_push";

    /// <summary>
    /// The wait runs as a routine on the activity controller, because this screen is not open yet.
    /// If the player's actor is gone when the reply comes, nothing is opened.
    /// </summary>
    public static void Show(ActivityRecord act, int day) => RunningActivity.Ask(act, reply => GlobalManager.main_actor?.GetActivityController()?.StartRoutine(OpenWhenQuiet(JsonTree.Create("act", reply, "day", day))));

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("ActivityPushUI", JsonTree.Create("act", ConfigManager.tables.Row<ActivityRow>("festival_9"), "day", 1));

    /// <summary>Opens the screen that belongs to an activity.</summary>
    public static void ShowUI(ActivityRecord act)
    {
        // The rank types must come before the general case for Tag 0, which covers them too. A Tag
        // other than 0, 1 or 2 opens nothing.
        switch (act.Tag, (ACTIVITY_TYPE)act.Type)
        {
            case (0, ACTIVITY_TYPE.RECHARGE_RANK or ACTIVITY_TYPE.CONSUME_DIAMOND_RANK): UIActivityRank.Show(act.Tree.GetString("type"), act); break;
            case (0, _): UIActivity.ShowSub(act.Id); break;
            case (1, _): UIConsumptionActivity.Show(act); break;
            case (2, _): Roads.Open("PushUI"); break;
        }
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("goto").SetListener(Follow);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_act, m_day) = (e.ps.GetSubJsonTree("act") ?? JsonTree.Empty, e.ps.GetInt("day"));
        xLabel("title")!.SetTextKey(m_act.Name);
        xLabel("desc")!.SetTextKey(m_act.Desc);
        string? model = FindModel();
        xSubObject("model")!.SetActive(model is not null);
        if (model is not null) xWidget<XModelPreviewer>("model")!.PreviewModel(model, ModelScale, "");
        // The screen closes by itself when the activity ends.
        xWidget<XCountdown>("countdown")!.StartCountdown(m_act.EndTime, XCountdown.MODE.D_H_M_S, CloseUI);
    }

    private static IEnumerator OpenWhenQuiet(JsonTree ps)
    {
        // The guide is checked after each wait and not before, since it may have begun in the
        // meantime; while it runs, the wait starts over.
        do yield return UIMgr.instance.WaitForQuiet();
        while (GuideManager.instance.IsInGuide()); // who is being shown the first steps looks there
        UIMgr.instance.ShowUI("ActivityPushUI", ps);
    }

    private void Follow()
    {
        // The day is stored only here, so closing the screen without following leaves the device's
        // mark unchanged.
        World.Current.Device.Store.SetInt(KeyOf(GlobalManager.main_actor!.GetPropController()!.GetString("uid")), m_day);
        Server.Ask("/activity/viewActivity", JsonTree.Create("activity_id", m_act.Id), static () => { }, options: AskOptions.Silent); // its answer puts out the light
        CloseUI();
        ShowUI(m_act);
    }

    /// <summary>The activity's own figure, else the hero of the best gift package, else an old friend.</summary>
    private string? FindModel()
    {
        if (m_act.ModelPreview is { Length: > 0 } figure) return figure;
        // A ModelId without a usable path gives null and lets the search go on to the packages.
        if (ModelOf(m_act.ModelId) is { } own) return own;
        JsonTree packages = GlobalManager.main_actor!.GetPropController()!.GetSubJsonTree("gift_package.package") ?? JsonTree.Empty;
        // Goes through the packages from last to first and takes the first item that has a HeroId,
        // so the last package in the tree's order wins, whatever its price.
        string? hero = packages.Values.OfType<JsonTree>().Reverse().SelectMany(static package => JsonTree.ToID_CountArray(package.GetStringList("items")))
            .Select(static item => ConfigManager.tables.Row<ItemRow>(item.id)?.HeroId).FirstOrDefault(static id => id is { Length: > 0 });
        // The default hero steps in only when no package holds one. The result is still null if
        // the hero has no path, and OnShow then hides the model.
        return ModelOf(hero ?? DEF_HERO_ID);
    }

    private static string? ModelOf(string hero) => ConfigManager.tables.Row<ObjectRow>(hero)?.ResPath is { Length: > 0 } path ? path : null;
}

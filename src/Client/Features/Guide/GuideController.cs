namespace Dravo.Client;

/// <summary>Notices what is new for a player: a lesson that may begin, something that waits for him under a red point, a feature that has opened.</summary>
[ActorComponent(2)]
public sealed partial class GuideController : XActorBehaviour
{
    /// <summary>What a screen tells when it is shown, or at least after a lesson.</summary>
    private static readonly Dictionary<string, string> s_moments = new()
    {
        ["MainUI"] = "city",
        ["MainLineUI"] = "mainline_ui_show",
        ["LevelMapUI"] = "dungeon_ui_show",
        ["HeroListUI"] = "hero_list_ui_show",
        ["LevelInfoUI"] = "level_info_ui_show",
    };

    private PropController m_propCtrl = null!;
    private EventController m_eventCtrl = null!;
    private HeroController? m_heroCtrl;
    private ItemController? m_itemCtrl;
    private TaskController? m_taskCtrl;
    private JsonTree m_guideProp = JsonTree.Empty;

    /// <summary>Lessons of which the server has been told, but hasn't answered yet.</summary>
    private readonly HashSet<string> m_reported = [];

    public override void OnStart()
    {
        base.OnStart();
        m_nodeStates.Clear();
        m_propCtrl = Object.GetPropController()!;
        m_eventCtrl = Object.GetEventController()!;
        m_heroCtrl = Object.GetHeroController();
        m_itemCtrl = Object.GetItemController();
        m_taskCtrl = Object.GetTaskController();
        m_guideProp = m_propCtrl.GetSubJsonTree("guide") ?? JsonTree.Empty;
        m_toldLevel = m_propCtrl.GetInt("level");
        m_propCtrl.SetPropertyChangeEventListener("level", this, _ => CheckNewFunctionActivate());
        m_eventCtrl.SetEventListener("hero_count_change", this, _ => OnHeroCountChange(), once: false);
        m_propCtrl.SetPropertyChangeEventListener("vip_level", this, _ => OnVipLevelUp());
        ListenToScreens();
        GuideManager.instance.Init();
        GuideHand.instance.ForgetPlayer();
    }

    /// <summary>A lesson may also wait for a screen that the player opens himself.</summary>
    private void ListenToScreens()
    {
        foreach (string screen in ConfigManager.tables.Rows<GuideTypeRow>().SelectMany(static row => row.CheckTime).Where(UiTemplates.Has).Distinct())
            foreach (string moment in (string[])["ui_show.", "ui_restore."])
                UIMgr.instance.eventService.SetEventListener(moment + screen, this, _ => CheckGuide(screen), once: false);
    }

    public void OnLevelUp() => CheckGuide("level_up");
    public void OnVipLevelUp() => CheckGuide("vip_level_up");
    public void OnHeroCountChange() => CheckGuide("hero_count_change");
    public void OnMainUIShow() => CheckGuide("city");
    public void OnMainlineUIShow() => CheckGuide("mainline_ui_show");
    public void OnMainlineDungeonUIShow() => CheckGuide("dungeon_ui_show");
    public void OnMainlineLevelWin() => CheckGuide("mainline_pass");
    public void OnMainlineLevelFail() => CheckGuide("mainline_fail");
    public void OnGetTaskRewards() => CheckGuide("get_task_rewards");
    public void OnEndlessEnter() => CheckGuide("endless_enter");
    public void OnHeroListUIShow() => CheckGuide("hero_list_ui_show");

    public bool IsGuideStepFinished(string id) => m_guideProp.GetBool(id);

    /// <summary>Only the server's answer changes the flag.</summary>
    public void SetGuideIsFinishFlag(string guideTypeID) => SetGuideIsFinishFlag(guideTypeID, null);

    /// <summary>Silent, since the player is about to press what the lesson has shown him.</summary>
    private static void SetGuideIsFinishFlag(string guideTypeID, Action? done) =>
        Server.Ask("guide/setFinishFlag", JsonTree.Create("type_id", guideTypeID), () => done?.Invoke(), options: AskOptions.Silent);

    /// <summary>
    /// The screen to which a lesson has led could begin no other one while it ran, so it is asked again. Who has cancelled a lesson
    /// wants none now.
    /// </summary>
    private void OnLessonOver(string id)
    {
        if (!Object.IsAlive()) return; // he has left, and the lesson's screens with him
        bool isLearned = GuideManager.instance.IsInGuide();
        m_reported.Add(id);
        SetGuideIsFinishFlag(id, () =>
        {
            m_reported.Remove(id);
            if (isLearned && UIMgr.instance.FrontUI?.uiName is { } front) CheckGuide(s_moments.GetValueOrDefault(front, front));
        });
    }

    /// <summary>Starts the first unfinished lesson that waits for this and may begin. At most one.</summary>
    public void CheckGuide(string check_event)
    {
        foreach (GuideTypeRow row in ConfigManager.tables.Rows<GuideTypeRow>())
        {
            string id = row.Id;
            if (IsGuideStepFinished(id) || m_reported.Contains(id) || !row.CheckTime.Contains(check_event)) continue;
            // What a lesson is about is found while its conditions are tested; each one starts with a clean sheet.
            JsonTree ps = new JsonTree();
            if (!MayBegin(row, ps)) continue;
            Log.Info("guide " + id);
            GuideManager.instance.StartGuide(id, ps, () => OnLessonOver(id));
            return;
        }
    }
}

public static partial class SceneObjectComponentEx
{
    public static GuideController? GetGuideController(this SceneObject o) => o.GetComponent<GuideController>();
}

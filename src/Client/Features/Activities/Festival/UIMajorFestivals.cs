/*
 * Shows the festival's guest with his level and food, and for each of the two kinds of culture its
 * draws, limit and free draws. Show syncs the open festival and hands its record to OnShow, which
 * keeps it in m_act_info; with no festival open it shows a message instead. UpdateLeft draws the
 * guest and UpdateCulture draws one kind, and both are also reached by messages that bring their
 * own tree. The buttons set in OnStart lead on to the pond, the ranking, the rules and the draws.
 */
namespace Dravo.Client;

/// <summary>The festival's tent: its guest, how far he has grown, and the two ways to feed him.</summary>
[Screen("MajorFestivalsUI")]
public sealed class UIMajorFestivals : XUI
{
    /// <summary>
    /// UpdateCulture finds a name at index type - 1, so the types must run from 1 without gaps and
    /// in this order. The names are prefixes of widget names, as in commonCount and highFreeArea.
    /// </summary>
    private static readonly (int Type, string Name)[] s_cultures = [(1, "common"), (2, "high")];

    private ActivityRecord m_act_info = JsonTree.Empty;

    public UIMajorFestivals()
    {
        isNeedGoBack = true;
        modal = MODAL_TYPE.MODAL_WITH_DARK;
    }

    private string Id => m_act_info.Id;

    [Road("actLottery")]
    public static void Show()
    {
        ActivityController activities = GlobalManager.main_actor!.GetActivityController()!;
        if (activities.GetOpenActivityByType(ACTIVITY_TYPE.ACT_LOTTERY) is { } festival)
            activities.SyncActivity(festival.GetString("id"), static record => UIMgr.instance.ShowUI("MajorFestivalsUI", JsonTree.Create("act", record)));
        else
            UIMgr.instance.ShowOKMessageBox("s_act_finished", static () => UIMgr.instance.ShowUI("MainUI"));
    }

    [Sample]
    private static void OpenSample()
    {
        ActivityRecord act = new JsonTree { prototype = ConfigManager.tables.Row<ActivityRow>("tent_9") };
        act.Tree["entity"] = JsonTree.Create("res_path", "ogre_king", "res_name", "s_guest_9", "scale", 0.9f, "level", 3, "exp", 120, "need_exp", 450);
        act.Tree["free_times_1"] = 3;
        UIMgr.instance.ShowUI("MajorFestivalsUI", JsonTree.Create("act", act));
    }

    public override void OnStart()
    {
        base.OnStart();
        // These handlers read Id and m_act_info when they are clicked, not now, so they use the
        // record that OnShow has stored by then.
        xButton("Pond").SetListener(() => UIPond.ShowCulture(Id));
        xButton("rank").SetListener(() => UIWorldMapRank.ShowCultureRank(Id));
        xButton("rule").SetListener(() => UICultureRule.Show(m_act_info.Reward, Id, m_act_info.Tree.GetInt("entity.level")));
        foreach ((int type, string name) in s_cultures)
            xButton(name + "Culture").SetListener(() => UICulture.Show(type, Id, m_act_info.Tree.GetInt($"lottery_cost_{type}"), m_act_info.Tree.GetInt($"free_times_{type}")));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_act_info = e.ps.GetSubJsonTree("act") ?? JsonTree.Empty;
        xLabel("titleLbl")!.SetTextKey(m_act_info.Name);
        xLabel("ruleLbl")!.SetTextKey(m_act_info.Desc);
        RunningActivity.CountDown(this, m_act_info);
        UpdateLeft(m_act_info);
        foreach ((int type, string name) in s_cultures) xLabel(name + "Max")!.Text = "/ " + m_act_info.Tree.GetString($"max_lottery_times_{type}");
        // Fills both kinds from the record just stored, by the same path as a change of day.
        OnNewDay();
    }

    /// <summary>Each brings free draws.</summary>
    public override void OnNewDay()
    {
        foreach ((int type, string _) in s_cultures) UpdateCulture(type, m_act_info);
    }

    [Message]
    public void UpdateLeft(JsonTree info)
    {
        JsonTree guest = info.GetSubJsonTree("entity") ?? JsonTree.Empty;
        float scale = guest.GetFloat("scale") * ConfigManager.misc.MajorFestivalsViewScale;
        xWidget<XModelPreviewer>("model_view")!.PreviewModel(guest.GetString("res_path"), scale, "");
        (int level, float eaten, float need) = (guest.GetInt("level"), guest.GetFloat("exp"), guest.GetFloat("need_exp"));
        // The number of growth rows counts as the highest level. From there on the bar is full and
        // need_exp is not used as a divisor. Below it, 120 eaten of 450 puts the bar at about 0.27
        // and the label at 120/450.
        bool isGrown = level >= (ConfigManager.tables.Table<ActLotteryGrowRow>().Count);
        xWidget<Slider>("ExpBG")!.Value = isGrown ? 1 : eaten / need;
        xLabel("XLabel")!.Text = isGrown ? Localization.Get("s_max_level") : string.Create(LocalizationMgr.Habits, $"{eaten:0.##}/{need:0.##}");
        xLabel("nameLbl")!.Text = Localization.Get("s_act_lottery_name", level, Localization.Get(guest.GetString("res_name")));
    }

    /// <summary>
    /// Draws a single kind from the message's own tree, which has to hold cultureType and the keys
    /// that end in its number, such as lottery_times_2 and free_times_2.
    /// </summary>
    [Message]
    public void UpdateRightBottomCulture(JsonTree info) => UpdateCulture(info.GetInt("cultureType"), info);

    private void UpdateCulture(int type, JsonTree info)
    {
        // The type can come from a message, and anything but 1 or 2 would miss the array below, so
        // it is ignored.
        if (type < 1 || type > s_cultures.Length) return;
        string name = s_cultures[type - 1].Name;
        xLabel(name + "Count")!.Text = info.GetString($"lottery_times_{type}");
        SceneObject free = xSubObject(name + "FreeArea")!;
        int times = info.GetInt($"free_times_{type}");
        free.SetActive(times > 0);
        free.GetWidget<Label>("times")!.SetInt(times);
        xButton(name + "Culture")!.Object.ShowGuidePoint(times > 0);
    }
}

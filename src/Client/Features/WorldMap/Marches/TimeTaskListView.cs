/*
 * Fills one list with the marches that concern the player, the building upgrades and the special
 * jobs, each row with a clock and a button. UpdateUI is the way in: it fetches the controllers,
 * gathers the jobs, sets the switch that folds the list and hands each row to ShowMarch or
 * ShowJob. Both start the clocks through Run and set the button through ShowAction. The
 * controllers are null until the first UpdateUI, and Count tells what the last one put into the
 * list.
 */
namespace Dravo.Client;

/// <summary>All that takes time, each with what can be done about it: marches, builders, healing and lessons.</summary>
public sealed class TimeTaskListView : XUIBehaviour
{
    private CastleController m_castleCtrl = null!;
    private PropController m_psCtrl = null!;
    private TownController m_townCtrl = null!;

    /// <summary>How many things take time now.</summary>
    public int Count => xWidget<XList>("relationXlist")!.count;

    private string Me => m_psCtrl.GetString("uid");

    public void UpdateUI(bool isAdjustDepth = false)
    {
        // A job's end may be told when its screen is gone.
        if (!this.IsAlive()) return;
        // This must come before the jobs are gathered: the lists below read the controllers, and
        // IsShown compares with Me, which reads m_psCtrl.
        SceneObject actor = GlobalManager.main_actor!;
        (m_castleCtrl, m_psCtrl, m_townCtrl) = (actor.GetCastleController()!, actor.GetPropController()!, actor.GetTownController()!);
        // The order here is the order of the rows. The kind is more than a label: ShowJob also
        // uses "build" and "special" as the key under which the job keeps its number.
        List<(string Kind, JsonTree Job)> jobs =
        [
            .. m_castleCtrl.GetAllMyRelations().Values.OfType<JsonTree>().Where(march => IsShown(march)).Select(static march => ("march", march)),
            .. m_townCtrl.GetUpgradeBuildProgressList().Select(static job => ("build", job)),
            .. m_townCtrl.GetBuildSpecialProgressList().Select(static job => ("special", job)),
        ];
        ShowSwitch(jobs.Count > 0);
        xWidget<XList>("relationXlist")!.Fill(jobs, (row, job) =>
        {
            if (job.Kind == "march") ShowMarch(row, job.Job);
            else ShowJob(row, job.Kind, job.Job);
        });
    }

    /// <summary>Others who wait in the same rally are that rally's matter.</summary>
    private bool IsShown(MarchRecord march) => march.AUid == Me
        || !(WorldHelper.IsPartnerRelation((RELATION_TYPE)march.Type) && WorldHelper.StateOf(march) == ATTACK_STATE.ARRIVE);

    private void ShowSwitch(bool hasJobs)
    {
        // Widgets are only found in what is shown.
        xSubObject("SwitchBtn")!.SetActive(true);
        XUIPopupController popup = xWidget<XUIPopupController>("SwitchBtn")!;
        popup.Object.SetActive(hasJobs);
        // Without jobs the list is folded. With jobs it unfolds by itself, unless the player's own
        // setting is "hide".
        if (!hasJobs) popup.Hide(null, false);
        else if (popup.userSetting != "hide") popup.Show(false);
    }

    private void ShowMarch(Widget row, MarchRecord march)
    {
        ATTACK_STATE state = WorldHelper.StateOf(march);
        row.GetWidget<SpriteWidget>("icon")!.SetSpriteName(CastleIcons.OfTarget(march));
        bool isMine = march.AUid == Me;
        // Somebody else's march whose target is the player. Its row names who comes, while other
        // rows name where the march goes.
        bool isVisitor = !isMine && march.TUid == Me;
        row.GetWidget<Label>("name")!.Text = isVisitor ? Localization.Get("s_map_visitor", march.AName) : Localization.Get(march.TName);
        (DateTime start, DateTime end) = state == ATTACK_STATE.GUARD
            ? (march.GuardStartTime, march.GuardEndTime)
            : (march.StartTime, march.ArriveTime);
        // A guard's length is worked out from the guard times and a gathering's from start and
        // arrival; other states bring their length in TotalSec. A guard from 10:00 to 10:30 gives
        // 1800 seconds.
        int total = state is ATTACK_STATE.GUARD or ATTACK_STATE.GATHER ? XDateEx.SecondsTo(end, start) : march.TotalSec;
        bool isWaiting = state == ATTACK_STATE.ARRIVE;
        // A march that has arrived has nothing left to count, so it gets no callback; the others
        // ask for news of themselves when their time is up.
        Run(row, end, total, isWaiting ? null : () => m_castleCtrl.SyncRelation(march, null));
        TweenScale pulse = row.Object.GetComponent<TweenScale>()!;
        // Stops the pulse and restores the size first, so that a row which pulsed before doesn't
        // stay enlarged for a march that shouldn't.
        pulse.Enabled = false;
        row.Object.LocalScale = Vector3.One;
        // Has to follow Run, which starts the countdown on this same label.
        if (isWaiting) row.GetWidget<Label>("time")!.Text = Localization.Get("s_daoda");
        if (!isMine)
        {
            // The others are rallies in which he takes part.
            if (isVisitor) ShowAction(row, "magnify", () => UIWorldMapTeamList.ShowRelationDetectUI(march));
            else ShowAction(row, "Button_JiJie", static () => Roads.Open("guild_marches"));
            return;
        }
        (string sprite, Action act) = Action(march, state);
        ShowAction(row, sprite, act);
        // Pulses when the march has arrived and isn't part of somebody's rally, the same case in
        // which Action offers the battle button.
        if (isWaiting && !WorldHelper.IsPartnerRelation((RELATION_TYPE)march.Type)) pulse.PlayForward();
    }

    /// <summary>From the city one goes to where the march is; on the map it can be hurried.</summary>
    private void Follow(MarchRecord march)
    {
        // The list is used in more than one screen, so where it hangs decides what a click does.
        if (Object.GetComponentInParent<UIWorldMap>() is not null)
        {
            UIAccelerate.Show(march);
            return;
        }
        XGridPos place = WorldHelper.GetRelationCurTile(march);
        UIWorldMap.ShowAndGoto(place.x, place.z);
    }

    /// <summary>
    /// Picks picture and click together, so that they can't disagree. The order of the cases
    /// matters: an arrived march falls to the rally case only if it is a partner's, and a guard at
    /// a guild mine must be caught before the general guard case, which would open the resource
    /// screen instead.
    /// </summary>
    private (string Sprite, Action Act) Action(MarchRecord march, ATTACK_STATE state)
    {
        bool isMember = WorldHelper.IsPartnerRelation((RELATION_TYPE)march.Type);
        return state switch
        {
            ATTACK_STATE.ARRIVE when !isMember => ("Button_Battle", () => UIContrast.Show(march.Uid, march, false)),
            ATTACK_STATE.ARRIVE or ATTACK_STATE.GATHER => ("Button_JiJie", static () => Roads.Open("guild_marches")),
            ATTACK_STATE.GUARD when march.TCastleType == (int)CASTLE_TYPE.UNION_MINE => ("Button_ZhuShou", static () => Roads.Open("guild_marches")),
            ATTACK_STATE.RETURN_HOME => ("Button_Return", () => Follow(march)),
            ATTACK_STATE.GUARD => ("Button_ZhuShou", () => UIResourceCastle.Show(march.TUid)),
            _ => ("Button_Next", () => Follow(march)),
        };
    }

    private void ShowJob(Widget row, string kind, JsonTree job)
    {
        // The number sits under the name of the kind: a job of kind "build" is read from its
        // "build" entry.
        int number = job.GetInt(kind);
        bool isBuilding = kind == "build";
        string building = isBuilding ? TownController.GetBuildName(number) : "";
        row.GetWidget<SpriteWidget>("icon")!.SetSpriteName(isBuilding ? building : m_townCtrl.GetBuildSpecialIcon(number));
        row.GetWidget<Label>("name")!.SetTextKey(isBuilding ? $"s_{building}" : $"s_map_job_{number}");
        // The lambda is needed because UpdateUI has an optional parameter and so can't be turned
        // into an Action directly.
        Action redraw = () => UpdateUI();
        // What happens at zero depends on the job: a building is reported as finished, battle
        // skills are checked, and other special jobs just redraw the list. The first two get
        // redraw passed along.
        Run(row, job.GetTime("end"), XDateEx.SecondsTo(job.GetTime("end"), job.GetTime("start")),
            isBuilding ? () => m_townCtrl.BuildUpgradeFinish(number, redraw) : number == (int)BUILD_SPECIAL_TYPE.BATTLE_SKILL ? () => m_townCtrl.BattleSkillCheckFinish(redraw) : redraw);
        // Broth waits until somebody ladles it out.
        if (!isBuilding && job.GetTime("end") <= GlobalManager.serverUTCTime) row.GetWidget<Label>("time")!.Text = Localization.Get("s_map_job_ready");
        string screen = job.GetString("open_ui");
        ShowAction(row, "rank_up", () => Roads.Open(screen));
    }

    private static void ShowAction(Widget row, string sprite, Action act)
    {
        SceneObject action = row.Object.FindSubObjectRecursive("action")!;
        action.GetWidget<SpriteWidget>("sprite")!.SetSpriteName(sprite);
        action.SetListener(act);
        row.Object.SetListener(act); // a click beside the button would open what lies behind the list
    }

    private static void Run(Widget row, DateTime end, int total, Action? over)
    {
        int remaining = XDateEx.SecondsTo(end);
        // The bar's full length is never less than what remains: with a total of 60 and 75 seconds
        // left it runs from 75.
        row.GetWidget<XCountDownSlideBar>("progress")!.StartCountDown(remaining, Math.Max(total, remaining), false);
        row.GetWidget<XCountdown>("time")!.StartCountdown(end, over);
    }
}

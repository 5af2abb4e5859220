/*
 * Makes the commands that open, explain, point at or scroll screens, and the one that chooses
 * another row to go on with. Hands and dialogs share a pattern: Paused holds the battle, Prepare
 * waits until the screen can be shown to the player, a cancelled lesson leaves, and then a flag
 * set by the callback is polled. Leaving early needs no ResumeBattle, since __do_guide calls it
 * when the lesson ends. CancelGuide merely marks the state, so code that has waited must look at
 * it again.
 */
namespace Dravo.Client;

/// <summary>Commands that show the player something on a screen.</summary>
public sealed partial class GuideManager
{
    /// <summary>A screen that doesn't come in so many seconds will not come: the player has gone another way.</summary>
    private const float Patience = 20;

    /// <summary>
    /// guide_click_castle passes an empty tree in place of m_ps, so that a widget_path given to the
    /// lesson can't replace the one in the row.
    /// </summary>
    private static Dictionary<string, Command> ScreenCommands() => new()
    {
        ["guide_ui_click"] = Paused(static (guide, step) => guide.ShowGuideClick(step, guide.m_guideTypeCfg.GetBool("is_force"), guide.m_ps)),
        ["guide_click_castle"] = static (guide, step) => guide.ShowGuideClick(step, false, new JsonTree()),
        ["guide_ui_say"] = Paused(static (guide, step) => guide.ShowGuideDialog(step)),
        ["guide_ui_hero_dialog"] = Paused(static (guide, step) => guide.ShowHeroDialog(step)),
        ["wait_for_ui_show"] = static (guide, step) => guide.WaitForUIShow(step.GetString("ui")),
        ["show_ui"] = static (_, step) => UIMgr.instance.ShowUIAsync(step.GetString("ui"), new JsonTree()),
        ["show_ui_no_sub_ui"] = static (_, step) => UIMgr.instance.ShowUIAsync(step.GetString("ui"), JsonTree.Create("no_show_sub_ui", true)),
        ["show_ui_and_wait_for_close"] = static (_, step) => ShowUIAndWaitForClose(step),
        ["show_get_hero_ui"] = static (_, step) => ShowUIAndWaitForClose(JsonTree.Create("ui", "GetHeroUI", "id", step.GetString("hero_id"))),
        ["scroll_ui_widget_on_view"] = static (guide, step) => guide.ScrollUIWidgetOnView(step),
        ["ScrollUIOnCenter"] = static (guide, step) => guide.ScrollUIOnCenter(step),
        ["wait"] = static (_, step) => Wait(step.GetFloat("second")),
        ["back_to_city"] = static (_, _) =>
            GlobalManager.instance.currentState?.name == GlobalManager.SN_CITY ? null : CityMgr.instance.EnterCityAsync(new JsonTree()),
        ["check_and_goto"] = Now(static (guide, step) => guide.m_goto = guide.HoldsForGoto(step) ? step.GetString("goto_id") : ""),
    };

    /// <summary>
    /// The battle stops before the routine begins, so it also stands still while Prepare waits.
    /// This comes after __do_guide has applied the row's own IsPauseBattle and overrides it.
    /// </summary>
    private static Command Paused(Command show) => (guide, step) =>
    {
        guide.PauseBattle();
        return show(guide, step);
    };

    private static IEnumerator Wait(float seconds)
    {
        yield return new WaitSeconds(seconds);
    }

    /// <summary>Ends the lesson when the screen stays away, so that others get their turn. A battle may take its time.</summary>
    private IEnumerator WaitForUIShow(string name)
    {
        float waited = 0;
        while (name.Length > 0 && !UIMgr.instance.IsUIStarted(UIMgr.instance.FindUI(name)))
        {
            // Time in a battle isn't added. Outside one, some 200 looks of 0.1 seconds use up the
            // patience.
            if (Battle is null && (waited += Often) > Patience)
            {
                Log.Warning($"step {m_guide_step} of the guide has waited for {name} in vain");
                CancelGuide();
                yield break;
            }
            yield return new WaitSeconds(Often);
        }
    }

    private IEnumerator ShowGuideClick(JsonTree step, bool isForced, JsonTree ps)
    {
        yield return Prepare(step);
        if (step.GetString("ui") == Answers.Battlefield && Battle is { battleState: BATTLE_STATE.END }) CancelGuide(); // won before the words came
        if (state == STATE.CANCEL) yield break;
        bool isDone = false;
        // The path is worked out after Prepare, so it reflects the player's data at the moment the
        // hand appears.
        UIGuideClick.ShowGuideClickUI(
            JsonTree.Create("ui", step.GetString("ui"), "widget_path", GetWidgetpath(step, ps), "is_force", isForced, "words", step.GetString("words")),
            result =>
            {
                isDone = true;
                GuideHand.instance.NoteClick(step.GetString("ui"), result);
                ResumeBattle();
                // The flag above lets this step end; __do_guide then sees the cancelled state and
                // breaks off before it runs another command.
                if (result.GetBool("cancel")) CancelGuide();
            });
        yield return Until(() => isDone, Seldom);
    }

    private IEnumerator ShowGuideDialog(JsonTree step)
    {
        // Words about a screen come with it: a moment later a hand would be on its way to what they cover.
        XUI? opening = UIMgr.instance.FindUI(step.GetString("ui"))?.GetComponent<XUI>();
        if (opening is { isStarted: false }) yield return new ScreenStart(opening);
        else opening = null;
        // Prepare is skipped just for a screen that has started under our eyes, with nothing in
        // the way and no delay asked for. One that was open before has become null here and takes
        // the long way.
        if (opening is not { isStarted: true } || !IsFree || step.GetFloat("second") > 0) yield return Prepare(step);
        if (state == STATE.CANCEL) yield break;
        if (step.GetString("ui") is { Length: > 0 } about && (!UIMgr.instance.IsUIActive(about) || UIMgr.instance.FindUI(about)!.GetComponent<XUI>() is { IsLeaving: true }))
        {
            // Whoever was quicker than the words hears them when he opens the page again.
            ResumeBattle();
            // Init stops the lesson's routine, so neither on_over nor the ResumeBattle at its end
            // will run; that is why the battle is resumed first.
            Init();
            yield break;
        }
        bool isDone = false;
        UIGuideDialog.ShowGuideDialog(step, _ =>
        {
            isDone = true;
            ResumeBattle();
        });
        yield return Until(() => isDone, Seldom);
    }

    private IEnumerator ShowHeroDialog(JsonTree step)
    {
        yield return Prepare(step);
        if (state == STATE.CANCEL) yield break;
        bool isDone = false;
        // The callback leaves the battle held. It goes on when __do_guide reaches a row that
        // doesn't pause it, or the end of the lesson.
        UIGuideHeroDialog.Say(step, _ => isDone = true);
        yield return Until(() => isDone, Seldom);
    }

    /// <summary>Until the screen is there, and nothing that has just been won or opened lies over it.</summary>
    private IEnumerator Prepare(JsonTree step)
    {
        string name = step.GetString("ui");
        yield return WaitForUIShow(name);
        yield return Until(static () => !UIMgr.instance.IsUIActive("NetworkLoadingUI"), Often);
        bool isNews = UIMgr.instance.FindUI(name)?.GetComponent<XUI>() is { holdsNews: true };
        if (Battle is null && !isNews) yield return UIMgr.instance.WaitForQuiet();
        // The delay comes before the look at the touches, so a press begun during the delay is
        // waited out as well.
        if (step.GetFloat("second") is > 0 and var seconds) yield return new WaitSeconds(seconds);
        while (IsPressing) yield return null;
    }

    private static bool IsFree => Battle is null && !IsPressing && !UIMgr.instance.IsUIActive("NetworkLoadingUI") && UIMgr.instance.IsQuiet;

    /// <summary>Ends in the frame in which the screen is drawn for the first time, before that happens.</summary>
    private sealed class ScreenStart(XUI screen) : IAsyncOperation
    {
        /// <summary>
        /// A screen that is closed or hidden before it starts also ends the wait, hence the
        /// caller's second look at isStarted.
        /// </summary>
        public bool IsDone => screen.isStarted || !screen.IsAlive() || !screen.IsActive();
    }

    private static IEnumerator ShowUIAndWaitForClose(JsonTree ps)
    {
        string name = ps.GetString("ui");
        yield return UIMgr.instance.ShowUIAsync(name, ps);
        // Looked at once the showing is over; before that, a screen not yet active would pass for
        // a closed one.
        yield return Until(() => !UIMgr.instance.IsUIActive(name), Seldom);
    }

    private IEnumerator ScrollUIWidgetOnView(JsonTree step)
    {
        string name = step.GetString("ui");
        yield return WaitForUIShow(name);
        if (UIMgr.instance.FindUI(name)?.FindSubObjectRecursiveByPath(GetWidgetpath(step, m_ps)) is { } target)
            ScrollView.At(target)?.SetSceneObjectOnView(target, true);
        yield return new WaitSeconds(DelayOf(step));
    }

    private IEnumerator ScrollUIOnCenter(JsonTree step)
    {
        string name = step.GetString("ui");
        // WaitForUIShow returns at once for an empty name, so without this the event would be sent
        // to no screen.
        if (name.Length == 0) yield break;
        yield return WaitForUIShow(name);
        yield return new WaitSeconds(DelayOf(step));
        UIMgr.instance.OnEvent(name, "ScrollUIOnCenter", JsonTree.Create("param_1", step.GetInt("page")));
    }

    private static float DelayOf(JsonTree step) => step.GetFloat("second") is > 0 and var seconds ? seconds : Often;

    /// <summary>
    /// If this holds, goto_id goes through NextStep like any id, so it names the row before the
    /// target: "104" leads to "105". Otherwise, as for an unknown condition, the rows go on in
    /// order. Without a task controller the first condition holds and the second doesn't.
    /// </summary>
    private bool HoldsForGoto(JsonTree step)
    {
        TaskController? tasks = GlobalManager.main_actor?.GetTaskController();
        return step.GetString("goto_condition") switch
        {
            "daily_task_cave_scroll_had_get" => tasks?.IsCanTakeReward(GetWidgetpath(step, m_ps)) != true,
            "daily_task_upgrade_skill_can_take" => tasks?.IsCanTakeReward(GetWidgetpath(step, m_ps)) == true,
            "is_auto_battle" => Battle?.IsTeamAutoUseActiveSkill == true,
            _ => false,
        };
    }
}

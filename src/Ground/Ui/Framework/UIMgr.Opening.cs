namespace Dravo.Client;

public sealed partial class UIMgr
{
    /// <summary>Flat in no direction: what opens must be able to find out what is in view.</summary>
    private static readonly Vector3 s_closedScale = new(0.2f, 0.2f, 1);

    public void ShowUI(string name) => ShowUI(name, JsonTree.Empty, false);

    /// <summary>All but the screen's own start happens before this returns.</summary>
    public void ShowUI(string name, JsonTree ps, bool isRestore = false) => StartRoutine(__show_ui(name, ps));

    public IEnumerator __show_ui(string name, JsonTree ps)
    {
        SceneObject? ui = FindUI(name);
        if (!ui.IsAlive())
        {
            if (!UiTemplates.Has(name) && ResourceManager.Load<SceneObject>("UI/" + name) is null)
            {
                Log.Error($"there is no screen {name}");
                yield break;
            }
            ui = GlobalManager.CreateFromTemplate(uiRoot, "UI/" + name);
            if (ui is null)
            {
                Log.Error("fail to create ui " + name);
                yield break;
            }
            ui.Name = name;
            m_uiMap[name] = ui;
            ui.SetActive(false); // it opens below, and is heard and seen to do so the first time, too
        }
        if (ui.GetComponent<XUI>() is not { } xui)
        {
            Log.Error("ui have no xui component, uiname:" + name);
            yield break;
        }
        int step = 100;
        try
        {
            Open(ui, xui, ps, ref step);
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e, JsonTree.Create("ui", name, "step", step, "ps", ps));
        }
        yield return ui;
    }

    /// <summary>For callers that must wait: yields the screen once it has started, or none when it can't.</summary>
    public IEnumerator ShowUIAsync(string name, JsonTree ps, bool restore = false)
    {
        AsyncRoutine<SceneObject> opening = this.StartRoutine<SceneObject>(__show_ui(name, ps));
        if (!opening.isOver) yield return opening.routineHandle;
        if (opening.Value is not { } ui || ui.GetComponent<XUI>() is not { } xui)
        {
            yield return null;
            yield break;
        }
        while (!xui.IsInitOver())
        {
            if (xui.HasStartFailed)
            {
                yield return null;
                yield break;
            }
            yield return new WaitSeconds(0.1f);
            if (!xui.HasStartFailed && ui is not { IsDestroyed: false, ActiveSelf: true }) yield break;
        }
        yield return ui;
    }

    /// <summary>The server's day has begun.</summary>
    public void TellNewDay()
    {
        foreach (SceneObject ui in m_uiMap.Values.ToArray())
        {
            if (!IsUIStarted(ui) || ui.GetComponent<XUI>() is not { IsLeaving: false } xui) continue;
            try
            {
                xui.OnNewDay();
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }

    /// <summary>Shows or hides an object at once, or a screen with its animation.</summary>
    public static void SetActiveUI(SceneObject ui, bool active)
    {
        XUI? xui = ui.GetComponent<XUI>();
        if (xui is not null) xui.IsLeaving = !active;
        switch (xui?.topFrame is null ? XUI.ANIMATION_MODE.NONE : xui.animationMode)
        {
            case XUI.ANIMATION_MODE.SCALE: Zoom(ui, xui!.topFrame!, active); break;
            case XUI.ANIMATION_MODE.ALPHA: Fade(ui, active); break;
            default:
                if (active != ui.ActiveSelf && xui?.isFullScreenType == true && Arrival.IsOn) World.Current.Screen.TurnPage();
                ui.SetActive(active);
                break;
        }
    }

    /// <summary>A screen whose start failed is destroyed, so that the next open builds a fresh one.</summary>
    internal void DropFailedUI(XUI xui)
    {
        m_recentlyUseUIList.Remove(xui);
        if (FindUI(xui.uiName) == xui.Object) m_uiMap.Remove(xui.uiName);
        xui.Object.SetActive(false);
        xui.Object.Destroy();
    }

    private void Open(SceneObject ui, XUI xui, JsonTree ps, ref int step)
    {
        AddUIRecentlyUse(xui);
        xui.NoteOpening(ps);
        NoteUnseen(xui);
        s_currentUI = ui;
        if (xui.isFullScreenType)
        {
            step = 200;
            s_currentFullScreenUI = ui;
            HideOthers(ui, other => !IsUnread(other) && !IsAwaitedSign(other));
            step = 300;
        }
        else if (!string.IsNullOrEmpty(xui.mutexGroup))
        {
            step = 400;
            HideOthers(ui, other => other.GetComponent<XUI>()?.mutexGroup == xui.mutexGroup);
            step = 500;
        }
        if (!ui.ActiveSelf && !Moments.Opened(ui.Name) && xui.modal == XUI.MODAL_TYPE.MODAL_WITH_DARK) PlaySound("sound/ui_open");
        SetActiveUI(ui, true);
        if (xui.BeginsAnew)
            foreach (ScrollView view in ui.GetComponentsInChildren<ScrollView>()) view.ResetPosition();
        xui.BeginsAnew = false;
        if (xui.isNeedGoBack)
        {
            step = 600;
            UIOpenRecordMgr.instance.AddUIRecord(ui, ps);
        }
        if (xui.IsInitOver())
        {
            step = 800;
            eventService.FireEvent("ui_restore." + ui.Name, ps);
        }
        else
        {
            step = 700;
            xui.SetStartCallback(() => eventService.FireEvent("ui_show." + ui.Name, ps));
        }
    }

    /// <summary>It goes with the last answer that the player waits for. A page that comes meanwhile must not let him click again.</summary>
    private static bool IsAwaitedSign(SceneObject other) => other.GetComponent<UINetworkLoading>() is not null && GlobalManager.requestMgr.isSignNeeded;

    private void HideOthers(SceneObject ui, Func<SceneObject, bool> isHidden)
    {
        foreach (string name in m_uiMap.Keys.ToArray())
            if (m_uiMap.TryGetValue(name, out SceneObject? other) && other != ui && other.IsAlive() && isHidden(other)) SetActiveUI(other, false);
    }

    private static void Zoom(SceneObject ui, SceneObject frame, bool active)
    {
        if (active)
        {
            ui.SetActive(true);
            frame.LocalScale = s_closedScale;
            // Setting the callback also drops a hiding that still runs.
            TweenScale.Begin(frame, 0.15f, Vector3.One).Finished = null;
        }
        else if (!frame.ActiveSelf) ui.SetActive(false); // what nobody sees can't shrink
        else if (ui.ActiveSelf)
        {
            XScreenModalShade.FadeOut(ui);
            TweenScale.Begin(frame, 0.15f, s_closedScale).Finished = () => ui.SetActive(false);
        }
    }

    private static void Fade(SceneObject ui, bool active)
    {
        if (active)
        {
            ui.SetActive(true);
            if (ui.GetComponent<Panel>() is { } panel) panel.Alpha = 0.5f;
            TweenAlpha.Begin(ui, 0.2f, 1).Finished = null;
        }
        else if (ui.ActiveSelf)
        {
            TweenAlpha.Begin(ui, 0.3f, 0.002f).Finished = () => ui.SetActive(false);
        }
    }
}

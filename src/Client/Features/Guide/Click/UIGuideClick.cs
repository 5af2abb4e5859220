using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>A hand that points at a widget of another screen, or at something in the scene, and passes the click on.</summary>
[Screen("GuideClickUI")]
public sealed class UIGuideClick : XUI
{
    private const float SpeakerScale = 0.8f;

    private JsonTree m_cfg = JsonTree.Empty;
    private UIEventCallback? m_cb;
    private bool m_cancel = true;
    private SceneObject? m_target_wg;

    private SceneObject ClickHand => xSubObject("Btn")!;

    private SceneObject sayArea => xSubObject("SayArea")!;

    /// <param name="cfg">"ui" and "widget_path" name the target; "is_force" darkens everything else, "words" is what is said.</param>
    /// <param name="cb">Gets "cancel": whether the screen closed without the click.</param>
    public static void ShowGuideClickUI(JsonTree cfg, UIEventCallback? cb) => UIMgr.instance.ShowUI("GuideClickUI", JsonTree.Create("cfg", cfg, "cb", cb));

    [Sample]
    private static void OpenSample() => ShowGuideClickUI(JsonTree.Create("widget_path", UIMgr.uiRoot.Name, "words", "s_ok"), null);

    public override void OnShow(XEvent e)
    {
        m_cfg = e.ps.GetSubJsonTree("cfg") ?? JsonTree.Empty;
        m_cb = e.ps.GetObject("cb") as UIEventCallback;
        m_cancel = true;
        bool isForced = m_cfg.GetBool("is_force");
        modal = isForced ? MODAL_TYPE.MODAL_WITH_DARK : MODAL_TYPE.NONE;
        base.OnShow(e);
        if (!FindTarget(out Vector3 place))
        {
            CloseUI();
            return;
        }
        ClickHand.Position = place;
        ClickHand.SetListener(PassOn);
        if (isForced) HighlightHand();
        Say(m_cfg.GetString("words"));
        if (TestManager.instance.isTesting) NextFrame(_ => End());
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        UIEventCallback? callback = m_cb;
        m_cb = null;
        if (!GlobalManager.isQuitting) callback?.Invoke(JsonTree.Create("cancel", m_cancel));
    }

    private bool FindTarget(out Vector3 place)
    {
        place = default;
        string path = m_cfg.GetString("widget_path");
        SceneObject? ui = UIMgr.instance.FindUI(m_cfg.GetString("ui"));
        SceneObject? found = ui is null ? GlobalManager.FindObject("/" + path.TrimStart('/')) : ui.FindSubObjectRecursiveByPath(path);
        if (ui is not null) found = found?.GetComponentInChildren<Button>()?.Object ?? found?.GetComponentInChildren<TouchEvents>()?.Object;
        if (found is null) return false;
        m_target_wg = found;
        ScrollView.At(found)?.SetSceneObjectOnView(found, true);
        place = ui is null ? UIMgr.WorldPosToUIWorldPos(found.Position) : MiddleOf(found);
        return true;
    }

    private static Vector3 MiddleOf(SceneObject target)
    {
        if (target.GetComponent<Widget>() is not { } widget) return target.Position;
        Vector3[] corners = widget.WorldCorners;
        return (corners[0] + corners[2]) / 2;
    }

    private void HighlightHand()
    {
        Vector3[] corners = ClickHand.GetComponent<Widget>()!.WorldCorners;
        int radius = (int)MathF.Round((corners[2].X - corners[0].X) / 2 * (UiRoot.Current?.Scale ?? 1));
        Object.GetComponentInChildren<XScreenModalShade>()?.SetAreaHighlight(ClickHand.Position.X, ClickHand.Position.Y, radius);
    }

    private void Say(string words)
    {
        sayArea.SetActive(words.Length > 0);
        xSubObject("Hero")!.SetActive(words.Length > 0);
        if (words.Length == 0) return;
        xLabel("Words")!.SetTextKey(words);
        UIMgr.SetWidgetPosNearRef(sayArea.GetComponent<Widget>()!, ClickHand.GetComponent<Widget>()!);
        xWidget<XModelPreviewer>("Hero")!.PreviewModel(ConfigManager.misc.GetString("guide_envoy_res_path"), SpeakerScale, "");
    }

    private void PassOn()
    {
        SceneObject? target = m_target_wg;
        End();
        if (target.IsAlive()) UiInput.Current?.Click(target);
    }

    private void End()
    {
        m_cancel = false;
        CloseUI();
    }
}

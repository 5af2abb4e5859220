namespace Dravo.Client;

/// <summary>Folds and unfolds parts of a screen when it is clicked, and remembers the player's last choice.</summary>
public sealed class XUIPopupController : XUIBehaviour
{
    /// <summary>Each has a scale tween from closed to open.</summary>
    [Layout] public List<XUIBehaviour> tweenTargets = [];

    /// <summary>The arrow of the button turns with the pop-up.</summary>
    [Layout] public bool isRotateBaseBtn;
    [Layout] public bool isAutoAdjustDepth = true;
    public XUIEventCallback? switchCb;
    private bool m_popup;

    /// <summary>"show", "hide", or "" while the player has not chosen.</summary>
    public string userSetting => World.Current.Device.Store.GetText(StoreKey);

    public bool isShown => m_popup;

    private string StoreKey => UIMgr.GetSceneObjectPath(Object);

    public void Show(bool directly)
    {
        m_popup = true;
        TurnBaseButton(isForward: true);
        foreach (XUIBehaviour part in tweenTargets)
        {
            if (TweenOf(part) is not { } tween) continue;
            if (directly)
            {
                tween.Enabled = false;
                part.Object.LocalScale = tween.To;
                continue;
            }
            tween.Finished = null;
            if (isAutoAdjustDepth) UIMgr.instance.BringFront(part, null, true);
            tween.PlayForward();
        }
        switchCb?.Callback(JsonTree.Create("show", true));
    }

    /// <param name="cb">Called once for each part, when it has closed; not when closing directly.</param>
    public void Hide(Action<JsonTree>? cb, bool directly)
    {
        TurnBaseButton(isForward: false);
        m_popup = false;
        foreach (XUIBehaviour part in tweenTargets)
        {
            if (TweenOf(part) is not { } tween) continue;
            if (directly)
            {
                tween.Enabled = false;
                part.Object.LocalScale = tween.From;
                continue;
            }
            tween.Finished = () =>
            {
                tween.Finished = null;
                if (isAutoAdjustDepth) UIMgr.instance.BringBack(part);
                cb?.Invoke(JsonTree.Empty);
            };
            tween.PlayReverse();
        }
        switchCb?.Callback(JsonTree.Create("show", false));
    }

    [Message]
    private void OnClick()
    {
        World.Current.Device.Store.SetText(StoreKey, m_popup ? "hide" : "show");
        if (m_popup) Hide(null, false);
        else Show(false);
    }

    private void TurnBaseButton(bool isForward)
    {
        if (!isRotateBaseBtn || Object.GetComponentInChildren<TweenRotation>() is not { } turn) return;
        if (isForward) turn.PlayForward();
        else turn.PlayReverse();
    }

    private static TweenScale? TweenOf(XUIBehaviour part) => part.Object.GetComponent<TweenScale>();
}

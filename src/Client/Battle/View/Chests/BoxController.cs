namespace Dravo.Client;

/// <summary>A chest on the battlefield. It opens after a moment, or at once when the player taps it.</summary>
public abstract class BoxController : XBattleSmartBehaviour
{
    private const float TimeOpen = 3;

    private DelayedCall? m_opening;
    private Action? m_cb;

    /// <summary>Seconds until it opens by itself.</summary>
    [Layout] public float m_keepTime = 1.5f;

    public bool isOpen { get; private set; }

    [Message] public void OnClick() => OpenBox();

    public void OpenBox()
    {
        if (isOpen) return;
        isOpen = true;
        m_opening?.Cancel();
        if (Show()) m_cb?.Invoke();
        ResourceObjectPool.instance.Free(Object, TimeOpen);
    }

    /// <summary>Shows the open chest. False: there is nothing to be seen, and nobody is told.</summary>
    protected abstract bool Show();

    protected void Close(Action? cb, bool opensByItself = true)
    {
        m_opening?.Cancel();
        (m_cb, isOpen) = (cb, false);
        m_opening = opensByItself ? CallLater(m_keepTime, OpenBox) : null;
    }

    protected void SetCallback(Action? cb) => m_cb = cb;
}

public sealed class ItemBoxController : BoxController
{
    /// <summary>The dropped item's record.</summary>
    public JsonTree? item { get; private set; }

    public void Init(ItemRow item, Action? cb)
    {
        this.item = item;
        Close(cb);
    }

    public void SetOpenBoxCB(Action? cb) => SetCallback(cb);

    [Message] public void OnDestroyObject() => Object.GetComponent<FCMain>()?.Shut();

    protected override bool Show()
    {
        if (Object.GetComponent<FCMain>() is not { } chest || !chest.IsClosed()) return false;
        chest.ToggleOpen();
        return true;
    }
}

public sealed class MoneyBoxController : BoxController
{
    public int count { get; private set; }

    public void Init(int count, Action? cb)
    {
        this.count = count;
        ShowParts(true, true, false);
        Close(cb);
    }

    [Message] public void OnDestroyObject() => ShowParts(false, false, false);

    protected override bool Show()
    {
        ShowParts(true, false, true);
        return true;
    }

    private void ShowParts(params ReadOnlySpan<bool> on)
    {
        for (int i = 0; i < on.Length; i++) Object.FindSubObjectRecursive($"money_box_{i + 1}")?.SetActive(on[i]);
    }
}

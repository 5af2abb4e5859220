/*
 * Keeps the last known state of a Toggle in m_check and calls the listener only when the toggle
 * reports a different one.
 */
namespace Dravo.Client;

/// <summary>Reports when the player switches a toggle; changes by code are not reported.</summary>
public sealed class XCheckBox : XUIBehaviour
{
    private BoolDelegate? m_cb;
    private bool m_check;

    public void SetListener(BoolDelegate cb) => m_cb = cb;

    public void SetCheck(bool isCheck, bool fire)
    {
        // Stored before Set, so that a Changed raised by it finds an equal value and stays silent.
        m_check = isCheck;
        Object.GetComponent<Toggle>()?.Set(isCheck, fire);
    }

    public override void OnStart()
    {
        base.OnStart();
        if (Object.GetComponentInChildren<Toggle>() is not { } toggle) return;
        toggle.Changed = value =>
        {
            if (value == m_check) return;
            m_check = value;
            m_cb?.Invoke(value);
        };
    }
}

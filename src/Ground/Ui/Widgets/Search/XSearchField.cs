namespace Dravo.Client;

/// <summary>Adds to an input what searching needs: a button that empties it.</summary>
public sealed class XSearchField : XPart
{
    private InputField? m_input;

    public override void OnStart()
    {
        base.OnStart();
        m_input = Find<InputField>("Input");
        Part<Button>("Clear").SetListener(() =>
        {
            m_input!.Text = "";
            m_input.IsFocused = true;
        });
    }

    // The listener for changes belongs to the screen.
    public override void OnRenderFrameUpdate() => xSubObject("Clear")!.SetActive(m_input?.Text.Length > 0);
}

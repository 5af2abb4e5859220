namespace Dravo.Client;

/// <summary>The frame of a window. A pop-up that has one gets a dark shade and zooms, unless its class says otherwise.</summary>
public sealed class XWindow : Component
{
    [Layout] private string m_closeButton = "Close";

    public SceneObject? CloseButton => Object.FindSubObjectRecursive(m_closeButton);

    /// <summary>Does what its close button does. A window without one waits for an answer.</summary>
    public void Dismiss()
    {
        if (CloseButton is { ActiveSelf: true } button) UiInput.Current?.Click(button);
    }
}

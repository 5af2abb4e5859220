namespace Dravo.Client;

/// <summary>Passes touches that reach its object on to another, such as the camera behind a screen.</summary>
public sealed class UIEventForward : Component
{
    public SceneObject? target { get; set; }

    [Message] public void OnScroll(float delta) => Pass("OnScroll", delta);
    [Message] public void OnPress(bool pressed) => Pass("OnPress", pressed);
    [Message] public void OnClick() => Pass("OnClick", null);

    /// <summary>Widgets get drags only when they ask for them.</summary>
    protected override void OnCreated() => TouchEvents.Of(Object).Drag = (_, delta) => Pass("OnDrag", delta);

    private void Pass(string message, object? argument)
    {
        if (target.IsAlive()) target.SendMessage(message, argument);
    }
}

namespace Dravo.Client;

/// <summary>Passes touches that reach its object on to another, such as the camera behind a screen.</summary>
public sealed class UIEventForward : Component
{
    public SceneObject? target { get; set; }

    [Message] public void OnDrag(Vector2 delta) => Pass("OnDrag", delta);
    [Message] public void OnScroll(float delta) => Pass("OnScroll", delta);
    [Message] public void OnPress(bool pressed) => Pass("OnPress", pressed);
    [Message] public void OnClick() => Pass("OnClick", null);

    private void Pass(string message, object? argument)
    {
        if (target.IsAlive()) target.SendMessage(message, argument);
    }
}

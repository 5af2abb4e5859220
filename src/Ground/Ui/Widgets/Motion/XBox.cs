/*
 * Switches between the children "normal" and "opened", and marks the chest with a pulse and the
 * child "light".
 */
namespace Dravo.Client;

/// <summary>A reward chest: closed, opened, or waiting to be opened.</summary>
public sealed class XBox : XUIBehaviour
{
    public bool IsHighlighted => Object.Find("light")?.ActiveSelf == true;

    public void SetHighlight(bool highlight)
    {
        if (!highlight && Object.GetComponentInChildren<TweenScale>() is { } running) running.Enabled = false;
        // A stopped pulse can leave a scale between 1 and 1.1, which would become the start of the
        // next one.
        Object.LocalScale = Vector3.One;
        if (highlight) TweenScale.Begin(Object, 0.5f, new Vector3(1.1f)).Repeat = TweenRepeat.PingPong;
        Object.Find("light")?.SetActive(highlight);
    }

    public void SetBoxOpen(bool isOpen)
    {
        SetHighlight(false);
        Object.Find("normal")?.SetActive(!isOpen);
        Object.Find("opened")?.SetActive(isOpen);
    }
}

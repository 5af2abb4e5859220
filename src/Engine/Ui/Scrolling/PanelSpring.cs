/*
 * Moves an object a share of the remaining way to its target each frame; Begin starts or redirects
 * a panel's spring, and arrival or Stop disables it.
 */
namespace Dravo.Engine.Ui;

/// <summary>Pulls a scrolled panel to a place.</summary>
public sealed class PanelSpring : Component
{
    private Vector3 _target;

    /// <summary>8 is usual, 1000 as good as at once.</summary>
    public float Strength { get; set; } = 8;

    public Action? Finished { get; set; }

    public static PanelSpring Begin(Panel panel, Vector3 localPosition, float strength)
    {
        PanelSpring spring = panel.Object.GetOrAddComponent<PanelSpring>();
        spring._target = localPosition;
        spring.Strength = strength;
        // A handler from an earlier pull must not be called for this one, so Finished has to be
        // set after Begin.
        spring.Finished = null;
        spring.Enabled = true;
        return spring;
    }

    public static void Stop(Panel panel)
    {
        if (panel.Object.GetComponent<PanelSpring>() is { } spring) spring.Enabled = false;
    }

    protected internal override void OnFrame()
    {
        Vector3 at = Object.LocalPosition;
        // The exponential makes the pull independent of the frame rate: strength 8 covers about
        // 12.5 percent of the way in 1/60 second.
        Vector3 next = Vector3.Lerp(at, _target, 1 - MathF.Exp(-Strength * World.Current.Clock.UnscaledDeltaTime));
        bool isThere = (next - _target).LengthSquared() < 0.25f;
        if (isThere) next = _target;
        Vector2 by = new Vector2(next.X - at.X, next.Y - at.Y);
        if (Object.GetComponent<ScrollView>() is { } view) view.Move(by);
        else Object.LocalPosition = next;
        if (!isThere) return;
        // Disabled before the call, so that a handler can begin a new pull.
        Enabled = false;
        Finished?.Invoke();
    }
}

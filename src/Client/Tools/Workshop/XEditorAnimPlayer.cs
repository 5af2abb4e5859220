namespace Dravo.Client;

/// <summary>For looking at a figure: one clip runs all the time, and an action with its effects when asked for.</summary>
public sealed class XEditorAnimPlayer : Component
{
    private const string Feet = "Attach_Bottom";

    public string m_animName { get; set; } = "Idle";

    public FxAction m_1 { get; } = new();

    private Animation? Player => Object.GetComponentInChildren<Animation>();

    public void Play_1()
    {
        Player?.Play(m_animName);
        Player?.Play(m_1.name);
        foreach (FXUnit unit in m_1.units) DelayCall(unit.Delay, _ => Show(unit.Fx));
    }

    public void DelayCall(float delay, CsCallbackFunc f) => StartRoutine(__CallDelayRoutine(delay, f));

    protected override void OnFrame()
    {
        if (Player is { IsPlaying: false } player && player[m_animName] is not null) player.Play(m_animName);
    }

    private static IEnumerator __CallDelayRoutine(float delay, CsCallbackFunc f)
    {
        yield return new WaitSeconds(delay);
        try
        {
            f(XEvent.Empty);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    /// <summary>The latest effect takes the place of the one before.</summary>
    private void Show(string fx)
    {
        if (Object.FindSubObjectRecursive(Feet) is not { } feet) return;
        feet.DestroyAllChildren();
        GlobalManager.CreateFromTemplate(feet, fx)?.SetLayerRecursively(feet.Layer);
    }
}

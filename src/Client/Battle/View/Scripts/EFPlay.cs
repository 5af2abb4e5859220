namespace Dravo.Client;

/// <summary>Shows an effect below its object a fixed time after each enabling, and hides it when it is disabled.</summary>
public sealed class EFPlay : Component
{
    [Layout] public float waitTime = 2;
    [Layout] public SceneObject? EFTemplate;
    public SceneObject? EFTemplateClone;
    private Routine? m_waiting;

    protected override void OnEnabled() => m_waiting = StartRoutine(ShowLater());

    protected override void OnDisabled()
    {
        m_waiting?.Stop();
        if (EFTemplateClone.IsAlive()) EFTemplateClone.SetActive(false);
    }

    private IEnumerator ShowLater()
    {
        yield return new WaitSeconds(waitTime);
        createFromTemplate();
    }

    private void createFromTemplate()
    {
        if (!EFTemplateClone.IsAlive()) EFTemplateClone = EFTemplate?.Clone(Object);
        if (EFTemplateClone is null) return;
        EFTemplateClone.SetActive(true);
        (EFTemplateClone.LocalRotation, EFTemplateClone.LocalPosition) = (Quaternion.Identity, Vector3.Zero);
    }
}

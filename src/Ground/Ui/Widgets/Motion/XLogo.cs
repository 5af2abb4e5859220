namespace Dravo.Client;

/// <summary>Takes the effect that is shown with a logo away with it.</summary>
public sealed class XLogo : XUIBehaviour
{
    [Layout] private SceneObject? m_logoFx = null;

    public void ShowFx() { }

    protected override void OnDisabled() => m_logoFx?.SetActive(false);

    protected override void OnDestroyed()
    {
        if (!GlobalManager.isQuitting) m_logoFx?.Destroy();
    }
}

/*
 * Holds at most one living clone of a template under its own object, made by Create and destroyed
 * by Remove. FCMain calls both as the lid opens or closes, as far as the flags of the two
 * subclasses allow. Disabling the component removes the clone as well.
 */
namespace Dravo.Client;

/// <summary>An effect that belongs to a chest.</summary>
public abstract class FCParticle : Component
{
    [Layout] public SceneObject? m_Template;
    [Layout] public Vector3 m_OffSetLocalPosition;

    public SceneObject? m_ParticleSceneObject { get; private set; }

    public void Create()
    {
        // A second Create while the clone lives does nothing, so effects don't pile up.
        if (m_ParticleSceneObject.IsAlive() || m_Template is null) return;
        m_ParticleSceneObject = m_Template.Clone(Object);
        // The offset is added to the place the clone already has under its parent.
        m_ParticleSceneObject.LocalPosition += m_OffSetLocalPosition;
        m_ParticleSceneObject.SetActive(true);
    }

    public void Remove()
    {
        if (m_ParticleSceneObject.IsAlive()) m_ParticleSceneObject.DetachAndDestroy();
        m_ParticleSceneObject = null;
    }

    protected override void OnDisabled() => Remove();
}

/// <summary>Plays about the closed chest.</summary>
public sealed class FCChestParticle : FCParticle
{
    [Layout] public bool m_RemoveWhenChestOpen = true;
    [Layout] public bool m_CreateWhenChestClose;

    protected override void OnEnabled() => Create();
}

/// <summary>Follows what rises out of the chest.</summary>
public sealed class FCPropParticle : FCParticle
{
    [Layout] public bool m_CreateWhenChestOpen = true;
    [Layout] public bool m_RemovedWhenChestClose = true;

    /// <summary>
    /// Done late in the frame, and in world coordinates, since the prop is a separate clone that
    /// its own tween moves.
    /// </summary>
    protected override void OnLateFrame()
    {
        if (m_ParticleSceneObject.IsAlive() && Object.GetComponent<FCProp>()?.m_PropSceneObject is { } prop)
            m_ParticleSceneObject.Position = prop.Position + m_Template!.LocalPosition + m_OffSetLocalPosition;
    }
}

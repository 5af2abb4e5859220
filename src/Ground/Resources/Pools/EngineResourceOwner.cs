/*
 * Ties the life of scene objects to a disposable owner, one object or several. Dispose destroys
 * what is still alive and forgets it, so a second call finds nothing to do.
 */
namespace Dravo.Client;

/// <summary>Holds one object and destroys it with itself.</summary>
public sealed class EngineResourceOwner : IDisposable
{
    private SceneObject? m_resource;

    public SceneObject? value => m_resource;

    /// <summary>
    /// Destroys what was held before; null just leaves the owner empty.
    /// </summary>
    public void Own(SceneObject? resource)
    {
        Dispose();
        m_resource = resource;
    }

    /// <summary>
    /// Lets go without destroying, so the object is then the caller's to clean up.
    /// </summary>
    public void UnOwn() => m_resource = null;

    public void Dispose()
    {
        if (m_resource.IsAlive()) m_resource.Destroy();
        m_resource = null;
    }
}

/// <summary>The same for several objects.</summary>
public sealed class EngineResourcesOwner : IDisposable
{
    private readonly List<SceneObject> m_resources = [];

    public void Own(SceneObject resource) => m_resources.Add(resource);

    public void UnOwn() => m_resources.Clear();

    public void Dispose()
    {
        foreach (SceneObject resource in m_resources)
            if (resource.IsAlive()) resource.Destroy();
        m_resources.Clear();
    }
}

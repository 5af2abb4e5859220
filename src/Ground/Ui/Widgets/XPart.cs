namespace Dravo.Client;

/// <summary>Base of the ready parts. They are often filled before they are seen, so they also find what is still hidden.</summary>
public abstract class XPart : XUIBehaviour
{
    protected T Part<T>(string name) where T : class => Find<T>(name)
        ?? throw new InvalidOperationException($"{Object.Path} needs a {typeof(T).Name} called '{name}'");

    /// <summary>None when the template has left it out.</summary>
    protected T? Find<T>(string name) where T : class => xSubObject(name)?.GetComponentInChildren<T>(includeInactive: true);
}

namespace Dravo.Client;

/// <summary>The services of the ground floor. All other managers are reached by their class.</summary>
public sealed partial class GlobalManager
{
    /// <summary>Ways that the ground floor needs and higher floors know; the start sets them.</summary>
    public static Action GoHome { get; internal set; } = static () => { };

    public static Func<IEnumerator> LeaveGame { get; internal set; } = static () => Array.Empty<object>().GetEnumerator();

    public HttpController http { get; internal set; } = null!;

    public static RequestManager requestMgr { get; internal set; } = null!;

    /// <summary>What belongs to the session: "session_id" and "node_id".</summary>
    public PropController globalProperties { get; internal set; } = null!;

    public ConfigManager configmgr => ConfigManager.instance;

    /// <summary>The global event bus.</summary>
    public EventController eventService { get; internal set; } = null!;

    /// <summary>The same bus as <see cref="eventService"/>.</summary>
    public EventController battleEventService => eventService;
}

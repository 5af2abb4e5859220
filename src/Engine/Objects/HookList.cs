using System.Collections.Concurrent;
using System.Reflection;

namespace Dravo.Engine;

[Flags]
internal enum Hooks { None = 0, FixedStep = 1, Frame = 2, LateFrame = 4 }

/// <summary>The running components that have a certain frame hook, in the order in which they began to run.</summary>
internal sealed class HookList(Hooks hook)
{
    private static readonly ConcurrentDictionary<Type, Hooks> s_hooks = new();

    private readonly List<Component> _components = [];
    private readonly HashSet<Component> _known = [];

    public void Add(Component component)
    {
        if ((HooksOf(component.GetType()) & hook) != 0 && _known.Add(component)) _components.Add(component);
    }

    /// <summary>Components added on the way wait for the next run; stopped ones are dropped from the list.</summary>
    public void Run(Action<Component> call)
    {
        int count = _components.Count;
        int stopped = 0;
        for (int i = 0; i < count; i++)
        {
            Component component = _components[i];
            if (!component.IsRunning) stopped++;
            else if (component.HasStarted) Guard.Run(component, call);
        }
        if (stopped > 0) _components.RemoveAll(c => !c.IsRunning && _known.Remove(c));
    }

    private static Hooks HooksOf(Type type) => s_hooks.GetOrAdd(type, static t =>
        (Overrides(t, nameof(Component.OnFixedStep)) ? Hooks.FixedStep : 0)
        | (Overrides(t, nameof(Component.OnFrame)) ? Hooks.Frame : 0)
        | (Overrides(t, nameof(Component.OnLateFrame)) ? Hooks.LateFrame : 0));

    private static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
}

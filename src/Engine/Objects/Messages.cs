using System.Collections.Concurrent;
using System.Reflection;

namespace Dravo.Engine;

/// <summary>
/// Marks a method that may be called by its name: "OnClick", a message from the host, a screen's event.
/// Names come from data and from outside, so nothing without this mark can be reached.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class MessageAttribute : Attribute;

/// <summary>Calls marked methods by name, with none or one argument. No receiver is no error.</summary>
public static class Messages
{
    private readonly record struct Handler(MethodInvoker Method, Type? Argument);

    private static readonly ConcurrentDictionary<(Type, string), Handler?> s_handlers = new();

    [ThreadStatic] private static Stack<List<Component>>? s_lists;

    /// <summary>Tells every component of the object that has such a method.</summary>
    public static void SendMessage(this SceneObject target, string method, object? argument = null)
    {
        for (int i = 0; i < target.Components.Count; i++)
            if (!target.Components[i].IsDestroyed) target.Components[i].Receive(method, argument);
    }

    /// <summary>Tells the object and all active objects below it.</summary>
    public static void BroadcastMessage(this SceneObject target, string method, object? argument = null)
    {
        // A message may set off another one, so each has a list of its own.
        Stack<List<Component>> lists = s_lists ??= new Stack<List<Component>>();
        if (!lists.TryPop(out List<Component>? found)) found = [];
        target.GetComponentsInChildren(found);
        foreach (Component component in found) component.Receive(method, argument);
        found.Clear();
        lists.Push(found);
    }

    /// <summary>Whether the component had such a method.</summary>
    public static bool Receive(this Component component, string method, object? argument = null)
    {
        if (s_handlers.GetOrAdd((component.GetType(), method), static key => FindHandler(key.Item1, key.Item2)) is not { } handler)
            return false;
        if (handler.Argument is { } wanted && argument is not null && !wanted.IsInstanceOfType(argument))
        {
            Log.Warning($"{component} gets {method} with a {argument.GetType().Name} instead of a {wanted.Name}");
            return false;
        }
        try
        {
            if (handler.Argument is null) handler.Method.Invoke(component);
            else handler.Method.Invoke(component, argument);
        }
        catch (Exception e)
        {
            Log.Exception(e, $"{method} of {component}");
        }
        return true;
    }

    private static Handler? FindHandler(Type type, string name)
    {
        for (Type? at = type; at is not null && at != typeof(Component); at = at.BaseType)
        {
            MethodInfo? method = at.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                .FirstOrDefault(m => m.Name == name && m.GetParameters().Length < 2 && m.IsDefined(typeof(MessageAttribute), inherit: true));
            if (method is not null)
                return new Handler(MethodInvoker.Create(method), method.GetParameters().FirstOrDefault()?.ParameterType);
        }
        return null;
    }
}

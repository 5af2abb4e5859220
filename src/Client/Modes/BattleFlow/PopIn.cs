using System.Runtime.CompilerServices;

namespace Dravo.Client;

/// <summary>Something new in a list: it appears too large and shrinks to its place.</summary>
internal static class PopIn
{
    private const float Duration = 0.2f;

    /// <summary>The sizes at rest. One that pops in again before it has come to rest would else stay too large.</summary>
    private static readonly ConditionalWeakTable<SceneObject, object> s_rest = [];

    public static void Begin(SceneObject what, float times, float speed = 1)
    {
        if (!what.IsAlive()) return;
        Vector3 rest = (Vector3)s_rest.GetValue(what, static o => o.LocalScale);
        what.LocalScale = rest * times;
        TweenScale.Begin(what, speed * Duration, rest);
    }
}

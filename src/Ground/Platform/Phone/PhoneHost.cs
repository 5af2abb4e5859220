namespace Dravo.Client;

/// <summary>The phone on which an edition of the game runs, as far as the game calls it by name.</summary>
public interface IPhoneHost
{
    /// <summary>
    /// Calls a method of a class of the phone. What takes time is answered later, by <see cref="PhoneHost.Send"/>. Fails when
    /// the phone has no such class or method.
    /// </summary>
    object? Call(string target, string method, params ReadOnlySpan<object?> arguments);
}

/// <summary>Where the game reaches its phone. A desktop has none, and everything that needs one says so.</summary>
public static class PhoneHost
{
    /// <summary>The program's own screen on the phone; many calls want it as their first argument.</summary>
    public const string Activity = "activity";

    private const int LongestMessage = 1 << 20;

    /// <summary>Only what lies here is meant to be told something.</summary>
    private static readonly string[] s_listeners = ["/Root/Sdk", "/Root/AdSdk"];

    public static IPhoneHost? Current { get; set; }

    /// <summary>Null when there is no phone, or when the call fails, which is logged.</summary>
    public static object? Call(string target, string method, params ReadOnlySpan<object?> arguments)
    {
        if (Current is not { } phone) return null;
        try
        {
            return phone.Call(target, method, arguments);
        }
        catch (Exception e)
        {
            Log.Error($"phone: {target}.{method}: {e.Message}");
            return null;
        }
    }

    /// <summary>
    /// The phone tells an object something: every component of it that has a method of that name, marked as a message and taking
    /// a text, hears it between two frames, in the order of sending. From any thread.
    /// </summary>
    public static void Send(string path, string method, string text) => ThreadManager.RunOnMainThread(_ => Deliver(path, method, text), null);

    private static void Deliver(string path, string method, string text)
    {
        if (text.Length > LongestMessage)
        {
            Log.Warning($"the phone says too much: {method}, {text.Length} letters");
            return;
        }
        bool isHeard = false;
        if (s_listeners.Any(one => path == one || path.StartsWith(one + "/", StringComparison.Ordinal)) && GlobalManager.FindObject(path) is { } listener)
            for (int i = 0; i < listener.Components.Count; i++)
                if (!listener.Components[i].IsDestroyed) isHeard |= listener.Components[i].Receive(method, text);
        if (!isHeard) Log.Warning($"the phone calls {method} of {path}, and nobody listens");
    }
}

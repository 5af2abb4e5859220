using System.Text;

namespace Dravo.Client;

/// <summary>
/// A part of the game that its phone can talk to, and the ways to call that phone. No call waits for an answer: it comes as a
/// message to the object on which the bridge lies.
/// </summary>
public abstract class SdkBridge : Component
{
    public static void CallStatic(string type, string method, params ReadOnlySpan<object?> arguments)
    {
        Log.Info($"Using proxy for class: {type} method:{method}");
        PhoneHost.Call(type, method, arguments);
    }

    /// <summary>With the activity and one text, as most classes of the phone want it.</summary>
    public static void CallStatic2(string type, string method, string text)
    {
        Log.Info($"Using proxy for class2: {type} method:{method}");
        PhoneHost.Call(type, method, PhoneHost.Activity, text);
    }

    public static void CallCurrentActivityMethod(string method, params ReadOnlySpan<object?> arguments)
    {
        Log.Info("CallCurrentActivity method:" + method);
        PhoneHost.Call(PhoneHost.Activity, method, arguments);
    }
}

public static class UTF8Code
{
    /// <summary>The text as it arrives where only UTF-8 passes.</summary>
    public static string UTF8String(string text) => Encoding.UTF8.GetString(Encoding.UTF8.GetBytes(text));
}

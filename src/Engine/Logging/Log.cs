namespace Dravo.Engine;

public enum LogLevel { Error, Assert, Warning, Info, Exception }

/// <summary>
/// The program's log. Several subscribers can listen; each takes off only itself. Never log passwords, tokens or keys.
/// </summary>
public static class Log
{
    public delegate void Subscriber(string text, string stackTrace, LogLevel level);

    public static event Subscriber? Written;

    static Log() => Dravo.Rules.RulesHost.LogError = Error;

    public static void Info(string text) => Write(text, "", LogLevel.Info);

    public static void Warning(string text) => Write(text, "", LogLevel.Warning);

    public static void Error(string text) => Write(text, Environment.StackTrace, LogLevel.Error);

    public static void Exception(Exception e, string? context = null) =>
        Write($"{e.GetType().Name}: {e.Message}{(context is null ? "" : $" [{context}]")}", e.ToString(), LogLevel.Exception);

    private static void Write(string text, string stackTrace, LogLevel level)
    {
        foreach (Delegate subscriber in Written?.GetInvocationList() ?? [])
        {
            try
            {
                ((Subscriber)subscriber)(text, stackTrace, level);
            }
            catch (Exception e)
            {
                // A subscriber that fails must not log through itself again.
                Console.Error.WriteLine($"log subscriber failed: {e.Message}");
            }
        }
    }
}

namespace Dravo.Engine;

/// <summary>Runs a hook so that its exception costs one log line and not the frame.</summary>
public static class Guard
{
    public static void Run<T>(T target, Action<T> hook) where T : notnull
    {
        try
        {
            hook(target);
        }
        catch (Exception e)
        {
            Log.Exception(e, target.ToString());
        }
    }

    public static void Run(Action hook)
    {
        try
        {
            hook();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}

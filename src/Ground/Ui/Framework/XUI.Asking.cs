namespace Dravo.Client;

/// <summary>Requests that fill the screen.</summary>
public abstract partial class XUI
{
    /// <summary>Changes with each opening and closing.</summary>
    private int m_showing;

    /// <summary>
    /// As <see cref="Server.Ask(string, JsonTree, Action{JsonTree}, Action{string}, AskOptions)"/>, but an answer that comes after
    /// this showing of the screen is dropped.
    /// </summary>
    protected void Ask(string path, JsonTree? body, Action<JsonTree> done, Action<string>? failed = null, AskOptions options = AskOptions.None) =>
        Server.Ask(path, body, WhileShown(done), failed is null ? null : WhileShown(failed), options);

    protected void Ask(string path, JsonTree? body, Action done, Action<string>? failed = null, AskOptions options = AskOptions.None) =>
        Ask(path, body, _ => done(), failed, options);

    /// <summary>Binds a callback to this showing of the screen.</summary>
    protected Action<T> WhileShown<T>(Action<T> callback)
    {
        int showing = m_showing;
        return result =>
        {
            if (showing == m_showing && this.IsAlive()) callback(result);
        };
    }
}

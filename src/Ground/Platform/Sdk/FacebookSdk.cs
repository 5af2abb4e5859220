namespace Dravo.Client;

/// <summary>
/// The social network's kit on the phone, as far as the game uses it. It answers each question once, in its own time, and keeps
/// nothing of the game but who is signed in.
/// </summary>
public sealed class FacebookSdk : SdkBridge
{
    private const string Kit = "facebook";

    private readonly Dictionary<string, Action<Result>> m_waiting = [];
    private int m_questions;

    /// <summary>Players who have left.</summary>
    private int m_left;

    /// <param name="error">Empty when all went well.</param>
    /// <param name="text">The answer itself, as JSON.</param>
    public readonly record struct Result(string error, bool cancelled, string text);

    /// <param name="token">Never log it.</param>
    public sealed record Access(string userID, string token, List<string> permissions);

    public static FacebookSdk instance => GlobalManager.sdk_node.CheckAddComponent<FacebookSdk>();

    /// <summary>Of the player who is signed in there; null when nobody is.</summary>
    public Access? access { get; private set; }

    public bool isLoggedIn => access is not null;

    public static bool isInitialized => PhoneHost.Call(Kit, "isInitialized") is true;

    /// <summary>The ids under which the kit itself was set up, and the one in use.</summary>
    public static string appId => PhoneHost.Call(Kit, "appId") as string ?? "";

    public static string clientToken => PhoneHost.Call(Kit, "clientToken") as string ?? "";

    public static void Tell(string method, JsonTree? arguments = null) => PhoneHost.Call(Kit, method, (arguments ?? JsonTree.Empty).ToString());

    public void Ask(string method, JsonTree arguments, Action<Result> answer)
    {
        string question = $"{++m_questions}";
        m_waiting[question] = answer;
        PhoneHost.Call(Kit, method, question, arguments.ToString());
    }

    /// <summary>On a shared phone the next player must not share and invite in the name of the last one.</summary>
    public void ForgetPlayer() => (access, m_left) = (null, m_left + 1);

    /// <param name="done">Runs only for whoever has signed in just now: on a shared phone somebody else may still be <see cref="access"/>.</param>
    public void LogIn(List<string> permissions, bool toPublish, Action<Access> done)
    {
        int left = m_left;
        Ask("logIn", JsonTree.Create("permissions", permissions, "publish", toPublish), result =>
        {
            if (result is not { error: "", cancelled: false } || left != m_left || JsonTree.Parse(result.text) is not { } user)
            {
                Log.Info("User cancelled login:" + result.error);
                return;
            }
            access = new Access(user.GetString("user_id"), user.GetString("token"), user.GetStringList("permissions"));
            done(access);
        });
    }

    [Message]
    private void FacebookAnswer(string text)
    {
        if (JsonTree.Parse(text) is { } told && m_waiting.Remove(told.GetString("question"), out Action<Result>? answer))
            answer(new Result(told.GetString("error"), told.GetBool("cancelled"), told.GetString("text")));
    }
}

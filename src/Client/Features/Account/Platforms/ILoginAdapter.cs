namespace Dravo.Client;

public enum LOGIN_ADAPTER_STATE { NOT_INITED = 0, INITING = 1, READY = 2, LOGINING = 3, LOGIN_OVER = 4, INIT_ERROR = 5 }

/// <summary>A platform through which players sign in. All of it runs as routines.</summary>
public interface ILoginAdapter
{
    IEnumerator StartInitLogin(JsonTree ps);

    /// <summary>
    /// Yields the login's result: "error", "userID", "token", "login_platform_id". With the error "event_mode" it comes
    /// later, as the event "third_party_login_on_success".
    /// </summary>
    IEnumerator StartLogin(JsonTree req);

    IEnumerator StartLogout();

    IEnumerator StartExitGame();

    string GetLoginPlatformName();
}

/// <summary>Gets the results of a platform that answers by calling back.</summary>
public interface IPlatformListener
{
    void OnLoginReturn(string error, string userID, string token);

    void OnPayReturn(string userID, string error);
}

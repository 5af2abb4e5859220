namespace Dravo.Client;

/// <summary>A social network outside the game.</summary>
public interface ISocialSystem
{
    void StartInitSocial(JsonTree ps);

    bool IsSupportShare();

    bool IsSupportInvite();

    void Share(Action<JsonTree> cb);

    /// <param name="to">User ids in that network.</param>
    void Invite(List<string> to, Action<JsonTree> cb);

    void LogAppEvent(string logEvent, float? valueToSum, JsonTree? parameters);

    void ActivateApp();
}

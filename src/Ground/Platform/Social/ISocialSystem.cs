namespace Dravo.Client;

/// <summary>A social network outside the game.</summary>
public interface ISocialSystem
{
    void StartInitSocial(JsonTree ps);

    bool IsSupportShare();

    bool IsSupportInvite();

    void Share(XCallbackFunc cb);

    /// <param name="to">User ids in that network.</param>
    void Invite(List<string> to, XCallbackFunc cb);

    void LogAppEvent(string logEvent, float? valueToSum, JsonTree? parameters);

    void ActivateApp();
}

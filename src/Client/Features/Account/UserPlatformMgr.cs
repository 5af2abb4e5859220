namespace Dravo.Client;

/// <summary>Decides how the player signs in and pays.</summary>
public sealed partial class UserPlatformMgr
{
    public static UserPlatformMgr instance { get; } = new();

    /// <summary>Asks whether to leave the game.</summary>
    public IEnumerator StartExitGame()
    {
        GlobalManager.instance.AskQuit(null);
        yield break;
    }
}

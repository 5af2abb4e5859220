namespace Dravo.Client;

/// <summary>Says what a platform's login is for: to play, or only to prove that an account is the player's.</summary>
public sealed class AccountMgr : XSmartBehaviour
{
    public enum enLoginActionType { Login = 0, Verify = 1 }

    public static AccountMgr instance { get; private set; } = null!;

    public enLoginActionType loginActionType { get; set; }

    protected override void OnCreated() => instance = this;
}

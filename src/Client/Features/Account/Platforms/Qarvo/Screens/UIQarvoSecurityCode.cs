namespace Dravo.Client;

/// <summary>The way back in for somebody who has forgotten the password.</summary>
public static class UIQarvoSecurityCode
{
    public static void Show(string username)
    {
        if (username.Length == 0) UIMgr.instance.ShowMessage("s_username_not_found");
    }
}

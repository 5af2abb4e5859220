namespace Dravo.Client;

/// <summary>The choice of a login platform where several are offered.</summary>
public static class UISelectLoginPlatform
{
    /// <summary>Yields the type of the chosen platform.</summary>
    public static IEnumerator ShowLoginPlatformAsync()
    {
        yield return ResourceManager.serverConfig.GetSubJsonTreeList("login_platform_list")[0].GetString("type");
    }
}

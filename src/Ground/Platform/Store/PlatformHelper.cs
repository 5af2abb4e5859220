namespace Dravo.Client;

/// <summary>What the place offers from which the game was installed.</summary>
public static class PlatformHelper
{
    /// <summary>The game's page in its store, where players rate it. The server knows the address; without one nothing opens.</summary>
    public static void OpenAppInStore()
    {
        string page = ResourceManager.serverConfig.GetString("store_page");
        Log.Info($"open url {page}");
        if (page.Length > 0) WebPages.Open(page);
    }
}

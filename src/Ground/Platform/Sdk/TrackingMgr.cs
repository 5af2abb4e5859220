/*
 * Starts the query for the install referer when its caller asks, but only if the server's settings
 * switch google_play_referer on.
 */
namespace Dravo.Client;

/// <summary>Finds out where the player has come from.</summary>
public sealed class TrackingMgr : XSmartBehaviour
{
    public static TrackingMgr instance => GlobalManager.sdk_node.CheckAddComponent<TrackingMgr>();

    public void InitTrackingSystem()
    {
        Log.Info("init tracking system");
        if (ResourceManager.serverConfig.GetBool("google_play_referer")) GooglePlayReferer.instance.Launch();
    }
}

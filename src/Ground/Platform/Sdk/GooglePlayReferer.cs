/*
 * Asks the phone's install tracker for the referer and keeps the answer in the device's store.
 * Launch does nothing when an answer is already stored. Otherwise getReferer starts the tracker,
 * whose reply arrives later as a message to XInstallTrackerCallback.
 */
namespace Dravo.Client;

/// <summary>Asks the store once who has sent the player here.</summary>
public sealed class GooglePlayReferer : SdkBridge
{
    private const string Service = "com.qarvo.mobrika.XInstallTracker";
    private const string Key = "google_play_referer";

    public static GooglePlayReferer instance => GlobalManager.sdk_node.CheckAddComponent<GooglePlayReferer>();

    public void Launch()
    {
        if (World.Current.Device.Store.GetText(Key) is { Length: > 0 } known)
        {
            Log.Info($"already done {known}");
            return;
        }
        getReferer();
    }

    private static void getReferer()
    {
        Log.Info("start google play referer");
        PhoneHost.Call(Service, "ReceiverObjectName", "/Root/Sdk");
        PhoneHost.Call(Service, "Launch", PhoneHost.Activity);
    }

    [Message]
    private void XInstallTrackerCallback(string text)
    {
        if (JsonTree.Parse(text) is not { } told) return;
        if (told.GetString("error") is not "ok" and var error)
        {
            // Nothing is stored after an error, so the next Launch asks again.
            UIMgr.instance.ShowMessage(error);
            return;
        }
        World.Current.Device.Store.SetText("referer", told.GetString("referer"));
        // Launch tests this key for its length, so an empty referer also leads to a new question
        // next time.
        World.Current.Device.Store.SetText(Key, told.GetString("referer"));
    }
}

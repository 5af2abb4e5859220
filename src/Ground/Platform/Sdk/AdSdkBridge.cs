/*
 * Runs a loop of rewarded films: once the phone reports that it is initialised, a film is loaded,
 * played on request, and the next one is loaded when the player closes it. Requests go out through
 * AdMob without waiting; the answers come later as messages, and these move m_state on. Hear reads
 * the messages that carry an error code, and after a failure it has the load repeated following a
 * pause.
 */
namespace Dravo.Client;

/// <summary>The phone's wrapper round the advertising network.</summary>
public static class AdMob
{
    private const string Wrapper = "com.qarvo.mobrika.AdMobWrapper";

    /// <summary>
    /// The wrapper gets the same JSON for loading and for playing, built anew from the server's
    /// settings on each call.
    /// </summary>
    private static string Request => JsonTree.Create("ad_unit_id", ResourceManager.serverConfig.GetString("ad.unit_id"), "ad_type", "point").ToString();

    public static void InitAdMob() => SdkBridge.CallStatic2(Wrapper, "Start", "{}");

    public static void LoadPointAd() => SdkBridge.CallStatic2(Wrapper, "LoadAd", Request);

    public static void PlayPointAd() => SdkBridge.CallStatic2(Wrapper, "PlayAd", Request);
}

/// <summary>Rewarded advertising: always has the next film ready, and tells the player's object when one has been seen.</summary>
public sealed class AdSdkBridge : SdkBridge
{
    public enum STATE { UNKNOWN = 0, WAIT_LOAD_AD = 1, LOADING_AD = 2, PLAYING_AD = 3, PLAYING_OVER = 4, AD_READY = 5, ERROR = 6 }

    private const string Ok = "ok";
    private const float LoadAgainAfter = 30;

    /// <summary>Null before the phone has said anything.</summary>
    private string? m_errorCode;

    public static AdSdkBridge? Instance { get; private set; }

    public STATE m_state { get; private set; }

    public bool IsPointAdLoaded => m_state == STATE.AD_READY;

    /// <summary>
    /// Also true while m_errorCode is still null, so no film can be played before the phone's first
    /// readable message.
    /// </summary>
    public bool InErrorState => m_errorCode != Ok;

    public static bool isSupportAd => ResourceManager.serverConfig.HaveProperty("ad");

    public static void Init() => Instance = GlobalManager.CheckCreateSceneObject("/Root/AdSdk")!.CheckAddComponent<AdSdkBridge>();

    public void LoadPointAd()
    {
        AdMob.LoadPointAd();
        m_state = STATE.LOADING_AD;
    }

    /// <summary>Whether a film begins.</summary>
    public bool PlayPointAd()
    {
        // Instead of a film this brings a new load at once, ahead of the timer that Hear may have
        // set.
        if (InErrorState)
        {
            Log.Warning(" point ad not loaded,error " + m_errorCode);
            LoadPointAd();
            return false;
        }
        if (IsPointAdLoaded) AdMob.PlayPointAd();
        else Log.Warning(" point ad not loaded");
        return IsPointAdLoaded;
    }

    /// <summary>The server's settings are known only later than this object.</summary>
    public void Start()
    {
        if (ResourceManager.serverConfig.GetString("ad.type") == "admob") AdMob.InitAdMob();
    }

    [Message]
    private void OnInitialized(string text)
    {
        if (Hear("OnInitialized", text, STATE.WAIT_LOAD_AD) is not null && !InErrorState) LoadPointAd();
    }

    [Message] private void OnAdLoadOver(string text) => Hear("OnAdLoadOver", text, STATE.AD_READY);

    [Message]
    private void OnPlayAdStart(string text)
    {
        Log.Info("Ad OnPlayStart " + text);
        m_state = STATE.PLAYING_AD;
    }

    [Message]
    private void OnPlayAdOver(string text)
    {
        // Hear returns the parsed message whatever its error code, so the event fires for a failed
        // film too; listeners can tell by its "error".
        if (Hear("OnPlayAdOver", text, STATE.WAIT_LOAD_AD) is { } told && GlobalManager.main_actor.IsAlive())
            GlobalManager.main_actor.GetEventController()!.FireEvent("play_ad_over",
                JsonTree.Create("ad_type", told.GetString("ad_type"), "ad_unit_id", told.GetString("ad_unit_id"), "error", m_errorCode));
    }

    [Message]
    private void OnPlayAdClose(string text)
    {
        Log.Info("Ad OnPlayAdClosed " + text);
        LoadPointAd();
    }

    private JsonTree? Hear(string message, string text, STATE good)
    {
        Log.Info($"Ad {message} {text}");
        // Text that can't be parsed changes neither m_errorCode nor m_state.
        if (JsonTree.Parse(text) is not { } told) return null;
        m_errorCode = told.GetString("error");
        m_state = InErrorState ? STATE.ERROR : good;
        if (InErrorState) CallLater(LoadAgainAfter, LoadAgain);
        return told;
    }

    /// <summary>Players are offered only a film that is ready, so nobody else would ask for the next one.</summary>
    private void LoadAgain()
    {
        // In the 30 seconds since the error, PlayPointAd or OnPlayAdClose may have asked for a
        // film already; the state is then no longer ERROR and this call does nothing.
        if (m_state == STATE.ERROR) LoadPointAd();
    }
}

/*
 * Picks the social network once, when the component is created, and starts it straight away;
 * others reach it through socialSystem, which is null when no network was chosen.
 */
namespace Dravo.Client;

/// <summary>Chooses the social network that the server's settings name, if they name one.</summary>
public sealed class SocialSystemMgr : XSmartBehaviour
{
    private ISocialSystem? m_socialSystem;

    public static SocialSystemMgr instance => GlobalManager.sdk_node.CheckAddComponent<SocialSystemMgr>();

    public ISocialSystem? socialSystem => m_socialSystem;

    protected override void OnCreated()
    {
        Log.Info("init social system ");
        m_socialSystem = SelectSocialSystem();
        m_socialSystem?.StartInitSocial(new JsonTree());
    }

    private static ISocialSystem? SelectSocialSystem()
    {
        // Without social_system this gives null and logs nothing; a provider other than "qarvo"
        // also gives null, but is logged as an error.
        if (ResourceManager.serverConfig.GetSubJsonTree("social_system") is not { } settings) return null;
        string provider = settings.GetString("provider");
        Log.Info("provider:" + provider);
        if (provider == "qarvo")
        {
            Log.Info(provider + " social plugin found");
            return SocialFacebookQarvo.instance;
        }
        Log.Error("no social plugin found");
        return null;
    }
}

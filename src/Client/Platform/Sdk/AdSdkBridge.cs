/*
 * Hangs the advertising component on the scene object at /Root/AdSdk when Init is called.
 */
namespace Dravo.Client;

/// <summary>Rewarded advertising.</summary>
public sealed class AdSdkBridge : XSmartBehaviour
{
    public static void Init() => GlobalManager.CheckCreateSceneObject("/Root/AdSdk")!.CheckAddComponent<AdSdkBridge>();
}

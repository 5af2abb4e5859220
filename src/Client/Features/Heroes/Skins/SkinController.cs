namespace Dravo.Client;

/// <summary>The outfits that the player's heroes own.</summary>
[ActorComponent(30)]
public sealed class SkinController : XActorBehaviour
{
    public bool IsSkinActivate(string skin_id) => Object.GetComponent<PropController>()!.GetInt($"skin.skins.{skin_id}.stage") > 0;

    public static JsonTree? GetQualityCfg(int stage) => ConfigManager.GetConfig("skin_level_quality", stage);
}

public static partial class SceneObjectComponentEx
{
    public static SkinController? GetSkinController(this SceneObject o) => o.GetComponent<SkinController>();
}

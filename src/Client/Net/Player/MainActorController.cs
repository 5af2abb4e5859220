/*
 * Uses a head's id, unchanged, as the name of its sprite.
 */
namespace Dravo.Client;

/// <summary>The player's profile.</summary>
public sealed class MainActorController : XSmartBehaviour
{
    public static string GetHeadSpriteName(string head_id) => head_id;
}

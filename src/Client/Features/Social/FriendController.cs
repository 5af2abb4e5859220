namespace Dravo.Client;

/// <summary>The player's friends and the heroes that they lend.</summary>
[ActorComponent(20)]
public sealed class FriendController : XActorBehaviour
{
    public JsonTree? GetFriendList() => Object.GetPropController()!.GetSubJsonTree("friend.friends");

    /// <summary>A hero that a friend lends, by the hero's uid.</summary>
    public JsonTree? GetFriendHero(string heroUID)
    {
        JsonTree? friend = (GetFriendList() ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .FirstOrDefault(friend => friend.GetString("hero_uid") == heroUID);
        if (friend?.GetSubJsonTree("hero") is not { } hero) return null;
        hero.prototype ??= ConfigManager.GetConfig("object", hero.GetString("id"));
        return hero;
    }

    /// <param name="hero_list">A team by hero uid.</param>
    public bool ThisTeamHaveFriend(JsonTree hero_list) =>
        (GetFriendList() ?? JsonTree.Empty).Any(pair => pair.Value is JsonTree friend && hero_list.ContainsKey(friend.GetString("hero_uid")));
}

public static partial class SceneObjectComponentEx
{
    public static FriendController? GetFriendController(this SceneObject o) => o.GetComponent<FriendController>();
}

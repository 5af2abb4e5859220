namespace Dravo.Client;

/// <summary>The town's buildings and what the player learned there.</summary>
[ActorComponent(51)]
public sealed partial class TownController : XActorBehaviour
{
    [Road("worldMap")]
    public static void OpenWorldMapUI() => Roads.Open("WorldMapUI");

    /// <summary>An empty record when the player has not learned it.</summary>
    public JsonTree GetSkillBySkillID(string skill_id)
    {
        foreach ((_, object? value) in Object.GetPropController()?.GetSubJsonTree("college.skills") ?? JsonTree.Empty)
            if (value is JsonTree skill && skill.GetString("id") == skill_id) return skill;
        return new JsonTree();
    }
}

public static partial class SceneObjectComponentEx
{
    public static TownController? GetTownController(this SceneObject o) => o.GetComponent<TownController>();
}

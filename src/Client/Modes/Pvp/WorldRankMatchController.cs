namespace Dravo.Client;

/// <summary>The world rank match: three teams in which no hero stands twice.</summary>
[ActorComponent(57)]
public sealed class WorldRankMatchController : XActorBehaviour
{
    private const string Mode = "world_rank";

    private ModeFormationController Formations => Object.GetModeFormationController()!;

    /// <summary>That team's heroes and those that stand in no team.</summary>
    public List<JsonTree> GetCanSelectHeros(int index) => Formations.GetAvailableHeroes(Mode, index);

    /// <summary>By uid; empty when there is none yet.</summary>
    public JsonTree GetTeam(int index) => Formations.GetHeroTeam(Mode, index);

    public void UpdateTeam2(JsonTree heroes, int index, UIEventCallback cb) =>
        Formations.UpdateModeFormation(Mode, index, heroes, new XUIEventCallback(this, cb));
}

public static partial class SceneObjectComponentEx
{
    public static WorldRankMatchController? GetWorldRankMatchController(this SceneObject o) => o.GetComponent<WorldRankMatchController>();
}

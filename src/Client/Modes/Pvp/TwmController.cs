namespace Dravo.Client;

/// <summary>The arena: so far only the team with which the player attacks there.</summary>
[ActorComponent(11)]
public sealed class TwmController : XActorBehaviour
{
    private const string Mode = "arena";

    public List<JsonTree> GetAttackTeamHeros() => Object.GetModeFormationController()?.GetHeroList(Mode, 0) ?? [];
}

public static partial class SceneObjectComponentEx
{
    public static TwmController? GetTwmController(this SceneObject o) => o.GetComponent<TwmController>();
}

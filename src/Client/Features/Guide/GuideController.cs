namespace Dravo.Client;

/// <summary>The player's guides and the red points that lead to what is new.</summary>
[ActorComponent(2)]
public sealed class GuideController : XActorBehaviour
{
    public void SetRedPromptState(string name, bool on) { }

    public void OnLevelUp() { }
}

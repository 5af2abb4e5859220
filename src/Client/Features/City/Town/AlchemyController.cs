namespace Dravo.Client;

/// <summary>The Alchemy Tower's two kettles: an item goes in, a box comes out later.</summary>
[ActorComponent(60)]
public sealed class AlchemyController : XActorBehaviour
{
    private PropController m_propCtrl = null!;

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
    }

    public void OpenAlchemyBox(int slot_id, string item_id, Action? cb) =>
        Server.Ask("alchemy/openAlchemyBox", JsonTree.Create("slot_id", slot_id, "item_id", item_id), () => cb?.Invoke());

    /// <param name="cb">Gets the rewards.</param>
    public void GetAlchemyBox(int slot_id, Action<JsonTree>? cb) =>
        Server.Ask("alchemy/getAlchemyBox", JsonTree.Create("slot_id", slot_id), reply => cb?.Invoke(reply));

    /// <summary>None while nothing brews there.</summary>
    public JsonTree? GetSlot(int index) => m_propCtrl.GetSubJsonTree($"alchemy.slots.{index}");
}

public static partial class SceneObjectComponentEx
{
    public static AlchemyController? GetAlchemyController(this SceneObject o) => o.GetComponent<AlchemyController>();
}

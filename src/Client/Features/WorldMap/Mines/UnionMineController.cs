namespace Dravo.Client;

/// <summary>The sugar mines that guilds hold for a while.</summary>
[ActorComponent(54)]
public sealed class UnionMineController : XActorBehaviour
{
    private List<JsonTree> m_fortress_list = [];

    /// <summary>The mines as last told.</summary>
    public List<JsonTree> FortressList => m_fortress_list;

    public void GetUnionMineList(Action<JsonTree> cb, AskOptions options = AskOptions.None) => CastleController.AskGuild("castle/getUnionMineList", options, reply =>
    {
        m_fortress_list = reply.GetSubJsonTreeList("list");
        cb(reply);
    });
}

public static partial class SceneObjectComponentEx
{
    public static UnionMineController? GetUnionMineController(this SceneObject o) => o.GetComponent<UnionMineController>();
}

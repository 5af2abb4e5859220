/*
 * Copies nation_id from the player's properties once, in OnStart, so a later change of the
 * property doesn't show here, while the name is looked up through NationMgr at each read.
 */
namespace Dravo.Client;

/// <summary>The nation (game server) to which the player belongs.</summary>
[ActorComponent(26)]
public sealed class NationController : XActorBehaviour
{
    private PropController m_propCtrl = null!;
    private string m_nationID = "";

    public string nationID => m_nationID;

    public string nationName => NationMgr.instance.GetNationName(m_nationID);

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
        m_nationID = m_propCtrl.GetString("nation_id");
    }
}

public static partial class SceneObjectComponentEx
{
    public static NationController? GetNationCotroller(this SceneObject o) => o.GetComponent<NationController>();
}

/*
 * Opens the role window and waits, frame by frame, until its callback delivers a role, then enters
 * the server with that tree as parameters.
 */
namespace Dravo.Client;

/// <summary>The player has several roles and chooses one.</summary>
[GameState(GlobalManager.SN_ROLE_SELECT)]
public sealed class RoleSelectState(string name, XSmartBehaviour owner) : GameState(name, owner)
{
    private List<JsonTree> m_actor_list = [];

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_actor_list = cfg?.GetSubJsonTreeList("actor_list") ?? [];
        m_owner.StartRoutine(Choose());
    }

    private IEnumerator Choose()
    {
        JsonTree? chosen = null;
        UISelectRole.ShowUI(m_actor_list, role => chosen = role);
        while (chosen is null) yield return WaitEndOfFrame.Instance;
        // The state may have been left during the wait; then it must not start another change of
        // state.
        if (!m_exiting) GlobalManager.instance.GotoState(GlobalManager.SN_ENTER_SERVER, false, chosen);
    }
}

/*
 * Takes the player to the chosen server once NationMgr's check calls back. There are three ways:
 * with a callback the choice is stored and the caller goes on; with a role there, SwithNation
 * drops the current actor and asks for the roles on that server; without one, the state for making
 * a role starts. The choice, the callback and the roles come from fields that the window's other
 * methods fill.
 */
namespace Dravo.Client;

/// <summary>The way to the chosen server.</summary>
public sealed partial class UISelectServer
{
    private void OKCb()
    {
        if (m_chosen is not { } nation) return;
        string id = nation.GetString("nation_id");
        bool hasRole = RoleOn(nation) is not null;
        NationMgr.instance.IsCanEnterNation(id, hasRole, () =>
        {
            if (m_cb is { } callback)
            {
                World.Current.Device.Store.SetText("nation_id", id);
                CloseUI();
                callback();
            }
            else if (hasRole)
            {
                // Runs on GlobalManager, because SwithNation resets all windows, this one
                // included.
                GlobalManager.instance.StartRoutine(SwithNation(id));
            }
            else
            {
                World.Current.Device.Store.SetText("nation_id", id);
                // The nation_selected flag keeps RoleCreateState from replacing the stored server
                // by its own pick; Home gives it the way back.
                GlobalManager.instance.GotoState(GlobalManager.SN_ROLE_CREATE, JsonTree.Create("nation_selected", true, RoleCreateState.Home, HomeOf(m_propCtrl)));
            }
        });
    }

    /// <summary>The role that the player leaves, as it enters the world.</summary>
    private static JsonTree? HomeOf(PropController? player) => player is null ? null
        : JsonTree.Create("account_uid", player.GetString("account_uid"), "nation_id", player.GetString("nation_id"), "uid", player.GetString("uid"));

    private static IEnumerator SwithNation(string nation_id)
    {
        // Read first: it goes with the player's object.
        string account_uid = GlobalManager.main_actor?.GetPropController()?.GetString("account_uid") ?? "";
        UIMgr.instance.ResetAllUI();
        GlobalManager.main_actor?.DestroyNow();
        AsyncRoutine<ReqResult> answer = GlobalManager.instance.StartRoutine<ReqResult>(GlobalManager.requestMgr.RequestAsync(
            GlobalManager.GET_NATION_INFO_FUNC, JsonTree.Create("account_uid", account_uid, "nation_id", nation_id)));
        if (!answer.isOver) yield return answer.routineHandle;
        // A cancelled request stays silent; another error, or no answer, shows a box that leads
        // back to the platform login.
        if (answer.Value is { error: "ok" } result) UserPlatformLoginState.GoOnWith(result.res?.GetSubJsonTreeList("actor_list") ?? []);
        else if (answer.Value?.error != RequestManager.Cancelled)
            UIMgr.instance.ShowOKMessageBox(answer.Value?.error ?? "s_network_exception_try_again",
                static () => GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null));
    }
}

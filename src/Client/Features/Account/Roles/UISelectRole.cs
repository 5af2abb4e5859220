/*
 * Shows the roles of an account and hands the chosen one to the callback given to ShowUI. OnShow
 * sorts them by login time, fills the list and selects the first; a click on a row replaces
 * m_curRole and redraws the detail panel. The callback runs in OnClose, not in the button's
 * handler, so closing the window is what confirms the choice.
 */
namespace Dravo.Client;

/// <summary>The account's roles, the one played last first.</summary>
[Screen("SelectRoleUI")]
public sealed class UISelectRole : XUI
{
    private List<JsonTree> m_curRoles = [];
    private JsonTree m_curRole = JsonTree.Empty;
    private Action<JsonTree>? cb;

    public UISelectRole() => uiType = UI_TYPE.FULL_SCREEN;

    public static void ShowUI(List<JsonTree> actor_list, Action<JsonTree> cb) =>
        UIMgr.instance.ShowUI("SelectRoleUI", JsonTree.Create("actor_list", actor_list, "cb", cb));

    public override void OnStart()
    {
        base.OnStart();
        xButton("ok_btn").SetListener(CloseUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_curRole = JsonTree.Empty;
        cb = e.ps.GetUIEventCallback("cb");
        // A role without a login time counts as played now and so comes to the front.
        m_curRoles = [.. e.ps.GetSubJsonTreeList("actor_list").OrderByDescending(static role => role.GetTime("login_time", GlobalManager.serverUTCTime))];
        xWidget<XList>("RoleList")!.Fill(m_curRoles, (row, role) =>
        {
            Describe(role, row.Object);
            row.Object.SetListener(() => Select(role));
        });
        if (m_curRoles.Count > 0) Select(m_curRoles[0]);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // Cleared before the call, so that the callback runs once for each showing even if it
        // leads to another close.
        Action<JsonTree>? callback = cb;
        cb = null;
        string uid = m_curRole.GetString("uid");
        callback?.Invoke(JsonTree.Create("account_uid", m_curRole.GetString("account_uid"), "switch_pid", true,
            "nation_id", m_curRole.GetString("nation_id"), "select_uid", uid, "uid", uid));
    }

    /// <summary>
    /// Escape asks to leave the game instead of closing, since a close would confirm the role.
    /// </summary>
    public override void OnEscape() => UIMgr.instance.StartExitGame();

    private void Select(JsonTree role)
    {
        m_curRole = role;
        Describe(role, xSubObject("curSelect")!);
    }

    private static void Describe(JsonTree role, SceneObject at)
    {
        at.GetWidget<XSpriteTexture>("Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(role.GetString("head_id")));
        at.GetWidget<Label>("ID")!.Text = role.GetString("nation_id");
        at.GetWidget<Label>("Name")!.Text = Localization.Get("s_server_name",
            NationMgr.instance.GetNationName(role.GetString("nation_id")), $"{role.GetString("name")}  {WidgetEx.Level(role.GetInt("level"))}");
    }
}

/*
 * Shows one member, handed over as the event's data, with buttons to make him leader, remove him
 * or add him as a friend. OnShow fills the window and sets the listeners for this member;
 * GuildChanged later checks him against the controller's MemList and either renews the rights or
 * closes the window.
 */
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>A member of the guild and what can be done for him, or about him.</summary>
[Screen("GuildTargetUI")]
public sealed class UIGuildTarget : GuildScreen
{
    private string m_uid = "";

    public UIGuildTarget()
    {
        isNeedGoBack = true;
        modal = MODAL_TYPE.MODAL;
    }

    private static GuildController Guild => GlobalManager.main_actor!.GetGuildController()!;

    public static void Show(JsonTree member) => UIMgr.instance.ShowUI("GuildTargetUI", member);

    [Sample]
    private static void OpenSample() => Show(JsonTree.Create("uid", "n1-3", "name", "Pip", "head_id", "2", "level", 30, "house", true));

    /// <summary>The player may lead the guild by now, and this one may have left it.</summary>
    [Message]
    public void GuildChanged()
    {
        // The controller replaces MemList before it sends the message, so a missing uid means that
        // he is gone.
        if (Guild.MemList.Exists(member => member.GetString("uid") == m_uid)) ShowRights();
        else CloseUI();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        JsonTree member = e.ps;
        (string uid, string name) = (member.GetString("uid"), member.GetString("name"));
        // Kept for GuildChanged, which gets no member passed in; the listeners below hold their
        // own uid, and so are set anew at each showing.
        m_uid = uid;
        xWidget<XSpriteTexture>("head/Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(member.GetString("head_id")));
        xLabel("name")!.SetTyped(name);
        xSubObject("house")!.SetActive(member.GetBool("house"));
        ShowRights();
        xButton("appoint_leader").SetListener(() => UIMgr.instance.ShowOKCancelMessageBox(
            Localization.Get("s_sure_transfer_leader", MarkedText.Escape(name)), () => Guild.appointLeader(uid, CloseUI), null));
        xButton("delete_member").SetListener(() => Guild.kickMember(uid, CloseUI));
        xButton("add_friend").SetListener(() => GlobalManager.main_actor!.GetFriendController()!.RequestAddFriend(uid, null));
    }

    /// <summary>
    /// One look at the leadership sets both buttons, so they cannot differ.
    /// </summary>
    private void ShowRights() => xButton("appoint_leader")!.IsInteractable = xButton("delete_member")!.IsInteractable = Guild.IsPlayerLeader;
}

using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>A member of the guild and what can be done for him, or about him.</summary>
[Screen("GuildTargetUI")]
public sealed class UIGuildTarget : XUI
{
    public UIGuildTarget()
    {
        isNeedGoBack = true;
        modal = MODAL_TYPE.MODAL;
    }

    protected override bool HasSubject => GuildController.IsMember;

    public static void Show(JsonTree member) => UIMgr.instance.ShowUI("GuildTargetUI", member);

    [Sample]
    private static void OpenSample() => Show(JsonTree.Create("uid", "n1-3", "name", "Pip", "head_id", "2", "level", 30, "house", true));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        JsonTree member = e.ps;
        (string uid, string name) = (member.GetString("uid"), member.GetString("name"));
        SceneObject actor = GlobalManager.main_actor!;
        GuildController guild = actor.GetGuildController()!;
        xWidget<XSpriteTexture>("head/Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(member.GetString("head_id")));
        xLabel("name")!.SetTyped(name);
        xSubObject("house")!.SetActive(member.GetBool("house"));
        Button appoint = xButton("appoint_leader")!;
        Button dismiss = xButton("delete_member")!;
        appoint.IsInteractable = dismiss.IsInteractable = guild.IsPlayerLeader;
        appoint.SetListener(() => UIMgr.instance.ShowOKCancelMessageBox(
            Localization.Get("s_sure_transfer_leader", MarkedText.Escape(name)), () => guild.appointLeader(uid, CloseUI), null));
        dismiss.SetListener(() => guild.kickMember(uid, CloseUI));
        xButton("add_friend").SetListener(() => actor.GetFriendController()!.RequestAddFriend(uid, null));
    }
}

/*
 * Lists the members of the guild and opens UIGuildTarget for the one that is tapped. Only OnShow
 * asks the server, through listMember; the foreground and GuildChanged paths redraw from the
 * MemList that the controller already holds.
 */
namespace Dravo.Client;

/// <summary>The members of the player's guild.</summary>
[Screen("GuildMemberListUI")]
public sealed class UIGuildMemberList : GuildScreen
{
    private static GuildController Guild => GlobalManager.main_actor!.GetGuildController()!;

    public static void Show() => UIMgr.instance.ShowUI("GuildMemberListUI");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Action<bool> fill = WhileShown<bool>(_ => ShowMembers());
        Guild.listMember(() => fill(true));
    }

    /// <summary>Somebody may lead the guild or have left it since.</summary>
    public override void OnForeground()
    {
        base.OnForeground();
        // No new request is needed: kickMember takes the member out of MemList before its callback
        // closes the window above.
        ShowMembers();
    }

    [Message] public void GuildChanged() => ShowMembers();

    private void ShowMembers()
    {
        // Read once, so that all rows measure the last login against the same moment.
        DateTime now = GlobalManager.serverUTCTime;
        xWidget<XList>("MemList")!.Fill(Guild.MemList, (row, member) => FillRow(row, member, now));
    }

    private static void FillRow(Widget row, JsonTree member, DateTime now)
    {
        row.GetWidget<XSpriteTexture>("head/Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(member.GetString("head_id")));
        row.GetWidget<Label>("level")!.Text = WidgetEx.Level(member.GetInt("level"));
        row.GetWidget<Label>("name")!.SetTyped(member.GetString("name"));
        row.GetWidget<Label>("t_cp")!.SetInt(member.GetInt("t_cp"));
        row.GetWidget<Label>("login_time")!.Text = XDateEx.GetLoginTimeDesc(now, member.GetTime("login_time"));
        row.Object.FindSubObjectRecursive("leader")!.SetActive(Guild.isLeader(member.GetString("uid")));
        bool isOwn = member.GetString("uid") == GlobalManager.main_actor!.GetMainActorController()!.uid;
        row.IsSelected = isOwn;
        row.Object.SetListener(() =>
        {
            // The player's own row is marked as selected and stays without an answer to a tap, so
            // he cannot open the target window on himself.
            if (!isOwn) UIGuildTarget.Show(member);
        });
    }
}

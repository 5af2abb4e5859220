/*
 * Lists those who ask to join and lets the player approve or deny each of them. Showing the window
 * and a change of guild.request_count both go through listRequests, which asks the server only
 * when the count is above zero and otherwise empties the list.
 */
namespace Dravo.Client;

/// <summary>Players who would like to join the guild.</summary>
[Screen("GuildReqListUI")]
public sealed class UIGuildReqList : GuildScreen
{
    private GuildController m_guildCtrl = null!;

    public static void Show() => UIMgr.instance.ShowUI("GuildReqListUI");

    public override void OnStart()
    {
        base.OnStart();
        // Somebody has knocked, has been answered, or has found another guild meanwhile.
        GlobalManager.main_actor!.GetPropController()!.SetPropertyChangeEventListener(["guild.request_count"], this, UpdateUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_guildCtrl = GlobalManager.main_actor!.GetGuildController()!;
        UpdateUI();
    }

    private void UpdateUI() => m_guildCtrl.listRequests(Fill);

    private void Fill()
    {
        // The count can change and a reply can arrive while the window is closed, hence the check.
        // Rows are told apart by the uid of the request.
        if (IsActive()) xWidget<XList>("ReqList")!.FillSteadily(m_guildCtrl.ReqList, static request => request.GetString("uid"), FillRow);
    }

    private void FillRow(Widget row, JsonTree request)
    {
        // A request without a record gets an empty tree, so that the reads below do not meet null.
        JsonTree applicant = request.GetSubJsonTree("record") ?? JsonTree.Empty;
        row.GetWidget<XSpriteTexture>("head/Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(applicant.GetString("head_id")));
        row.GetWidget<Label>("name")!.SetTyped(applicant.GetString("name"));
        row.GetWidget<Label>("level")!.Text = WidgetEx.Level(applicant.GetString("level"));
        row.GetWidget<Label>("t_cp")!.SetInt(applicant.GetInt("t_cp"));
        // The controller has removed the request from ReqList before it calls Fill, so the row
        // goes without another question to the server.
        row.GetWidget<Button>("approve")!.SetListener(() => m_guildCtrl.approveJoin(request.GetString("uid"), Fill));
        row.GetWidget<Button>("deny")!.SetListener(() => m_guildCtrl.denyRequest(request.GetString("uid"), Fill));
    }
}

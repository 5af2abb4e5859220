/*
 * Lists the guilds that the player could join and sends his request for one of them. Each showing,
 * and each change of mail_count while the window is open, asks the controller for the list again
 * and fills the rows from its GuildList.
 */
namespace Dravo.Client;

/// <summary>Guilds that have a free chair, and the way to a guild of one's own.</summary>
[Screen("GuildListUI")]
public sealed class UIGuildList : XUI
{
    private GuildController m_guildCtrl = null!;

    public static void Show() => UIMgr.instance.ShowUI("GuildListUI");

    public override void OnStart()
    {
        base.OnStart();
        m_guildCtrl = GlobalManager.main_actor!.GetGuildController()!;
        xButton("BtnCreate").SetListener(UIGuildCreate.Show);
        // A leader who says no does so by letter; his guild may be asked again.
        GlobalManager.main_actor!.GetPropController()!.SetPropertyChangeEventListener("mail_count", this, _ =>
        {
            if (IsActive()) Load();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Load();
    }

    private void Load()
    {
        // The reply goes through WhileShown because it can arrive after the player has closed the
        // window.
        Action<bool> fill = WhileShown<bool>(_ => Fill());
        m_guildCtrl.listGuilds(() => fill(true));
    }

    private void Fill()
    {
        m_guildCtrl.GuildList.Sort(static (a, b) => b.GetInt("power").CompareTo(a.GetInt("power")));
        xWidget<XList>("UnionList")!.Fill(m_guildCtrl.GuildList, FillRow);
    }

    private void FillRow(Widget row, JsonTree guild)
    {
        row.GetWidget<SpriteWidget>("logo")!.SetSpriteName(guild.GetString("logo"));
        row.GetWidget<Label>("name")!.SetTyped(guild.GetString("name"));
        row.GetWidget<Label>("notice")!.SetTyped(Localization.Get(guild.GetString("notice")));
        row.GetWidget<Label>("mc")!.Text = guild.GetString("mc");
        row.GetWidget<Label>("t_cp")!.SetInt(guild.GetInt("t_cp"));
        Button join = row.GetWidget<Button>("join")!;
        join.SetTextKey(guild.GetBool("auto_join") ? "s_join" : "s_request");
        join.IsInteractable = !guild.GetBool("asked");
        join.SetListener(() => m_guildCtrl.RequestJoin(guild.GetString("uid"), () =>
        {
            // When the player was let in at once, RequestJoin has read the guild before calling
            // back, so GuildInfo has content and there is no waiting request to tell of.
            if (m_guildCtrl.GuildInfo.Count > 0) return;
            UIMgr.instance.ShowMessage("s_union_req_success_tip");
            // Written into the list's own entry, so a refill from the same entry leaves the button
            // off.
            guild["asked"] = true;
            if (join.IsAlive()) join.IsInteractable = false;
        }));
    }
}

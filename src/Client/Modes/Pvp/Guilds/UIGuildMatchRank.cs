/*
 * Lists the rooms of the Guild League. UpdateUI asks the controller for them and fills the list
 * from its RoomList, which is set before the callback runs and so isn't null there.
 */
namespace Dravo.Client;

/// <summary>All rooms of the round.</summary>
[Screen("GuildMatchRankUI")]
public sealed class UIGuildMatchRank : XUI
{
    private GuildMatchController m_gmc = null!;

    [Sample] public static void Show() => UIMgr.instance.ShowUI("GuildMatchRankUI");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_gmc = GlobalManager.main_actor!.GetGuildMatchController()!;
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        Action<bool> fill = WhileShown<bool>(_ => Object.GetWidget<XVirtualList>("room_list")!.Fill(m_gmc.RoomList!, Fill));
        m_gmc.listRooms(() => fill(true));
    }

    private void Fill(Widget row, JsonTree room)
    {
        UIGuildMatchMain.ShowGuilds(row.Object, room);
        // Asks for the room by its uid at the click, so the details open with its current state.
        // If the server returns no room, nothing opens.
        row.GetWidget<Button>("view").SetListener(() => m_gmc.getRoomDetail(room.GetString("uid"), UIGuildMatchRoomDetail.Show));
    }
}

/*
 * Turns the bracket of a zone's last cup into a ranking. UpdateUI asks for the history of the zone
 * picked in the tabs, GetRank makes a list of players from the numbered places, and Fill draws one
 * of them per row. The zone is kept in m_zoneID, so showing the screen again asks for the same
 * one.
 */
namespace Dravo.Client;

/// <summary>The places of a zone's last finished bracket, the champion first.</summary>
[Screen("MatchLastRankUI")]
public sealed class UIMatchLastRank : XUI
{
    private const int Champion = 31;

    private string m_zoneID = "1";

    public UIMatchLastRank() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    private XZoneTabs Tabs => Object.GetWidget<XZoneTabs>("ZoneWidget")!;

    /// <summary>Everybody once, at the last place that he reached; the name of it stands under "ranking".</summary>
    public static List<JsonTree> GetRank(JsonTree sixteen)
    {
        List<JsonTree> players = [];
        // Going down from 31 puts the champion first and the better places before the lower ones.
        for (int node = Champion; node >= 1; node--)
        {
            if (sixteen.GetSubJsonTree(node.ToString(CultureInfo.InvariantCulture)) is not { } player || player.GetString("name").Length == 0) continue;
            // A winner stands again at a higher place, so he is skipped here. Whoever wins at seat
            // 3 and loses at place 18 is listed once, from 18, as "s_top_8". The champion has no
            // higher place and is kept whatever the flag says.
            if (node != Champion && player.GetBool("winer")) continue;
            // Places 29 and 30 are the finalists, 25 to 28 the last four, 17 to 24 the last eight,
            // and 1 to 16 the seats. The key is written into the reply's own tree, where Fill
            // reads it.
            player.SetString("ranking", node switch { Champion => "s_reward_champion", >= 29 => "s_reward_runner_up", >= 25 => "s_top_4", >= 17 => "s_top_8", _ => "s_top_16" });
            players.Add(player);
        }
        return players;
    }

    public override void OnStart()
    {
        base.OnStart();
        Tabs.Build(UpdateUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI(m_zoneID);
    }

    public void UpdateUI(string id)
    {
        m_zoneID = id;
        Action<JsonTree> fill = WhileShown<JsonTree>(reply =>
        {
            Object.GetWidget<XList>("rank_list")!.Fill(GetRank(reply.GetSubJsonTree("sixteen") ?? JsonTree.Empty), Fill);
            Tabs.Light(id);
        });
        GlobalManager.main_actor!.GetWorldRankMatchController()!.GetHistoryInfo(id, reply => fill(reply));
    }

    private static void Fill(Widget row, JsonTree player)
    {
        string nation = player.GetString("nation_id");
        row.GetWidget<Label>("rank")!.SetTextKey(player.GetString("ranking"));
        // A server's list may give its nations signs or not.
        JsonTree home = NationMgr.instance.GetNationData(nation);
        bool hasSign = home.GetString("icon").Length > 0;
        // Set both ways, because a row that is filled again may have hidden the sign for another
        // player.
        row.Object.FindSubObjectRecursive("nation_vb")!.SetActive(hasSign);
        if (hasSign) row.GetWidget<XViewBox>("nation_vb")!.SetNation(home);
        row.GetWidget<Label>("nation_name")!.Text = NationMgr.instance.GetNationName(nation);
        row.GetWidget<Label>("name")!.SetActorName(player.GetString("name"));
        row.GetWidget<XSpriteTexture>("head_vb/Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(player.GetString("head_id")));
        row.Object.SetListener(() => UIModeFormationView.Show(row.Object, player.GetString("uid"), "world_rank"));
    }
}

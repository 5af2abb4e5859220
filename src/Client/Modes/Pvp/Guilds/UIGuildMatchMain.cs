/*
 * Shows the season with its table and the room of the player's guild. UpdateUI first asks for the
 * season; only its answer fills the info part and starts the second request, for the guild's own
 * room. OnShow, OnForeground and the end of the countdown lead back to UpdateUI, so each of them
 * loads fresh data. ShowGuilds is shared with the list of rooms in UIGuildMatchRank.
 */
namespace Dravo.Client;

/// <summary>How the season stands, and whom the player's guild meets.</summary>
[Screen("GuildMatchMainUI")]
public sealed class UIGuildMatchMain : GuildScreen
{
    private GuildMatchController m_gmc = null!;
    private MainActorController m_actorCtrl = null!;

    public UIGuildMatchMain() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    [Sample] public static void Show() => UIMgr.instance.ShowUI("GuildMatchMainUI");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_gmc = GlobalManager.main_actor!.GetGuildMatchController()!;
        m_actorCtrl = GlobalManager.main_actor!.GetMainActorController()!;
        UpdateUI();
    }

    public override void OnForeground()
    {
        base.OnForeground();
        // The controller is missing until OnShow has run, and OnShow draws by itself.
        if (m_gmc is not null) UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        // The bool carries nothing; WhileShown just needs a callback with one argument.
        Action<bool> fill = WhileShown<bool>(_ =>
        {
            __update_info();
            __update_my_room();
            xButton("btn_rank").SetListener(UIGuildMatchRank.Show);
        });
        // The answer fills SeasonInfo before fill runs, and __update_info reads it from there.
        m_gmc.getSeasonBasicInfo(() => fill(true));
    }

    /// <summary>Both guilds with what they have won this season; whoever has lost this match stands back.</summary>
    public static void ShowGuilds(SceneObject row, JsonTree room)
    {
        string winner = room.GetString("winner");
        row.GetWidget<Label>("no")!.Text = Localization.Get("s_league_room", room.GetString("no"));
        foreach (string side in (string[])["a", "b"])
        {
            SceneObject guild = row.FindSubObjectRecursive(side)!;
            Label name = guild.GetWidget<Label>("name")!;
            name.Text = room.GetString(side + ".gname");
            // No winner yet leaves both names at full strength. If guild "g1" has won against
            // "g2", "g1" gets 1 and "g2" gets 0.5.
            name.Alpha = winner.Length == 0 || winner == room.GetString(side + ".gid") ? 1 : 0.5f;
            guild.GetWidget<Label>("wins")!.Text = Localization.Get("s_league_wins", room.GetInt(side + ".wins"));
            guild.GetWidget<SpriteWidget>("logo")!.SetSpriteName(room.GetString(side + ".logo"));
        }
    }

    private void __update_info()
    {
        JsonTree season = m_gmc.SeasonInfo;
        // UpdateUI as callback asks the server again, so the next stage comes from there and isn't
        // worked out here.
        Object.GetWidget<XCountdown>("end_time")!.StartCountdown(season.GetTime("state_end_time"), UpdateUI);
        xLabel("round")!.Text = WidgetEx.Share(season.GetInt("round.no"), season.GetInt("max_round"));
        string? stage = season.GetString("state") switch
        {
            "sign" => "s_guild_match_sign_stage",
            "round" => "s_guild_match_round_stage",
            "over" => "s_guild_match_over_stage",
            _ => null,
        };
        // An unknown state leaves the label as it was.
        if (stage is not null) xLabel("state")!.SetTextKey(stage);
        List<JsonTree> table = season.GetSubJsonTreeList("table");
        xWidget<XVirtualList>("table")!.Fill(table, (row, guild) =>
        {
            // The place is the position in the server's list plus one, so the first guild gets 1.
            // Nothing is sorted here.
            row.GetWidget<Label>("place")!.SetInt(table.IndexOf(guild) + 1);
            row.GetWidget<SpriteWidget>("logo")!.SetSpriteName(guild.GetString("logo"));
            Label name = row.GetWidget<Label>("name")!;
            name.Text = guild.GetString("gname");
            // Set for other guilds too: null takes back the green if the row showed the own guild
            // before.
            name.TextColour = guild.GetString("gid") == m_actorCtrl.gid ? XColorTable.NameToColor("green") : null;
            row.GetWidget<Label>("wins")!.Text = Localization.Get("s_league_wins", guild.GetInt("wins"));
        });
        xButton("rule").SetListener(static () => UIRule.Show("s_guild_match", Localization.Get("s_guild_match_rule_text", GuildLeague.TeamsOfParty)));
    }

    private void __update_my_room()
    {
        Action<JsonTree?> show = WhileShown<JsonTree?>(room =>
        {
            SceneObject panel = xSubObject("my_room")!;
            // A guild without a room is a normal case: the panel changes to "out" and the rest,
            // which needs a room, is skipped.
            panel.MutualActivate(JsonTree.IsNullOrEmpty(room) ? "out" : "in");
            if (JsonTree.IsNullOrEmpty(room)) return;
            ShowGuilds(panel.FindSubObjectRecursive("in")!, room!);
            // Passes on the room just received, so opening the details needs no further request.
            xButton("view").SetListener(() => UIGuildMatchRoomDetail.Show(room!));
        });
        m_gmc.getRoomDetailByGid(m_actorCtrl.gid, show);
    }
}

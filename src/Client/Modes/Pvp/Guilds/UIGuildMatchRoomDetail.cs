/*
 * Shows one room of the Guild League with the teams of both guilds, and lets a leader start the
 * match and members place their teams. The room comes as the event's parameters and is kept in
 * m_room, from which everything is drawn. The season is not asked for here but read from the
 * controller, so it must have been loaded before. After a change of teams the room is fetched
 * again and redrawn; a match that starts closes the screen.
 */
namespace Dravo.Client;

/// <summary>Both guilds of a room with their teams, and what can be done there.</summary>
[Screen("GuildMatchRoomDetailUI")]
public sealed class UIGuildMatchRoomDetail : GuildScreen
{
    private const string Mode = "guild_match";

    private GuildMatchController m_gmc = null!;
    private MainActorController m_actorCtrl = null!;
    private JsonTree m_room = JsonTree.Empty;

    /// <summary>Of the round, at midnight: its match can't begin any more then.</summary>
    private DateTime m_end;

    /// <summary>
    /// Adds a time limit to the base's condition: from the end of the round on, the room is no
    /// longer a valid subject.
    /// </summary>
    protected override bool HasSubject => base.HasSubject && GlobalManager.serverUTCTime < m_end;

    public static void Show(JsonTree room) => UIMgr.instance.ShowUI("GuildMatchRoomDetailUI", room);

    [Sample]
    private static void OpenSample()
    {
        GuildMatchController league = GlobalManager.main_actor!.GetGuildMatchController()!;
        // Needs at least one room, as it takes the first without a check.
        league.listRooms(() => league.getRoomDetail(league.RoomList![0].GetString("uid"), Show));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_gmc = GlobalManager.main_actor!.GetGuildMatchController()!;
        m_actorCtrl = GlobalManager.main_actor!.GetMainActorController()!;
        m_room = e.ps;
        m_end = m_gmc.SeasonInfo.GetTime("state_end_time");
        UpdateUI();
    }

    /// <summary>The round goes on, but heroes of others may have grown overnight.</summary>
    public override void OnNewDay() => m_gmc.getRoomDetail(m_room.GetString("uid"), WhileShown<JsonTree>(Show));

    [Message]
    public void UpdateUI() => Guard.Run(this, static ui =>
    {
        ui.__update_info();
        ui.__update_action();
    });

    /// <summary>
    /// An empty player is allowed and gives no teams and a count of 0.
    /// </summary>
    private static void __update_party(JsonTree player, SceneObject p)
    {
        p.GetWidget<Label>("name")!.Text = player.GetString("gname");
        JsonTree formation = player.GetSubJsonTree("formation") ?? JsonTree.Empty;
        p.GetWidget<Label>("count")!.SetInt(formation.Count);
        // The teams are stored under "0", "1", "2" and so on; counting up keeps their order
        // whatever the order of the keys. The keys must have no gaps: with only "0" and "2" the
        // count is 2, so "0" and "1" are tried and team "2" is left out.
        List<JsonTree> teams = [.. Enumerable.Range(0, formation.Count).Select(i => formation.GetSubJsonTree($"{i}")).OfType<JsonTree>()];
        p.GetWidget<XVirtualList>("formation")!.Fill(teams, static (row, team) =>
        {
            List<JsonTree> heroes = [.. (team.GetSubJsonTree("heroes") ?? JsonTree.Empty).Values.OfType<JsonTree>()];
            // The heroes' data has just the id, so the table row is attached before the view gets
            // the list.
            foreach (HeroRecord hero in heroes) hero.Tree.prototype = ConfigManager.tables.Row<ObjectRow>(hero.Id);
            row.GetWidget<XCastleHeroViewList>("team")!.heroList = heroes;
            row.GetWidget<Label>("name")!.SetActorName(team.GetString("actor_info.name"));
            row.GetWidget<Label>("team_power")!.SetInt(team.GetInt("t_cp"));
        });
    }

    /// <summary>Each side has a hundred faces, so the second one comes a frame later.</summary>
    private void __update_info()
    {
        ShowSide("a");
        NextFrame(_ => ShowSide("b"));
    }

    private void ShowSide(string side) => __update_party(m_room.GetSubJsonTree(side) ?? JsonTree.Empty, Object.FindSubObjectRecursive(side)!);

    private void __update_action()
    {
        string report = m_room.GetString("report_uid");
        Button watch = xButton("report")!;
        // There is a report only once the match was fought; an empty uid means there is nothing to
        // watch.
        watch.IsInteractable = report.Length > 0;
        watch.SetListener(() => UIBattleReportDetail.Show(report));
        Button attack = xButton("attack")!;
        // Stays clickable even when an attack is refused, so that Attack can tell the reason.
        attack.SetListener(Attack);
        // Bright only for who may begin it now.
        attack.Object.GetComponent<Widget>()!.Style = Refusal() is null ? "button.primary" : "button.ghost";
        Button place = xButton("set_team")!;
        // Teams can be placed only before the match and only by members of the two guilds. The
        // length check keeps a player without a guild from matching a side whose gid is empty.
        place.Object.SetActive(report.Length == 0 && m_actorCtrl.gid is { Length: > 0 } own && (own == m_room.GetString("a.gid") || own == m_room.GetString("b.gid")));
        place.SetListener(PlaceTeams);
    }

    /// <summary>
    /// Gives the text key of the first reason against an attack, or null if it may begin. The order
    /// matters for the message: who isn't a leader hears that first, whatever the state of the
    /// season or the match.
    /// </summary>
    private string? Refusal() => m_actorCtrl.uid != m_room.GetString("a.leader_uid") && m_actorCtrl.uid != m_room.GetString("b.leader_uid") ? "s_need_guild_leader_perm"
            : m_gmc.SeasonInfo.GetString("state") != "round" ? "s_match_not_open"
            : m_room.GetString("report_uid").Length > 0 ? "s_round_match_over"
            : null;

    private void Attack()
    {
        // Checked again at the click, since the season or the room may have changed after the
        // button was drawn.
        if (Refusal() is { } refusal)
        {
            UIMgr.instance.ShowMessage(refusal);
            return;
        }
        CloseUI();
        m_gmc.startBattle(m_room.GetString("uid"), null);
    }

    /// <summary>
    /// Four steps, each started by the one before: the editor closes with a saved formation, the
    /// formation goes to the server, the room is fetched again, and the screen is redrawn. The
    /// message at the end tells a player whose team is on neither side that it is in reserve.
    /// </summary>
    private void PlaceTeams() => UITeamListEdit.Show(Mode, new XUIEventCallback(this, _ =>
    {
        JsonTree teams = GlobalManager.main_actor!.GetModeFormationController()!.GetModeFormation(Mode) ?? new JsonTree();
        m_gmc.setTeam(m_room.GetString("uid"), teams, new XUIEventCallback(this, _ => m_gmc.getRoomDetail(m_room.GetString("uid"), WhileShown<JsonTree>(room =>
        {
            m_room = room;
            UpdateUI();
            if (!IsAtTable("a") && !IsAtTable("b")) UIMgr.instance.ShowMessage(Localization.Get("s_league_reserve", GuildLeague.TeamsOfParty));
        }).Invoke)));
    }));

    /// <summary>
    /// Looks for the player's uid among the teams of that side. A side without a formation counts
    /// as no.
    /// </summary>
    private bool IsAtTable(string side) => m_room.GetSubJsonTree($"{side}.formation")?.Values.OfType<JsonTree>().Any(team => team.GetString("actor_info.uid") == m_actorCtrl.uid) == true;
}

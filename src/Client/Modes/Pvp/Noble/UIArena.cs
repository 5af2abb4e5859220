/*
 * Draws the arena from its controller and properties and starts what the player can do there. Show
 * first asks the server and opens the screen in the callback, so the opponents are there for the
 * first drawing. OnStart hooks up the buttons once, while OnShow fetches the controllers, redraws
 * and perhaps greets. Drawing is split into seat, tickets, opponents and teams, so that a reply or
 * a changed property redraws only its own part.
 */
namespace Dravo.Client;

/// <summary>The Noble Arena: the player's seat, who can be challenged, and his three teams.</summary>
[Screen("ArenaUI")]
public sealed class UIArena : XUI
{
    /// <summary>
    /// The key under which local storage remembers that the greeting was shown.
    /// </summary>
    private const string Greeted = "noble_greeted";

    private SceneObject m_master = null!;
    private NobilityArenaController m_arenaCtrl = null!;
    private PropController m_propCtrl = null!;

    public UIArena()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
        modal = MODAL_TYPE.MODAL_WITH_BLUR;
    }

    [Sample]
    [Road("ArenaUI")]
    public static void Show() => GlobalManager.main_actor?.GetArenaController()?.OpenArenaView(static () => UIMgr.instance.ShowUI("ArenaUI"));

    public override void OnStart()
    {
        base.OnStart();
        // A ticket that has grown back while the player is here.
        GlobalManager.main_actor!.GetPropController()!.SetPropertyChangeEventListener(["arena.challenge_times", "property_cd.challenge_times"], this, ShowTickets);
        Guard.Run(this, static ui =>
        {
            ui.xButton("rule").SetListener(static () => UIMgr.instance.ShowUI("ArenaRuleUI"));
            ui.xButton("rank").SetListener(UIArenaRank.Show);
            ui.xButton("report").SetListener(static () => UIBattleReport.Show(NobleTeams.Mode));
            ui.xButton("seats").SetListener(UINobilityList.Show);
            ui.xSubObject("seat")!.SetListener(UIArenaRewardDetail.ShoweArenaRewardDetailUI);
            ui.xButton("match").SetListener(ui.AskForMatch);
            ui.xButton("teams").SetListener(ui.ListTeams);
            // The three team panels open the same list as the teams button.
            for (int i = 0; i < NobleTeams.Count; i++) ui.xSubObject($"team{i}")!.SetListener(ui.ListTeams);
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UISystemBar.ShowSystemBar("feature_arenaui_name");
        // The drawing methods read these three fields, so they are set before UpdateUI.
        m_master = GlobalManager.main_actor!;
        m_arenaCtrl = m_master.GetArenaController()!;
        m_propCtrl = m_master.GetPropController()!;
        UpdateUI();
        Greet();
    }

    /// <summary>
    /// Also reached by name: the controller sends "UpdateUI" here after challenges are bought, so
    /// renaming the method breaks that message.
    /// </summary>
    [Message]
    public void UpdateUI() => Guard.Run(this, static ui =>
    {
        ui.ShowSeat();
        ui.xLabel("stars_weekly")!.SetInt(ui.m_arenaCtrl.stars_weekly);
        ui.ShowTickets();
        ui.ShowOpponents();
        ui.ShowTeams();
    });

    public void MatchActor()
    {
        // The reply may come when the player has already left, hence the wrapping in WhileShown.
        // The bool only satisfies its signature and is ignored.
        Action<bool> redraw = WhileShown<bool>(_ =>
        {
            ShowTickets();
            ShowOpponents();
        });
        m_arenaCtrl.MatchOpponents(() => redraw(true));
    }

    public static void __update_team_ui(List<JsonTree> heroes, SceneObject panel)
    {
        panel.GetWidget<XHeroViewList>("team")!.hero_list = heroes;
        // The power label is optional, so a panel without one can be used too; the hero list is
        // required.
        panel.GetWidget<Label>("combat_power")?.SetInt(HeroController.GetTeamCombatPower(heroes));
    }

    /// <summary>Tells who comes for the first time what there is to win.</summary>
    private void Greet()
    {
        PlayerLocalStorageController memory = m_master.GetPlayerLocalStorageController()!;
        // A higher seat, stars this week or an earlier greeting each prove that the player is not
        // new. If the seat has no row, the first test is false and the other two decide.
        if (m_arenaCtrl.nobility?.Nobility > 1 || m_arenaCtrl.stars_weekly > 0 || memory.GetInt(Greeted, 0) > 0) return;
        // Noted before the window opens, so a second visit does not greet again.
        memory.SetInt(Greeted, 1);
        UIMgr.instance.ShowUI("NobilityOpenUI");
    }

    /// <summary>The teams one below the other, each with a way to line it up anew.</summary>
    private void ListTeams()
    {
        ModeFormationController formations = m_master.GetModeFormationController()!;
        // Built in the order of the team numbers, since the index that comes back from the list is
        // used as the number of the team.
        List<JsonTree> teams = [.. Enumerable.Range(0, NobleTeams.Count).Select(index => formations.GetHeroTeam(NobleTeams.Mode, index))];
        UIArenaSetDefenseTeam.ShowArenaSetDefenseTeamUI(teams, null, chosen =>
        {
            int index = chosen.GetInt("index");
            // Choosing a team opens the line-up, OK there saves it, and a finished save redraws
            // the panels and opens the list again with the new heroes. The player can thus change
            // several teams in a row.
            NobleTeams.Adjust(index, () => NobleTeams.Save(index, this, () =>
            {
                ShowTeams();
                ListTeams();
            }));
        });
    }

    private void AskForMatch()
    {
        // While match times are left the search starts at once. After that the player is first
        // asked about the cost, and only OK goes on to the same search.
        if (m_arenaCtrl.match_times > 0) MatchActor();
        else UIMgr.instance.ShowOKCancelMessageBox(
            Localization.Get("s_buy_match_times_prompt", ConfigManager.misc.ArenaMatchCost), MatchActor, null);
    }

    private void ShowSeat()
    {
        // An empty row stands in when the seat is unknown, so the lines below need no null checks.
        NobilityRow seat = m_arenaCtrl.nobility ?? new();
        Object.GetWidget<SpriteWidget>("icon_nobility")!.SetSpriteName(seat.Icon);
        xLabel("actorName")!.SetActorName(m_propCtrl.GetString("name"));
        xLabel("nobilityName")!.SetTextKey(seat.Name);
        (int stars, int needed) = (m_propCtrl.GetInt("arena.stars"), seat.NeedStars);
        Slider progress = Object.GetWidget<Slider>("nobility_progress")!;
        (progress.Value, progress.Text) = (BattleHelper.Share(stars, needed), WidgetEx.Share(stars, needed));
        ShowDailyReward(seat.DailyMailId);
    }

    private void ShowDailyReward(string mail)
    {
        // An empty mail id and an id without a template end alike: the rewards are hidden and the
        // no_reward note is shown.
        MailTemplateRow? letter = mail.Length > 0 ? ConfigManager.tables.Row<MailTemplateRow>(mail) : null;
        xSubObject("nobility_rewards")!.SetActive(letter is not null);
        Object.GetWidget<XRewardRow>("nobility_rewards")!.SetRewards(letter);
        xSubObject("no_reward")!.SetActive(letter is null);
    }

    private void ShowTickets() => Guard.Run(this, static ui =>
    {
        ui.xLabel("times")!.Text = WidgetEx.Share(ui.m_arenaCtrl.challenge_times, ui.m_arenaCtrl.max_challenge_times);
        // Without a cooldown controller the rest counts as 0, which hides the countdown.
        int next = ui.m_master.GetPropertyCDController()?.GetRemainingSeconds("challenge_times") ?? 0;
        ui.xSubObject("times_cd")!.SetActive(next > 0);
        ui.Object.GetWidget<XCountdown>("times_cd")!.ResetTo(next);
        ui.xLabel("match_times")!.Text = WidgetEx.Share(ui.m_arenaCtrl.match_times, ui.m_arenaCtrl.max_match_times);
    });

    /// <summary>
    /// Setting b_player hands each card its opponent.
    /// </summary>
    private void ShowOpponents() => Guard.Run(this, static ui =>
        ui.Object.GetWidget<XList>("opponent_list")!.Fill(ui.m_arenaCtrl.GetMatchedActors(), static (card, player) => card.Object.GetComponent<XOpponentPanel>()!.b_player = player));

    private void ShowTeams()
    {
        ModeFormationController formations = m_master.GetModeFormationController()!;
        xLabel("my_combat_power")!.SetInt(formations.GetFormationCombatPower(NobleTeams.Mode));
        // The panels are named from 0, team0 to team2, to match the team numbers.
        for (int i = 0; i < NobleTeams.Count; i++) __update_team_ui(formations.GetHeroList(NobleTeams.Mode, i), Object.FindSubObjectRecursive($"team{i}")!);
    }
}

namespace Dravo.Client;

/// <summary>Who stands in the way on a level, how hurt he is and what a win brings.</summary>
[Screen("BloodBattleHeroListUI")]
public sealed class UIBloodBattleHeroList : XUI
{
    private BloodBattleController m_bloodBattleCtrl = null!;
    private List<JsonTree> m_heroList = [];
    private JsonTree m_opponent = JsonTree.Empty;
    private JsonTree m_currentLevelData = JsonTree.Empty;
    private JsonTree m_heroState = JsonTree.Empty;
    private bool m_showCombatPower, m_showLevel, m_showHeroPower;

    public List<JsonTree> HeroList => m_heroList;

    /// <param name="b_player">The opponent.</param>
    /// <param name="pos_object">The level's box on the ladder.</param>
    /// <param name="showHeroPower">Each hero's own power, beside that of all.</param>
    public static void ShowBloodBattleHeroListUI(string level_id, JsonTree levelData, JsonTree b_player, SceneObject? pos_object, JsonTree? prop,
        bool showCombatPower, bool showLevel, int hiddenCount, bool showHeroPower) =>
        UIMgr.instance.ShowUI("BloodBattleHeroListUI", JsonTree.Create("level_Id", level_id, "levelData", levelData, "b_player", b_player, "pos_object", pos_object, "currentLevelProp", prop,
            "show_combat_power", showCombatPower, "show_level", showLevel, "hidden_count", hiddenCount, "show_hero_power", showHeroPower));

    [Sample]
    private static void OpenSample()
    {
        BloodBattleController march = GlobalManager.main_actor!.GetBloodBattleController()!;
        string id = march.Cur_Level.ToString(CultureInfo.InvariantCulture);
        JsonTree level = march.GetLevelData(id)!;
        ShowBloodBattleHeroListUI(id, level, level.GetSubJsonTree("match") ?? new JsonTree(), null, null, true, true, 0, true);
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("GoNext").SetListener(GoNext);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_bloodBattleCtrl = GlobalManager.main_actor!.GetBloodBattleController()!;
        m_currentLevelData = e.ps.GetSubJsonTree("levelData") ?? JsonTree.Empty;
        (m_showCombatPower, m_showLevel, m_showHeroPower) = (e.ps.GetBool("show_combat_power"), e.ps.GetBool("show_level"), e.ps.GetBool("show_hero_power"));
        m_opponent = e.ps.GetSubJsonTree("b_player") ?? JsonTree.Empty;
        m_heroList = ModeFormationController.ConvertToCompleteHeroList(m_opponent.GetSubJsonTree("formation")?.Clone() ?? JsonTree.Empty, 0);
        m_heroState = m_currentLevelData.GetSubJsonTree("opponent_state") ?? JsonTree.Empty;
        xLabel("title/Label")!.Text = Localization.Get("s_blood_battle_name", m_currentLevelData.GetInt("id"));
        float factor = m_bloodBattleCtrl.isNightmare ? 1 + ConfigManager.tables.Formula.BloodBattleNightmareMoneyAddPercent : 1;
        ShowReward("Money", factor * m_bloodBattleCtrl.GetRewardMoney(m_currentLevelData));
        ShowReward("Score", factor * BloodBattleController.GetRewardScore(m_currentLevelData));
        Guard.Run(this, static ui => ui.UpdateUI());
    }

    private void ShowReward(string name, float amount) => xLabel(name + "/value")!.Text = WidgetEx.Times((int)MathF.Round(amount));

    private void UpdateUI()
    {
        xWidget<XList>("hero_list")!.Fill(m_heroList, (slot, hero) =>
        {
            XHeroPreviewer preview = slot.Object.GetComponent<XHeroPreviewer>()!;
            if (hero.As<HeroRecord>().Type == "master") preview.SetMount(m_opponent.GetString("ride"));
            preview.show_level = m_showLevel;
            preview.hero = hero;
            slot.Object.FindSubObjectRecursive("hero_power_area")!.SetActive(m_showCombatPower && m_showHeroPower);
            preview.SetPower(HeroController.GetCombatPower(hero));
            ShowHealth(slot.GetWidget<XSmoothSlideBar>("hp")!, hero.As<HeroRecord>().Uid);
        });
        xSubObject("combat_power")!.SetActive(m_showCombatPower);
        xLabel("combat_power/value")!.SetInt(HeroController.GetTeamCombatPower(m_heroList));
        xLabel("nameLbl")!.SetActorName(m_opponent.GetString("name"));
    }

    private void ShowHealth(XSmoothSlideBar bar, string uid)
    {
        if (m_heroState.IsEmpty()) bar.SetTargetValue(1);
        else if (m_heroState.GetSubJsonTree(uid) is not { } state) Log.Error($"bad state {uid} not found");
        else bar.SetTargetValue(HeroStates.IsDead(state) ? 0 : state.GetFloat("hp_percent", 1));
    }

    private void GoNext()
    {
        int level = m_currentLevelData.GetInt("id");
        if (!m_bloodBattleCtrl.IsLevelCanBattle(level))
        {
            UIMgr.instance.ShowMessage(level == m_bloodBattleCtrl.maxChallengeLevel ? "s_reset_blood_battle_first" : "s_challenge_next_blood_battle_level");
            return;
        }
        BloodBattleController march = m_bloodBattleCtrl;
        UIAdjustTeam.ShowAdjustTeamUI(march.team, march.herosState, null, _ => march.StartBattle(UIAdjustTeam.GetTeam()), null);
        CloseUI();
    }
}

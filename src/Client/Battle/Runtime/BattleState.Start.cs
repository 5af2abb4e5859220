/*
 * Takes a battle from the end of loading to its first moment of play. OnLoadOver decides whether
 * it may begin and calls LateStart, which sets camera, music and clock, alerts both formations,
 * marks the battle as START and then applies opening effects and the stored auto setting. A battle
 * still IDLE after that shows an error and offers the way out.
 */
namespace Dravo.Client;

/// <summary>How a battle begins once its scene and both parties are there.</summary>
public partial class BattleState
{
    public virtual IEnumerator StartLoad(string name, JsonTree ps)
    {
        yield break;
    }

    public virtual float GetLoadProgress() => m_progress;

    public virtual IEnumerator OnLoadOver(string name, JsonTree ps)
    {
        // A failed load stops a live battle but not a replay; parties still open stop both.
        if ((!m_hasLoadFailed || IsPlayBackState) && m_openParties == 0) Guard.Run(this, static battle => battle.LateStart());
        // LateStart sets START on its way, so IDLE here means that it was not called or did not
        // get that far.
        if (m_battleState == BATTLE_STATE.IDLE)
        {
            // A battle that could not begin has no screen to leave it by.
            BattleView.instance.ShowError(Localization.Get("s_battle_load_error"), ReturnToLastUI);
        }
        yield break;
    }

    public virtual void LateStart()
    {
        SetBattleCamera();
        if (m_bgm.Length == 0) m_bgm = ConfigManager.misc.BgmBattle;
        BattleView.instance.PlayMusic(m_bgm);
        InitBattleTime();
        m_aPlayerFormation.GotoState("Alert");
        m_bPlayerFormation?.GotoState("Alert");
        // Comes before the Resume below, which notes its order only in state START.
        m_battleState = BATTLE_STATE.START;
        m_startOK = true;
        if (!IsPlayBackState) AddCombatEffect();
        if (IsPause()) Resume();
        GlobalManager.instance.eventService.FireEvent("battle_start", JsonTree.Empty);
        ResumeAuotBattleSetting(m_name);
        BattleNews.Begun(this, Ps);
    }

    public virtual void SetBattleCamera()
    {
        // Two or more entries give from and to, a single one gives only to and leaves from null,
        // and none gives "arena_side" for both.
        string from = m_cameraCfg.Count > 1 ? m_cameraCfg[0] : "";
        string to = m_cameraCfg.Count > 1 ? m_cameraCfg[1] : m_cameraCfg.Count == 1 ? m_cameraCfg[0] : "arena_side";
        if (m_cameraCfg.Count == 0) from = to;
        BattleView.instance.Camera("TwoFormationFollow", JsonTree.Create(
            "from", from.Length > 0 ? ConfigManager.tables.Row<SceneCameraRow>(from) : null,
            "to", ConfigManager.tables.Row<SceneCameraRow>(to)), null);
    }

    private void AddCombatEffect()
    {
        m_aPlayerFormation.StartStateSkillObj();
        m_bPlayerFormation?.StartStateSkillObj();
        if (m_b?.HaveProperty("castle_wall") == true) m_bPlayerFormation?.SetCastleWallEffect();
        SceneObject[] heros = GetAllHeros();
        foreach (SceneObject hero in heros) hero.GetEffectController()?.__UpdateStateImmediately();
        // A second pass, so that every fighter's effects are up to date before HP and rage of the
        // first are set.
        foreach (SceneObject hero in heros)
        {
            hero.GetCombatController()?.RestoreHP(true);
            hero.GetCombatController()?.ResetRage(true);
        }
    }
}

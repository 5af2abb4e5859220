/*
 * Runs a battle from loading to the result. Start has the scene loaded, and StartLoad builds both
 * parties and then notes side B's health, against which Damage is measured. At the end
 * OnBattleOver lets the sides play their closing animations, and DeliverResult reports to the mode
 * once the winners' animation is done. If the celebration throws, the result is delivered at once;
 * m_onOverCb is cleared on the first delivery, so the two paths can't report twice.
 */
namespace Dravo.Client;

/// <summary>The battle of most modes: loads the scene, builds both parties, and tells the mode how it ended.</summary>
[GameState(GlobalManager.SN_ARENA)]
[GameState(GlobalManager.SN_TWM)]
[GameState(GlobalManager.SN_BABEL)]
[GameState(GlobalManager.SN_FRIEND_COMBAT)]
[GameState(GlobalManager.SN_AUTO_COMBAT)]
[GameState(GlobalManager.SN_CASTLE_COMBAT)]
[GameState(GlobalManager.SN_RANK_ARENA_SIXTEEN)]
[GameState(GlobalManager.SN_MAINLINE)]
[GameState(GlobalManager.SN_BLOOD_BATTLE)]
[GameState(GlobalManager.SN_UNION_BOSS)]
[GameState(GlobalManager.SN_WORLD_BOSS)]
[GameState(GlobalManager.SN_SKILL)]
[GameState(GlobalManager.SN_TEST_COMBAT_2)]
[GameState(GlobalManager.SN_EDITOR)]
public class GeneralBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner)
{
    private int m_b_init_hp;

    /// <summary>The health that side B has lost so far.</summary>
    public int Damage => Math.Max(0, m_b_init_hp - (m_bPlayerFormation?.GetHp() ?? 0));

    /// <summary>
    /// The base comes first, so that its state is set up before the scene starts to load.
    /// </summary>
    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        LoadLevel();
    }

    protected virtual void LoadLevel() => LoadingMgr.instance.LoadScene(m_scene_name, this);

    public override IEnumerator StartLoad(string name, JsonTree ps)
    {
        m_progress = 0;
        yield return BehaviorRoutineExt.WaitMulti([InitAPlayerParty(), InitBPlayerParty()]);
        // Read after both parties are built, since before that side B has no full health to sum.
        // Until then the value is 0 and Damage stays at 0.
        m_b_init_hp = m_bPlayerFormation?.GetHp() ?? 0;
    }

    public override void OnBattleOver(SceneObject? winner, SceneObject? loser)
    {
        try
        {
            base.OnBattleOver(winner, loser);
            // Without a winner the mode gets no result from here; just the base class handles the
            // end.
            if (winner is not null) Celebrate(winner, loser);
        }
        catch (Exception e)
        {
            // Whatever fails at the feast: without the result the player would never get out of the battle.
            Log.Exception(e);
            if (winner is not null) DeliverResult(winner);
        }
    }

    private void Celebrate(SceneObject winner, SceneObject? loser)
    {
        // The tip about the battle's outcome appears from the second battle on.
        if (BattleNo > 1)
            BattleView.instance.FlowTip(Vector3.Zero, GetBattleEndFlowStr(winner == m_aPlayer, BattleNo), 2, "flow_combat_tip");
        loser?.GetFormationController()?.GotoState("CombatOver");
        winner.GetFormationController()?.PlayWinAnimation(_ => DeliverResult(winner));
    }

    private void DeliverResult(SceneObject winner)
    {
        if (m_onOverCb is not { } mode) return;
        // Cleared before the call, so that a second delivery, even one from inside OnCall, returns
        // at the check above.
        m_onOverCb = null;
        // If side B began with 500 and has 120 left, the mode gets "b_hp1" 500, "b_hp2" 120 and
        // "hp_dmg" 380.
        int hp = m_bPlayerFormation?.GetHp() ?? 0;
        mode.OnCall("battle_over", JsonTree.Create(
            "winner", winner,
            "use_time", useBattleTimeF,
            "result", winner == m_aPlayer ? "success" : "fail",
            "playback_seq", TakeRecord(),
            "hero_state", GetHeroState(),
            "hp_dmg", Damage,
            "b_hp1", m_b_init_hp,
            "b_hp2", hp));
    }

    /// <summary>A record that can't be made costs the replay and not the result.</summary>
    private static JsonTree TakeRecord()
    {
        try
        {
            return BattleNews.Record;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return new JsonTree();
        }
    }
}

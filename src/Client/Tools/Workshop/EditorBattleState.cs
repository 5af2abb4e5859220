/*
 * Runs a battle in which fighters get a very large addition to their health. Start asks for the
 * scene, OnLoadOver brings in both parties once it is there, and the callback then hears that the
 * battle can begin. OnBattleOver uses the same callback for the result, and End turns the grid
 * off.
 */
namespace Dravo.Client;

/// <summary>A battle for trying skills: nobody is beaten soon.</summary>
[GameState(Name)]
public sealed class EditorBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner)
{
    public const string Name = "workshop";

    private const string AllThere = "scene_all_ready";

    public int maxHp { get; set; } = 9999999;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        LoadingMgr.instance.LoadScene(m_scene_name, this);
    }

    public override void End()
    {
        GlobalManager.instance.globalProperties.SetBool("show_grid", false, true);
        base.End();
    }

    /// <summary>The callback hears of the beginning, too: by an event without a name.</summary>
    public override IEnumerator OnLoadOver(string name, JsonTree ps)
    {
        // Loading reports under several names may arrive here; only this one may build the
        // parties.
        if (name != AllThere) yield break;
        yield return BehaviorRoutineExt.WaitMulti([InitAPlayerParty(), InitBPlayerParty()]);
        yield return null;
        LateStart();
        // This needs the heroes of both parties, so it comes after the wait. A maxHp set later
        // doesn't reach them.
        foreach (SceneObject hero in GetAllHeros()) Strengthen(hero.GetCombatController()!);
        m_onOverCb?.OnCall(XEvent.Empty);
    }

    public override void OnBattleOver(SceneObject? winner, SceneObject? loser)
    {
        base.OnBattleOver(winner, loser);
        string result = winner == m_aPlayer ? "success" : "fail";
        loser?.GetFormationController()?.GotoState("CombatOver");
        // The result is reported from the animation's callback, so listeners hear of it only when
        // that calls back. Without a winner there is no report.
        winner?.GetFormationController()?.PlayWinAnimation(_ => m_onOverCb?.OnCall("battle_over",
            JsonTree.Create("result", result, "dead_count", m_aPlayerFormation.GetInitHeroDeadUidList().Count)));
    }

    private void Strengthen(CombatController fighter)
    {
        // The maximum goes up first, so that FillHp fills to the new one.
        fighter.AddEcp("max_hp", maxHp);
        fighter.FillHp(true);
    }
}

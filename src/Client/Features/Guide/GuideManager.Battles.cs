/*
 * Makes the guide's battle commands, keyed by the name that Begin looks up for a row. Now, ForHero
 * and ForTeam wrap a plain action into a command that is over at once; the last two find their
 * targets through the step's fields and pass over the dead. Other entries return a routine, which
 * __do_guide waits for before it takes the next row, or null to let the lesson go on. The routines
 * that wait for a death, a meeting or the camera look again at short intervals.
 */
namespace Dravo.Client;

/// <summary>Commands that change a running battle, wait for it or look at it. A hero that is missing or dead does nothing.</summary>
public sealed partial class GuideManager
{
    /// <summary>
    /// ToDictionary joins this table with that of ScreenCommands and throws on a name found in
    /// both, so a new command needs a name that neither has.
    /// </summary>
    private static Dictionary<string, Command> BattleCommands() => new()
    {
        ["pause_battle"] = Now(static (guide, _) => guide.PauseBattle()),
        ["resume_battle"] = Now(static (guide, _) => guide.ResumeBattle()),
        ["leave_battlefield"] = Now(static (_, _) => Battle?.OnBattleOver(Battle.GetBPlayer, Battle.GetAPlayer)),
        ["use_skill"] = ForHero(static (hero, step) => hero.GetCombatController()!.ForceUseSkill(step.GetString("skill_id"))),
        ["fill_hp"] = ForHero(static (hero, _) => hero.GetCombatController()!.FillHp(true)),
        ["set_active_skill_can_use"] = ForHero(static (hero, _) => Battle!.Order("ready", hero.GetPropController()!.GetString("uid"))),
        ["change_combat_prop"] = ForHero(static (hero, step) => hero.GetCombatController()!.AddEcp(step.GetString("prop_key"), step.GetFloat("prop_value"))),
        ["play_anim"] = static (_, step) => HeroOf(step) is { } hero ? PlayAnim(hero, step.GetString("action_id")) : null,
        ["set_team_attack"] = ForTeam(static (fighter, step) =>
        {
            bool attacks = step.GetBool("is_attack");
            if (attacks) fighter.Alert();
            else fighter.Idle();
            fighter.SetNoMove(!attacks);
        }),
        ["set_team_use_skill"] = ForTeam(static (fighter, step) => fighter.SetAutoUseSkill(step.GetBool("is_attack"))),
        ["set_team_use_normal_skill"] = ForTeam(static (fighter, step) => fighter.SetAutoUseCDSkill(step.GetBool("auto_use_cd_skill"))),
        ["wait_for_team_die"] = static (_, step) => Until(() => TeamOf(step)?.IsAllDead() != false, Seldom),
        ["wait_for_heros_die"] = static (_, step) => WaitForHerosDie(step),
        ["wait_for_see_monster"] = static (guide, step) => guide.WaitForSeeMonster(step.GetString("hero_id")),
        ["move_cam_to_formation"] = Now(static (_, step) =>
            Camera?.GotoState("FormationFollow", false, true, JsonTree.Create("not_reset_look_at", true, "to", ViewOf(step, "side")))),
        ["closeup_cam_to_hero"] = static (_, step) => MoveCamera("Closeup", HeroOf(step), ViewOf(step, "side")),
        ["wait_pan_cam_to_hero"] = static (_, step) => MoveCamera("FollowObject", HeroOf(step), ViewOf(step, "side")),
        ["wait_pan_cam_to_mubi"] = static (_, step) =>
            Battle?.GetCorpseList is { Count: > 0 } fallen ? MoveCamera("FollowObject", fallen[fallen.Count / 2], ViewOf(step, "back")) : null,
    };

    private static CameraController? Camera => GlobalManager.mainCamera?.Object.CheckAddComponent<CameraController>();

    /// <summary>
    /// Null means that there is nothing to wait for, so __do_guide goes straight on to the next
    /// row.
    /// </summary>
    private static Command Now(Action<GuideManager, JsonTree> act) => (guide, step) =>
    {
        act(guide, step);
        return null;
    };

    private static Command ForHero(Action<SceneObject, JsonTree> act) => Now((_, step) =>
    {
        if (HeroOf(step) is { } hero) act(hero, step);
    });

    private static Command ForTeam(Action<BehaviorController, JsonTree> act) => Now((_, step) =>
    {
        // The loop runs over a copy, so an act that changes the formation can't upset it. Without
        // a battle the copy is empty.
        foreach (SceneObject hero in TeamOf(step)?.ToArray() ?? [])
            if (!hero.IsNullOrDead() && hero.GetBehaviorController() is { } fighter) act(fighter, step);
    });

    /// <summary>
    /// A camp other than "1", or none, means the B side. Null without a battle, which
    /// wait_for_team_die takes for a dead team.
    /// </summary>
    private static FormationController? TeamOf(JsonTree step) => step.GetString("camp") == "1" ? Battle?.aPlayerFormation : Battle?.bPlayerFormation;

    private static SceneObject? HeroOf(JsonTree step) =>
        Battle?.GetHero(step.GetString("hero_id"), step.GetString("camp")) is { } hero && !hero.IsNullOrDead() ? hero : null;

    private static SceneCameraRow? ViewOf(JsonTree step, string usual) => ConfigManager.tables.Row<SceneCameraRow>(step.GetString("cam_to", usual));

    private static IEnumerator PlayAnim(SceneObject hero, string name)
    {
        IAnimationController clips = hero.GetAnimationController()!;
        clips.Play(name, false, null);
        yield return new WaitSeconds(clips.GetAnimationLength(name));
    }

    /// <summary>Those that live now; who falls is counted by the battle's own news.</summary>
    private static IEnumerator WaitForHerosDie(JsonTree step)
    {
        // The list is made once, and ids that are unknown or dead already drop out: of three ids,
        // one unknown and one dead, just the third is waited for. With nobody left the wait ends
        // at its first look.
        List<SceneObject> living = [.. step.GetStringList("wait_for_heros_die")
            .Select(id => Battle?.GetHero(id, step.GetString("camp"))).OfType<SceneObject>().Where(static hero => !hero.IsNullOrDead())];
        yield return Until(() => living.TrueForAll(static hero => hero.IsNullOrDead()), Seldom);
    }

    private IEnumerator WaitForSeeMonster(string heroId)
    {
        int distance = ConfigManager.misc.SeeMonsterDict;
        BattleState? battle = Battle;
        if (battle?.GetHero(heroId, "2") is not { } enemy) yield break;
        // A cancelled lesson, the death of either side or the lack of a front hero ends the wait
        // too. The front hero is fetched anew in each round, because another may have taken the
        // lead.
        while (state != STATE.CANCEL && battle.GetAPlayer.IsAlive() && enemy.IsAlive() && battle.aPlayerFormation.GetFrontHero() is { } front)
        {
            GridManager.instance.GetGridXZ(front, out _, out int at);
            GridManager.instance.GetGridXZ(enemy, out _, out int there);
            // Just the second grid coordinate counts. With a distance of 3, places 10 and 13 end
            // the wait, while 10 and 14 lead to another look 0.1 seconds later.
            if (Math.Abs(at - there) <= distance) break;
            yield return new WaitSeconds(Often);
        }
    }

    private static IEnumerator? MoveCamera(string way, SceneObject? target, SceneCameraRow? view)
    {
        if (target is null || Camera is not { } camera) return null;
        bool isThere = false;
        camera.GotoState(way, true, false, JsonTree.Create("target", target, "not_reset_look_at", true, "to", view, "on_complete", (CsCallbackFunc)(_ => isThere = true)));
        BattleState? battle = Battle;
        // A change of battle ends the wait too, as the camera may then never report that it has
        // arrived.
        return Until(() => isThere || Battle != battle, Seldom);
    }
}

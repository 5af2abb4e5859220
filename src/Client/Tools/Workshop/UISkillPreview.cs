/*
 * Connects the lists and buttons of the screen with one chosen fighter of the player's side.
 * OnShow lists the fighters and chooses the first; Choose puts a SkillSelectionView and a
 * CheckHeroStuckController on him and lists his skills. Use reads the skill back from the view, so
 * what is shown is also what is used. Forget takes both components off again, before another
 * choice and on closing.
 */
namespace Dravo.Client;

/// <summary>Lies over a battle of the workshop: shows whom a skill would hit, and lets the fighter use it.</summary>
[Screen("SkillPreviewUI")]
public sealed class UISkillPreview : XUI
{
    private SceneObject? m_fighter;

    private static BattleState? Battle => GlobalManager.instance.currentBattleState;

    public UISkillPreview() => modal = MODAL_TYPE.NONE;

    public override void OnStart()
    {
        base.OnStart();
        xButton("use").SetListener(Use);
        xButton("leave").SetListener(static () => GlobalManager.instance.currentState?.ReturnToLastUI());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (Battle is not { } battle) return;
        // A copy, so the list of the screen doesn't change with the formation.
        List<SceneObject> fighters = [.. battle.aPlayerFormation];
        xWidget<XList>("fighters")!.Fill(fighters, (row, fighter) =>
        {
            row.GetWidget<Label>("name")!.SetTextKey(fighter.GetPropController()!.GetString("name"));
            row.Object.SetListener(() => Choose(fighter));
        });
        // Fighters of the whole battle are watched, not just the chosen one, and Forget leaves
        // these watchers in place.
        foreach (SceneObject fighter in battle.GetAllHeros()) fighter.CheckAddComponent<CheckHeroStuckBug>();
        if (fighters.Count > 0) Choose(fighters[0]);
    }

    public override void OnClose(XEvent e)
    {
        Forget();
        base.OnClose(e);
    }

    /// <summary>The keys A, S and D use his first skills.</summary>
    private void Choose(SceneObject fighter)
    {
        // The one before must lose his components first, or two fighters would show targets and
        // answer to the same keys.
        Forget();
        if (fighter.IsNullOrDead()) return;
        m_fighter = fighter;
        CombatController combat = fighter.GetCombatController()!;
        List<SkillRecord> skills = [.. combat.GetSkillObjects().Select(static skill => skill.skillProp).OfType<SkillRecord>()];
        SkillSelectionView view = fighter.CheckAddComponent<SkillSelectionView>();
        CheckHeroStuckController keys = fighter.CheckAddComponent<CheckHeroStuckController>();
        (keys.attacker, keys.beAttacker) = (fighter, Battle?.bPlayerFormation?.FirstOrDefault());
        // All skills are handed over, but there are only three keys: of five skills, the last two
        // can be used only through the list and the button.
        keys.skills = [.. skills.Select(static skill => skill.Id)];
        xWidget<XList>("skills")!.Fill(skills, (row, skill) =>
        {
            row.GetWidget<Label>("name")!.SetTextKey(skill.Name);
            row.Object.SetListener(() => view.ShowSkillView(skill.Id));
        });
        // Showing the first skill at once gives Use something to work with before anybody picks
        // from the list.
        if (skills.Count > 0) view.ShowSkillView(skills[0].Id);
    }

    private void Use()
    {
        // The view holds an empty id until a skill is shown, and then there is nothing to use.
        if (m_fighter.IsNullOrDead() || m_fighter.GetComponent<SkillSelectionView>() is not { skill_id.Length: > 0 } view) return;
        m_fighter.GetCombatController()!.ForceUseSkill(view.skill_id);
    }

    private void Forget()
    {
        // On the first choice there is no fighter yet, and nothing to take off.
        if (!m_fighter.IsAlive()) return;
        m_fighter.GetComponent<SkillSelectionView>()?.Destroy();
        m_fighter.GetComponent<CheckHeroStuckController>()?.Destroy();
        m_fighter = null;
    }
}

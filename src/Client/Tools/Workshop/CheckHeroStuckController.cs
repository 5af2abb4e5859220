/*
 * Lets a tester fire the attacker's skills from the keyboard. Whoever adds it sets both fighters
 * and the skills; OnFrame then turns a key into a place in the list. AddEffect is a separate way
 * in, which puts one effect of a skill on the other fighter.
 */
namespace Dravo.Client;

/// <summary>Keys that let one fighter use skills on another.</summary>
public sealed class CheckHeroStuckController : Component
{
    private static readonly Key[] s_keys = [Key.A, Key.S, Key.D];

    public SceneObject? attacker { get; set; }

    public SceneObject? beAttacker { get; set; }

    /// <summary>Those of the keys A, S and D.</summary>
    public List<string> skills { get; set; } = ["1382", "1383", "1384"];

    public void AddEffect(string skillID, string effectID)
    {
        if (attacker.IsNullOrDead() || beAttacker.IsNullOrDead()) return;
        beAttacker.GetEffectController()?.AddEffect(attacker, attacker.GetCombatController()?.GetSkillProp(skillID), effectID);
    }

    protected override void OnFrame()
    {
        if (attacker.IsNullOrDead() || !beAttacker.IsAlive()) return;
        // FindIndex gives -1 when no key went down, and the earliest key when several did. With
        // two skills, D gives 2, which is past the end, so nothing happens.
        int pressed = Array.FindIndex(s_keys, World.Current.Input.WentDown);
        if (pressed >= 0 && pressed < skills.Count) attacker.GetCombatController()?.ForceUseSkill(skills[pressed]);
    }
}

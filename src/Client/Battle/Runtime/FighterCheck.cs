namespace Dravo.Client;

/// <summary>
/// Whether a fighter that was made can fight at all. One with a broken record, or whose rows are missing, would stand there
/// without health or without a blow and give the other side a victory.
/// </summary>
internal static class FighterCheck
{
    /// <summary>Just below what a whole number can hold.</summary>
    private const float Endless = 2e9f;

    /// <summary>What a battle reads of a record besides its properties. Statistics and replays need them too.</summary>
    private static readonly string[] s_wholeNumbers = ["level", "quality", "sub_quality", "t_cp", "formation_row", "formation_col", "kill_recover_rage_value"];

    /// <summary>What the fighter lacks; none when it is whole.</summary>
    public static string? FindMissingPart(SceneObject fighter)
    {
        if (fighter.GetComponent<XObjectController>() is null) return "it was not made to the end";
        foreach (XBattleSmartBehaviour part in fighter.GetComponents<XBattleSmartBehaviour>())
            if (!part.isStarted) return $"its {part.GetType().Name} has not started";
        if (fighter.GetBehaviorController()!.behaviorCfg.Tree.IsEmpty()) return "no row tells how it behaves";
        return fighter.GetCombatController()!.m_skills.IsEmpty() ? "it has no skill" : null;
    }

    /// <summary>What is wrong with its numbers; none when it can fight with them.</summary>
    public static string? FindBrokenNumber(SceneObject fighter)
    {
        PropController prop = fighter.GetPropController()!;
        foreach ((string name, object? value) in prop.As<HeroRecord>().NCp ?? JsonTree.Empty)
            if (!ObjectEx.IsNumber(value) || !(MathF.Abs(Convert.ToSingle(value, CultureInfo.InvariantCulture)) < Endless))
                return $"its {name} is {value ?? "nothing"}";
        try
        {
            CombatController combat = fighter.GetCombatController()!;
            if (combat.GetHP() < 1) return "it has no health";
            if (combat.GetCombatProps().GetFloat("attack") <= 0) return "it has no strength";
            if (prop.As<HeroRecord>().FormationRow < 1) return "it reaches nobody";
            foreach (string name in s_wholeNumbers)
                if (prop.GetInt(name) < 0) return $"its {name} is below 0";
            foreach (SkillObject skill in combat.GetSkillObjects())
                if (skill.skillProp!.Level < 0) return $"the level of its skill {skill.SkillID} is below 0";
            return null;
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            // A text where a number belongs.
            return e.Message;
        }
    }
}

using System.Diagnostics.CodeAnalysis;

namespace Dravo.Rules;

/// <summary>A skill of one hero or monster: its row, and over it how far he has learned it.</summary>
public sealed class SkillRecord : SkillRow
{
    public int Level { get => Tree.GetInt("level"); set => Tree.SetInt("level", value); }

    /// <summary>The level at which its effects work.</summary>
    public int EffectLevel => Tree.GetInt("level", 1);

    /// <summary>The hero is far enough to have learned it.</summary>
    public bool Usable { get => Tree.GetBool("usable"); set => Tree.SetBool("usable", value); }

    /// <summary>In a battle whoever has a skill can use it, unless his record denies it.</summary>
    public bool IsNotDenied => Tree.GetBool("usable", true);

    /// <summary>What effects add to its numbers in a battle: amounts and shares.</summary>
    public JsonTree? ECp { get => Tree.GetSubJsonTree("e_cp"); set => Tree.SetSubJsonTree("e_cp", value); }
    public JsonTree? ECpP { get => Tree.GetSubJsonTree("e_cp_p"); set => Tree.SetSubJsonTree("e_cp_p", value); }
    public float DamageAdd => Tree.GetFloat("e_cp.skill_damage_add");
    public int HealAdd => Tree.GetInt("e_cp.skill_heal_add");

    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator SkillRecord?(JsonTree? tree) => tree?.As<SkillRecord>();
}

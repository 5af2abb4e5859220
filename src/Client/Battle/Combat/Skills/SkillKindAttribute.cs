namespace Dravo.Client;

/// <summary>Names the "skill_condition_type" that a class stands for. It has a constructor of (CombatController ctrl, string skillID).</summary>
public sealed class SkillKindAttribute(string name) : NameMarkAttribute(name);

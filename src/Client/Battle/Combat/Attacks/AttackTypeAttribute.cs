namespace Dravo.Client;

/// <summary>Names the "attack_type" of skills whose attacks a controller runs.</summary>
public sealed class AttackTypeAttribute(string name) : NameMarkAttribute(name);

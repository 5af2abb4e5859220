namespace Dravo.Client;

/// <summary>Names the "effect_type" that a class stands for. It derives from <see cref="XEffect"/> and has a constructor of (EffectRecord prop).</summary>
public sealed class EffectTypeAttribute(string name) : NameMarkAttribute(name);

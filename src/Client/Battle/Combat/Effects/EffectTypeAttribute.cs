namespace Dravo.Client;

/// <summary>
/// Names the "effect_type" that a class stands for; one class may stand for several. The class has a constructor of
/// (JsonTree prop) and derives from <see cref="XEffect"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class EffectTypeAttribute(string name) : Attribute
{
    public string Name => name;
}

using System.Collections.Frozen;
using System.Reflection;

namespace Dravo.Client;

/// <summary>
/// Makes effects from rows of the "effect" table. Its "effect_type" leads to the class with that
/// <see cref="EffectTypeAttribute"/>.
/// </summary>
public static partial class EffectBuilder
{
    private static readonly FrozenDictionary<string, ConstructorInvoker> s_createFuncs =
        MarkedTypes.MakersByName<EffectTypeAttribute>([typeof(EffectBuilder).Assembly], typeof(EffectRecord));

    /// <summary>Makes the effect that the parameters describe; none when there is no bearer or no such type.</summary>
    public static XEffect? CreateEffect(EffectRecord ps)
    {
        string id = ps.EffectId;
        ps.Tree.prototype ??= ConfigManager.tables.Row<EffectRow>(id);
        if (ps.Master is null)
        {
            Log.Error("create effect master is null");
            return null;
        }
        string type = ps.EffectType;
        if (s_createFuncs.TryGetValue(type, out ConstructorInvoker? create)) return (XEffect)create.Invoke(ps);
        Log.Error($"unknown effect type {type}, effect id :{id}");
        return null;
    }

    /// <summary>An effect that changes the numbers of the skill given as "prop".</summary>
    public static XEffect? CreateSkillNumberEffect(EffectRecord ps)
    {
        string id = ps.EffectId;
        if (ps.Prop is null)
        {
            Log.Error("create effect failed effect_id" + id);
            return null;
        }
        ps.Tree.prototype = ConfigManager.tables.Row<EffectRow>(id)?.Tree ?? ps.Tree.prototype;
        return new SkillNumericEffect(ps);
    }
}

using System.Reflection;

namespace Dravo.Client;

/// <summary>
/// Makes effects from rows of the "effect" table. Its "effect_type" leads to the class with that
/// <see cref="EffectTypeAttribute"/>.
/// </summary>
public static partial class EffectBuilder
{
    private static readonly Dictionary<string, ConstructorInvoker> s_createFuncs = FindTypes();

    /// <summary>Makes the effect that the parameters describe; none when there is no bearer or no such type.</summary>
    public static XEffect? CreateEffect(JsonTree ps)
    {
        string id = ps.GetString("effect_id");
        ps.prototype ??= ConfigManager.GetConfig("effect", id);
        if (ps.GetSceneObject("master") is null)
        {
            Log.Error("create effect master is null");
            return null;
        }
        string type = ps.GetString("effect_type");
        if (s_createFuncs.TryGetValue(type, out ConstructorInvoker? create)) return (XEffect)create.Invoke(ps);
        Log.Error($"unknown effect type {type}, effect id :{id}");
        return null;
    }

    /// <summary>An effect that changes the numbers of the skill given as "prop".</summary>
    public static XEffect? CreateSkillNumberEffect(JsonTree ps)
    {
        string id = ps.GetString("effect_id");
        if (ps.GetSubJsonTree("prop") is null)
        {
            Log.Error("create effect failed effect_id" + id);
            return null;
        }
        ps.prototype = ConfigManager.GetConfig("effect", id) ?? ps.prototype;
        return new SkillNumericEffect(ps);
    }

    private static Dictionary<string, ConstructorInvoker> FindTypes()
    {
        var found = new Dictionary<string, ConstructorInvoker>();
        foreach ((Type type, EffectTypeAttribute mark) in MarkedTypes.In<EffectTypeAttribute>(typeof(EffectBuilder).Assembly))
        {
            ConstructorInfo create = type.GetConstructor([typeof(JsonTree)]) ?? throw new InvalidOperationException($"{type.Name} has no constructor of (JsonTree prop)");
            if (!found.TryAdd(mark.Name, ConstructorInvoker.Create(create)))
                throw new InvalidOperationException($"{type.Name} is a second class for the effect type {mark.Name}");
        }
        return found;
    }
}

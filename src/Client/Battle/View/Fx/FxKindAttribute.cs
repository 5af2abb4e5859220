using System.Collections.Frozen;

namespace Dravo.Client;

/// <summary>Names the values of "type" in the table "fx" that a class of effects serves.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FxKindAttribute(params string[] types) : Attribute
{
    private static readonly FrozenDictionary<string, Type> s_kinds = Find();

    public string[] Types => types;

    public static Type? ClassOf(string type) => s_kinds.GetValueOrDefault(type);

    private static FrozenDictionary<string, Type> Find()
    {
        var kinds = new Dictionary<string, Type>();
        foreach ((Type kind, FxKindAttribute mark) in MarkedTypes.In<FxKindAttribute>(typeof(FxKindAttribute).Assembly))
            foreach (string type in mark.Types) kinds.Add(type, kind);
        return kinds.ToFrozenDictionary();
    }
}

/*
 * Matches template attributes to the fields and properties marked with LayoutAttribute and writes
 * values to them by reflection. The first question about a component type runs Collect, whose
 * result is cached for that type. Member names and attribute names both pass through Simplify, so
 * that different spellings meet in one key.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Dravo.Engine.Ui;

/// <summary>Finds the member that an attribute of a template means: "x-padding" is <c>x_padding</c>, "draggable" is <c>IsDraggable</c>.</summary>
internal static class LayoutMembers
{
    private static readonly ConcurrentDictionary<Type, Dictionary<string, LayoutMember>> s_known = new();

    public static LayoutMember? Find(Type component, string attribute) =>
        s_known.GetOrAdd(component, Collect).GetValueOrDefault(Simplify(attribute));

    public static IEnumerable<string> NamesOf(Type component) => s_known.GetOrAdd(component, Collect).Keys;

    private static Dictionary<string, LayoutMember> Collect(Type component)
    {
        // Reflection doesn't give a base class's private members through a derived type, so each
        // level is asked for its own. Going upwards from the derived type with TryAdd, the most
        // derived of two equal names wins.
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        Dictionary<string, LayoutMember> found = new Dictionary<string, LayoutMember>();
        for (Type? at = component; at is not null && at != typeof(Component); at = at.BaseType)
            foreach (MemberInfo member in at.GetMembers(own))
                if (member.IsDefined(typeof(LayoutAttribute))) found.TryAdd(NameOf(member), new LayoutMember(member));
        return found;
    }

    /// <summary>The fixed sizes are what templates call width and height.</summary>
    private static string NameOf(MemberInfo member) => member.Name switch
    {
        nameof(Widget.FixedWidth) => "width",
        nameof(Widget.FixedHeight) => "height",
        _ => Simplify(member.Name),
    };

    /// <summary>
    /// "x_padding" and "x-padding" both give "xpadding", "IsDraggable" gives "draggable", and
    /// "Island" stays "island" because no capital follows "Is". Lowering the case must come last,
    /// since that test needs the capitals.
    /// </summary>
    private static string Simplify(string name)
    {
        if (name.StartsWith("m_", StringComparison.Ordinal)) name = name[2..];
        string plain = name.Replace("_", "").Replace("-", "");
        if (plain.Length > 2 && plain.StartsWith("Is", StringComparison.Ordinal) && char.IsUpper(plain[2])) plain = plain[2..];
        return plain.ToLowerInvariant();
    }
}

internal sealed class LayoutMember(MemberInfo member)
{
    public Type Type { get; } = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    /// <summary>
    /// A setter's exception arrives unwrapped, so a FormatException from it reaches the catch in
    /// TemplateBuilder.Set.
    /// </summary>
    public void Set(Component component, object? value)
    {
        if (member is FieldInfo field) field.SetValue(component, value);
        else ((PropertyInfo)member).SetValue(component, value, BindingFlags.DoNotWrapExceptions, null, null, null); // a mistake in a file that it reads says where
    }
}

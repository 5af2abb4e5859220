/*
 * Maps the element names of templates to the component types and default attributes that make them
 * up. Standard gives the built-in table, and Add extends it with component classes that carry an
 * ElementAttribute, each starting from an entry that is already in the table. TemplateBuilder
 * looks up a node's kind there, adds its components in array order and applies the defaults that
 * the node leaves out.
 */
using System.Reflection;

namespace Dravo.Engine.Ui;

/// <param name="Components">What its object is made of.</param>
/// <param name="Defaults">Attributes that hold unless the template sets them.</param>
internal sealed record ElementKind(Type[] Components, string Defaults = "")
{
    public string? TemplateMember { get; init; }

    /// <summary>
    /// "flow=row;gap=6" becomes ("flow", "row") and ("gap", "6"). An entry without "=" throws at
    /// pair[1], and text after a second "=" is dropped.
    /// </summary>
    public (string Name, string Value)[] DefaultPairs { get; } =
        [.. Defaults.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(pair => pair.Split('=')).Select(pair => (pair[0], pair[1]))];
}

/// <summary>The elements that templates are made of. Larger ones are parts: see Parts.xml.</summary>
internal static class ElementKinds
{
    /// <summary>
    /// The order of the types counts: an attribute goes to the first component that has such a
    /// member.
    /// </summary>
    public static Dictionary<string, ElementKind> Standard() => new()
    {
        ["box"] = new([typeof(Widget)]),
        ["listbox"] = new([typeof(Widget)], "stretch=yes"),
        ["space"] = new([typeof(Widget)], "grow=1"),
        ["stack"] = new([typeof(Widget), typeof(FlowLayout)], "stretch=yes"),
        ["row"] = new([typeof(Widget), typeof(FlowLayout)], "flow=row;stretch=yes;align=left"),
        ["column"] = new([typeof(Widget), typeof(FlowLayout)], "flow=column;stretch=yes;align=top"),
        ["grid"] = new([typeof(Widget), typeof(FlowLayout)], "flow=grid;stretch=yes;align=top"),
        ["wrap"] = new([typeof(Widget), typeof(FlowLayout)], "flow=wrap;stretch=yes;align=left"),
        ["screen"] = new([typeof(Panel), typeof(Widget), typeof(FlowLayout), typeof(ScreenFit)], "stretch=yes"),
        ["panel"] = new([typeof(Widget), typeof(Panel), typeof(FlowLayout)], "stretch=yes"),
        ["label"] = new([typeof(Label)], "stretch=yes"),
        ["sprite"] = new([typeof(SpriteWidget)]),
        ["texture"] = new([typeof(TextureWidget)]),
        ["press"] = new([typeof(Widget), typeof(FlowLayout), typeof(Button), typeof(TouchArea)], "flow=row;gap=6"),
        ["slider"] = new([typeof(Slider), typeof(TouchArea)], "draggable=yes;stretch=yes;hue=rage"),
        ["bar"] = new([typeof(Slider)], "stretch=yes"),
        ["input"] = new([typeof(InputField), typeof(TouchArea)], "stretch=yes"),
        ["view"] = new([typeof(Widget), typeof(ScrollLayout), typeof(TouchArea)], "stretch=yes;grow=1"),
        ["sheet"] = new([typeof(Panel), typeof(ScrollView)]),
        ["scrollbar"] = new([typeof(ScrollBar), typeof(TouchArea)]),
    };

    /// <summary>Adds what components of an assembly are called in templates.</summary>
    public static void Add(Dictionary<string, ElementKind> kinds, IEnumerable<Type> components)
    {
        foreach (Type type in components)
        {
            // The attribute is inherited, so a component derived from a marked class needs one
            // with a name of its own, or TryAdd below refuses it as a duplicate.
            if (type.GetCustomAttribute<ElementAttribute>() is not { } element) continue;
            // The base must be in the table by now, else this lookup throws; an element based on
            // another marked class therefore depends on the order of the components.
            ElementKind from = kinds[element.Base];
            // A widget of its own takes the place of the plain one.
            IEnumerable<Type> others = from.Components.Where(c => !c.IsAssignableFrom(type));
            // A plain component on "box" gives [Widget, type]; a subclass of Label on "label"
            // gives just [type]. Defaults come along from the base, its TemplateMember doesn't.
            ElementKind kind = new ElementKind([.. others, type], from.Defaults) { TemplateMember = element.Template };
            if (!kinds.TryAdd(element.Name, kind))
                throw new InvalidOperationException($"{type.Name} can't be the element '{element.Name}': there is one already");
        }
    }
}

/*
 * Turns a node tree whose parts are already expanded into scene objects with components. Build
 * makes the root, then Fill and Child call each other down the tree: components are added first,
 * then they get their attribute values, then the children follow. Attributes that point at objects
 * or components are collected in _references and connected at the end. The fields belong to one
 * build and _references isn't emptied, so each template takes a new builder, as in
 * UiTemplates.Assemble.
 */
using System.Collections;

namespace Dravo.Engine.Ui;

/// <summary>Makes the objects that an expanded template describes.</summary>
internal sealed class TemplateBuilder(IReadOnlyDictionary<string, ElementKind> kinds, Func<string, Type?> findClass, Func<IEnumerable<string>> classNames)
{
    /// <summary>
    /// Fill, Child and PartExpander read these themselves. Fill must keep them from Set, which
    /// throws for a name that no component has as a member.
    /// </summary>
    private static readonly string[] s_ownAttributes = ["name", "class", "off", "hidden", "touch", "tag", "slot"];

    private readonly List<(TemplateNode Node, Component Component, LayoutMember Member, string Name)> _references = [];
    private SceneObject? _root;
    private string _file = "";

    /// <summary>The object is built inactive and without hooks; see <see cref="Copying.CreateAll"/>.</summary>
    public SceneObject Build(TemplateNode node, string name)
    {
        _root = new SceneObject(name);
        _root.SetActive(false);
        _file = node.File;
        Fill(_root, node, "");
        // This waits for the whole tree, since an attribute may name an element that stands
        // further down in the template.
        foreach ((TemplateNode at, Component component, LayoutMember member, string target) in _references)
            Connect(at, component, member, target);
        return _root;
    }

    /// <summary>
    /// The textStyle is the one that the nearest skin above hands down to labels, or empty. All
    /// components must be there before the first Set, which searches them for the member.
    /// </summary>
    private void Fill(SceneObject o, TemplateNode node, string textStyle)
    {
        if (!kinds.TryGetValue(node.Kind, out ElementKind? kind))
            throw node.Error($"there is no element '{node.Kind}'{TemplateException.Suggest(node.Kind, kinds.Keys)}");
        o.Layer = Layers.Number("UI");
        o.Tag = node["tag"];
        foreach (Type type in kind.Components) Add(o, type);
        foreach (string name in node["class"].Split(' ', StringSplitOptions.RemoveEmptyEntries)) Add(o, FindClass(node, name));
        if (node["touch"] == "yes" && o.GetComponent<TouchArea>() is null) Add(o, typeof(TouchArea));

        // This compares exact classes, so a base class's name doesn't match a derived component,
        // and First throws when the object has no component of that class.
        foreach (string name in node["off"].Split(' ', StringSplitOptions.RemoveEmptyEntries))
            o.Components.First(component => component.GetType() == FindClass(node, name)).Enabled = false;

        // Later steps win: first the kind's defaults, then the text style from above, then the
        // node's own attributes. A label with its own style thus keeps it inside a panel whose
        // skin sets another.
        foreach ((string name, string value) in kind.DefaultPairs)
            if (!node.Attributes.ContainsKey(name)) Set(o, node, name, value);
        if (o.GetComponent<Label>() is { } label && textStyle.Length > 0) label.Style = textStyle;
        foreach ((string name, string value) in node.Attributes)
            if (!s_ownAttributes.Contains(name)) Set(o, node, name, value);
        // The style is known only after the attributes are set. From here on the skin's text style
        // replaces the inherited one, for the children but not for this object.
        if (o.GetComponent<Widget>() is { } widget)
        {
            CheckStyle(node, widget);
            if (widget.Skin is { } skin) textStyle = skin.Text;
        }
        AddChildren(o, node, kind, textStyle);
    }

    private void AddChildren(SceneObject o, TemplateNode node, ElementKind kind, string textStyle)
    {
        if (kind.TemplateMember is { } member && node.Children.Count > 0)
        {
            if (node.Children.Count > 1) throw node.Error($"'{node.Kind}' copies one element, but has {node.Children.Count}");
            // The empty text style keeps the template from taking over the one that holds where it
            // was written.
            SceneObject template = Child(Store(), node.Children[0], "");
            template.GetComponent<Widget>()?.TakeNaturalSize();
            SetTemplate(o, node, member, template);
            return;
        }
        foreach (TemplateNode child in node.Children) Child(o, child, textStyle);
        // Each named object starts a new set of names. "left" and "right" may both hold a "title",
        // but two unnamed boxes below the same named element may not.
        if (o.Name.Length > 0 || o == _root) CheckNames(node, []);
    }

    /// <summary>
    /// "hidden" switches off the whole object, after it has been filled; "off" in Fill disables
    /// single components.
    /// </summary>
    private SceneObject Child(SceneObject parent, TemplateNode node, string textStyle)
    {
        SceneObject child = new SceneObject(node["name"], parent);
        Fill(child, node, textStyle);
        if (node["hidden"] == "yes") child.SetActive(false);
        return child;
    }

    /// <summary>Where templates for copies wait, out of the way of searches by name.</summary>
    private SceneObject Store()
    {
        // One store serves the whole build, directly below the root and made at first need. A
        // template inside a template goes there too, not into the outer one.
        if (_root!.Find("#templates") is { } store) return store;
        store = new SceneObject("#templates", _root);
        store.SetActive(false);
        return store;
    }

    /// <summary>
    /// Code finds widgets by name, so a name may stand only once below a named element. Names that come with parts
    /// ("Text" in each button) don't count: they are looked for in their part.
    /// </summary>
    private void CheckNames(TemplateNode node, HashSet<string> names)
    {
        // An unnamed child shares the set of its parent, so the search goes on through it. A named
        // child is entered but not searched, because AddChildren checks it by itself.
        foreach (TemplateNode child in node.Children)
        {
            if (child["name"].Length == 0) CheckNames(child, names);
            else if (!names.Add(child["name"]) && child.File == _file) throw child.Error($"the name '{child["name"]}' stands here twice");
        }
    }

    private static void CheckStyle(TemplateNode node, Widget widget)
    {
        // No style at all is allowed. A label's style must be among the text skins; for other
        // widgets it is enough that the style has led to a skin.
        if (widget.Style.Length == 0) return;
        bool isText = widget is Label;
        if (isText ? TextSkins.Has(widget.Style) : widget.Skin is not null) return;
        IReadOnlyCollection<string> names = isText ? TextSkins.Names : Skins.Names;
        throw node.Error($"there is no {(isText ? "text style" : "style")} '{widget.Style}'{TemplateException.Suggest(widget.Style, names)}");
    }

    private void Set(SceneObject o, TemplateNode node, string attribute, string value)
    {
        // size="40" sets width and height both to "40".
        if (attribute == "size")
        {
            Set(o, node, "width", value);
            Set(o, node, "height", value);
            return;
        }
        // "TweenScale.from" means that component only; without the class the first that has such a member.
        int dot = attribute.IndexOf('.');
        // In "TweenScale.from" the dot is at 10, which leaves "TweenScale" as the class and "from"
        // as the member. Without a dot the index is -1, so that the slice starts at 0 and takes
        // the whole name.
        foreach (Component component in o.Components)
        {
            if (dot > 0 && component.GetType().Name != attribute[..dot]) continue;
            if (LayoutMembers.Find(component.GetType(), attribute[(dot + 1)..]) is not { } member) continue;
            // A reference can't be read from its text yet, so it is kept with its node, which a
            // later error then names.
            if (IsReference(member.Type)) _references.Add((node, component, member, value));
            else Set(node, component, member, attribute, value);
            return;
        }
        // The members are offered in their simplified form, so a suggestion reads "xpadding"
        // rather than "x-padding".
        IEnumerable<string> names = o.Components.SelectMany(c => LayoutMembers.NamesOf(c.GetType())).Concat(s_ownAttributes);
        throw node.Error($"'{node.Kind}' has no attribute '{attribute}'{TemplateException.Suggest(attribute, names)}");
    }

    private static void Set(TemplateNode node, Component component, LayoutMember member, string attribute, string value)
    {
        try
        {
            member.Set(component, AttributeValues.Read(value, member.Type));
        }
        catch (FormatException e)
        {
            // The exception's message completes this sentence, so whatever throws it must word it
            // as the thing that was expected.
            throw node.Error($"{attribute}=\"{value}\" should be {e.Message}");
        }
    }

    /// <summary>
    /// List&lt;Widget&gt; counts through its item type, List&lt;float&gt; doesn't.
    /// </summary>
    private static bool IsReference(Type type) =>
        type == typeof(SceneObject) || typeof(Component).IsAssignableFrom(type) || (ItemOf(type) is { } item && IsReference(item));

    private static Type? ItemOf(Type type) =>
        type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;

    /// <summary>
    /// The member gets the object itself without conversion, so its type must accept a SceneObject.
    /// </summary>
    private static void SetTemplate(SceneObject o, TemplateNode node, string member, SceneObject template)
    {
        foreach (Component component in o.Components)
        {
            if (LayoutMembers.Find(component.GetType(), member) is not { } found) continue;
            found.Set(component, template);
            return;
        }
        throw node.Error($"'{node.Kind}' has no member '{member}' for its template");
    }

    /// <summary>A list takes several names: "first, second".</summary>
    private void Connect(TemplateNode node, Component component, LayoutMember member, string names)
    {
        if (ItemOf(member.Type) is not { } item)
        {
            member.Set(component, FindTarget(node, member.Type, names));
            return;
        }
        // The list is made with the member's own type and filled through IList, because the item
        // type is known only at run time. It replaces what the member held, in the order of the
        // names.
        IList list = (System.Collections.IList)Activator.CreateInstance(member.Type)!;
        foreach (string name in names.Split(',', StringSplitOptions.TrimEntries)) list.Add(FindTarget(node, item, name));
        member.Set(component, list);
    }

    /// <summary>
    /// Subclasses are accepted: a member of type Widget can take a Label. The first component that
    /// fits is used.
    /// </summary>
    private object FindTarget(TemplateNode node, Type type, string name)
    {
        SceneObject target = FindDeep(_root!, name) ?? throw node.Error($"nothing in this template is called '{name}'");
        if (type == typeof(SceneObject)) return target;
        return target.Components.FirstOrDefault(type.IsInstanceOfType) ?? throw node.Error($"'{name}' is no {type.Name}");
    }

    /// <summary>
    /// The search starts at the root, wherever the referring element stands, and goes through the
    /// children in order. If a name occurs in several branches, the earlier branch wins.
    /// </summary>
    private static SceneObject? FindDeep(SceneObject at, string path)
    {
        if (at.Find(path) is { } direct) return direct;
        foreach (SceneObject child in at.Children)
            if (FindDeep(child, path) is { } found) return found;
        return null;
    }

    /// <summary>
    /// The constructor may be non-public but must take no arguments. No hook runs here;
    /// UiTemplates.Build calls Copying.CreateAll when the tree is complete.
    /// </summary>
    private static void Add(SceneObject o, Type type) =>
        o.AddComponent((Component)Activator.CreateInstance(type, nonPublic: true)!, create: false);

    private Type FindClass(TemplateNode node, string name) => findClass(name)
        ?? throw node.Error($"there is no class '{name}'{TemplateException.Suggest(name, classNames())}");
}

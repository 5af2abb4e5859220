using System.Reflection;

namespace Dravo.Engine.Ui;

/// <summary>
/// All templates of the program. They are resources of the assemblies (<c>Name.ui.xml</c>); in development the file in the
/// sources is read instead, so that a change can be seen at once.
/// </summary>
public static class UiTemplates
{
    private const string Ending = ".ui.xml";
    private const string PrototypeHolder = "#prototypes";

    private static readonly Dictionary<string, (Assembly Assembly, string Resource)> s_files = [];
    private static readonly Dictionary<string, TemplateNode> s_parts = [];
    private static readonly Dictionary<string, TemplateNode> s_expanded = [];
    private static readonly Dictionary<string, Type> s_classes = [];
    private static readonly Dictionary<string, ElementKind> s_kinds = ElementKinds.Standard();
    private static readonly HashSet<Assembly> s_assemblies = [];

    static UiTemplates()
    {
        foreach (TemplateNode part in TemplateNode.Parse(ReadResource(typeof(UiTemplates).Assembly, "Parts.xml"), "Parts.xml").Children)
            s_parts.Add(part["name"], part.Children[0]);
        Add(typeof(UiTemplates).Assembly);
    }

    public static IReadOnlyCollection<string> Names => s_files.Keys;

    /// <summary>Where the sources' templates are while developing; none in a player's hands.</summary>
    public static string? SourceFolder { get; private set; }

    /// <summary>Makes the templates, elements, looks and component classes of an assembly known.</summary>
    public static void Add(Assembly assembly)
    {
        if (!s_assemblies.Add(assembly)) return;
        Type[] components = [.. assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Component)) && !type.IsAbstract)];
        foreach (Type type in components) s_classes.TryAdd(type.Name, type);
        ElementKinds.Add(s_kinds, components);
        Looks.Add(assembly.GetTypes());
        foreach (string resource in assembly.GetManifestResourceNames())
            if (resource.EndsWith(Ending, StringComparison.Ordinal)) s_files.Add(resource[..^Ending.Length], (assembly, resource));
        AssemblyMetadataAttribute? folder = assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(a => a.Key == "TemplateFolder");
        if (folder?.Value is { } path && Directory.Exists(path)) SourceFolder = path;
    }

    public static bool Has(string name) => s_files.ContainsKey(name);

    /// <summary>An object made from a template, below a parent, at its origin. None when there is no such template.</summary>
    /// <param name="rootClass">A component for the object besides those that the template names.</param>
    public static SceneObject? Create(string name, SceneObject? parent = null, Type? rootClass = null)
    {
        if (Load(name) is not { } node) return null;
        SceneObject made = Build(node, name, rootClass);
        made.Reparent(parent, keepWorldPose: false);
        made.SetActive(true);
        return made;
    }

    /// <summary>
    /// An object to be cloned: its components have their members but have never been created, so that no hook runs in it.
    /// There is one of each template, however often callers forget theirs and ask again.
    /// </summary>
    public static SceneObject? CreatePrototype(string name, Type? rootClass = null)
    {
        if (Load(name) is not { } node) return null;
        SceneObject holder = FindPrototypes() ?? new SceneObject(PrototypeHolder) { SurvivesSceneLoads = true };
        if (holder.Children.FirstOrDefault(one => one.Name == name) is { } known) return known;
        holder.SetActive(false);
        SceneObject made = Assemble(node, name, rootClass);
        made.Reparent(holder, keepWorldPose: false);
        made.SetActive(true);
        return made;
    }

    /// <summary>The same from text, for tests and tools.</summary>
    public static SceneObject CreateFromText(string xml, string name, SceneObject? parent = null, Type? rootClass = null)
    {
        SceneObject made = Build(Expand(TemplateNode.Parse(xml, name + Ending)), name, rootClass);
        made.Reparent(parent, keepWorldPose: false);
        made.SetActive(true);
        return made;
    }

    /// <summary>Reads the template anew at its next use.</summary>
    public static void Forget(string name)
    {
        s_expanded.Clear();
        FindPrototypes()?.DestroyNow();
        s_parts.Remove(name);
    }

    private static SceneObject? FindPrototypes() => World.Current.Roots.FirstOrDefault(static o => o.Name == PrototypeHolder);

    private static SceneObject Build(TemplateNode node, string name, Type? rootClass)
    {
        SceneObject made = Assemble(node, name, rootClass);
        Copying.CreateAll(made);
        return made;
    }

    private static SceneObject Assemble(TemplateNode node, string name, Type? rootClass)
    {
        SceneObject made = new TemplateBuilder(s_kinds, s_classes.GetValueOrDefault, () => s_classes.Keys).Build(node, name);
        if (rootClass is not null) made.AddComponent((Component)Activator.CreateInstance(rootClass, nonPublic: true)!, create: false);
        return made;
    }

    private static TemplateNode? Load(string name)
    {
        if (s_expanded.TryGetValue(name, out TemplateNode? known)) return known;
        if (ReadFile(name) is not { } text) return null;
        return s_expanded[name] = Expand(TemplateNode.Parse(text, name + Ending));
    }

    private static TemplateNode Expand(TemplateNode node) => new PartExpander(FindPart).ExpandFile(node);

    /// <summary>The standard parts, and every template that can be included.</summary>
    private static TemplateNode? FindPart(string name)
    {
        if (s_parts.TryGetValue(name, out TemplateNode? part)) return part;
        if (!s_files.ContainsKey(name)) return null;
        return s_parts[name] = TemplateNode.Parse(ReadFile(name)!, name + Ending);
    }

    private static string? ReadFile(string name)
    {
        if (!s_files.TryGetValue(name, out (Assembly Assembly, string Resource) file)) return null;
        if (SourceFolder is { } folder && TemplateWatcher.FindSource(folder, name + Ending) is { } source) return File.ReadAllText(source);
        return ReadResource(file.Assembly, file.Resource);
    }

    private static string ReadResource(Assembly assembly, string resource)
    {
        using Stream stream = assembly.GetManifestResourceStream(resource)
            ?? throw new InvalidOperationException($"{assembly.GetName().Name} has no resource {resource}");
        using StreamReader reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }
}

using System.Reflection;

namespace Dravo.Client;

/// <summary>Knows all screens by the names under which they are opened, and makes them from their templates.</summary>
public static class Screens
{
    private static readonly Lazy<Dictionary<string, Type>> s_types = new(Collect);
    private static bool s_isProviding;

    public static IReadOnlyCollection<string> Names => s_types.Value.Keys;

    public static Type? TypeOf(string name) => s_types.Value.GetValueOrDefault(name);

    /// <summary>Opens a screen with sample contents; it may take a request until it is there.</summary>
    public static void OpenSample(string name)
    {
        const BindingFlags Any = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        MethodInfo? opens = TypeOf(name)?.GetMethods(Any).FirstOrDefault(static method => method.IsDefined(typeof(SampleAttribute)));
        if (opens is null) UIMgr.instance.ShowUI(name);
        else opens.CreateDelegate<Action>()();
    }

    /// <summary>Makes the templates of all floors known.</summary>
    public static void AddTemplates()
    {
        foreach (Assembly floor in Floors.All) UiTemplates.Add(floor);
    }

    /// <summary>Lets the resource loader find templates by paths such as "UI/MailUI" or "cssRoot/flow_tip".</summary>
    public static void ProvideTemplates()
    {
        if (s_isProviding) return;
        s_isProviding = true;
        Assets.Provide(static path => CreatePrototype(path[(path.LastIndexOf('/') + 1)..]));
    }

    /// <summary>Whether a template holds no mistake; one that does is logged.</summary>
    internal static bool CanBuild(string name)
    {
        SceneObject? made = CreatePrototype(name);
        made?.DestroyNow();
        return made is not null;
    }

    private static SceneObject? CreatePrototype(string name)
    {
        try
        {
            return UiTemplates.CreatePrototype(name, TypeOf(name));
        }
        catch (TemplateException e)
        {
            Log.Error(e.Message);
            return null;
        }
    }

    private static Dictionary<string, Type> Collect()
    {
        AddTemplates();
        Dictionary<string, Type> found = new Dictionary<string, Type>();
        foreach (Type type in Floors.All.SelectMany(static floor => floor.GetTypes()))
        {
            foreach (ScreenAttribute screen in type.GetCustomAttributes<ScreenAttribute>(inherit: false))
                if (!found.TryAdd(screen.Name, type))
                    throw new InvalidOperationException($"the screen {screen.Name} has two classes: {found[screen.Name].Name} and {type.Name}");
        }
        return found;
    }
}

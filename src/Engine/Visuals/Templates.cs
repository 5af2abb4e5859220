using Dravo.Engine.Scenes;

namespace Dravo.Engine;

/// <summary>
/// Objects to be copied, by resource path: "knight_m" is a figure, "effects/heal" an effect, all else is described in
/// content/templates/. They lie inactive in the world and stay when another scene is loaded.
/// </summary>
public sealed class Templates
{
    private const string Effects = "effects/";

    private readonly Dictionary<string, SceneObject?> _known = [];
    private SceneObject? _holder;

    /// <summary>The template, or none. Figures and effects that are missing are there as stand-ins.</summary>
    public SceneObject? Find(string path)
    {
        if (_known.TryGetValue(path, out SceneObject? known) && (known is null || known.IsAlive())) return known;
        return _known[path] = Make(path);
    }

    /// <summary>A new object made from a template, at the top level and active as its template says.</summary>
    public SceneObject? Create(string path) => Find(path)?.Clone();

    private SceneObject? Make(string path)
    {
        if (path.Length == 0 || path.Contains("..", StringComparison.Ordinal) || Path.IsPathRooted(path)) return null;
        if (!_holder.IsAlive())
        {
            _holder = new SceneObject("Templates") { SurvivesSceneLoads = true };
            _holder.SetActive(false);
        }
        string file = ContentFolder.At("templates", path + ".json");
        if (File.Exists(file)) return Read(file, Path.GetFileName(path));
        if (path.StartsWith(Effects, StringComparison.Ordinal)) return MakeEffect(path[Effects.Length..]);
        if (path.Contains('/')) return null;
        SceneObject made = new SceneObject(path, _holder);
        ObjectMaker.AddFigure(made, path);
        return made;
    }

    private SceneObject MakeEffect(string name)
    {
        SceneObject made = new SceneObject(name, _holder);
        ObjectMaker.AddEffect(made, name);
        return made;
    }

    private SceneObject? Read(string file, string name)
    {
        try
        {
            return ObjectMaker.Make(JsonFile.Read<ObjectDescription>(file) with { Name = name }, _holder);
        }
        catch (Exception e)
        {
            Log.Error(JsonFile.Locate(e, file).Message);
            return null;
        }
    }
}

public sealed partial class World
{
    public Templates Templates { get; } = new();
}

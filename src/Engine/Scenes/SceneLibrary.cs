using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>All scenes of the game by name, and the meshes of the latest ones.</summary>
public sealed class SceneLibrary(string scenes, string buildings, BuiltThings kept)
{
    /// <summary>A landscape takes some 50 MB; the city and the last battlefield are asked for again.</summary>
    public const int KeptModels = 2;

    private readonly JsonFolder<SceneDescription> _scenes = new(scenes);
    private readonly JsonFolder<BuildingDescription> _buildings = new(buildings);
    private readonly List<(string Name, SceneModel Model)> _models = [];

    public static SceneLibrary Shared { get; } = new(ContentFolder.At("scenes"), ContentFolder.At("buildings"), BuiltThings.Shared);

    public IEnumerable<string> Names => _scenes.Names;

    public bool Has(string name) => _scenes.Has(name);

    public SceneDescription Find(string name)
    {
        SceneDescription own = _scenes.Find(name);
        SceneDescription place = own.Like == null ? own : own.In(_scenes.Find(own.Like));
        return own.Hour?.Over(place) ?? place;
    }

    public string PathOf(string name) => _scenes.PathOf(OwnName(name));

    /// <summary>Builds props and buildings by name.</summary>
    public PropLibrary Props => _props ??= PropLibrary.CreateStandard(_buildings);

    private PropLibrary? _props;

    /// <summary>The meshes of a scene; takes a second the first time, so call it from a thread of its own.</summary>
    public SceneModel BuildModel(string name) => BuildPlace(OwnName(name)) with { Description = Find(name) };

    private SceneModel BuildPlace(string name)
    {
        lock (_models)
        {
            int known = _models.FindIndex(m => m.Name == name);
            if (known >= 0) return _models[known].Model;
            SceneModel model = Build(name);
            if (_models.Count == KeptModels) _models.RemoveAt(0);
            _models.Add((name, model));
            return model;
        }
    }

    /// <summary>Under which name its landscape is built.</summary>
    private string OwnName(string name) => _scenes.Find(name) is { IsPlaceOfItsOwn: false, Like: { } other } ? other : name;

    private SceneModel Build(string name)
    {
        SceneDescription scene = _scenes.Find(name);
        string path = _scenes.PathOf(name);
        string text = File.ReadAllText(path) + string.Concat(_buildings.Names.Select(b => File.ReadAllText(_buildings.PathOf(b))));
        try
        {
            return kept.Get("scene", text, () => new SceneBuilder(Props).Build(scene), reader => Read(scene, reader), Write);
        }
        catch (ContentException e)
        {
            throw JsonFile.Locate(e, path);
        }
    }

    private static SceneModel Read(SceneDescription scene, BuiltThings.Reader reader)
    {
        MeshData[] meshes = reader.ReadMeshes();
        GroundPicture picture = new GroundPicture(reader.Read<int>()[0], reader.Read<byte>());
        return new SceneModel(scene, new Terrain(scene), meshes[0], picture, meshes[1..]);
    }

    private static void Write(BuiltThings.Writer writer, SceneModel model)
    {
        writer.Write([model.Ground, .. model.Scenery]);
        writer.Write<int>([model.GroundPicture.Size]);
        writer.Write<byte>(model.GroundPicture.Pixels);
    }
}

using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>All scenes of the game by name, and the meshes of those that were built and not shown yet.</summary>
public sealed class SceneLibrary(string scenes, string buildings, BuiltThings kept)
{
    /// <summary>A landscape takes some 30 MB.</summary>
    private const int KeptModels = 2;

    /// <summary>A plain field for fights whose own can't be shown.</summary>
    public const string StandIn = "stand_in";

    private readonly JsonFolder<SceneDescription> _scenes = new(scenes);
    private readonly JsonFolder<BuildingDescription> _buildings = new(buildings);
    private readonly List<Place> _places = []; // the one asked for last is the last
    private readonly Lock _ahead = new();
    private Place? _expected;

    public static SceneLibrary Shared { get; } = new(ContentFolder.At("scenes"), ContentFolder.At("buildings"), BuiltThings.Shared);

    public IEnumerable<string> Names => _scenes.Names;

    public bool Has(string name) => _scenes.Has(name);

    public SceneDescription Find(string name)
    {
        SceneDescription own = _scenes.Find(name);
        SceneDescription place = own.Like == null ? own : own.In(_scenes.Find(own.Like));
        return own.Hour?.Over(place) ?? place;
    }

    /// <summary>
    /// Where a fight takes place: on plain ground, with a line in the log, if there is no such scene, if its description is wrong, or if nobody could fight there.
    /// </summary>
    /// <param name="places">Objects that the fight needs besides a battlefield.</param>
    public string FieldFor(string name, params IEnumerable<string> places)
    {
        try
        {
            SceneDescription scene = Find(name);
            string? missing = scene.Battlefield is null ? "battlefield" : places.FirstOrDefault(place => !scene.Objects.Any(one => one.Name == place));
            return missing is null ? name : throw JsonFile.Locate(new ContentException($"there is no {missing}"), PathOf(name));
        }
        catch (ContentException mistake) when (name != StandIn)
        {
            Log.Error($"a fight takes place on plain ground: {mistake.Message}");
            return StandIn;
        }
    }

    public string PathOf(string name) => _scenes.PathOf(OwnName(name));

    /// <summary>Builds props and buildings by name.</summary>
    public PropLibrary Props => _props ??= PropLibrary.CreateStandard(_buildings);

    private PropLibrary? _props;

    /// <summary>The meshes of a scene; takes a second the first time, so call it from a thread of its own.</summary>
    public SceneModel BuildModel(string name) => FindPlace(OwnName(name)).Build() with { Description = Find(name) };

    /// <summary>Whoever shows it has all that he needs of it.</summary>
    internal void Forget(SceneModel model)
    {
        lock (_places) _places.RemoveAll(place => place.Holds(model));
    }

    /// <summary>
    /// Has a landscape ready that is soon to be seen. What the player does meanwhile goes on smoothly: one is built at a time, on one processor.
    /// Of several the last one counts.
    /// </summary>
    public void Expect(string name)
    {
        Place expected = new Place(this, OwnName(name));
        lock (_places)
        {
            if (_expected?.Name == expected.Name || _places.Exists(place => place.Name == expected.Name)) return;
            _expected = expected;
        }
        new Thread(() => BuildAhead(expected)) { IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start();
    }

    private void BuildAhead(Place expected)
    {
        lock (_ahead)
        {
            if (_expected == expected) expected.BuildAhead();
        }
    }

    private Place FindPlace(string name)
    {
        lock (_places)
        {
            Place place = _places.Find(place => place.Name == name) ?? (_expected?.Name == name ? _expected : new Place(this, name));
            if (place == _expected) _expected = null;
            if (!_places.Remove(place) && _places.Count == KeptModels) _places.RemoveAt(0);
            _places.Add(place);
            return place;
        }
    }

    /// <summary>Under which name its landscape is built.</summary>
    private string OwnName(string name) => _scenes.Find(name) is { IsPlaceOfItsOwn: false, Like: { } other } ? other : name;

    private SceneModel Build(string name, ParallelOptions processors)
    {
        SceneDescription scene = _scenes.Find(name);
        string path = _scenes.PathOf(name);
        string text = File.ReadAllText(path) + string.Concat(_buildings.Names.Select(b => File.ReadAllText(_buildings.PathOf(b))));
        try
        {
            (bool isNew, bool isWhole) = (false, true);
            SceneModel model = kept.Get("scene", text, Make, reader => Read(scene, reader), Write, () => isWhole);
            return isNew ? model with { GroundPicture = new GroundPicture(model.GroundPicture.Size, model.GroundPicture.Pixels.Copy()) } : model; // the disk is still to get the first one

            SceneModel Make()
            {
                isNew = true;
                return new SceneBuilder(Props, processors, LeaveOut).Build(scene);
            }

            void LeaveOut(Exception mistake)
            {
                isWhole = false;
                Log.Error(JsonFile.Locate(mistake, path).Message);
            }
        }
        catch (Exception e)
        {
            throw JsonFile.Locate(e, path);
        }
    }

    private static SceneModel Read(SceneDescription scene, BuiltThings.Reader reader)
    {
        MeshData[] meshes = reader.ReadMeshes();
        GroundPicture picture = new GroundPicture(reader.Read<int>()[0], reader.ReadLast());
        return new SceneModel(scene, new Terrain(scene), meshes[0], picture, meshes[1..]);
    }

    private static void Write(BuiltThings.Writer writer, SceneModel model)
    {
        writer.Write([model.Ground, .. model.Scenery]);
        writer.Write<int>([model.GroundPicture.Size]);
        writer.Write<byte>(model.GroundPicture.Pixels.Bytes);
    }

    /// <summary>A landscape that is built once, by whoever comes first.</summary>
    private sealed class Place(SceneLibrary library, string name)
    {
        private readonly ParallelOptions _processors = new() { MaxDegreeOfParallelism = 1 };
        private readonly Lock _building = new();
        private SceneModel? _model;

        public string Name => name;

        /// <summary>Somebody waits for it: from now on all processors help, also where it was begun ahead.</summary>
        public SceneModel Build()
        {
            _processors.MaxDegreeOfParallelism = -1;
            lock (_building) return _model ??= library.Build(name, _processors);
        }

        /// <summary>Also the same at another hour.</summary>
        public bool Holds(SceneModel model) => _model?.Terrain == model.Terrain;

        public void BuildAhead()
        {
            try
            {
                lock (_building) _model ??= library.Build(name, _processors);
            }
            catch (Exception e)
            {
                Log.Warning($"{name} can't be built ahead: {e.Message}"); // whoever goes there is told more
            }
        }
    }
}

using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>
/// Loads a scene by name in place of everything that does not survive a change of scene. The landscape's meshes are built
/// aside while the old scene goes on. When the scene can't be loaded, the old one stays and <see cref="HasFailed"/> tells.
/// </summary>
public sealed class SceneLoad : IAsyncOperation
{
    private readonly World _world;
    private readonly string _name;
    private readonly SceneDescription? _description;
    private readonly Task<SceneModel?> _model = Task.FromResult<SceneModel?>(null);

    private SceneLoad(World world, string name)
    {
        (_world, _name) = (world, name);
        try
        {
            _description = SceneLibrary.Shared.Find(name);
            if (world.Visuals.AreDrawn && !_description.IsEmpty) _model = BuildAside(name, _description);
            world.EventsIn += Advance;
        }
        catch (ContentException e)
        {
            Fail(e);
        }
    }

    public bool IsDone { get; private set; }

    public bool HasFailed { get; private set; }

    /// <summary>Why it has failed, with file and line.</summary>
    public string Mistake { get; private set; } = "";

    /// <summary>0 to 1.</summary>
    public float Progress { get; private set; }

    public static SceneLoad Start(World world, string name) => new(world, name);

    /// <summary>Builds the landscape of a scene to which the player will go next, before anybody waits for it.</summary>
    /// <param name="isNear">He is on his way: it is built as fast as the machine can. Else so that what he does meanwhile doesn't falter.</param>
    public static void Expect(World world, string name, bool isNear = false)
    {
        if (!world.Visuals.AreDrawn) return;
        try
        {
            if (isNear) _ = BuildAside(name, SceneLibrary.Shared.Find(name));
            else SceneLibrary.Shared.Expect(name);
        }
        catch (ContentException e)
        {
            Log.Warning($"{name} can't be built ahead: {e.Message}"); // whoever goes there is told more
        }
    }

    private static async Task<SceneModel?> BuildAside(string name, SceneDescription scene)
    {
        Task people = Task.Run(() => Citizens.Prepare(scene));
        SceneModel model = await Task.Run(() => SceneLibrary.Shared.BuildModel(name));
        await people;
        return model;
    }

    private void Advance()
    {
        Progress += (0.9f - Progress) * 0.1f; // nobody knows how long a landscape takes, but it moves
        if (!_model.IsCompleted) return;
        _world.EventsIn -= Advance;
        if (_model.IsFaulted)
        {
            Fail(_model.Exception.InnerException!);
            return;
        }
        _world.ClearScene();
        Build(_model.Result);
        (IsDone, Progress) = (true, 1);
    }

    /// <summary>Another scene is wanted: this one must not come any more.</summary>
    public void Cancel()
    {
        _world.EventsIn -= Advance;
        (IsDone, HasFailed) = (true, true);
    }

    private void Fail(Exception mistake)
    {
        Log.Error($"the scene {_name} can't be loaded: {mistake.Message}");
        (IsDone, HasFailed, Progress, Mistake) = (true, true, 1, mistake.Message);
    }

    private void Build(SceneModel? model)
    {
        SceneDescription scene = _description!;
        SceneObject logic = new($"{_name}_logic");
        if (!scene.IsEmpty) BuildLandscape(scene, model);
        if (scene.Ambience.Length > 0) new SceneObject("Ambience", logic).AddComponent<Ambience>().Play(scene.Ambience);
        if (scene.Battlefield is { } field) PlaceSides(field, null, logic);
        foreach (ObjectDescription thing in scene.Objects) MakeThing(thing, logic);
    }

    /// <summary>The points at which both sides of a battle begin.</summary>
    public static (SceneObject Hero, SceneObject Opponent) PlaceSides(BattlefieldDescription field, SceneObject? heroParent, SceneObject? opponentParent) =>
        (PlaceSide("HeroSpawnPoint", heroParent, field.Hero, field.Opponent), PlaceSide("OpponentSpawnPoint", opponentParent, field.Opponent, field.Hero));

    /// <summary>A thing that is described wrongly is missing; the scene goes on without it.</summary>
    private void MakeThing(ObjectDescription thing, SceneObject logic)
    {
        try
        {
            ObjectMaker.Make(thing, logic);
        }
        catch (Exception e)
        {
            Log.Error(JsonFile.Locate(e, SceneLibrary.Shared.PathOf(_name)).Message);
        }
    }

    private void BuildLandscape(SceneDescription scene, SceneModel? model)
    {
        SceneObject ground = new SceneObject("Static") { Layer = Layers.Number("Terrain") };
        ground.AddComponent<Scenery>().Show(_name, scene, model);
        ground.AddComponent<TerrainCollider>();
        if (_world.Visuals.AreDrawn) Citizens.Add(scene, ground.GetComponent<Scenery>()!.Terrain, ground);
        SceneObject effects = new SceneObject("Fx");
        foreach (AmbientEffect ambient in scene.Effects)
        {
            SceneObject at = new SceneObject(ambient.Effect, effects) { Position = Handedness.Flip(ambient.At) };
            ObjectMaker.AddEffect(at, ambient.Effect);
        }
    }

    private static SceneObject PlaceSide(string name, SceneObject? parent, Vector3 at, Vector3 towards)
    {
        SceneObject point = new SceneObject(name, parent) { Position = Handedness.Flip(at) };
        point.SetForward(Handedness.Flip(towards - at));
        return point;
    }
}

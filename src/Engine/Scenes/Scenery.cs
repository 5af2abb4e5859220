namespace Dravo.Engine.Scenes;

/// <summary>
/// The landscape of the running scene. Heights are known at once; the meshes exist only where something draws, and in memory only until that has them.
/// </summary>
public sealed class Scenery : Component
{
    private SceneDescription? _description;
    private SceneModel? _model;

    public string SceneName { get; private set; } = "";

    public SceneDescription Description => _description ?? throw new InvalidOperationException("the landscape has no description");

    public Terrain Terrain { get; private set; } = null!;

    /// <summary>Not without a picture.</summary>
    public bool IsSeen { get; private set; }

    /// <summary>How much memory its meshes and its ground take, here or on the graphics card.</summary>
    public long Bytes { get; private set; }

    public void Show(string name, SceneDescription description, SceneModel? model)
    {
        (SceneName, _description, _model, IsSeen, Bytes) = (name, description, model, model is not null, model?.Bytes ?? 0);
        Terrain = model?.Terrain ?? new Terrain(description);
    }

    /// <summary>It has been on the graphics card since before this place was there.</summary>
    public void ForgetModel()
    {
        if (_model is not null) SceneLibrary.Shared.Forget(_model);
        _model = null;
    }

    /// <summary>For whoever draws it. A second time it is built anew, and the game waits for that.</summary>
    public SceneModel TakeModel()
    {
        if (_model is not { IsTaken: false })
        {
            ForgetModel();
            _model = SceneLibrary.Shared.BuildModel(SceneName);
        }
        SceneModel model = _model;
        ForgetModel();
        return model;
    }

    protected internal override void OnEnabled() => World.Current.Visuals.Scenery = this;

    protected internal override void OnDisabled()
    {
        if (World.Current.Visuals.Scenery == this) World.Current.Visuals.Scenery = null;
    }
}

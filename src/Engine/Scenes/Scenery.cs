namespace Dravo.Engine.Scenes;

/// <summary>
/// The landscape of the running scene. Heights are known at once; the meshes exist only where something draws.
/// </summary>
public sealed class Scenery : Component
{
    private SceneDescription? _description;

    public string SceneName { get; private set; } = "";

    public SceneDescription Description => _description ?? throw new InvalidOperationException("the landscape has no description");

    public Terrain Terrain { get; private set; } = null!;

    /// <summary>Null without a picture.</summary>
    public SceneModel? Model { get; private set; }

    public void Show(string name, SceneDescription description, SceneModel? model)
    {
        (SceneName, _description, Model) = (name, description, model);
        Terrain = model?.Terrain ?? new Terrain(description);
    }

    protected internal override void OnEnabled() => World.Current.Visuals.Scenery = this;

    protected internal override void OnDisabled()
    {
        if (World.Current.Visuals.Scenery == this) World.Current.Visuals.Scenery = null;
    }
}

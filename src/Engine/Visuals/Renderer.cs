using Dravo.Engine.Effects;

namespace Dravo.Engine;

public readonly record struct Bounds(Vector3 Centre, Vector3 Size)
{
    public Vector3 Min => Centre - Size / 2;

    public Vector3 Max => Centre + Size / 2;
}

/// <summary>Something that can be seen in the world. It says what it looks like; the desktop program draws it.</summary>
public abstract class Renderer : Component
{
    private Material _shared = new();
    private Material? _own;

    /// <summary>The material that others may use too.</summary>
    [Layout]
    public Material SharedMaterial
    {
        get => _own ?? _shared;
        set => (_shared, _own) = (value, null);
    }

    /// <summary>A copy for this renderer alone, made when it is first asked for.</summary>
    public Material Material
    {
        get => _own ??= _shared.Clone();
        set => _own = value;
    }

    /// <summary>Order of drawing of the shared material; -1 is the shader's own.</summary>
    [Layout]
    public int RenderQueue
    {
        get => SharedMaterial.RenderQueue;
        set => SharedMaterial.RenderQueue = value;
    }

    /// <summary>Drawn over the plane that darkens the rest.</summary>
    public bool IsOverlay => SharedMaterial.RenderQueue >= Engine.Material.Overlay;

    /// <summary>In the world.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Adds the flat pieces it consists of, in the space of descriptions. Bodies have none.</summary>
    protected internal virtual void Draw(in EffectView view, EffectFrame frame) { }

    protected internal override void OnEnabled() => World.Current.Visuals.Add(this);

    protected internal override void OnDisabled() => World.Current.Visuals.Remove(this);
}

using Dravo.Engine.Effects;
using Dravo.Engine.Scenes;

namespace Dravo.Engine;

/// <summary>Most things first; then the plane that darkens them; then those that are to stand out.</summary>
public enum DrawOrder { Normal, Shade, Overlay }

/// <summary>Everything of a world that can be seen now, for whoever draws it. Nothing here matters to the game's rules.</summary>
public sealed class Visuals
{
    private readonly List<Renderer> _renderers = [];
    private readonly List<Camera> _cameras = [];
    private float _held;

    /// <summary>Set by the program that draws. Without a picture, scenes and figures are built only as far as rules need them.</summary>
    public bool AreDrawn { get; set; }

    public IReadOnlyList<Renderer> Renderers => _renderers;

    /// <summary>In order of depth.</summary>
    public IReadOnlyList<Camera> Cameras => _cameras;

    /// <summary>The landscape of the scene, if it has one.</summary>
    public Scenery? Scenery { get; internal set; }

    /// <summary>Effects whose object is gone or was stopped; they burn out where they were.</summary>
    public List<RunningEffect> Embers { get; } = [];

    /// <summary>
    /// Brings everything that moves to this moment: bodies, riders after their mounts, effects that burn out. Once a frame.
    /// </summary>
    public void Advance(float seconds)
    {
        _held -= seconds;
        foreach (Renderer renderer in _renderers)
            if (renderer is Model { Mount: null } model) Move(model, seconds);
        foreach (Renderer renderer in _renderers)
            if (renderer is Model { Mount: not null } rider) Move(rider, seconds);
        foreach (Renderer renderer in _renderers)
            if (renderer is ParticleSystem { Owner: { } owner } effect && effect.FindFigureLook() is var look && look != default) owner.Look = look;
        for (int i = Embers.Count - 1; i >= 0; i--)
        {
            Embers[i].Advance(seconds);
            if (Embers[i].IsOver) Embers.RemoveAt(i);
        }
    }

    /// <summary>Bodies stand still for a moment, so that a blow is felt, and catch up after it.</summary>
    public void Hold(float seconds)
    {
        _held = seconds;
        HeldAt = World.Current.Clock.Time;
    }

    /// <summary>When bodies were held last, on the world's clock.</summary>
    public double HeldAt { get; private set; } = double.MinValue;

    /// <summary>Everything flat that a camera sees now: effects, trails, lines and planes.</summary>
    public void DrawEffects(uint cullingMask, in EffectView view, EffectFrame frame, DrawOrder order = DrawOrder.Normal)
    {
        for (int i = 0; i < _renderers.Count; i++)
            if ((cullingMask >> _renderers[i].Object.Layer & 1) != 0 && OrderOf(_renderers[i]) == order) _renderers[i].Draw(view, frame);
        if (order != DrawOrder.Normal) return;
        for (int i = 0; i < Embers.Count; i++) Embers[i].Draw(view, frame);
        frame.TameLight();
    }

    private static DrawOrder OrderOf(Renderer renderer) =>
        !renderer.IsOverlay ? DrawOrder.Normal : renderer is PlaneRenderer ? DrawOrder.Shade : DrawOrder.Overlay;

    /// <summary>Whether a thing is on a camera's layers and within its picture, or so near that a weapon may reach in.</summary>
    public static bool Sees(Camera camera, Renderer thing)
    {
        const float aside = 0.25f;
        if ((camera.CullingMask >> thing.Object.Layer & 1) == 0) return false;
        Vector3 at = camera.WorldToViewport(thing.Bounds.Centre);
        return at.Z > 0 && at.X > -aside && at.X < 1 + aside && at.Y > -aside && at.Y < 1 + aside;
    }

    private void Move(Model model, float seconds)
    {
        model.Look = default;
        if (_held > 0 && model.Puppet.HasMoved) return;
        if (model.Animation is not { AnimatesOnlyWhileVisible: true } || IsSeen(model)) model.MoveBody(seconds);
    }

    private bool IsSeen(Model model)
    {
        for (int i = 0; i < _cameras.Count; i++)
            if (Sees(_cameras[i], model)) return true;
        return false;
    }

    internal void Add(Renderer renderer) => _renderers.Add(renderer);

    internal void Remove(Renderer renderer) => _renderers.Remove(renderer);

    internal void Add(Camera camera)
    {
        int after = _cameras.FindLastIndex(other => other.Depth <= camera.Depth);
        _cameras.Insert(after + 1, camera);
    }

    internal void Remove(Camera camera) => _cameras.Remove(camera);
}

public sealed partial class World
{
    public Visuals Visuals { get; } = new();
}

/*
 * Gives tests a small stage for interface templates: a world, a desktop and simulated pointer
 * input. Build places a template on the desktop and runs a frame, after which PixelOf can turn a
 * widget into a place for Click or Drag. These go through Report, which runs a frame after each
 * event, so that pressing and letting go fall into different frames. The stage owns its world and
 * has to be disposed.
 */
namespace Dravo.Tests.Ui;

/// <summary>The interface alone, without the game behind it; plays the player's hand.</summary>
internal sealed class UiStage : IDisposable
{
    private readonly CoreWorld _world = new();

    /// <summary>
    /// Runs before the first stage is made, hence also before its world.
    /// </summary>
    static UiStage() => ClientHost.Prepare();

    /// <summary>
    /// Field initialisers run before this body, so the world exists when the desktop is created.
    /// </summary>
    public UiStage() => Desktop = DesktopScene.Create();

    public SceneObject Desktop { get; }

    public World World => _world.World;

    public SceneObject Build(string xml)
    {
        SceneObject made = UiTemplates.CreateFromText(xml, "Test", Desktop);
        _world.Step();
        return made;
    }

    public void Step(int frames = 1) => _world.Step(frames);

    public void Run(float seconds) => World.Run(seconds);

    public static Vector2 PixelOf(SceneObject o)
    {
        // Corners 0 and 2 lie diagonally opposite, so their mean is the centre. The object needs a
        // widget.
        Vector3[] corners = o.GetComponent<Widget>()!.WorldCorners;
        return UiRoot.Current!.ToPixels((corners[0] + corners[2]) / 2);
    }

    public void Report(InputKind kind, Vector2 at, float amount = 0)
    {
        World.Input.Report(new InputEvent(kind, at, Amount: amount));
        _world.Step();
    }

    public void Click(SceneObject target)
    {
        Report(InputKind.PointerDown, PixelOf(target));
        Report(InputKind.PointerUp, PixelOf(target));
    }

    public void Drag(Vector2 from, Vector2 by, int steps = 5)
    {
        Report(InputKind.PointerDown, from);
        // Moves in equal parts: 50 pixels in 5 steps give 10, 20, 30, 40 and 50 from the start.
        // With no steps it goes straight from press to release.
        for (int i = 1; i <= steps; i++) Report(InputKind.PointerMove, from + by * i / steps);
        Report(InputKind.PointerUp, from + by);
    }

    public void ExpectErrors(params string[] parts) => _world.ExpectErrors(parts);

    public void Dispose() => _world.Dispose();
}

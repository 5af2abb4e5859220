using Dravo.Desktop.Window;
using Dravo.Desktop.World3D;
using Dravo.Engine;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;

namespace Dravo.Desktop.Shots;

/// <summary>A picture of a scene with whatever is put into it. The camera stands where the scene's own "main" view has it.</summary>
/// <param name="Populate">Puts things into the loaded scene.</param>
/// <param name="Seconds">How long the world runs before the picture is taken.</param>
public sealed record WorldShot(string Scene, Action<Engine.World, SceneDescription> Populate, float Seconds = 0, Action<Engine.World>? Before = null)
{
    private const float Frame = 1 / 60f;

    /// <summary>As it looks on a machine without a graphics card.</summary>
    public bool IsSoftware { get; init; }

    /// <summary>Another place for the camera.</summary>
    public CameraMark? View { get; init; }

    public void Save(string path)
    {
        using World world = new Engine.World(new GameClock(isManual: true));
        (int width, int height) = GameWindow.PixelSize;
        world.Screen.TellSize(width, height);
        using WorldRenderer renderer = new WorldRenderer(world, IsSoftware) { Oversampling = IsSoftware ? 1 : 2 };
        SceneDescription scene = Load(world, Scene);
        AddCamera(View ?? scene.Cameras["main"]);
        Populate(world, scene);
        for (float time = 0; time < Seconds; time += Frame)
        {
            world.Step(Frame);
            world.Visuals.Advance(Frame);
        }
        Before?.Invoke(world);
        GameWindow.BeginPicture();
        renderer.Draw();
        SaveScreen(path, renderer);
    }

    /// <summary>Saves what has been drawn into the window and ends the frame.</summary>
    public static void SaveScreen(string path, WorldRenderer renderer)
    {
        PictureFile.SaveWindow(path);
        GameWindow.EndPicture();
        Console.WriteLine($"{path}  {renderer.Cost.DrawCalls} draw calls, {renderer.Cost.Triangles:N0} triangles");
    }

    public static Camera AddCamera(CameraMark mark)
    {
        Camera camera = new SceneObject("MainCamera") { Tag = "MainCamera" }.AddComponent<Camera>();
        camera.FieldOfView = mark.FieldOfView;
        camera.Object.Position = Handedness.Flip(mark.From);
        camera.Object.SetForward(Handedness.Flip(mark.To - mark.From));
        return camera;
    }

    /// <summary>Seconds from nothing to the first picture of a scene in the open window, its meshes being kept on disk.</summary>
    public static double MeasureStart(string scene)
    {
        long start = System.Diagnostics.Stopwatch.GetTimestamp();
        using World world = new Engine.World(new GameClock(isManual: true));
        using WorldRenderer renderer = new WorldRenderer(world);
        AddCamera(Load(world, scene).Cameras["main"]);
        GameWindow.BeginPicture();
        renderer.Draw();
        GameWindow.EndPicture();
        return System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static SceneDescription Load(Engine.World world, string scene)
    {
        SceneLoad load = SceneLoad.Start(world, scene);
        while (!load.IsDone) world.Step(0);
        return load.HasFailed ? throw new InvalidOperationException($"{scene} can't be shown") : SceneLibrary.Shared.Find(scene);
    }
}

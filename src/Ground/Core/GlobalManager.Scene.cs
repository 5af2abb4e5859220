namespace Dravo.Client;

/// <summary>The fixed places of the scene tree that everything hangs from.</summary>
public sealed partial class GlobalManager
{
    private static Camera? s_mainCamera;

    /// <summary>"/Root" carries most managers and stays when levels change.</summary>
    public static SceneObject root { get; private set; } = null!;

    /// <summary>"/Desktop": all screens.</summary>
    public static SceneObject uiRoot { get; private set; } = null!;

    public static SceneObject hudRoot { get; private set; } = null!;

    public static SceneObject sdk_node { get; private set; } = null!;

    /// <summary>Objects that wait for reuse.</summary>
    public static SceneObject pool_node { get; private set; } = null!;

    public static Camera uiCamera { get; private set; } = null!;

    /// <summary>Found by its tag, again whenever the last one has gone with its level.</summary>
    public static Camera? mainCamera
    {
        get
        {
            if (!s_mainCamera.IsAlive())
                s_mainCamera = World.Current.FindByTag("MainCamera").Select(o => o.GetComponent<Camera>()).FirstOrDefault(c => c is not null);
            return s_mainCamera;
        }
    }

    /// <summary>The loaded level; it goes when its game state ends.</summary>
    public static SceneObject? sceneRoot { get; set; }

    /// <summary>The player.</summary>
    public static SceneObject? main_actor { get; set; }

    private static SceneObject FindStartObject(string path) =>
        FindObject(path) ?? throw new InvalidOperationException($"the start scene has no {path}");

    private void FindScene()
    {
        uiRoot = FindStartObject("/Desktop");
        root = FindStartObject("/Root");
        sdk_node = root.CheckCreateChildObject("Sdk");
        root.SurvivesSceneLoads = true;
        uiRoot.SurvivesSceneLoads = true;
        hudRoot = CheckCreateSceneObject("/Desktop/hudRoot")!;
        uiCamera = FindStartObject("/Desktop/Camera").GetComponent<Camera>()!;
        pool_node = root.CheckCreateChildObject("pool");
    }

    private static void ForgetScene()
    {
        sceneRoot = null;
        main_actor = null;
        s_mainCamera = null;
    }
}

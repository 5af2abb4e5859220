using Dravo.Engine.Sound;

namespace Dravo.Client;

/// <summary>
/// Starts the whole client on a world: builds the start scene and wakes the root. The desktop program and the tests both
/// come in here; what differs is who moves the world's frames.
/// </summary>
public sealed class ClientHost : IDisposable
{
    private static readonly Lock s_lock = new();
    private static bool s_hasAssets;

    public ClientHost(World world)
    {
        World = world;
        try
        {
            Start();
        }
        catch (Exception e)
        {
            Log.Exception(e);
            world.Dispose();
            throw;
        }
    }

    public World World { get; }

    /// <summary>Looks through all classes for their marks: half of the client's own start, and it needs no world. Any thread may do so.</summary>
    public static void Prepare() => ProvideAssets();

    public void Dispose() => World.Dispose();

    private void Start()
    {
        RulesHost.Clock = new WorldTime(World.Clock);
        ProvideAssets();
        BuildStartScene();
        Log.Info(DebugManager.GetHostInfo());
        World.Find("/Root")!.AddComponent<GlobalManager>().StartUp(Managers.Add);
    }

    private static void ProvideAssets()
    {
        lock (s_lock)
        {
            if (s_hasAssets) return;
            Floors.Add(typeof(BattleState).Assembly);
            Floors.Add(typeof(ClientHost).Assembly);
            MarkedTypes.CheckNames(Floors.All);
            Roads.CheckNames();
            _ = Screens.Names; // finds them and all templates
            s_hasAssets = true;
            Assets.Provide<TextAsset>(BuiltInTexts.Load);
            Assets.Provide(static path => World.Current.Templates.Find(path));
            Assets.Provide(MaterialLibrary.Load);
            Assets.Provide(new AudioClips(ContentFolder.At("sound")).Find);
        }
    }

    private static void BuildStartScene()
    {
        DesktopScene.Create();
        Camera main = new SceneObject("MainCamera") { Tag = "MainCamera", SurvivesSceneLoads = true }.AddComponent<Camera>();
        // A narrow view: heroes at the edge of the picture stand as upright as those in the middle.
        main.FieldOfView = 37;
        main.CullingMask = ~Layers.Mask("RTT", "UI");
        _ = new SceneObject("Root");
    }

    /// <summary>The world's clock for the rules, which know nothing of worlds.</summary>
    private sealed class WorldTime(GameClock clock) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => clock.UtcNow.In(TimeSpan.Zero);
    }
}

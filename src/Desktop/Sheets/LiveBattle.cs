using System.Collections;
using Dravo.Client;
using Dravo.Desktop.Shots;
using Dravo.Desktop.Window;
using Dravo.Desktop.World3D;
using Dravo.Engine;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;
using Dravo.Rules;

namespace Dravo.Desktop.Sheets;

/// <summary>A real battle in its scene with its camera, without any screen: for pictures and for measuring.</summary>
public sealed class LiveBattle : IDisposable
{
    private const string StateName = "shown";

    private readonly Engine.World _world = new(new GameClock(isManual: true));
    private readonly ClientHost _client;
    private readonly ShownBattle _battle;

    public LiveBattle(string scene, int oversampling, bool? isSimple = null) : this(scene, oversampling, isSimple, static () => HeadlessBattle.Between(
        HeadlessBattle.Side("a", 30, "100", "108", "116", "124", "131", "135"),
        HeadlessBattle.Side("b", 30, "201", "205", "209", "213", "217", "221")))
    {
    }

    /// <param name="sides">The battle's parameters; the tables are there when it is called.</param>
    public LiveBattle(string scene, int oversampling, bool? isSimple, Func<JsonTree> sides)
    {
        (int width, int height) = GameWindow.PixelSize;
        _world.Screen.TellSize(width, height);
        Renderer = new WorldRenderer(_world, isSimple) { Oversampling = oversampling };
        SceneLibrary.Shared.BuildModel(scene); // beforehand, because the client starts other things while it waits
        BuiltInTexts.Withdraw("server"); // or the client would go on to the login and its scene
        _client = new ClientHost(_world);
        Run(0.2f);
        SceneLoad load = SceneLoad.Start(_world, scene);
        while (!load.IsDone) _world.Step(0);
        _battle = new ShownBattle(StateName, GlobalManager.instance);
        GlobalManager.instance.m_fsm.AddState(_battle);
        GlobalManager.instance.GotoState(StateName, true, sides());
    }

    public WorldRenderer Renderer { get; }

    public Engine.World World => _world;

    public BattleState Battle => _battle;

    public void Run(float seconds)
    {
        const float frame = 1 / 60f;
        for (float time = 0; time < seconds; time += frame)
        {
            _world.Step(frame);
            _world.Visuals.Advance(frame);
        }
    }

    /// <summary>One picture in the window.</summary>
    public void Draw()
    {
        GameWindow.BeginPicture();
        Renderer.Draw();
        GameWindow.EndPicture();
    }

    public void Dispose()
    {
        _client.Dispose();
        Renderer.Dispose();
    }

    private sealed class ShownBattle(string name, XSmartBehaviour owner) : GeneralBattleState(name, owner)
    {
        protected override IBattleView ChooseView() => new BareBattleView();

        protected override void LoadLevel()
        {
            GlobalManager.sceneRoot = new SceneObject("SceneRoot");
            GlobalManager.sceneRoot.AddComponent<AttackMgr>();
            GlobalManager.sceneRoot.AddComponent<FxBuilder>();
            GridManager.instance.Reset();
            Finish(StartLoad("scene_load_ok", JsonTree.Empty));
            Finish(OnLoadOver("scene_all_ready", JsonTree.Empty));
        }

        private static void Finish(IEnumerator steps)
        {
            while (steps.MoveNext())
                if (steps.Current is IEnumerator nested) Finish(nested);
        }
    }
}

/// <summary>Pictures of one battle at several moments, each with its number after the name; one series for each scene.</summary>
public sealed record LiveBattleShot(string[] Scenes, params float[] Seconds)
{
    /// <summary>As it looks on a machine without a graphics card.</summary>
    public bool IsSoftware { get; init; }

    public void Save(string path)
    {
        foreach (string scene in Scenes)
        {
            using LiveBattle battle = new LiveBattle(scene, oversampling: IsSoftware ? 1 : 2, IsSoftware);
            float now = 0;
            for (int i = 0; i < Seconds.Length; i++)
            {
                battle.Run(Seconds[i] - now);
                now = Seconds[i];
                GameWindow.BeginPicture();
                battle.Renderer.Draw();
                WorldShot.SaveScreen(path.Replace(".png", $"-{scene}-{i + 1}.png"), battle.Renderer);
            }
        }
    }
}

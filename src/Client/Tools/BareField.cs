using Dravo.Engine.Scenes;

namespace Dravo.Client;

/// <summary>What the rules need of a landscape: its ground, and the places where both sides begin.</summary>
internal static class BareField
{
    /// <summary>Rows between the spawn points: the front rows then stand six rows apart.</summary>
    private const int RowsBetween = 18;

    private static readonly string[] s_placesOfWatch = [BattleState.MP_SPAWN_POINT2, BattleState.OPP_SPAWN_POINT_2];

    /// <summary>Lets a battle begin here at once.</summary>
    public static void Enter(BattleState battle)
    {
        Clear([BattleState.MP_SPAWN_POINT, BattleState.OPP_SPAWN_POINT]);
        GlobalManager.sceneRoot = new SceneObject("SceneRoot");
        GlobalManager.sceneRoot.AddComponent<AttackMgr>();
        GlobalManager.sceneRoot.AddComponent<FxBuilder>();
        PlaceSides(battle.SceneName);
        if (battle is EndlessBattleState) PlaceWatch(battle.SceneName);
        Finish(battle.StartLoad("scene_load_ok", JsonTree.Empty));
        Finish(battle.OnLoadOver("scene_all_ready", JsonTree.Empty));
    }

    /// <summary>Where they stand in a scene, if one is named: there a replay shows the battle.</summary>
    private static void PlaceSides(string name)
    {
        SceneObject root = GlobalManager.sceneRoot!;
        if (name.Length > 0 && SceneLibrary.Shared.Has(name) && SceneLibrary.Shared.Find(name) is { Battlefield: { } field } scene)
        {
            SceneObject hills = new SceneObject("Static", root) { Layer = Layers.Number(GlobalManager.TAG_TERRAIN) };
            hills.AddComponent<Scenery>().Show(name, scene, null);
            hills.AddComponent<TerrainCollider>();
            GridManager.instance.Reset(SceneLoad.PlaceSides(field, root, root).Hero);
            return;
        }
        AddGround(root);
        SceneObject a = new SceneObject(BattleState.MP_SPAWN_POINT, root);
        SceneObject b = new SceneObject(BattleState.OPP_SPAWN_POINT, root);
        GridManager.instance.Reset(a);
        b.Position = GridManager.instance.GetGridCenter(GridManager.instance.GetRefPosGX(), GridManager.instance.GetRefPosGZ() + RowsBetween);
    }

    private static void PlaceWatch(string scene)
    {
        Clear(s_placesOfWatch);
        foreach (ObjectDescription place in SceneLibrary.Shared.Find(scene).Objects.Where(static one => s_placesOfWatch.Contains(one.Name))) ObjectMaker.Make(place, GlobalManager.sceneRoot);
    }

    /// <summary>A battle that was watched may have left its scene, and with it other places for both sides.</summary>
    private static void Clear(string[] places)
    {
        foreach (string place in places)
            while (World.Current.Find(place) is { } old) old.DestroyNow();
    }

    private static void AddGround(SceneObject root)
    {
        SceneObject ground = new SceneObject("Ground", root) { Layer = Layers.Number(GlobalManager.TAG_TERRAIN) };
        BoxCollider box = ground.AddComponent<BoxCollider>();
        (box.Centre, box.Size) = (new Vector3(0, -0.5f, 0), new Vector3(1000, 1, 1000));
    }

    /// <summary>The steps run one after the other: on a bare field nothing has to be waited for.</summary>
    private static void Finish(IEnumerator steps)
    {
        const int most = 100_000;
        for (int i = 0; steps.MoveNext(); i++)
        {
            if (steps.Current is IEnumerator nested) Finish(nested);
            else if (i > most) throw new InvalidOperationException("a battle without scenery waits for something while it loads");
        }
    }
}

/*
 * Builds the visible figure in two steps: LoadXObjectResource fetches the model and its mount,
 * then InitXViewObject places it, gives it its record and adds the components that move and show
 * it. CreateXViewObject joins both over a record from FighterRecord.Prepare. ObjectBuilder also
 * uses the loading, PlaceInLevel and StartBattleComponents for real fighters, so a change to these
 * reaches battles as well as replays.
 */
namespace Dravo.Client;

/// <summary>Makes what one sees of a fighter: its model and mount. Replays use it alone.</summary>
public static class ViewBuilder
{
    private const string SaddleName = "Ride_On";

    public static SceneObject? CreateXViewObject(SceneObject master, JsonTree heroProp, Vector3 position, Quaternion rotation)
    {
        JsonTree ps = FighterRecord.Prepare(master, heroProp);
        SceneObject? made = LoadXObjectResource(ps, position, rotation);
        if (made is not null) InitXViewObject(master, made, ps, position, rotation);
        return made;
    }

    public static IEnumerator CreateXViewObjectAsync(SceneObject master, JsonTree ps) =>
        CreateXViewObjectAsync(master, ps, Vector3.Zero, Quaternion.Identity);

    /// <summary>
    /// Does the whole work in its first step and yields the result, which is null when the model
    /// could not be loaded.
    /// </summary>
    public static IEnumerator CreateXViewObjectAsync(SceneObject master, JsonTree heroProp, Vector3 position, Quaternion rotation)
    {
        yield return CreateXViewObject(master, heroProp, position, rotation);
    }

    /// <summary>The model at its pose; with a mount, the mount there and the model in its saddle.</summary>
    public static SceneObject? LoadXObjectResource(JsonTree ps, Vector3 position, Quaternion rotation)
    {
        if (GlobalManager.sceneRoot is null)
        {
            Log.Error("scene root ==null");
            return null;
        }
        if (Load(ps.GetString("res_path"), ps) is not { } model) return null;
        SceneObject made = model;
        string ride = ps.GetString("ride_path");
        // A mount that fails to load is only logged, and the fighter then appears on foot. A mount
        // without a saddle node gets one made, so the model always has a parent to sit on.
        if (ride.Length > 0 && Load(ride, ps) is { } mount)
        {
            model.SetParent(mount.FindSubObjectRecursive(SaddleName) ?? mount.CheckCreateChildObject(SaddleName));
            made = mount;
        }
        (made.Position, made.Rotation) = (position, rotation);
        return made;
    }

    public static IEnumerator LoadXObjectResourceAsync(JsonTree ps, Vector3 position, Quaternion rotation)
    {
        // Yields nothing when there is no model, so the waiting caller finds no value and stops
        // there.
        if (LoadXObjectResource(ps, position, rotation) is { } made) yield return made;
    }

    /// <summary>
    /// The record goes in and the properties start before the other components are added. No
    /// combat, effect or behaviour controller is added here, so the figure shows what happens
    /// without deciding it. StartBattleComponents comes last because it starts only the components
    /// present by then.
    /// </summary>
    public static void InitXViewObject(SceneObject master, SceneObject xo, JsonTree ps, Vector3 position, Quaternion rotation)
    {
        PlaceInLevel(xo, ps);
        xo.CheckAddComponent<EventController>();
        PropController prop = xo.CheckAddComponent<PropController>();
        prop.SetJson(ps);
        prop.OnStart();
        xo.CheckAddComponent<AnimationController>();
        xo.CheckAddComponent<MoveController>();
        xo.CheckAddComponent<BounceController>();
        xo.CheckAddComponent<JumpAndAttackController>();
        xo.CheckAddComponent<FrozenController>();
        xo.CheckAddComponent<ChargeController>();
        xo.CheckAddComponent<PositionModifier>();
        xo.CheckAddComponent<ModifierController>();
        BattleView.instance.AddAvatar(xo);
        xo.CheckAddComponent<XViewObjectController>();
        StartBattleComponents(xo);
    }

    internal static void PlaceInLevel(SceneObject xo, JsonTree ps)
    {
        xo.Reparent(GlobalManager.sceneRoot);
        xo.SetScale(ps.GetFloat("scale", 1));
        xo.Tag = GlobalManager.TAG_LOGIC_OBJECT;
        xo.Name = Localization.Get(ps.GetString("name"));
        xo.SetLayerRecursively(GlobalManager.TAG_LOGIC_OBJECT);
    }

    /// <summary>All of them start before any is told that all have.</summary>
    internal static void StartBattleComponents(SceneObject xo)
    {
        if (!xo.IsAlive()) return;
        FigureClips.ShowSide(xo);
        // The list is a snapshot: a component that another one adds while starting is in neither
        // loop, and does not disturb the enumeration.
        List<XBattleSmartBehaviour> parts = [.. xo.GetComponents<XBattleSmartBehaviour>()];
        foreach (XBattleSmartBehaviour part in parts) part.StartStep();
        foreach (XBattleSmartBehaviour part in parts) part.OnLateStart();
    }

    private static SceneObject? Load(string path, JsonTree ps)
    {
        SceneObject? made = FigureClips.Make(path);
        if (made is null) Log.Error($"there is no model {path} ps:{ps}");
        return made;
    }
}

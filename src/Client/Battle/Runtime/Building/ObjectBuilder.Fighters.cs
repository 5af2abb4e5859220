namespace Dravo.Client;

/// <summary>Makes battle objects: a model with the components that fight.</summary>
public sealed partial class ObjectBuilder
{
    private readonly List<SceneObject> m_condemned = [];

    /// <summary>The fighter, or none when it could not be made.</summary>
    public SceneObject? CreateXObject(SceneObject master, JsonTree heroProp, Vector3 position, Quaternion rotation)
    {
        try
        {
            JsonTree ps = FighterRecord.Prepare(master, heroProp);
            SceneObject? made = ViewBuilder.LoadXObjectResource(ps, position, rotation);
            if (made is not null) InitXObject(master, made, ps, position, rotation);
            return made;
        }
        catch (Exception e)
        {
            Log.Error(e.ToString());
            return null;
        }
    }

    public IEnumerator CreateXObjectAsync(SceneObject master, JsonTree ps) => CreateXObjectAsync(master, ps, Vector3.Zero, Quaternion.Identity);

    /// <summary>Yields the fighter at the end.</summary>
    public IEnumerator CreateXObjectAsync(SceneObject master, JsonTree heroProp, Vector3 position, Quaternion rotation)
    {
        JsonTree ps = FighterRecord.Prepare(master, heroProp);
        AsyncRoutine<SceneObject> load = this.StartRoutine<SceneObject>(ViewBuilder.LoadXObjectResourceAsync(ps, position, rotation));
        if (!load.isOver) yield return load.routineHandle;
        if (load.Value is not { } made) yield break;
        InitXObject(master, made, ps, position, rotation);
        yield return made;
    }

    /// <summary>Turns a loaded model into a battle object. What fails is logged, and the object stays as far as it got.</summary>
    public void InitXObject(SceneObject master, SceneObject xo, JsonTree ps, Vector3 position, Quaternion rotation)
    {
        try
        {
            ViewBuilder.PlaceInLevel(xo, ps);
            xo.CheckAddComponent<EventController>();
            PropController prop = xo.CheckAddComponent<PropController>();
            prop.SetJson(ps);
            prop.OnStart();
            SphereCollider body = xo.CheckAddComponent<SphereCollider>();
            (body.Centre, body.Radius) = (new Vector3(0, ps.GetFloat("radius", 1), 0), 1);
            xo.CheckAddComponent<TriggerBody>();
            AddFightingComponents(xo, ps.GetBool("is_summon"));
            GlobalManager.instance.currentBattleState!.AddHeroProp(ps);
            BattleNews.Joined(master, ps, position, rotation);
            ViewBuilder.StartBattleComponents(xo);
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e, ps);
        }
    }

    /// <summary>
    /// The object goes at the end of the running step, or of the frame when no battle runs: what a step does must not
    /// depend on how many steps a frame has.
    /// </summary>
    public void DestroyXObject(SceneObject xo) => m_condemned.Add(xo);

    internal void DestroyCondemned()
    {
        foreach (SceneObject xo in m_condemned) xo.DestroyNow();
        m_condemned.Clear();
    }

    public override void OnLateRenderFrameUpdate() => DestroyCondemned();

    private static void AddFightingComponents(SceneObject xo, bool isSummon)
    {
        xo.CheckAddComponent<AnimationController>();
        xo.CheckAddComponent<CombatController>();
        xo.CheckAddComponent<RageSkillController>();
        xo.CheckAddComponent<BehaviorController>();
        xo.CheckAddComponent<MoveController>();
        xo.CheckAddComponent<ChargeController>();
        xo.CheckAddComponent<BounceController>();
        xo.CheckAddComponent<PositionModifier>();
        BattleView.instance.AddAvatar(xo);
        xo.CheckAddComponent<EffectController>();
        xo.CheckAddComponent<ModifierController>();
        if (isSummon) xo.CheckAddComponent<SummonMonsterController>();
        xo.CheckAddComponent<XObjectController>();
    }
}

/// <summary>The record of a fighter to be made, laid over the caller's so that this one stays as it is.</summary>
internal static class FighterRecord
{
    public static JsonTree Prepare(SceneObject master, JsonTree heroProp)
    {
        JsonTree ps = new JsonTree { prototype = heroProp };
        string id = ps.GetString("id");
        if (id.Length > 0) heroProp.prototype ??= ConfigManager.tables.Row<ObjectRow>(id);
        if (ps.GetString("uid").Length == 0)
        {
            ps.SetString("uid", LocalUIDGenerator.NextUID());
            ps.FreezeKey("uid");
        }
        ps.SetString("camp", master.GetPropController()?.GetString("camp") ?? "");
        ps.SetObject("actor", master);
        return ps;
    }
}

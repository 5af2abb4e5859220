/*
 * Builds the scene objects of a battle that are not fighters: the side that owns a formation, the
 * corpse marker and the trigger around a sleeper. Each starts as an empty object and gets its
 * place, tag and components here. Only a side can outlive the scene, since the others always hang
 * under the scene root.
 */
namespace Dravo.Client;

public enum ACTOR_LIFE
{
    DELETE_ON_LOAD_SCENE = 0,
    ACTOR_LIFE_DONT_DELETE = 1,
}

/// <summary>Sides, graves and alerters.</summary>
public sealed partial class ObjectBuilder
{
    /// <summary>A side of a battle. Its camp is new each time.</summary>
    public SceneObject CreateEmptyActor(ACTOR_LIFE life, JsonTree props)
    {
        // A prototype that the caller has set is kept; otherwise the growth row of the side's
        // level is used.
        props.prototype ??= ConfigManager.GetConfig("actor_grow", props.GetString("level"));
        string name = props.GetString("name");
        SceneObject? parent = life == ACTOR_LIFE.ACTOR_LIFE_DONT_DELETE ? GlobalManager.root : GlobalManager.sceneRoot;
        SceneObject made = GlobalManager.CreateEmptyObject(parent, name.Length > 0 ? name : "empty_actor");
        made.CheckAddComponent<EventController>();
        PropController prop = made.CheckAddComponent<PropController>();
        prop.SetJson(props);
        // Must follow SetJson, so that the new camp takes the place of one that came with the
        // props.
        prop.SetString("camp", LocalUIDGenerator.NextUID(), false);
        prop.OnStart();
        made.CheckAddComponent<FormationController>();
        return made;
    }

    /// <summary>A gravestone where a fighter fell.</summary>
    public SceneObject? CreateCorpse(Vector3 pos)
    {
        SceneObject made = GlobalManager.CreateEmptyObject(GlobalManager.sceneRoot, "corpse");
        // Only X and Z of the given position count; the height is looked up there.
        made.Position = pos with { Y = GlobalManager.GetHeight(pos.X, pos.Z) };
        made.Tag = GlobalManager.TAG_CORPSE;
        made.SetLayerRecursively(GlobalManager.TAG_CORPSE);
        return made;
    }

    public void FreeCorpse(SceneObject corpse) => DestroyXObject(corpse);

    public SceneObject CreateSleepAlerter(SceneObject xo)
    {
        SceneObject made = GlobalManager.CreateEmptyObject(GlobalManager.sceneRoot, "alerter");
        made.Position = xo.Position;
        made.Tag = GlobalManager.TAG_TRIGGER_OBJECT;
        made.SetLayerRecursively(GlobalManager.TAG_TRIGGER_OBJECT);
        made.AddComponent<SleepAlerter>().alerter_object = xo;
        // An alert_radius of 4 gives a trigger of 6; without a behaviour controller the radius is
        // 0.
        made.AddComponent<TriggerSphere>().Radius = 1.5f * (xo.GetBehaviorController()?.behaviorCfg.GetFloat("alert_radius") ?? 0);
        return made;
    }
}

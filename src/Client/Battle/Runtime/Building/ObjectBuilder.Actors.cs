/*
 * Builds two helper objects that are not fighters themselves: the side that owns fighters, and a
 * trigger sphere that stands where a sleeping fighter is. The life value decides whether a side
 * hangs under the lasting root or under the scene's root.
 */
namespace Dravo.Client;

public enum ACTOR_LIFE
{
    DELETE_ON_LOAD_SCENE = 0,
    DONT_DELETE = 1,
}

/// <summary>Sides and alerters.</summary>
public sealed partial class ObjectBuilder
{
    /// <summary>A side of a battle. Its camp is new each time.</summary>
    public static SceneObject CreateEmptyActor(ACTOR_LIFE life, JsonTree props)
    {
        props.prototype ??= ConfigManager.tables.Row<ActorGrowRow>(props.GetString("level"));
        string name = props.GetString("name");
        SceneObject? parent = life == ACTOR_LIFE.DONT_DELETE ? GlobalManager.root : GlobalManager.sceneRoot;
        SceneObject made = GlobalManager.CreateEmptyObject(parent, name.Length > 0 ? name : "empty_actor");
        made.CheckAddComponent<EventController>();
        PropController prop = made.CheckAddComponent<PropController>();
        prop.SetJson(props);
        // Must follow SetJson, so that the new camp replaces one that came with the record, and
        // precede OnStart.
        prop.SetString("camp", LocalUIDGenerator.NextUID(), false);
        prop.OnStart();
        made.CheckAddComponent<FormationController>();
        return made;
    }

    /// <summary>Wakes a sleeping fighter when an enemy comes near.</summary>
    public static SceneObject CreateSleepAlerter(SceneObject xo)
    {
        SceneObject made = GlobalManager.CreateEmptyObject(GlobalManager.sceneRoot, "alerter");
        made.Position = xo.Position;
        made.Tag = GlobalManager.TAG_TRIGGER_OBJECT;
        made.Layer = Layers.Number(GlobalManager.TAG_TRIGGER_OBJECT);
        made.AddComponent<SleepAlerter>().alerter_object = xo;
        // Half as wide again as the alert radius: 4 gives 6. A fighter without a behaviour
        // controller gets radius 0.
        made.AddComponent<TriggerSphere>().Radius = 1.5f * (xo.GetBehaviorController()?.behaviorCfg.AlertRadius ?? 0);
        return made;
    }
}

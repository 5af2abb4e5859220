/*
 * Runs one load as a routine: the mount, then the body, then the shadow, each created from a
 * template and waited for. StartLoad keeps mount and body in two owners, which ride, model and
 * value read. Cancel disposes of both and sets a flag that is checked after each creation. The job
 * ends either in Fail or in the callback followed by LOADED.
 */
using Dravo.Engine.Figures;

namespace Dravo.Client;

/// <summary>Loads a model, on a mount if there is one, and hands both over when they stand together.</summary>
public sealed class XLoadModel : IWaitForLoad
{
    private const string Saddle = "Ride_On";
    private const string Shadow = "shadow";

    private readonly string m_resPath = "";
    private readonly string m_ridePath = "";
    private readonly int m_layer;
    private readonly bool m_need_shadow;
    private readonly XUIEventCallback? m_cb;
    private readonly EngineResourceOwner m_ride = new(), m_object = new();
    private bool m_cancelled;

    /// <summary>
    /// An empty job. XModelPreviewer holds one until its first request, so it can read and cancel
    /// without a null check.
    /// </summary>
    public XLoadModel()
    {
    }

    public XLoadModel(int layer, string res_path, float scale, string ride_path, bool shadow, XUIEventCallback cb)
    {
        (m_layer, m_resPath, m_ridePath, m_need_shadow, m_cb) = (layer, res_path, ride_path, shadow, cb);
        m_scale = scale;
    }

    /// <summary>Kept for whoever places the model; loading does not apply it.</summary>
    public float m_scale { get; }

    /// <summary>What stands on the stage: the mount, or the model alone.</summary>
    public SceneObject? value => ride ?? model;

    public SceneObject? model => m_object.value;

    public SceneObject? ride => m_ride.value;

    public void Cancel()
    {
        // The flag is for an object still being made: no owner holds it yet, so StartLoad has to
        // destroy it on arrival.
        m_cancelled = true;
        m_ride.Dispose();
        m_object.Dispose();
    }

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        // Figures that are new to the library are looked up in a step of their own before any
        // object is created; what Find returns is not used here.
        foreach (string figure in (string[])[m_ridePath, m_resPath])
            if (FigureLibrary.Shared.IsNew(figure)) yield return new WorkAside(() => FigureLibrary.Shared.Find(figure));
        if (m_ridePath.Length > 0)
        {
            AsyncRoutine<SceneObject> mount = Create(null, m_ridePath);
            if (!mount.isOver) yield return mount.routineHandle;
            if (!Keep(mount.Value, m_ride)) yield break;
        }
        if (m_resPath.Length > 0)
        {
            // The mount must be in its owner by now, because the body is created below its saddle.
            // Without a mount the parent is null.
            AsyncRoutine<SceneObject> body = Create(ride?.FindSubObjectRecursive(Saddle), m_resPath);
            if (!body.isOver) yield return body.routineHandle;
            if (!Keep(body.Value, m_object)) yield break;
            model!.AddComponent<ResourcePackRef>().Init(m_resPath);
        }
        if (value is null)
        {
            Fail("there is nothing to load");
            yield break;
        }
        if (m_need_shadow && model is not null)
        {
            AsyncRoutine<SceneObject> shadow = Create(model, Shadow);
            if (!shadow.isOver) yield return shadow.routineHandle;
            // No owner holds the shadow, so after a cancel it is destroyed here. A shadow that
            // could not be made does not fail the job.
            if (m_cancelled)
            {
                shadow.Value?.Destroy();
                Fail("cancelled");
                yield break;
            }
        }
        // Called while the state is still LOADING and with an empty tree; the receiver reads the
        // figures from this object.
        m_cb?.Callback(new JsonTree());
        m_state = STATE.LOADED;
    }

    private AsyncRoutine<SceneObject> Create(SceneObject? parent, string path) =>
        ObjectBuilder.instance.StartRoutine<SceneObject>(
            ObjectBuilder.instance.CreateFromTemplateAsync(parent, path, Vector3.Zero, Quaternion.Identity, m_layer));

    /// <summary>A missing template and a cancelled load both end the job, so that nobody keeps it for ever.</summary>
    private bool Keep(SceneObject? made, EngineResourceOwner owner)
    {
        if (made is null)
        {
            Fail("the template is missing");
            return false;
        }
        if (m_cancelled)
        {
            made.Destroy();
            Fail("cancelled");
            return false;
        }
        owner.Own(made);
        return true;
    }
}

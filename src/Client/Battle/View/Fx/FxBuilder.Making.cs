using System.Collections.Frozen;

namespace Dravo.Client;

/// <summary>The life of an effect: taken from its pool, started, ended, given back.</summary>
public sealed partial class FxBuilder
{
    private static readonly FrozenDictionary<string, Type> s_kinds = MarkedTypes.ByName<FxKindAttribute>(typeof(FxBuilder).Assembly);
    private static readonly List<Renderer> s_renderers = [];

    private readonly ObjectCreateCallback m_create;
    private string m_wantedId = "";
    private string m_wantedType = "";

    public FxBuilder() => m_create = CreateWanted;

    /// <summary>
    /// Starts an effect, which owns the parameters from then on. One that is over at once, like a shaking screen, is
    /// returned as well. None for an unknown id or type.
    /// </summary>
    /// <param name="for_ui">Is no part of a battle and stays out of its record.</param>
    public SceneObject? CreateFxEffect(FxRecord ps, bool for_ui) => Create(ps, for_ui, null);

    /// <summary>Shows something that is on its way in the battle.</summary>
    public bool Follow(Flight flight, FxRecord ps) => Create(ps, false, flight) is not null;

    private SceneObject? Create(FxRecord ps, bool for_ui, Flight? flight)
    {
        if (!for_ui) Record(ps);
        string fx_id = ps.FxId;
        if (ConfigManager.tables.Row<FxRow>(fx_id) is not { } row) return null;
        ps.Tree.prototype ??= row;
        if (__AllocateFxObject(ps.Type, fx_id) is not { } made) return null;
        FxEffect fx = made.GetComponent<FxEffect>()!;
        if (fx is FlightFxEffect picture) picture.Followed = flight;
        fx.Init(ps);
        if (fx.State != FxEffect.STATE.INITED) return made;
        PlayFromStart(fx);
        if (GlobalManager.instance.currentBattleState is not null) AddFx(fx);
        return made;
    }

    public static void DestroyFxEffect(string fxUID)
    {
        if (s_instance?.GetFxObj(fxUID) is { IsDestroyed: false, ActiveInHierarchy: true } made) DestroyFxEffect(made.GetComponent<FxEffect>()!);
    }

    public static void DestroyFxEffect(FxEffect fx)
    {
        if (fx.State != FxEffect.STATE.INITED) return;
        SceneObject made = fx.Object;
        RecordEnd(fx);
        fx.HideTemplate();
        for (int i = made.ChildCount - 1; i >= 0; i--) ResourceObjectPool.instance.Free(made.Child(i));
        fx.Dispose();
        s_instance?.RemoveFx(fx);
        EmptyObjectPool.instance.Free(made);
    }

    public SceneObject? __AllocateFxObject(string type, string fx_id)
    {
        (m_wantedType, m_wantedId) = (type, fx_id);
        SceneObject? made = EmptyObjectPool.instance.Allocate(GlobalManager.sceneRoot, type, Vector3.Zero, Quaternion.Identity, m_create);
        if (made is not null) made.Name = fx_id;
        return made;
    }

    public FxEffect? CreateFxObject(SceneObject go, string fxID, string type)
    {
        if (ConfigManager.tables.Row<FxRow>(fxID) is not { } row) return null;
        if (type.Length == 0) type = row.Type;
        if (s_kinds.TryGetValue(type, out Type? kind)) return (FxEffect)go.AddComponent(kind);
        Log.Error("fail to find fx type fx id:" + fxID);
        return null;
    }

    /// <summary>A record names its effects.</summary>
    private static void Record(FxRecord ps)
    {
        PlaybackRecorder recorder = PlaybackRecorder.instance;
        if (!recorder.isNeedRecord) return;
        if (ps.Uid.Length == 0) ps.Uid = LocalUIDGenerator.NextUID();
        recorder.RecordCreateFx(ps);
    }

    /// <summary>In a replay all others end by themselves, as they did in the battle.</summary>
    private static void RecordEnd(FxEffect fx)
    {
        PlaybackRecorder recorder = PlaybackRecorder.instance;
        if (recorder.isNeedRecord && fx.keep_time == 0 && !fx.fx_type.Contains("fly") && !fx.fx_type.Contains("fall")) recorder.RecordDestroyFx(fx.uid);
    }

    private SceneObject? CreateWanted()
    {
        SceneObject made = GlobalManager.CreateEmptyObject(GlobalManager.sceneRoot, m_wantedId);
        if (CreateFxObject(made, m_wantedId, m_wantedType) is not null) return made;
        made.DestroyNow();
        return null;
    }

    /// <summary>A template that was used before is shown from its first moment again.</summary>
    private static void PlayFromStart(FxEffect fx)
    {
        if (!fx.fxObject.IsAlive()) return;
        fx.fxObject.GetComponentsInChildren(s_renderers);
        foreach (Renderer renderer in s_renderers)
        {
            renderer.Enabled = true;
            if (renderer is not ParticleSystem particles) continue;
            particles.Clear();
            particles.Play();
        }
    }
}

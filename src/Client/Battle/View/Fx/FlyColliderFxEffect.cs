namespace Dravo.Client;

/// <summary>A projectile that flies straight to a point and tells of every fighter it passes closely, of each once.</summary>
[FxKind("fly_collider")]
public sealed class FlyColliderFxEffect : FxEffect
{
    private const float UsualSpeed = 8;
    private const float Arrived = 0.05f;

    /// <summary>The look around reaches further than the way between two looks, so that nobody slips through.</summary>
    private const float Reach = 1.6f;

    private static readonly List<Collider> s_near = [];

    private readonly HashSet<SceneObject> m_memory = [];
    private float m_speed;
    private float m_delay;
    private Vector3 m_lockedPos;
    private Vector3 m_lastCheckPos;

    public float radius => m_prop.GetFloat("width", 1);

    private bool IsWaiting => IsFirstStep || GetTime() < m_delay;

    public override void Init(JsonTree ps)
    {
        try
        {
            base.Init(ps);
            m_memory.Clear();
            m_lastCheckPos = default;
            float height = ps.GetFloat("height");
            if (ps.GetSceneObject("src_object") is { IsDestroyed: false } src) Object.SyncTransform(AttachPointOf(src, ps.GetString("src_bone", HitPoint)));
            else Object.Position = AtHeight(PositionOf("src_pos"), height);
            ShowTemplate(isFlying: true);
            m_lockedPos = AtHeight(PositionOf("tgt_pos"), height);
            m_speed = ps.GetFloat("speed", UsualSpeed);
            m_delay = GetTime() + ps.GetFloat("fly_delay");
            LaterInit(ps);
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e);
            FlyColliderEnd();
        }
    }

    public override void OnRenderFrameUpdate()
    {
        if (m_paused || IsWaiting) return;
        Object.Position = Steering.Towards(Object.Position, m_lockedPos, m_speed * BattleTime.deltaTime);
        Object.LookAt(m_lockedPos);
    }

    public override void OnLogicFrameUpdate()
    {
        int life = Life;
        base.OnLogicFrameUpdate();
        if (Life == life && !IsWaiting) CheckHit();
    }

    public override void Dispose()
    {
        m_memory.Clear();
        base.Dispose();
    }

    private void CheckHit()
    {
        int life = Life;
        Vector3 here = Object.Position;
        if (Vector3.DistanceSquared(here, m_lastCheckPos) > radius)
        {
            m_lastCheckPos = here;
            s_near.Clear();
            World.Current.Physics.OverlapSphere(Layers.Number(GlobalManager.TAG_LOGIC_OBJECT), here, radius * Reach, s_near);
            foreach (Collider near in s_near)
                if (Life == life) Meet(near.Object);
        }
        if (Life == life && Vector3.DistanceSquared(here, m_lockedPos) < Arrived) FlyColliderEnd();
    }

    private void Meet(SceneObject go)
    {
        if (go.IsLogicObject() && m_memory.Add(go)) OnHit(go);
    }

    private void OnHit(SceneObject go)
    {
        if (!go.IsNullOrDead()) Tell(m_hit_call_back, "on_hit", go);
    }

    private void FlyColliderEnd()
    {
        int life = Life;
        Tell(m_over_call_back, "on_over");
        if (Life != life) return;
        ShowHit(null, HitPoint);
        OnPlayOver();
    }

    private static Vector3 AtHeight(Vector3 place, float height) => height > 0 ? place with { Y = height } : place;
}

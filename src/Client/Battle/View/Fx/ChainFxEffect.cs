using SkiaSharp;

namespace Dravo.Client;

/// <summary>A beam between attach points of two fighters. It reports its hit when it ends.</summary>
[FxKind("chain")]
public sealed class ChainFxEffect : FxEffect
{
    public new enum STATE { CHAIN = 0, END = 1 }

    private readonly List<LineRenderer> m_lineRenders = [];
    private STATE m_state;
    private SceneObject? m_lockedTarget;
    private SceneObject? m_src_object;
    private SceneObject? m_target;
    private SceneObject? m_internal_hit_fx;

    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        m_state = STATE.END;
        m_lineRenders.Clear();
        m_target = ps.GetSceneObject("target_object");
        try
        {
            if (ps.GetSceneObject("src_object") is not { IsDestroyed: false } src || !m_target.IsAlive())
            {
                ChainEnd();
                return;
            }
            m_src_object = AttachPointOf(src, ps.GetString("src_bone"));
            m_lockedTarget = AttachPointOf(m_target, ps.GetString("tgt_bone", HitPoint));
            Object.SyncTransform(m_src_object);
            ShowTemplate();
            SetUpLines();
            LaterInit(ps);
            m_state = STATE.CHAIN;
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e);
            ChainEnd();
        }
    }

    public override void OnRenderFrameUpdate()
    {
        if (m_state == STATE.END) return;
        if (m_lockedTarget.IsAlive() && m_src_object.IsAlive()) Draw(m_src_object.Position, m_lockedTarget.Position);
        else ChainEnd();
    }

    public override void OnLogicFrameUpdate()
    {
        if (m_state != STATE.END && !m_paused && IsSelfDestroy() && GetTime() > m_overTime) ChainEnd();
    }

    public override void Dispose()
    {
        foreach (LineRenderer line in m_lineRenders) line.From = line.To = default;
        m_lineRenders.Clear();
        (m_target, m_lockedTarget, m_src_object, m_internal_hit_fx) = (null, null, null, null);
        base.Dispose();
    }

    private void ChainEnd()
    {
        int life = Life;
        m_state = STATE.END;
        Tell(m_hit_call_back, "on_hit", m_target);
        if (Life != life) return;
        Tell(m_over_call_back, "on_over");
        if (Life == life) OnPlayOver();
    }

    private void SetUpLines()
    {
        if (!m_fx.IsAlive()) return;
        m_internal_hit_fx = m_fx.Find("Hit");
        m_fx.GetComponentsInChildren(m_lineRenders);
        string start = m_prop.GetString("color1"), end = m_prop.GetString("color2");
        if (start.Length > 0 && end.Length > 0)
            foreach (LineRenderer line in m_lineRenders) (line.StartColour, line.EndColour) = (ColourOf(start), ColourOf(end));
        Draw(m_src_object!.Position, m_lockedTarget!.Position);
    }

    private void Draw(Vector3 from, Vector3 to)
    {
        foreach (LineRenderer line in m_lineRenders) (line.From, line.To) = (from, to);
        if (m_internal_hit_fx.IsAlive()) m_internal_hit_fx.Position = to;
    }

    private static Vector4 ColourOf(string name)
    {
        SKColorF colour = XColorTable.NameToColor(name);
        return new Vector4(colour.Red, colour.Green, colour.Blue, colour.Alpha);
    }
}

namespace Dravo.Client;

/// <summary>A picture at a place of the field, turned like its sender.</summary>
[FxKind("scene")]
public sealed class SceneFxEffect : FxEffect
{
    public Vector3 position => m_prop.Start;

    public override void Init(FxRecord ps)
    {
        base.Init(ps);
        Object.Position = position + SeenPlace.Aside(ps.OverObject);
        if (m_sender.IsAlive()) Object.Rotation = m_sender.Rotation;
        ShowTemplate();
        LaterInit(ps);
    }
}

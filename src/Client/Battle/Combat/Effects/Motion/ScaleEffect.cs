namespace Dravo.Client;

/// <summary>Makes its bearer look larger or smaller.</summary>
[EffectType("Scale")]
public sealed class ScaleEffect(JsonTree prop) : XObjectEffect(prop)
{
    private readonly float m_targetScale = prop.GetFloat("scale");
    private readonly float m_speed = prop.GetFloat("scale_speed", 1);
    private string m_uid = "";

    public override bool Start()
    {
        base.Start();
        m_uid = Avatar?.Scale(m_targetScale, m_speed, "") ?? "";
        return true;
    }

    protected override void OnStop()
    {
        base.OnStop();
        Avatar?.CancelScale(m_uid);
        Avatar?.Scale(1, m_speed, "");
    }
}

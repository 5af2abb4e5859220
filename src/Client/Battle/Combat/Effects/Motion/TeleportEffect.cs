namespace Dravo.Client;

/// <summary>Puts its bearer in front of the attack's first target.</summary>
[EffectType("Teleport")]
public sealed class TeleportEffect(JsonTree prop) : XObjectEffect(prop)
{
    public override bool Start()
    {
        base.Start();
        if (m_master.IsAlive() && m_prop.GetObject("targets") is List<SceneObject> { Count: > 0 } targets
            && targets[0].IsAlive() && targets[0].GetFrontGridPosition(1) is { } place)
        {
            MoveController.Teleport(m_master, place, targets[0]);
            return true;
        }
        Stop();
        return false;
    }
}

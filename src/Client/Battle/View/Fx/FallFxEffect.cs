namespace Dravo.Client;

/// <summary>
/// Something dropped from above: finds the ground below a point and sends a projectile of its own row down to it.
/// </summary>
[FxKind("fall")]
public sealed class FallFxEffect : FxEffect
{
    private const float AboveGround = 0.1f;

    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        Object.Position = PositionOf("src_pos");
        Vector3 above = Object.Position + Vector3.UnitY * ps.GetFloat("height");
        Vector3 down = Vector3.Transform(-Vector3.UnitY, Quaternion.CreateFromAxisAngle(Vector3.UnitX, ps.GetFloat("angle") * MathF.PI / 180));
        if (GlobalManager.RaycastTerrain(new Ray(above, down), out RayHit ground) is not null)
        {
            if (!GlobalManager.instance.isPlayback) Drop(ps, above, ground.Point + Vector3.UnitY * AboveGround);
        }
        else
        {
            string scene = GlobalManager.instance.currentScene.GetString("scene_name", "unknown");
            Log.Info($"fall fx can not RaycastTerrain:scene name {scene} unit_pos:{above}");
            // Whoever waits for the hit still gets it.
            Tell(m_hit_call_back, "on_hit");
        }
        OnPlayOver();
    }

    private void Drop(JsonTree ps, Vector3 from, Vector3 to)
    {
        FxBuilder.instance.CreateFxEffect(
            JsonTree.Create(
                "fx_id", ps.GetString("fx_id"), "sender", m_sender, "src_pos", from, "tgt_pos", to, "type", "fly", "speed", ps.GetFloat("speed", 8),
                "on_hit", m_hit_call_back, "userdata", m_userdata),
            false);
    }
}

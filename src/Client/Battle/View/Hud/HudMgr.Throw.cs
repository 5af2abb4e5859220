namespace Dravo.Client;

/// <summary>Chests fly out of a fallen enemy in rings.</summary>
public sealed partial class HudMgr
{
    /// <param name="see">How steeply they rise, in degrees.</param>
    /// <param name="init_dist">Of the first ring. Each further one holds twice as many and flies twice as far and as long.</param>
    /// <param name="cb">Called for each object.</param>
    public static void BatchThrow(List<SceneObject> gos, float see, float init_dist, int init_count, float init_time, Action? cb)
    {
        (int n, float d, float t) = (Math.Max(1, init_count), init_dist, init_time);
        for (int thrown = 0; thrown < gos.Count; thrown += n, n *= 2, d *= 2, t *= 2)
        {
            n = Math.Min(gos.Count - thrown, n);
            for (int i = 0; i < n; i++) Throw(gos[thrown + i], i * 360f / n, see, d, t, cb);
        }
    }

    public static void Throw(SceneObject go, float yaw, float see, float dist, float dt, Action? cb)
    {
        Vector3 way = Vector3.Transform(go.Forward, Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw * MathF.PI / 180)) * dist;
        Vector3 top = go.Position + way / 2 + Vector3.UnitY * (dist * 0.5f * MathF.Tan(see * MathF.PI / 180));
        MoveTween flight = World.Current.Moves.Move(go, [go.Position, top, go.Position + way], dt, Ease.OutExpo, "", 0, isManual: false);
        if (cb is not null) flight.Finished = () => cb();
    }
}

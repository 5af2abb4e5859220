namespace Dravo.Client;

/// <summary>All that is under way in a level, in the order in which it set out.</summary>
public sealed class Flights
{
    private const float AboveGround = 0.1f;

    private static readonly Stack<Projectile> s_free = new();

    private readonly List<Flight> m_running = [];

    public static Flights instance => AttackMgr.instance.flights;

    public int Count => m_running.Count(static flight => !flight.IsOver);

    /// <summary>Parameters to launch with. They are taken back when nobody needs them any more.</summary>
    internal FxParameters Parameters { get; } = new();

    /// <summary>Sends something off and shows it; none for an unknown kind, and for what falls where there is no ground.</summary>
    public Flight? Launch(FxRecord ps)
    {
        ps.Tree.prototype ??= ConfigManager.tables.Row<FxRow>(ps.FxId);
        bool falls = FxHelper.IsFallFx(ps.Type);
        Flight? flight = falls ? Drop(ps) : SetOut(ps);
        if (falls || flight is not { IsOver: false } || !BattleNews.SetOut(flight, ps)) Parameters.GiveBack(ps);
        return flight;
    }

    /// <summary>Sends something off that nobody sees yet.</summary>
    public Flight? SetOut(FxRecord ps)
    {
        if (Make(ps.Type) is not { } flight) return null;
        // Only now is it sure which battle this is, and whether a rage skill holds it.
        if (m_running.Count == 0) AttackMgr.instance.ListenToFreeze();
        m_running.Add(flight);
        flight.Begin(ps);
        return flight;
    }

    /// <summary>Finds the ground below a point and lets something fall there.</summary>
    public Flight? Drop(FxRecord ps)
    {
        Vector3 above = (ps.SrcPos ?? default) + Vector3.UnitY * ps.Height;
        (float sin, float cos) = Steady.SinCos(ps.Angle * MathF.PI / 180);
        if (GlobalManager.RaycastTerrain(new Ray(above, new Vector3(0, -cos, -sin)), out RayHit ground) is null)
        {
            string scene = GlobalManager.instance.currentScene.GetString("scene_name", "unknown");
            Log.Info($"fall fx can not RaycastTerrain:scene name {scene} unit_pos:{above}");
            // Whoever waits for the hit still gets it.
            ps.OnHit?.Invoke(XEvent.Create("on_hit", "userdata", ps.Userdata));
            return null;
        }
        return Launch(JsonTree.Create(
            "fx_id", ps.FxId, "sender", ps.Sender, "src_pos", above, "tgt_pos", ground.Point + Vector3.UnitY * AboveGround,
            "type", "fly", "speed", ps.Speed, "on_hit", ps.OnHit, "userdata", ps.Userdata, "over_object", ps.OverObject));
    }

    internal void Step()
    {
        // Those that ended in the last step: by now their pictures know.
        m_running.RemoveAll(static flight => flight.IsOver && Free(flight));
        bool isLogicStep = BattleTime.instance!.frameCount % BattleTime.loginFrameRate == 0;
        for (int i = 0; i < m_running.Count; i++) m_running[i].Step(isLogicStep);
    }

    internal void StepArcs()
    {
        for (int i = 0; i < m_running.Count; i++) m_running[i].StepArc();
    }

    internal void CheckFreeze()
    {
        foreach (Flight flight in m_running) flight.CheckFreeze();
    }

    private static Flight? Make(string type)
    {
        if (FxHelper.IsFlyColliderFx(type)) return new Sweep();
        if (FxHelper.IsChainFx(type)) return new Beam();
        if (type is "fly" or "fly_sin" or "spline_fly" or "fly_surround") return s_free.TryPop(out Projectile? used) ? used : new Projectile();
        Log.Error("nothing flies like " + type);
        return null;
    }

    private static bool Free(Flight flight)
    {
        flight.Release();
        if (flight is Projectile { IsKept: false } shot) s_free.Push(shot);
        return true;
    }
}

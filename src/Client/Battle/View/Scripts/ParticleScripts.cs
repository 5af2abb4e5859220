namespace Dravo.Client;

/// <summary>Lets an object's particles run in one window of its life.</summary>
public sealed class Firebirth : Component
{
    /// <summary>Seconds until the particles begin; counts on below 0.</summary>
    [Layout] public float emittime = 0.3f;

    [Layout] public float endemittime = 3;

    private ParticleSystem? m_particles;

    protected override void OnStarted()
    {
        m_particles = Object.GetComponent<ParticleSystem>();
        m_particles?.Stop();
    }

    protected override void OnFrame()
    {
        emittime -= World.Current.Clock.DeltaTime;
        bool runs = emittime < 0 && emittime > -endemittime;
        if (m_particles is null || runs == m_particles.IsPlaying) return;
        if (runs) m_particles.Play();
        else m_particles.Stop();
    }
}

/// <summary>Draws a weapon's trail after everything has moved.</summary>
public sealed class UseScript : Component
{
    private const float Step = 0.033f;

    [Layout] public WeaponTrail? weapon;

    protected override void OnLateFrame()
    {
        if (!weapon.IsAlive()) return;
        double now = World.Current.Clock.Time;
        if (weapon.Lifetime > 0) weapon.Advance(now - Step + 0.02f);
        else weapon.Clear();
        weapon.Rebuild(now, Step);
    }
}

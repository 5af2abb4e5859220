/*
 * Steps a small world frame by frame and checks when effect components show, move, hide and remove
 * their objects. Each test builds its objects by hand, sets the fields that content would
 * otherwise set, and counts steps against the delays. Templates are inactive objects, so that
 * looking up a name finds the copy on show and not the template it was made from.
 */
using Dravo.Engine.Effects;

namespace Dravo.Tests.World3D;

[Collection("client")]
public sealed class EffectScriptTests : IDisposable
{
    private readonly CoreWorld _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Blow_projectile_and_damage_follow_each_other_and_leave_nothing_behind()
    {
        SceneObject target = _game.World.Templates.Create("knight_m")!;
        target.Position = new Vector3(0, 0, 5);
        EffectScript script = new SceneObject("staged").AddComponent<EffectScript>();
        (script.m_HitEffect, script.m_Projectile, script.m_DmgEffect) = (Template("hit"), Template("shot"), Template("damage"));
        (script.m_fHitDealy, script.m_fProjectileDealy, script.m_fDMGDealy, script.m_fProjectileSpeed) = (0.2f, 5, 0.2f, 0.5f);
        script.m_szTargetHurtAmi = "Damage";
        script.SetTarget(target);
        // The state is set last, when target, templates and delays are in place, because the next
        // step already acts on it.
        script.m_EffectState = EffectScript.EFFECTSTATE.HIT;

        _game.Step();
        Assert.NotNull(_game.World.Find("hit"));
        _game.Step(7);
        Assert.Null(_game.World.Find("hit"));
        Vector3 early = _game.World.Find("shot")!.Position;
        _game.Step();
        // The projectile's speed counts per step and not per second: 0.5 is the way covered in a
        // single one.
        Assert.Equal(0.5f, Vector3.Distance(early, _game.World.Find("shot")!.Position), 0.001f);
        // At 0.5 a step, ten steps cover the 5 units between the origin and the target, so the
        // shot has arrived and the hurt clip and the damage effect have begun.
        _game.Step(10);
        Assert.Null(_game.World.Find("shot"));
        Assert.Equal("Damage", target.GetComponent<Animation>()!.Current!.Name);
        Assert.Equal(target.Position, _game.World.Find("damage")!.Position);
        _game.Step(8);
        Assert.Null(_game.World.Find("damage"));
        // Only copies may be removed; the template is needed for the next blow.
        Assert.True(script.m_Projectile.IsAlive());
    }

    [Fact]
    public void A_delayed_effect_shows_its_one_copy_after_each_enabling()
    {
        EFPlay play = new SceneObject("late").AddComponent<EFPlay>();
        play.EFTemplate = Template("glow");
        // Switched off while the delay is set, so that the wait begins with the enabling below.
        play.Enabled = false;
        play.waitTime = 0.5f;
        play.Enabled = true;
        // Steps of a thirtieth of a second would fit these counts: 14 make 0.47 seconds, short of
        // the 0.5 to wait, and 17 make 0.57.
        _game.Step(14);
        Assert.Null(play.EFTemplateClone);
        _game.Step(3);
        SceneObject copy = play.EFTemplateClone!;
        Assert.True(copy.ActiveInHierarchy);
        play.Enabled = false;
        Assert.False(copy.ActiveSelf);
        play.Enabled = true;
        // A wait broken off after five steps must not run on while the component is disabled, so
        // the copy stays hidden through the 17 steps that follow.
        _game.Step(5);
        play.Enabled = false;
        _game.Step(17);
        Assert.False(copy.ActiveSelf);
        play.Enabled = true;
        _game.Step(17);
        // The second showing uses the first copy again; a new one each time would leave the old
        // ones lying in the world.
        Assert.Same(copy, play.EFTemplateClone);
        Assert.True(copy.ActiveInHierarchy);
    }

    /// <summary>Smoke over a chimney has been rising since the city was opened.</summary>
    [Fact]
    public void What_repeats_goes_on_after_weeks_as_in_the_first_minute()
    {
        ParticleSystem smoke = new SceneObject("smoke").AddComponent<ParticleSystem>();
        smoke.Effect = EffectLibrary.Shared.Names.First(static name => EffectLibrary.Shared.Find(name).Repeats);
        smoke.Play();
        // Sixty days are 5,184,000 seconds, where neighbouring floats lie 0.5 apart. A clock that
        // simply kept counting there would swallow steps of 1/60, and the difference measured
        // below would not come to 10.
        smoke.Simulate((float)TimeSpan.FromDays(60).TotalSeconds);
        _game.Step();
        float before = smoke.Time;
        _game.World.Run(10, 1 / 60f);
        Assert.Equal(10, smoke.Time - before, 0.01f);
    }

    [Fact]
    public void A_fading_texture_takes_its_object_away_at_the_end()
    {
        SceneObject plane = new("plane");
        PlaneRenderer renderer = plane.AddComponent<PlaneRenderer>();
        UvAnims fade = plane.AddComponent<UvAnims>();
        (fade.SetColor_a, fade.SetColor_b, fade.ColoSpeed, fade.AutoDelete_b, fade.Times) = (Vector4.One, Vector4.Zero, 10, true, 0.5f);
        _game.Step(12);
        // After 12 steps the tint still has its full alpha although the texture has already moved:
        // scrolling does not wait for the fade.
        Assert.Equal(1, renderer.Material.GetColour("_TintColor").W);
        Assert.NotEqual(Vector2.Zero, renderer.Material.GetTextureOffset());
        _game.Step(30);
        Assert.False(plane.IsAlive());
    }

    [Fact]
    public void Particles_run_in_their_window_only()
    {
        SceneObject fire = _game.World.Templates.Create("effects/burn")!;
        fire.AddComponent<Firebirth>();
        ParticleSystem particles = fire.GetComponent<ParticleSystem>()!;
        // Looks before, in and after the window: silent after 6 steps, playing after 66, silent
        // again after 126.
        _game.Step(6);
        Assert.False(particles.IsPlaying);
        _game.Step(60);
        Assert.True(particles.IsPlaying);
        _game.Step(60);
        Assert.False(particles.IsPlaying);
    }

    [Fact]
    public void A_scrolling_texture_moves_five_times_a_second()
    {
        TextureWidget shown = new SceneObject("clouds").AddComponent<TextureWidget>();
        // With the vertical speed at 0 only X may move, at the speed the component has by itself.
        shown.Object.AddComponent<XUvScroller>().scrollSpeedY = 0;
        _game.Step(60);
        Assert.InRange(shown.Part.X, 0.001f, 0.1f);
        Assert.Equal(0, shown.Part.Y);
    }

    private static SceneObject Template(string name)
    {
        SceneObject made = new SceneObject(name);
        made.SetActive(false);
        return made;
    }
}

/*
 * Launches single projectiles through FxBuilder and checks where they are and what they report.
 * Launch installs callbacks that write each hit and each end into _told, so a test runs the battle
 * for a while and compares that list. The times chosen lie shortly before or after a computed
 * arrival, so changing a speed or a distance means working them out again. xUnit creates the class
 * anew for each test case, which gives each one a fresh field and an empty list.
 */
using System.Globalization;

namespace Dravo.Tests.Battle;

/// <summary>Projectiles on their way: what they tell, when, and what is left of them.</summary>
[Collection("client")]
public sealed class FlightTests : IDisposable
{
    private readonly Field _field = new Field(a: 2, b: 3).Still();
    private readonly List<string> _told = [];

    public void Dispose() => _field.Dispose();

    [Fact]
    public void A_flight_takes_as_long_as_its_way()
    {
        // Four units at the default speed of 8 take 0.5 s: after 0.3 s the arrow is near 2.4, and
        // after 0.7 s it has arrived and its effect has been removed.
        SceneObject fx = Launch("src_pos", Vector3.Zero, "tgt_pos", new Vector3(0, 0, 4));
        _field.Battle.Run(0.3f);
        Assert.InRange(fx.Position.Z, 2, 2.6f);
        _field.Battle.Run(0.4f);
        Assert.Equal(["hit nobody at 4.0", "over"], _told);
        Assert.Equal(0, FxBuilder.instance.Count);
    }

    [Fact]
    public void An_arc_rises_to_its_angle()
    {
        SceneObject fx = Launch("src_pos", Vector3.Zero, "tgt_pos", new Vector3(0, 0, 10), "angle", 30f, "fly_time", 1f);
        _field.Battle.Run(0.5f);
        // Halfway along the 10 units the height is 5 * tan 30°, about 2.89, so the angle is that
        // of the straight line from the start to the top of the arc.
        Assert.Equal(5 * MathF.Tan(MathF.PI / 6), fx.Position.Y, 0.2f);
        _field.Battle.Run(0.6f);
        Assert.Equal(["hit nobody at 10.0", "over"], _told);
    }

    [Fact]
    public void A_list_is_hit_in_turn_without_the_dead_and_nobody_twice_in_a_row()
    {
        _field.B(1).GetBehaviorController()!.__goDeath();
        // The second b0 repeats the target just hit and b1 is dead, so four entries give two hits,
        // and "over" comes once, after the last.
        Launch("src_object", _field.A(), "targets", new List<SceneObject> { _field.B(0), _field.B(0), _field.B(1), _field.B(2) }, "fly_time", 0.2f);
        _field.Battle.Run(2);
        Assert.Equal(["hit b0", "hit b2", "over"], _told.Select(static t => t.Split(" at")[0]));
    }

    [Fact]
    public void A_projectile_waits_with_its_archer_and_dies_with_its_target()
    {
        // The delay of 0.3 s outlasts the first run of 0.2 s, so the arrow must still sit on the
        // bone after its archer has been moved. The target is then destroyed before departure,
        // which ends the flight without a hit.
        SceneObject fx = Launch("src_object", _field.A(), "src_bone", "Attach_Top", "target_object", _field.B(), "fly_delay", 0.3f, "is_follow_bone_when_delay", 1);
        _field.Place(_field.A(), 2, 2);
        _field.Battle.Run(0.2f);
        Assert.Equal(_field.A().GetAnimationController()!.CheckFindAttach("Attach_Top")!.Position, fx.Position);
        _field.B().DestroyNow();
        _field.Battle.Run(0.4f);
        Assert.Equal(["over"], _told);
    }

    [Fact]
    public void A_flight_without_an_end_tells_so()
    {
        Launch("src_pos", Vector3.Zero);
        // No battle step has run: the end is reported while the effect is being created.
        Assert.Equal(["over"], _told);
        _field.Game.ExpectErrors("has no tgt_pos");
    }

    /// <summary>Those it passes are told once each, the dead and those aside not at all.</summary>
    [Fact]
    public void A_collider_tells_whom_it_passes()
    {
        (float x, float z) = (_field.B(0).Position.X, _field.B(0).Position.Z);
        // The path runs along x from z - 4 to z + 10, 14 units in 1.4 s. b1 stands half a unit
        // aside and is still touched, b2 is 6 units off, and the hero of side A lies dead right on
        // the line.
        _field.B(1).Position = new Vector3(x + 0.5f, 0, z + 4);
        _field.B(2).Position = new Vector3(x + 6, 0, z + 2);
        _field.A().Position = new Vector3(x, 0, z + 6);
        _field.A().GetBehaviorController()!.__goDeath();
        Launch("type", "fly_collider", "src_pos", new Vector3(x, 0, z - 4), "tgt_pos", new Vector3(x, 0, z + 10), "height", 1.5f, "speed", 10f);
        _field.Battle.Run(2);
        Assert.Equal(["hit b0", "hit b1", "over"], _told.Select(static t => t.Split(" at")[0]));
    }

    [Fact]
    public void What_falls_lands_below()
    {
        Vector3 place = _field.Cell(0, 5);
        // Falling 10 units at speed 20 takes 0.5 s, so nothing is told after 0.4 s and the hit is
        // there after 0.7 s.
        Launch("fx_id", "falling_star", "src_pos", place, "height", 10f, "speed", 20f);
        _field.Battle.Run(0.4f);
        Assert.Empty(_told);
        _field.Battle.Run(0.3f);
        Assert.Equal([string.Create(CultureInfo.InvariantCulture, $"hit nobody at {place.Z:f1}")], _told);

        // With no ground to land on, the hit is told during Launch itself, so the count reaches
        // two without a step.
        World.Current.Find("/SceneRoot/Ground")!.DestroyNow();
        Launch("fx_id", "falling_star", "src_pos", place, "height", 10f);
        Assert.Equal(2, _told.Count);
    }

    [Fact]
    public void A_frozen_projectile_stands_in_the_air()
    {
        SceneObject fx = Launch("src_pos", Vector3.Zero, "tgt_pos", new Vector3(0, 0, 10), "angle", 30f, "fly_time", 1f);
        _field.Battle.Run(0.5f);
        fx.GetComponent<FxEffect>()!.Pause();
        Vector3 held = fx.Position;
        // Three seconds would be enough to finish the flight of one second, so the position holds
        // only if the pause stops the flight's clock. Half a second is left, which the 0.6 s after
        // Resume covers.
        _field.Battle.Run(3);
        Assert.Equal(held, fx.Position);
        fx.GetComponent<FxEffect>()!.Resume();
        _field.Battle.Run(0.6f);
        Assert.Equal("over", _told[^1]);
    }

    /// <summary>Objects are used again; what happened to one in its last life must not reach into the next.</summary>
    [Fact]
    public void A_used_object_begins_anew()
    {
        SceneObject first = Launch("src_pos", Vector3.Zero, "tgt_pos", new Vector3(0, 0, 10), "angle", 30f, "fly_time", 1f);
        _field.Battle.Run(0.5f);
        // Destroyed in mid-arc, so that position, angle and progress are all there to leak into
        // the next use.
        FxBuilder.DestroyFxEffect(first.GetComponent<FxEffect>()!);
        SceneObject second = Launch("src_pos", Vector3.Zero, "tgt_pos", new Vector3(0, 0, 1), "fly_delay", 5f);
        // Proves that the object really was used again; otherwise the checks below would say
        // nothing. The new delay of 5 s outlasts the run, so any movement or report would come
        // from the earlier life.
        Assert.Same(first, second);
        _field.Battle.Run(2);
        Assert.Equal(Vector3.Zero, second.Position);
        Assert.Empty(_told);
    }

    /// <summary>When an effect ends, what it once sent to its bearer may be another shot by now.</summary>
    [Fact]
    public void An_effect_ends_its_own_flight_only()
    {
        XEffect effect = _field.A().Put(_field.B(), "Basic", "fx_id", "arrow");
        _field.Battle.Run(0.2f);
        Assert.Equal(1, Flights.instance.Count);
        _field.Battle.Run(5);
        Assert.Equal(0, Flights.instance.Count);
        // The effect's own arrow is gone by now, though the effect has not been stopped. Stop must
        // leave this new flight alone, which needs 1 s for its 8 units.
        Launch("src_pos", Vector3.Zero, "tgt_pos", new Vector3(0, 0, 8));
        effect.Stop();
        _field.Battle.Run(1.5f);
        Assert.Equal(["hit nobody at 8.0", "over"], _told);
    }

    /// <summary>In a circle, and in straight lines from place to place.</summary>
    [Theory]
    [InlineData(0, 90f)]
    [InlineData(4, 6f)]
    public void What_has_arrived_may_circle_for_a_while(int coordinates, float speed)
    {
        // Arrival comes at 1 s, the circling lasts until 2 s, and the object is hidden 2 s after
        // arrival, at 3 s. The checks at 1.2, 1.8, 2.3, 2.7 and 3.5 s therefore see it arrived,
        // moving, at rest, still at rest and gone.
        SceneObject fx = Launch(
            "type", "fly_surround", "src_pos", Vector3.Zero, "tgt_pos", new Vector3(0, 0, 8), "fly_time", 1f,
            "surround_radius", 2f, "surround_speed", speed, "surround_coor", coordinates, "surround_time", 1f, "hit_delay_hidden_time", 2f);
        _field.Battle.Run(1.2f);
        Assert.Equal("over", _told[^1]);
        Vector3 arrived = fx.Position;
        _field.Battle.Run(0.6f);
        // Two points on a circle of radius 2 are at most 4 apart; the limit of 2.6 from the centre
        // leaves some room beyond the radius.
        Assert.InRange(Vector3.Distance(arrived, fx.Position), 0.5f, 4);
        Assert.InRange(Vector3.Distance(new Vector3(0, 0, 8), fx.Position), 0, 2.6f);
        _field.Battle.Run(0.5f);
        Vector3 rested = fx.Position;
        _field.Battle.Run(0.4f);
        Assert.Equal(rested, fx.Position);
        _field.Battle.Run(0.8f);
        Assert.Equal(0, FxBuilder.instance.Count);
        Assert.Equal(2, _told.Count);
    }

    /// <summary>
    /// Takes alternating keys and values. They are merged over the defaults, so a caller's "speed"
    /// or "fx_id" wins. The callbacks must be in place before the effect is created, since some
    /// flights report during creation.
    /// </summary>
    private SceneObject Launch(params object?[] parameters)
    {
        JsonTree ps = JsonTree.Create("fx_id", "arrow", "hit_fx", "", "speed", 8f);
        ps.Merge(JsonTree.Create(parameters));
        // A hit without a target, or whose target has no uid, is written as "nobody". The
        // invariant culture keeps the decimal point the same on every machine.
        ps.SetEventCallback("on_hit", e => _told.Add(string.Create(CultureInfo.InvariantCulture,
            $"hit {e.ps.GetSceneObject("target")?.GetPropController()?.GetString("uid") ?? "nobody"} at {(e.ps.GetObject("pos") as Vector3?)?.Z:f1}")));
        ps.SetEventCallback("on_over", _ => _told.Add("over"));
        return FxBuilder.instance.CreateFxEffect(ps, false)!;
    }
}

/*
 * Checks the geometry of the engine, with cameras, rays, overlaps and triggers, and the tweens
 * that change values over time. Each test gets a fresh world. Scene objects are made without
 * naming it and yet are found by its physics, so the two are linked by shared state and the world
 * has to exist first. The "client" collection keeps xUnit from running these classes beside each
 * other.
 */
namespace Dravo.Tests.Engine;

[Collection("client")]
public sealed class SpaceTests : IDisposable
{
    private readonly World _world = new(Whereabouts.NewClock());

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Less than 0.01 apart counts as equal, in pixels for points on the screen and in units for
    /// points in the world.
    /// </summary>
    private static void Near(Vector3 wanted, Vector3 real) => Assert.True((wanted - real).Length() < 1e-2f, $"{wanted} is not {real}");

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_camera_maps_points_there_and_back(bool isOrthographic)
    {
        Camera camera = new SceneObject("c") { Position = new(3, 4, -10), EulerAngles = new(20, 30, 0) }.AddComponent<Camera>();
        camera.IsOrthographic = isOrthographic;
        // A point straight ahead lies in the middle of a screen of 1280 by 800, and its third
        // number is the distance, 7.
        Near(new(640, 400, 7), camera.WorldToScreen(camera.Object.Position + camera.Object.Forward * 7));
        Vector3 point = new Vector3(4, 2, 1);
        Vector3 screen = camera.WorldToScreen(point);
        Near(point, camera.ScreenToWorld(screen));

        // The same point by way of the matrices: division by W gives -1 to 1, which is moved to 0
        // to 2 and scaled by half the screen, without turning y over.
        Vector4 clip = Vector4.Transform(Vector4.Transform(new Vector4(point, 1), camera.View), camera.Projection);
        Near(new(screen.X, screen.Y, 0), new((clip.X / clip.W + 1) * 640, (clip.Y / clip.W + 1) * 400, 0));

        Ray ray = camera.ScreenPointToRay(new(screen.X, screen.Y));
        // Measured from the ray's own origin, so the check suits both kinds of camera.
        Near(Vector3.Normalize(point - ray.Origin), ray.Direction);
    }

    [Fact]
    public void A_ray_finds_the_nearest_shape_of_its_layer()
    {
        Place("far", 9).AddComponent<BoxCollider>();
        SceneObject turned = Place("turned", 5);
        turned.EulerAngles = new(0, 45, 0);
        turned.LocalScale = new(2, 1, 2);
        turned.AddComponent<BoxCollider>();
        // The ball and the next object are nearer than the boxes, but one is switched off and the
        // other is on layer 0, so a ray on layer 3 must pass both.
        Place("ball", 3).AddComponent<SphereCollider>().Enabled = false;
        Place("other layer", 2).Layer = 0;

        Assert.True(_world.Physics.Raycast(3, new Ray(Vector3.Zero, Vector3.UnitZ), out RayHit hit));
        Assert.Equal("turned", hit.Collider.Name);
        // A box of edge 1, scaled by 2 and turned by 45 degrees, points a corner at the ray: half
        // its diagonal is the root of 2, so the hit is at 5 - 1.414 = 3.586.
        Near(new(0, 0, 5 - MathF.Sqrt(2)), hit.Point);
        Assert.False(_world.Physics.Raycast(3, new Ray(Vector3.Zero, -Vector3.UnitZ), out _));

        List<Collider> found = new List<Collider>();
        // The sphere reaches from 5.4 to 8.6 and so touches the front of "far" at 8.5 and the
        // corner of "turned" at 6.414. They are expected in the order of placing, not of distance.
        _world.Physics.OverlapSphere(3, new(0, 0, 7), 1.6f, found);
        Assert.Equal(["far", "turned"], found.Select(c => c.Name));

        static SceneObject Place(string name, float z) => new(name) { Position = new(0, 0, z), Layer = 3 };
    }

    private sealed class Guard : Component
    {
        public List<string> Seen = [];
        /// <summary>
        /// Private and called by nobody here: the attribute lets the engine reach it by name.
        /// </summary>
        [Message] private void OnTriggerEnter(SceneObject who) => Seen.Add(who.Name);
    }

    [Fact]
    public void A_trigger_tells_of_each_entry_once()
    {
        SceneObject trigger = new SceneObject("trap");
        trigger.AddComponent<TriggerSphere>().Radius = 2;
        Guard guard = trigger.AddComponent<Guard>();
        SceneObject walker = new SceneObject("walker") { Position = new(5, 0, 0) };
        walker.AddComponent<TriggerBody>();
        // With a radius of 2 the walker is outside, enters at 1.5, stays at 1, leaves at 4 and
        // enters again at 1: two entries, not three.
        foreach (float x in new[] { 5, 1.5f, 1, 4, 1 })
        {
            walker.Position = new(x, 0, 0);
            _world.Run(0.1f);
        }
        Assert.Equal(["walker", "walker"], guard.Seen);
    }

    [Fact]
    public void Values_change_beside_each_other_and_a_shake_ends_where_it_began()
    {
        List<string> log = new List<string>();
        SceneObject o = new SceneObject("o") { LocalPosition = new(1, 2, 3) };
        // Three kinds of tween run on one object and must not stop each other. They end after 0.2,
        // 0.4 and 0.5 seconds, which gives the order of the log; the scale already has its final
        // value when Finished is called.
        TweenShake.Begin(o, 0.5f, Vector3.One);
        TweenScale.Begin(o, 0.2f, new Vector3(2)).Finished = () => log.Add("grown " + o.LocalScale.X);
        TweenValue.Begin(o, 0.4f, _ => { }).Finished = () => log.Add("counted");
        _world.Run(0.1f);
        Assert.NotEqual(new Vector3(1, 2, 3), o.LocalPosition);
        _world.Run(1);
        Near(new(1, 2, 3), o.LocalPosition);
        Assert.Equal(["grown 2", "counted"], log);
    }
}

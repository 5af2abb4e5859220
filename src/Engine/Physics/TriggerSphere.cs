/*
 * Tells an object's components when another object's position comes within a radius. Enabled
 * bodies register in a list shared through the world's physics. In each fixed step a sphere
 * measures them all and remembers who is inside, so that staying there sends nothing more.
 */
namespace Dravo.Engine;

/// <summary>Makes its object noticed by triggers.</summary>
public sealed class TriggerBody : Component
{
    protected internal override void OnEnabled() => World.Current.Physics.Bodies.Add(this);

    protected internal override void OnDisabled() => World.Current.Physics.Bodies.Remove(this);
}

/// <summary>Calls "OnTriggerEnter" on its own object's components, with the object that has come within the radius.</summary>
public sealed class TriggerSphere : Component
{
    private readonly List<TriggerBody> _inside = [];

    [Layout] public Vector3 Centre { get; set; }

    [Layout] public float Radius { get; set; } = 0.5f;

    protected internal override void OnDisabled() => _inside.Clear();

    protected internal override void OnFixedStep()
    {
        List<TriggerBody> bodies = World.Current.Physics.Bodies;
        Vector3 centre = Object.TransformPoint(Centre);
        // Handlers may change the list or switch this sphere off, so both conditions are read
        // again on every pass.
        for (int i = 0; i < bodies.Count && IsRunning; i++)
        {
            TriggerBody body = bodies[i];
            if (body.Object == Object) continue;
            bool isInside = Vector3.DistanceSquared(body.Object.Position, centre) <= Radius * Radius;
            if (!isInside)
            {
                _inside.Remove(body);
            }
            else if (!_inside.Contains(body))
            {
                // Noted before the message, so that a handler which disables the sphere leaves the
                // list empty.
                _inside.Add(body);
                Object.SendMessage("OnTriggerEnter", body.Object);
            }
        }
    }
}

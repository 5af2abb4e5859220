using System.Numerics;
using Dravo.Engine.Figures;

namespace Dravo.Desktop.World;

/// <summary>Lets an actor go round a closed way, as fast as his feet move.</summary>
public sealed class Walker(Actor actor, IReadOnlyList<Vector3> way)
{
    /// <summary>Share of the remaining turn that is made each second.</summary>
    private const float Nimbleness = 6;

    private int next = 1 % way.Count;

    public void Update(float seconds)
    {
        Puppet puppet = actor.Puppet;
        Vector3 ahead = way[next] - puppet.Position;
        float step = puppet.GroundSpeed * seconds;
        if (ahead.Length() <= step)
        {
            next = (next + 1) % way.Count;
            return;
        }
        puppet.Position += Vector3.Normalize(ahead) * step;
        float wanted = MathF.Atan2(ahead.X, ahead.Z) / Angles.ToRadians;
        float turn = MathF.IEEERemainder(wanted - puppet.YawDegrees, 360); // the short way round
        puppet.YawDegrees += turn * MathF.Min(1, Nimbleness * seconds);
    }
}

/*
 * Puts flat sprites into the effect frame for each actor that is not riding: a shadow, and a ring
 * if asked for. Both are sized from the puppet's build and scale and placed at its current
 * position.
 */
using System.Numerics;
using Dravo.Engine.Effects;
using Dravo.Engine.Figures;
using Dravo.Engine.Reading;

namespace Dravo.Desktop.World;

/// <summary>A soft shadow and a ring in the colour of the team under each fighter: they stay readable on any ground.</summary>
public static class FighterMarks
{
    private const float Lift = 0.015f;

    private static readonly Look Shade = new(new Gradient(Gradient.Parse("#2a1c3c8c")), 1, false);
    private static readonly Look LeftTeam = new(new Gradient(Gradient.Parse("#2f9dffc8")), 1, false);
    private static readonly Look RightTeam = new(new Gradient(Gradient.Parse("#ff4a3ac8")), 1, false);

    public static void Add(IReadOnlyList<Actor> actors, EffectFrame frame, bool hasRings)
    {
        foreach (Actor actor in actors)
        {
            Puppet puppet = actor.Puppet;
            if (puppet.Mount != null)
            {
                // A mount gets its mark only by being in the list itself.
                continue; // the mount has the mark
            }
            FigureDescription figure = puppet.Model.Description;
            // With shoulders of 0.2 and size and scale 1 this gives 0.54: a shadow of 0.54 by
            // about 0.475 and a ring of 0.594.
            float radius = (0.34f + puppet.Model.Skeleton.Plan.ShoulderWidth) * figure.Size * puppet.Scale;
            Vector3 place = puppet.Position + new Vector3(0, Lift, 0);
            frame.AddFlat(Shade, SpriteShape.Soft, place, new Vector2(radius, radius * 0.88f), 0, 0);
            if (hasRings)
            {
                Look look = puppet.IsMirrored ? RightTeam : LeftTeam;
                // Lifted a second time, to 0.03, so that ring and shadow don't share a plane and
                // flicker.
                frame.AddFlat(look, SpriteShape.Ring, place + new Vector3(0, Lift, 0), new Vector2(radius * 1.1f), 0, 0);
            }
        }
    }
}

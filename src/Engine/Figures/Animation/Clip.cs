using System.Numerics;

namespace Dravo.Engine.Figures;

public enum ChannelKind
{
    Turn,
    Move,
    Scale,
}

/// <summary>One property of one bone.</summary>
public readonly record struct Channel(Bone Bone, ChannelKind Kind)
{
    public Vector3 Neutral => Kind == ChannelKind.Scale ? Vector3.One : Vector3.Zero;
}

/// <summary>A movement: a few key poses with smooth curves between them.</summary>
public sealed class Clip
{
    private readonly IReadOnlyDictionary<Channel, Track> tracks;

    public Clip(ClipDescription description, IReadOnlyDictionary<Channel, Track> tracks)
    {
        Length = description.Length;
        Loops = description.Loop;
        GroundSpeed = description.GroundSpeed;
        FadeIn = description.Fade;
        Events = description.Events;
        this.tracks = tracks;
    }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    public bool Loops { get; }

    /// <summary>Speed that fits the steps, for human legs; see <see cref="Puppet.GroundSpeed"/>.</summary>
    public float GroundSpeed { get; }

    public float FadeIn { get; }

    /// <summary>Moments the game cares about, like "hit", in seconds.</summary>
    public IReadOnlyDictionary<string, float> Events { get; }

    public void Sample(float time, Pose pose)
    {
        time = Loops ? time % Length : MathF.Min(time, Length);
        foreach ((Channel channel, Track track) in tracks)
        {
            Vector3 value = track.At(time);
            int bone = (int)channel.Bone;
            switch (channel.Kind)
            {
                case ChannelKind.Turn:
                    pose.Turns[bone] = Angles.ToQuaternion(value);
                    break;
                case ChannelKind.Move:
                    pose.Moves[bone] = value;
                    break;
                case ChannelKind.Scale:
                    pose.Scales[bone] = value;
                    break;
            }
        }
    }
}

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
public sealed class Clip(ClipDescription description, IReadOnlyDictionary<Channel, Track> tracks)
{
    private readonly (Channel Channel, Track Track)[] _tracks = [.. tracks.Select(t => (t.Key, t.Value))];

    /// <summary>Seconds.</summary>
    public float Length => description.Length;

    public bool Loops => description.Loop;

    /// <summary>Speed that fits the steps, for human legs; a figure multiplies it with its step and size.</summary>
    public float GroundSpeed => description.GroundSpeed;

    /// <summary>The second in which a weapon lands or a shot leaves the hand; null for a clip that does neither.</summary>
    public float? Strike { get; } = description.Events.TryGetValue("hit", out float moment) ? moment : null;

    /// <summary>How far ahead of its place the body is when it strikes.</summary>
    public float Reach { get; } = description.Events.TryGetValue("hit", out float then) && tracks.TryGetValue(new Channel(Bone.Root, ChannelKind.Move), out Track? way) ? way.At(then).Z : 0;

    /// <summary>Seconds in which it takes over from the clip before.</summary>
    public float FadeIn => description.Fade;

    public void Sample(float time, Pose pose)
    {
        foreach ((Channel channel, Track track) in _tracks)
        {
            pose.Set(channel, track.At(time));
        }
    }
}

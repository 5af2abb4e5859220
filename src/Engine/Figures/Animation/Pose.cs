namespace Dravo.Engine.Figures;

/// <summary>
/// How far every bone is turned, moved and stretched from its rest.
/// The move of a foot is a target for the whole leg.
/// </summary>
public sealed class Pose
{
    public Quaternion[] Turns { get; } = Enumerable.Repeat(Quaternion.Identity, Bones.Count).ToArray();

    public Vector3[] Moves { get; } = new Vector3[Bones.Count];

    public Vector3[] Scales { get; } = Enumerable.Repeat(Vector3.One, Bones.Count).ToArray();

    public void Reset()
    {
        Array.Fill(Turns, Quaternion.Identity);
        Array.Fill(Moves, Vector3.Zero);
        Array.Fill(Scales, Vector3.One);
    }

    public void Set(Channel channel, Vector3 value)
    {
        int bone = (int)channel.Bone;
        switch (channel.Kind)
        {
            case ChannelKind.Turn:
                Turns[bone] = Angles.ToQuaternion(value);
                break;
            case ChannelKind.Move:
                Moves[bone] = value;
                break;
            case ChannelKind.Scale:
                Scales[bone] = value;
                break;
        }
    }

    public void CopyFrom(Pose other)
    {
        other.Turns.CopyTo(Turns, 0);
        other.Moves.CopyTo(Moves, 0);
        other.Scales.CopyTo(Scales, 0);
    }

    public void CopyBone(Pose other, Bone bone)
    {
        int i = (int)bone;
        Turns[i] = other.Turns[i];
        Moves[i] = other.Moves[i];
        Scales[i] = other.Scales[i];
    }

    /// <summary>Mixes another pose in: 0 takes all of it, 1 leaves this one as it is.</summary>
    public void BlendFrom(Pose other, float share)
    {
        for (int i = 0; i < Bones.Count; i++)
        {
            Turns[i] = Quaternion.Slerp(other.Turns[i], Turns[i], share);
            Moves[i] = Vector3.Lerp(other.Moves[i], Moves[i], share);
            Scales[i] = Vector3.Lerp(other.Scales[i], Scales[i], share);
        }
    }
}

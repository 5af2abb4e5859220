namespace Dravo.Engine.Figures;

/// <summary>Plays the clips of one figure and fades from each to the next.</summary>
public sealed class ClipPlayer(ClipLibrary library, BodyPlan plan, WeaponStyle style)
{
    private static readonly Bone[] SeatedBones =
    [
        Bone.Root, Bone.Hips, Bone.LegL, Bone.LegR, Bone.FootL, Bone.FootR,
    ];

    private readonly Pose fadingOut = new();
    private readonly Pose sampled = new();
    private readonly Pose seated = new();
    private Clip clip = library.Find(plan, style, "Idle");
    private Clip? seat;
    private string? following;
    private float fade;
    private float fadeLength;

    /// <summary>Raised when the clip passes one of its events, for example "hit".</summary>
    public event Action<string>? EventPassed;

    public Pose Pose { get; } = new();

    public Clip Clip => clip;

    public float Time { get; private set; }

    public bool IsFinished => !clip.Loops && Time >= clip.Length;

    /// <param name="then">Clip to go on with when this one has ended. Null holds the last pose.</param>
    public void Play(string name, string? then = null)
    {
        if (seat != null && name is "Idle" or "Run")
        {
            name = "Ride_" + name;
        }
        fadingOut.CopyFrom(Pose);
        clip = library.Find(plan, style, name);
        following = then;
        Time = 0;
        fadeLength = clip.FadeIn;
        fade = 0;
    }

    /// <summary>In the saddle the legs belong to the ride; the clip moves only what is above them.</summary>
    public void SitDown()
    {
        seat = library.Find(plan, style, "Ride_Idle");
        Play("Idle");
    }

    public void StandUp()
    {
        seat = null;
        Play("Idle");
    }

    public void Update(float seconds)
    {
        float before = Time;
        Time += seconds;
        RaiseEvents(before, Time);
        if (IsFinished && following != null)
        {
            float rest = Time - clip.Length;
            Play(following);
            Time = rest;
        }
        fade += seconds;

        Sample();
    }

    private void Sample()
    {
        sampled.Reset();
        clip.Sample(Time, sampled);
        if (seat != null)
        {
            seated.Reset();
            seat.Sample(Time, seated);
            foreach (Bone bone in SeatedBones)
            {
                sampled.CopyBone(seated, bone);
            }
        }
        Pose.CopyFrom(fadingOut);
        Pose.BlendTowards(sampled, FadeShare());
    }

    private float FadeShare()
    {
        if (fade >= fadeLength)
        {
            return 1;
        }
        float share = fade / fadeLength;
        return share * share * (3 - 2 * share);
    }

    private void RaiseEvents(float before, float now)
    {
        foreach ((string name, float time) in clip.Events)
        {
            if (time >= before && time < now)
            {
                EventPassed?.Invoke(name);
            }
        }
    }
}

using Dravo.Engine.Figures;

namespace Dravo.Engine;

/// <summary>What a clip does at its end. By default it does what its description says.</summary>
public enum WrapMode { Default, Once, Loop, ClampForever }

/// <summary>One clip of one figure, with the speed and time at which it is played.</summary>
public sealed class ClipState(FigureClip clip)
{
    public string Name => clip.Name;

    /// <summary>In seconds at speed 1.</summary>
    public float Length => clip.Clip.Length;

    /// <summary>When it strikes, in seconds; null for one that doesn't.</summary>
    public float? Strike => clip.Clip.Strike;

    /// <summary>How far ahead of its place a body of ordinary size is then.</summary>
    public float Reach => clip.Clip.Reach;

    /// <summary>-1 plays backwards.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Seconds into the clip.</summary>
    public float Time { get; set; }

    /// <summary>Off holds the pose.</summary>
    public bool Enabled { get; set; } = true;

    public WrapMode WrapMode { get; set; }

    public bool Loops => WrapMode == WrapMode.Loop || (WrapMode == WrapMode.Default && clip.Clip.Loops);

    public bool IsOver => !Loops && (Speed < 0 ? Time <= 0 : Time >= Length);

    internal FigureClip Clip => clip;

    internal void Advance(float seconds)
    {
        if (!Enabled) return;
        float time = Time + seconds * Speed;
        Time = Loops ? time - MathF.Floor(time / Length) * Length : Math.Clamp(time, 0, Length);
    }
}

/// <summary>
/// Plays the clips of the <see cref="Model"/> on its object and fades from each to the next. A clip that the figure lacks
/// plays nothing and has the length 0. Time runs on without a picture; poses are made only for what is drawn.
/// </summary>
public sealed class Animation : Component
{
    /// <summary>A clip that begins at once still takes the body along in a moment, so that nobody jumps from pose to pose.</summary>
    private const float ShortestFade = 0.05f;

    private readonly Pose _pose = new();
    private readonly Pose _fadingOut = new();
    private List<ClipState> _clips = [];
    private ClipState? _current;
    private bool _hasPose;
    private bool _fadeIsNew;
    private float _fade;
    private float _fadeLength;

    /// <summary>Saves the work for a body that no camera sees; its clips run on.</summary>
    [Layout] public bool AnimatesOnlyWhileVisible { get; set; }

    /// <summary>In the figure's own order.</summary>
    public IReadOnlyList<ClipState> Clips => _clips;

    public ClipState? Current => _current;

    public bool IsPlaying => _current is { IsOver: false, Enabled: true };

    public ClipState? this[string name]
    {
        get
        {
            foreach (ClipState clip in _clips)
                if (clip.Name == name) return clip;
            return null;
        }
    }

    public float LengthOf(string name) => this[name]?.Length ?? 0;

    /// <summary>Switches to a clip at once; false if there is none of that name.</summary>
    public bool Play(string name) => CrossFade(name, 0);

    /// <param name="seconds">Left out, the clip's own: a blow strikes at once, a stance comes slowly.</param>
    public bool CrossFade(string name, float? seconds = null)
    {
        if (this[name] is not { } clip) return false;
        if (_current != clip || clip.IsOver) clip.Time = clip.Speed < 0 ? clip.Length : 0;
        if (_current == clip) return true;
        (_current, _fade, _fadeLength, _fadeIsNew) = (clip, 0, MathF.Max(seconds ?? clip.Clip.Clip.FadeIn, ShortestFade), true);
        return true;
    }

    public void Stop() => _current = null;

    protected internal override void OnCreated()
    {
        if (Object.GetComponent<Model>() is not { } model) return;
        _clips = [.. model.Shape.Clips.Select(clip => new ClipState(clip))];
        Play("Idle");
    }

    protected internal override void OnFrame()
    {
        float seconds = World.Current.Clock.DeltaTime;
        _fade += seconds;
        _current?.Advance(seconds);
    }

    /// <summary>The pose of this moment.</summary>
    internal Pose FindPose()
    {
        if (_current is null && _hasPose) return _pose;
        bool isFading = _hasPose && _fade < _fadeLength;
        if (isFading && _fadeIsNew) _fadingOut.CopyFrom(_pose);
        _fadeIsNew = false;
        if (_current is { } clip) clip.Clip.Sample(clip.Time, _pose);
        if (isFading)
        {
            float share = _fade / _fadeLength;
            _pose.BlendFrom(_fadingOut, share * share * (3 - 2 * share));
        }
        _hasPose = true;
        return _pose;
    }
}

using System.Collections;

namespace Dravo.Engine;

/// <summary>
/// Behaviour on a <see cref="SceneObject"/>. Override the hooks you need; the world calls only those that a type overrides.
/// </summary>
public abstract partial class Component
{
    private SceneObject? _object;
    private bool _enabled = true;
    private bool _isCreated;
    private bool _isFinished;

    /// <summary>The object this component sits on; still readable while the destroy hook runs.</summary>
    public SceneObject Object => _object ?? throw new InvalidOperationException($"{GetType().Name} is not on an object");

    /// <summary>True once destruction was asked for. A destroyed component counts as none everywhere.</summary>
    public bool IsDestroyed { get; private set; }

    public string Name => Object.Name;

    /// <summary>The component's own switch. Hooks run while it is on and the object is active.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            SyncRunning();
            if (IsGathered) _object?.MarkStructure();
        }
    }

    /// <summary>Enabled, on an active object, and told so.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Others keep it in a list of what is below them, and only while it is enabled.</summary>
    internal virtual bool IsGathered => false;

    internal bool HasStarted { get; private set; }

    protected internal virtual void OnCreated() { }
    protected internal virtual void OnEnabled() { }
    protected internal virtual void OnDisabled() { }
    protected internal virtual void OnStarted() { }
    protected internal virtual void OnFixedStep() { }
    protected internal virtual void OnFrame() { }
    protected internal virtual void OnLateFrame() { }
    protected internal virtual void OnDestroyed() { }
    protected internal virtual void OnApplicationFocus(bool hasFocus) { }
    protected internal virtual void OnApplicationPause(bool isPaused) { }
    protected internal virtual void OnApplicationQuit() { }

    /// <summary>Runs in a copy after its layout members have been set and before its created hook.</summary>
    protected internal virtual void OnCopied(Component original) { }

    /// <summary>Runs a resumable step function; its steps up to the first wait run inside this call.</summary>
    public Routine StartRoutine(IEnumerator steps) => World.Current.Routines.Start(this, steps);

    /// <summary>Calls an action after some seconds of game time; goes on while the object is inactive, ends with the component.</summary>
    public DelayedCall CallLater(float delay, Action action) => World.Current.Calls.Add(this, action, delay, 0);

    public DelayedCall CallRepeatedly(float delay, float interval, Action action) =>
        World.Current.Calls.Add(this, action, delay, interval);

    /// <summary>Takes the component off its object at the end of the frame; look-ups skip it from now on.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        World.Current.DestroyLater(this);
    }

    internal void Attach(SceneObject owner) => _object = owner;

    internal void Start()
    {
        if (HasStarted || IsDestroyed) return;
        HasStarted = true;
        Guard.Run(this, static c => c.OnStarted());
    }

    /// <summary>Tells the component when it begins or stops running. Hooks may switch it again, so the flag is set first.</summary>
    internal void SyncRunning()
    {
        bool run = _enabled && !IsDestroyed && _object is { IsDestroyed: false, ActiveInHierarchy: true };
        if (run == IsRunning || !_isCreated) return;
        IsRunning = run;
        if (run)
        {
            World.Current.Schedule(this);
            Guard.Run(this, static c => c.OnEnabled());
        }
        else
        {
            Guard.Run(this, static c => c.OnDisabled());
        }
    }

    internal void Create()
    {
        _isCreated = true;
        Guard.Run(this, static c => c.OnCreated());
        SyncRunning();
    }

    internal void Finish()
    {
        IsDestroyed = true;
        if (!_isCreated || _isFinished) return;
        _isFinished = true;
        SyncRunning();
        World.Current.Routines.StopAll(this);
        Guard.Run(this, static c => c.OnDestroyed());
    }

    /// <summary>Carries out <see cref="Destroy"/>.</summary>
    internal void Remove()
    {
        Finish();
        _object?.Remove(this);
    }

    public override string ToString() => $"{GetType().Name} on {_object?.Path ?? "nothing"}";
}

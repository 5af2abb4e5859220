namespace Dravo.Engine;

/// <summary>
/// The running scene: the tree of objects, the clocks, and the order in which everything happens in a frame.
/// One world runs at a time; <see cref="Step"/> moves it by one frame, with or without a window.
/// </summary>
public sealed partial class World : IDisposable
{
    private const double RetryInterval = 10;

    private static World? s_current;

    private readonly List<SceneObject> _roots = [];
    private readonly List<Component> _starting = [];
    private readonly HookList _fixedSteps = new(Hooks.FixedStep);
    private readonly HookList _frames = new(Hooks.Frame);
    private readonly HookList _lateFrames = new(Hooks.LateFrame);
    private readonly List<(object Target, double At)> _condemned = [];
    private float _fixedRest;
    private double _nextRetry;

    public World(GameClock? clock = null, Device? device = null)
    {
        s_current = this;
        Device = device ?? new Device();
        Clock = clock ?? new GameClock();
        Routines = new RoutineRunner(Clock);
        Calls = new DelayedCalls(Clock);
    }

    public static World Current => s_current ?? throw new InvalidOperationException("no world is running");

    public GameClock Clock { get; }

    public Device Device { get; }

    public PlayerInput Input { get; } = new();

    public RoutineRunner Routines { get; }

    public PhysicsQueries Physics { get; } = new();

    public Screen Screen { get; } = new();

    /// <summary>Set before objects go down for good; their hooks test it.</summary>
    public bool IsQuitting { get; private set; }

    public IReadOnlyList<SceneObject> Roots => _roots;

    /// <summary>Raised at the beginning of a frame: input, ended requests and messages from outside arrive here.</summary>
    public event Action? EventsIn;

    /// <summary>Raised when the frame is to be drawn, after all logic and late callbacks.</summary>
    public event Action? Drawing;

    public MoveTweens Moves { get; } = new();

    internal DelayedCalls Calls { get; }

    public void Step(float seconds)
    {
        Clock.Advance(seconds);
        Input.BeginFrame();
        EventsIn?.Invoke();
        Input.Reach(int.MaxValue);
        StartComponents();
        RunFixedSteps();
        _frames.Run(static c => c.OnFrame());
        Calls.Run();
        Moves.Advance(Clock.DeltaTime, manual: false);
        Routines.RunFrame();
        _lateFrames.Run(static c => c.OnLateFrame());
        StartComponents();
        Drawing?.Invoke();
        Routines.RunEndOfFrame();
        DestroyCondemned();
        SaveDevice();
    }

    /// <summary>Runs many frames of equal length: what a test needs.</summary>
    public void Run(float seconds, float frame = 1f / 30)
    {
        for (int i = (int)MathF.Round(seconds / frame); i > 0; i--) Step(frame);
    }

    public void TellFocus(bool hasFocus) => Tell(c => c.OnApplicationFocus(hasFocus));

    public void TellPause(bool isPaused) => Tell(c => c.OnApplicationPause(isPaused));

    public void Quit()
    {
        if (IsQuitting) return;
        IsQuitting = true;
        Tell(static c => c.OnApplicationQuit());
    }

    /// <summary>Tells everything that the program ends and takes the whole tree down.</summary>
    public void Dispose()
    {
        Quit();
        for (int i = _roots.Count - 1; i >= 0; i--)
            if (i < _roots.Count) _roots[i].DestroyNow();
        Device.Store.Save();
        Device.Secrets.Save();
        if (s_current == this) s_current = null;
    }

    /// <summary>What a full disk has refused is tried again now and then: a program that is killed comes to no last save.</summary>
    private void SaveDevice()
    {
        if (Clock.RealTime >= _nextRetry)
        {
            _nextRetry = Clock.RealTime + RetryInterval;
            Device.Store.TryAgain();
            Device.Secrets.Save();
        }
        Device.Store.SaveBeside();
    }

    internal int IndexOfRoot(SceneObject o) => _roots.IndexOf(o);

    internal void AddRoot(SceneObject o) => _roots.Add(o);

    internal void RemoveRoot(SceneObject o) => _roots.Remove(o);

    internal void DestroyLater(SceneObject target, float delay) => _condemned.Add((target, Clock.Time + delay));

    internal void DestroyLater(Component target) => _condemned.Add((target, Clock.Time));

    /// <summary>A component begins to run: its start hook is due, and it joins the phases whose hooks it has.</summary>
    internal void Schedule(Component component)
    {
        if (!component.HasStarted) _starting.Add(component);
        _fixedSteps.Add(component);
        _frames.Add(component);
        _lateFrames.Add(component);
    }

    private void StartComponents()
    {
        // Start hooks may add components, which then start in the same pass.
        for (int i = 0; i < _starting.Count; i++)
            if (_starting[i].IsRunning) _starting[i].Start();
        _starting.Clear();
    }

    private void RunFixedSteps()
    {
        _fixedRest += Clock.DeltaTime;
        while (_fixedRest >= Clock.FixedDeltaTime)
        {
            _fixedRest -= Clock.FixedDeltaTime;
            _fixedSteps.Run(static c => c.OnFixedStep());
            Routines.RunFixedStep();
        }
    }

    private void DestroyCondemned()
    {
        for (int i = 0; i < _condemned.Count; i++)
        {
            (object target, double at) = _condemned[i];
            if (at > Clock.Time) continue;
            _condemned.RemoveAt(i--);
            if (target is SceneObject o) o.DestroyNow();
            else ((Component)target).Remove();
        }
    }

    private void Tell(Action<Component> hook)
    {
        using Snapshot<SceneObject> roots = Snapshot<SceneObject>.Of(_roots);
        foreach (SceneObject root in roots.Items)
            foreach (Component component in root.GetComponentsInChildren<Component>(includeInactive: true))
                if (component.Enabled && !component.IsDestroyed) Guard.Run(component, hook);
    }
}

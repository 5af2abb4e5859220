namespace Dravo.Engine;

/// <summary>Yield it to go on after some seconds of game time.</summary>
public sealed class WaitSeconds(float seconds)
{
    public float Seconds { get; } = seconds;
}

/// <summary>Yield it to go on at the next fixed step.</summary>
public sealed class WaitFixedStep
{
    public static readonly WaitFixedStep Instance = new();
}

/// <summary>Yield it to go on after this frame has been drawn.</summary>
public sealed class WaitEndOfFrame
{
    public static readonly WaitEndOfFrame Instance = new();
}

/// <summary>Yield it to have heavy work done on another thread meanwhile. It must not touch the game.</summary>
public sealed class WorkAside(Action work) : IAsyncOperation
{
    private readonly Task _task = Task.Run(work);

    public bool IsDone => _task.IsCompleted;

    public bool IsOutside => true;
}

/// <summary>Something that ends by itself (a load, a request). A routine that yields it waits for the end.</summary>
public interface IAsyncOperation
{
    bool IsDone { get; }

    /// <summary>It goes on while the game stands still, as it happens elsewhere.</summary>
    bool IsOutside => false;
}

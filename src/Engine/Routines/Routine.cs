/*
 * Drives a step function as a stack of iterators, with the innermost on top. Step runs the top one
 * until MustWait notes a wait in WaitsFor, and the runner calls Step again when IsReady says so or
 * when the matching phase comes. IsDone ends it for good, whether the stack ran empty, Stop was
 * called or a step threw, and the iterators left are then disposed of.
 */
using System.Collections;

namespace Dravo.Engine;

/// <summary>A running step function. Yield it from another routine to wait for its end.</summary>
public sealed class Routine : IAsyncOperation
{
    internal enum Wait { Frame, Seconds, FixedStep, EndOfFrame, Operation }

    private readonly Stack<IEnumerator> _steps = new();
    private IAsyncOperation? _operation;
    private double _until;
    private int _frame;
    private bool _isStepping;

    internal Routine(Component owner, IEnumerator steps)
    {
        Owner = owner;
        _steps.Push(steps);
    }

    public bool IsDone { get; private set; }

    internal Component Owner { get; }

    internal Wait WaitsFor { get; private set; }

    /// <summary>The wait began in the phase that runs now, so it can't end there: polling loops would never end.</summary>
    internal bool IsFresh { get; set; }

    /// <summary>Ends the routine; its clean-up blocks run.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        // A routine may stop itself from within its own step. Its iterator is still running then,
        // so the disposal is left to the finally block of Step.
        if (!_isStepping) DisposeSteps();
    }

    internal bool AwaitsOutside => !IsDone && WaitsFor == Wait.Operation && _operation is { IsOutside: true, IsDone: false };

    /// <summary>
    /// Fixed steps and ends of frames are never ready here, as the runner picks those by WaitsFor.
    /// A wait begun in frame 10 ends in frame 11 at the earliest, even for zero seconds.
    /// </summary>
    internal bool IsReady(int frame, double now) => WaitsFor switch
    {
        Wait.Frame => frame > _frame,
        Wait.Seconds => frame > _frame && now >= _until,
        Wait.Operation => _operation!.IsDone,
        _ => false,
    };

    /// <summary>Runs until the next wait. A nested routine that ends lets its parent go on at once.</summary>
    internal void Step(GameClock clock)
    {
        if (IsDone || _isStepping) return;
        _isStepping = true;
        try
        {
            while (!IsDone && _steps.TryPeek(out IEnumerator? top))
            {
                if (!top.MoveNext())
                {
                    // Popped before it is disposed of, so that DisposeSteps does not meet it again
                    // if its clean-up throws.
                    _steps.Pop();
                    (top as IDisposable)?.Dispose();
                }
                else if (top.Current is IEnumerator nested)
                {
                    _steps.Push(nested);
                }
                else if (MustWait(top.Current, clock))
                {
                    return;
                }
            }
            IsDone = true;
        }
        catch (Exception e)
        {
            IsDone = true;
            Log.Exception(e, $"routine of {Owner}");
        }
        finally
        {
            _isStepping = false;
            if (IsDone) DisposeSteps();
        }
    }

    private bool MustWait(object? yielded, GameClock clock)
    {
        IsFresh = true;
        _frame = clock.FrameCount;
        _operation = null;
        switch (yielded)
        {
            case WaitSeconds wait:
                WaitsFor = Wait.Seconds;
                _until = clock.Time + wait.Seconds;
                return true;
            case WaitFixedStep:
                WaitsFor = Wait.FixedStep;
                return true;
            case WaitEndOfFrame:
                WaitsFor = Wait.EndOfFrame;
                return true;
            case IAsyncOperation operation:
                WaitsFor = Wait.Operation;
                _operation = operation;
                // An operation that has already ended costs no frame: false lets Step go on at
                // once.
                return !operation.IsDone;
            default:
                // Null and objects of any other type mean one frame.
                WaitsFor = Wait.Frame;
                return true;
        }
    }

    private void DisposeSteps()
    {
        // Innermost first, so a nested routine cleans up before its parent.
        while (_steps.TryPop(out IEnumerator? steps))
            if (steps is IDisposable disposable) Guard.Run(disposable, static d => d.Dispose());
    }
}

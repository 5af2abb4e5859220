/*
 * Turns each delayed call into a routine started on the owner, which then waits for a time, a
 * later frame or the frame's end before it calls back with the empty event.
 */
namespace Dravo.Client;

/// <summary>Delayed calls and look-ups that both component bases offer.</summary>
internal static class BehaviourCalls
{
    public static void DelayCall(Component owner, float delay, CsCallbackFunc f) => owner.StartRoutine(After(delay, f));

    public static void NextFrame(Component owner, CsCallbackFunc f) => owner.StartRoutine(AtNextFrame(f));

    public static void CallOnTheFrameEnd(Component owner, CsCallbackFunc f) => owner.StartRoutine(AtFrameEnd(f));

    public static T? FindComponent<T>(Component owner, string name) where T : class =>
        owner.Object.FindSubObjectRecursive(name)?.GetComponentInChildren<T>();

    private static IEnumerator After(float delay, CsCallbackFunc f)
    {
        yield return new WaitSeconds(delay);
        Guard.Run(f, static f => f(XEvent.Empty));
    }

    private static IEnumerator AtNextFrame(CsCallbackFunc f)
    {
        // A routine started in a frame hook can be resumed by the routine pass of that same frame.
        // Asked for in frame 7, the call waits until the count is no longer 7.
        int frame = World.Current.Clock.FrameCount;
        while (World.Current.Clock.FrameCount == frame) yield return null;
        yield return WaitEndOfFrame.Instance;
        f(XEvent.Empty);
    }

    private static IEnumerator AtFrameEnd(CsCallbackFunc f)
    {
        // World.Step resumes this after drawing, but before it destroys condemned objects.
        yield return WaitEndOfFrame.Instance;
        f(XEvent.Empty);
    }
}

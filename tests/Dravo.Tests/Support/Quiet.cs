namespace Dravo.Tests.Support;

public static class Quiet
{
    /// <summary>
    /// The least that any of a few runs allocates: the compiler still improves code that has just begun to run, and code
    /// before that may allocate.
    /// </summary>
    public static long Bytes(Action run)
    {
        long least = long.MaxValue;
        for (int i = 0; i < 10 && least > 0; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            run();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}

using System.Diagnostics;

namespace Dravo.Bench;

/// <summary>What a frame costs on average.</summary>
internal readonly record struct FrameCost(double Milliseconds, double Bytes)
{
    /// <param name="warm">So many frames run before the counting begins.</param>
    public static FrameCost Of(int frames, int warm, Action frame)
    {
        for (int i = 0; i < warm; i++) frame();
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < frames; i++) frame();
        double milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        return new FrameCost(milliseconds / frames, (double)(GC.GetAllocatedBytesForCurrentThread() - allocated) / frames);
    }
}

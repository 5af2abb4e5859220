namespace Dravo.Engine.Figures;

/// <summary>
/// One value over time. The curve runs smoothly through its keys but never beyond them:
/// it only comes to rest where the value turns round.
/// </summary>
public sealed class Track
{
    private readonly float[] _times;
    private readonly Vector3[] _values;
    private readonly Vector3[] _slopes;

    public Track(IReadOnlyList<(float Time, Vector3 Value)> keys, float length, bool loops)
    {
        // A loop is continued by one key on each side, so that its curve also runs smoothly through the seam.
        IEnumerable<(float Time, Vector3 Value)> all = keys;
        if (loops && keys.Count > 1)
        {
            List<(float Time, Vector3 Value)> cycle = keys.Where(key => key.Time < length - 1e-4f).ToList();
            (float lastTime, Vector3 lastValue) = cycle[^1];
            (float firstTime, Vector3 firstValue) = cycle[0];
            (float secondTime, Vector3 secondValue) = cycle[Math.Min(1, cycle.Count - 1)];
            all = cycle
                .Prepend((lastTime - length, lastValue))
                .Append((firstTime + length, firstValue))
                .Append((secondTime + length + 1e-3f, secondValue));
        }
        _times = all.Select(key => key.Time).ToArray();
        _values = all.Select(key => key.Value).ToArray();
        _slopes = FindSlopes();
    }

    public Vector3 At(float time)
    {
        int next = 0;
        while (next < _times.Length && _times[next] <= time) next++;
        if (next == 0) return _values[0];
        if (next == _times.Length) return _values[^1];
        int previous = next - 1;
        float span = _times[next] - _times[previous];
        float t = (time - _times[previous]) / span;
        float t2 = t * t;
        float t3 = t2 * t;
        return _values[previous] * (2 * t3 - 3 * t2 + 1)
            + _slopes[previous] * (span * (t3 - 2 * t2 + t))
            + _values[next] * (3 * t2 - 2 * t3)
            + _slopes[next] * (span * (t3 - t2));
    }

    private Vector3[] FindSlopes()
    {
        Vector3[] result = new Vector3[_times.Length];
        for (int i = 1; i < _times.Length - 1; i++)
        {
            float before = _times[i] - _times[i - 1];
            float after = _times[i + 1] - _times[i];
            Vector3 rising = (_values[i] - _values[i - 1]) / before;
            Vector3 leaving = (_values[i + 1] - _values[i]) / after;
            for (int axis = 0; axis < 3; axis++)
            {
                result[i][axis] = SlopeWithoutOvershoot(rising[axis], leaving[axis], before, after);
            }
        }
        return result;
    }

    /// <summary>The weighted harmonic mean keeps a cubic curve between its keys (Fritsch and Butland).</summary>
    private static float SlopeWithoutOvershoot(float rising, float leaving, float before, float after)
    {
        if (rising * leaving <= 0)
        {
            return 0;
        }
        float weightBefore = before + 2 * after;
        float weightAfter = 2 * before + after;
        return (weightBefore + weightAfter) / (weightBefore / leaving + weightAfter / rising);
    }
}

namespace Dravo.Client;

/// <summary>
/// A value over time that rests at each of its keys on the way to the next; before the first and after the last it stays
/// as it is there.
/// </summary>
public sealed class KeyCurve(params (float Time, float Value)[] keys)
{
    /// <summary>Time of the last key.</summary>
    public float End => keys[^1].Time;

    /// <param name="text">Time and value of each key: "0 0, 0.25 1".</param>
    public static KeyCurve Parse(string text) => new([.. text.Split(',').Select(static key =>
    {
        string[] parts = key.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return (float.Parse(parts[0], CultureInfo.InvariantCulture), float.Parse(parts[1], CultureInfo.InvariantCulture));
    })]);

    public float At(float time)
    {
        if (time <= keys[0].Time) return keys[0].Value;
        for (int i = 1; i < keys.Length; i++)
        {
            if (time >= keys[i].Time) continue;
            (float begin, float from) = keys[i - 1];
            float t = (time - begin) / (keys[i].Time - begin);
            return from + (keys[i].Value - from) * (t * t * (3 - 2 * t));
        }
        return keys[^1].Value;
    }
}

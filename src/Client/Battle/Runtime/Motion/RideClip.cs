namespace Dravo.Client;

/// <summary>
/// In a saddle every clip has a twin that keeps the seat. Fights ask for clips in every step, so the names are made once.
/// </summary>
public static class RideClip
{
    private const string Prefix = "Ride_";

    private static readonly Dictionary<string, string> s_seated = [];
    private static readonly Dictionary<string, string> s_plain = [];

    public static bool Is(string clip) => clip.StartsWith(Prefix, StringComparison.Ordinal);

    public static string Of(string clip)
    {
        if (!s_seated.TryGetValue(clip, out string? seated)) s_seated.Add(clip, seated = Prefix + clip);
        return seated;
    }

    /// <summary>The clip without its saddle.</summary>
    public static string Plain(string clip)
    {
        if (!Is(clip)) return clip;
        if (!s_plain.TryGetValue(clip, out string? plain)) s_plain.Add(clip, plain = clip[Prefix.Length..]);
        return plain;
    }
}

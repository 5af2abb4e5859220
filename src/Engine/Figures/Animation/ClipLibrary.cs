using System.Collections.Concurrent;

namespace Dravo.Engine.Figures;

/// <summary>
/// Finds the clip that fits a figure. clips/human/Attack1.shoot.json is for archers, Attack1.json for all others;
/// what a plan does not have it borrows from the plan it is derived from.
/// </summary>
/// <param name="told">Hears of clips that are missing or described wrongly. Whoever should play one stands ready for a moment.</param>
public sealed class ClipLibrary(string folder, Action<string> told)
{
    /// <summary>
    /// Its only key sits at time 0 and names a pose, so the figure holds "ready" for the whole
    /// second.
    /// </summary>
    private static readonly ClipDescription s_standIn = new() { Length = 1, Keys = [new ClipKey { Pose = "ready" }] };

    private readonly ConcurrentDictionary<string, Dictionary<string, ClipKey>> _poses = new();
    private readonly ConcurrentDictionary<(string Plan, WeaponStyle Style, string Name), Clip> _clips = new();

    /// <summary>Each weapon's bearers read a clip for themselves, and one slip is told once.</summary>
    private readonly ConcurrentDictionary<string, bool> _told = new();

    public Clip Find(BodyPlan plan, WeaponStyle style, string name) =>
        _clips.GetOrAdd((plan.Name, style, name), _ => Load(plan, style, name));

    private Clip Load(BodyPlan plan, WeaponStyle style, string name)
    {
        // The exact name is tried in the whole chain of plans before the substitute, so a parent's
        // Attack3 wins over the plan's own Attack1.
        string? path = FindFile(plan, style, name) ?? FindFile(plan, style, Substitute(name));
        Dictionary<string, ClipKey> poses = FindPoses(plan, style);
        try
        {
            return Compile(path is null ? throw new UnknownNameException("clip", name) : JsonFile.Read<ClipDescription>(path), poses);
        }
        catch (Exception e)
        {
            // The text leaves out the weapon style, so the same failure met by two styles gives
            // the same key in _told.
            string slip = $"the clip {name} is left out for {plan.Name}: {(path is null ? e : JsonFile.Locate(e, path)).Message}";
            if (_told.TryAdd(slip, true)) told(slip);
            return Compile(s_standIn, poses.ContainsKey("ready") ? poses : []);
        }
    }

    private Dictionary<string, ClipKey> ReadPoses(string path)
    {
        Dictionary<string, ClipKey> poses = JsonFile.Read<Dictionary<string, ClipKey>>(path, told);
        foreach ((string name, ClipKey pose) in poses)
        {
            try
            {
                // ReadChannels is lazy; walking through it forces the parsing, so a bad pose is
                // dropped here and doesn't spoil each clip that uses it.
                foreach ((Channel _, Vector3 _) in pose.ReadChannels()) { }
            }
            catch (Exception e)
            {
                told(JsonFile.Locate(e, path).Message);
                poses.Remove(name);
            }
        }
        return poses;
    }

    /// <summary>Simple figures have one attack and one pace.</summary>
    private static string Substitute(string name) => name switch
    {
        "Walk" or "Jump" => "Run",
        "Idle2Stun" => "Stun",
        _ => name.StartsWith("Attack", StringComparison.Ordinal) ? "Attack1" : "Idle",
    };

    private string? FindFile(BodyPlan plan, WeaponStyle style, string name)
    {
        // The nearest plan comes first, and within it the styled file before the plain one. A
        // plan's own Attack1.json therefore beats its parent's Attack1.shoot.json.
        return FoldersOf(plan)
            .SelectMany(plans => new[] { $"{name}.{style.ToString().ToLowerInvariant()}.json", $"{name}.json" }
                .Select(file => Path.Combine(folder, plans, file)))
            .FirstOrDefault(File.Exists);
    }

    private static IEnumerable<string> FoldersOf(BodyPlan plan)
    {
        for (BodyPlan? next = plan; next is not null; next = next.ClipsFrom is { } parent ? BodyPlan.Find(parent) : null) yield return next.Name;
    }

    /// <summary>A pose "ready.shoot" takes the place of "ready" for archers; a plan's own pose that of its parent.</summary>
    private Dictionary<string, ClipKey> FindPoses(BodyPlan plan, WeaponStyle style)
    {
        string suffix = $".{style.ToString().ToLowerInvariant()}";
        Dictionary<string, ClipKey> poses = new Dictionary<string, ClipKey>();
        // Ancestors go first so that later, nearer plans overwrite their poses.
        foreach (string plans in FoldersOf(plan).Reverse())
        {
            string path = Path.Combine(folder, plans, "poses.json");
            if (!File.Exists(path)) continue;
            Dictionary<string, ClipKey> own = _poses.GetOrAdd(path, ReadPoses);
            // False sorts before true: plain names are written first and the styled ones then
            // replace them.
            foreach ((string name, ClipKey pose) in own.OrderBy(entry => entry.Key.Contains('.')))
            {
                if (!name.Contains('.')) poses[name] = pose;
                else if (name.EndsWith(suffix, StringComparison.Ordinal)) poses[name[..^suffix.Length]] = pose;
            }
        }
        return poses;
    }

    private static Clip Compile(ClipDescription description, Dictionary<string, ClipKey> poses)
    {
        if (description.Length <= 0 || description.Keys.Length == 0) throw new ContentException("a clip needs a length and keys");
        // Times must rise strictly: 0, 0.5, 0.5 is refused, while a single key has no pair to
        // check.
        foreach ((ClipKey one, ClipKey next) in description.Keys.Zip(description.Keys.Skip(1)))
            if (next.Time <= one.Time) throw new ContentException($"the key at {next.Time} comes after the one at {one.Time}");
        (float Time, bool IsComplete, Dictionary<Channel, Vector3> Values)[] keys = description.Keys.Select(key => (key.Time, IsComplete: key.Pose != null, Values: ReadValues(key, poses))).ToArray();
        Dictionary<Channel, Track> tracks = new Dictionary<Channel, Track>();
        foreach (Channel channel in keys.SelectMany(key => key.Values.Keys).Distinct())
        {
            // A key with a pose counts for every channel, at neutral where it names nothing; one
            // without a pose counts only for what it names. With "ready" at 0 and 1 and only the
            // torso at 0.4, the torso gets three points and the other channels two.
            List<(float Time, Vector3)> own = keys
                .Where(key => key.IsComplete || key.Values.ContainsKey(channel))
                .Select(key => (key.Time, key.Values.GetValueOrDefault(channel, channel.Neutral)))
                .ToList();
            tracks.Add(channel, new Track(own, description.Length, description.Loop));
        }
        return new Clip(description, tracks);
    }

    private static Dictionary<Channel, Vector3> ReadValues(ClipKey key, Dictionary<string, ClipKey> poses)
    {
        Dictionary<Channel, Vector3> values = new Dictionary<Channel, Vector3>();
        if (key.Pose != null)
        {
            if (poses.TryGetValue(key.Pose, out ClipKey? pose))
                foreach ((Channel channel, Vector3 value) in pose.ReadChannels()) values[channel] = value;
            else if (poses.Count > 0) throw new UnknownNameException("pose", key.Pose); // a file of poses that can't be read has been told
        }
        // Written after the pose, so the key's own values win.
        foreach ((Channel channel, Vector3 value) in key.ReadChannels()) values[channel] = value;
        return values;
    }
}

/*
 * Builds scene objects that carry nothing but a table of clip lengths, so that a battle can still
 * ask how long a clip runs. Every figure is given the same table, whatever its path.
 */
namespace Dravo.Client;

/// <summary>Fighters without a body, for battles that nobody watches.</summary>
public static class BareFigures
{
    /// <summary>Seconds of each clip.</summary>
    private static readonly Dictionary<string, float> s_lengths = new()
    {
        ["Idle"] = 2, ["Run"] = 0.7f, ["Damage"] = 0.4f, ["Idle2Stun"] = 0.3f, ["Stun"] = 1, ["Death"] = 1.2f, ["Win"] = 1.6f,
        ["Attack1"] = 0.85f, ["Attack2"] = 1.1f, ["Attack3"] = 1.3f, ["Attack4"] = 1.6f,
        ["Attack2_Run"] = 1, ["Attack2_Attack"] = 0.8f, ["Attack2_2"] = 0.5f,
        ["Attack2-1"] = 0.8f, ["Attack2-2"] = 0.4f, ["Attack2-3"] = 0.5f,
    };

    public static SceneObject? Make(string path)
    {
        // An empty path makes no figure, so callers must expect null.
        if (path.Length == 0) return null;
        var made = new SceneObject(path);
        made.AddComponent<ClipLengths>().Init(s_lengths);
        return made;
    }
}

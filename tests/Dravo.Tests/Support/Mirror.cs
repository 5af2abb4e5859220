using Dravo.Server;
using Dravo.Server.Players;

namespace Dravo.Tests.Support;

/// <summary>What a client holds of its player's record, beside what the server holds.</summary>
internal static class Mirror
{
    private static readonly string[] s_ofSession = ["session_id", "node_id", "__ext_data", "change_set", "change_place", "camp"];

    /// <summary>Numbers that may be below nothing: no place yet, and what a rehearsal takes away.</summary>
    private static readonly string[] s_below = ["arena.rank", "twm.rank", "xilian."];

    /// <summary>Where the client shows something that isn't so, and whatever the player has less than nothing of.</summary>
    public static List<string> Faults(GameServer server, string uid, JsonTree client)
    {
        List<string> faults = [];
        lock (server.World.Gate)
        {
            // Somebody else has just changed something: his client hears of it with its next answer.
            if (server.World.Records.Get(uid) is { Untold.Count: 0 } record) Compare(record.Tree, client, "");
        }
        return faults;

        void Compare(JsonTree stored, JsonTree known, string place)
        {
            foreach (var (key, value) in stored)
            {
                if (place.Length == 0 && key == PlayerWriter.Hidden) continue;
                object? mirrored = known.GetObject(key);
                if (value is JsonTree below && mirrored is JsonTree mirror) Compare(below, mirror, $"{place}{key}.");
                else if (Text(value) != Text(mirrored)) faults.Add($"the client has {place}{key}={Text(mirrored)}, not {Text(value)}");
                if (value is int or long && Convert.ToInt64(value) < 0 && !Array.Exists(s_below, (place + key).StartsWith)) faults.Add($"{place}{key} is {value}");
            }
            foreach (string key in known.Keys)
                if (known.HaveOwnValue(key) && !stored.HaveOwnValue(key) && !s_ofSession.Contains(key) && key != "name2") faults.Add($"the client still has {place}{key}");
        }
    }

    /// <summary>The client's record as text that doesn't hang on any order.</summary>
    public static string Of(JsonTree client)
    {
        JsonTree tree = client.CopyTrees();
        foreach (string name in s_ofSession) tree.Remove(name);
        return Ordered(tree);
    }

    public static string Ordered(object? value) => value is JsonTree tree
        ? $"{{{string.Join(',', tree.Keys.Where(tree.HaveOwnValue).Order(StringComparer.Ordinal).Select(key => $"{key}:{Ordered(tree.GetObject(key))}"))}}}"
        : Text(value);

    private static string Text(object? value) => value switch
    {
        null => "",
        string text => text,
        int or long or bool => value.ToString()!,
        _ => JsonText.SerializeObject(value),
    };
}

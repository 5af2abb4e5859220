using System.Globalization;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>What players have changed outside the gates: who gathers on a field, and which caves are empty. Kept in bands of ten levels.</summary>
internal static class LandBook
{
    private const string Root = "land";
    private const int BandWidth = 10;

    /// <summary>Who gathers there now, player or neighbour, and from when to when.</summary>
    public static (string Uid, string March, DateTime Start, DateTime End)? Holder(GameWorld world, Land land)
    {
        if (Entry(world, land) is not { } entry) return land.Neighbour() is { } one ? (one.Uid, "", one.Start, one.End) : null;
        DateTime end = ServerClock.Parse(entry.GetString("end"), DateTime.MinValue);
        return end <= world.Clock.UtcNow || !world.Roles.Has(entry.GetString("owner")) ? null : (entry.GetString("owner"), entry.GetString("march"), ServerClock.Parse(entry.GetString("start"), end), end);
    }

    /// <summary>Nobody finds anything here any more: its treasures are taken, or somebody has gathered all.</summary>
    public static bool IsEmpty(GameWorld world, Land land) =>
        Entry(world, land) is { } entry && ServerClock.Parse(entry.GetString("end"), DateTime.MinValue) <= world.Clock.UtcNow;

    public static void Hold(WorldCall call, Land land, string owner, string march, DateTime end) =>
        Write(call, land, Trees.Of(("owner", owner), ("march", march), ("start", ServerClock.Text(call.Now)), ("end", ServerClock.Text(end))));

    public static void Clear(WorldCall call, Land land) => Write(call, land, Trees.Of(("end", ServerClock.Text(call.Now))));

    /// <summary>Whoever was here has left before his time; the next one may come.</summary>
    public static void Leave(WorldCall call, Land land, string march)
    {
        RecordWriter book = call.Shared(Name(land));
        if (book.Text($"{Root}.{land.Uid}.march") == march) book.Remove($"{Root}.{land.Uid}");
    }

    /// <summary>Emptied places fill again, for so many players: each needs one of every kind.</summary>
    public static void Refill(WorldCall call, string nation, int lowest, int highest, int players, Func<Land, bool> isMeant)
    {
        List<Land> emptied = [.. Enumerable.Range(lowest / BandWidth, (highest / BandWidth) - (lowest / BandWidth) + 1)
            .SelectMany(band => call.Shared(Name(nation, band)).Keys(Root)).Select(uid => Land.Find(call.World, nation, uid)).OfType<Land>()
            .Where(land => land.Level >= lowest && land.Level <= highest && IsEmpty(call.World, land) && isMeant(land))];
        foreach (Land land in emptied.GroupBy(static land => (land.IsCave, land.Kind)).SelectMany(kind => kind.Take(players)))
            call.Shared(Name(land)).Remove($"{Root}.{land.Uid}");
    }

    private static void Write(WorldCall call, Land land, JsonTree entry)
    {
        RecordWriter book = call.Shared(Name(land));
        // What nobody needs any more goes with the first change after.
        foreach (string old in book.Keys(Root).FindAll(uid => int.Parse(uid.Split('-')[^1], CultureInfo.InvariantCulture) < call.World.Clock.Day - Land.DaysKept)) book.Remove($"{Root}.{old}");
        book.Set($"{Root}.{land.Uid}", entry);
    }

    private static JsonTree? Entry(GameWorld world, Land land) => world.Records.Get($"shared:{Name(land)}").Tree.GetSubJsonTree($"{Root}.{land.Uid}");

    private static string Name(Land land) => Name(land.Nation, land.Level / BandWidth);

    private static string Name(string nation, int band) => $"land:{nation}:{band}";
}

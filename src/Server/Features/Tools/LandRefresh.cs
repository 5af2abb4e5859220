using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>Lets testers empty the same fields and caves again and again.</summary>
internal sealed class LandRefresh : Module
{
    private const int HighestLevel = 200;
    private const int MostPlayers = 100_000;

    /// <summary>"stat.castle" has the players by range of levels, such as "10_19"; "radius" counts from the tester's castle, and without one the whole map is meant.</summary>
    [TesterCommand("forceRefreshResourceAsync")]
    private void Refresh(PlayerCall call)
    {
        (int x, int y) = Land.PlaceOfCastle(World, call.Player.Uid);
        string text = call.Body.GetString("radius");
        int radius = text.Length == 0 ? int.MaxValue : Number(text);
        RequestBody ranges = call.Body.GetSubJsonTree("stat").GetSubJsonTree("castle");
        foreach (string range in ranges.Keys)
        {
            int[] levels = [.. range.Split('_').Select(Number)];
            Refusal.Unless(levels is [var low, var high] && low <= high && high <= HighestLevel, "s_error_input");
            LandBook.Refill(call, call.Role.Nation, levels[0], levels[1], Math.Clamp(ranges.GetInt(range), 0, MostPlayers),
                land => Math.Max(Math.Abs(land.Place.X - x), Math.Abs(land.Place.Y - y)) <= radius);
        }
    }

    private static int Number(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : throw new Refusal("s_error_input");
}

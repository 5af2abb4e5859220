/*
 * Times one web request per region and writes the result into that region's record as "ping_val".
 * StartPing returns at once; the callback counts the answer, so a caller can compare PingRetCount
 * with the number of requests it sent after Reset.
 */
namespace Dravo.Client;

/// <summary>Measures how fast the regions' servers answer, so that the player can choose.</summary>
public static class PingNode
{
    private static int s_ping_ret_count;
    private static int s_ping_val;

    public static int PingRetCount => s_ping_ret_count;

    public static int PingVal => s_ping_val;

    public static void Reset() => s_ping_ret_count = s_ping_val = 0;

    public static void StartPing(string url, JsonTree region)
    {
        double start = World.Current.Clock.RealTime;
        GlobalManager.instance.http.Get(url, (_, error, _) =>
        {
            s_ping_ret_count++;
            // Seconds become whole milliseconds: 0.0834 gives 83. A failed request gives -1 but is
            // counted as an answer too, so waiting for the full count can end.
            s_ping_val = error == "ok" ? (int)Math.Round((World.Current.Clock.RealTime - start) * 1000) : -1;
            region.SetInt("ping_val", s_ping_val);
            Log.Info(error == "ok" ? $"{url} ping val {s_ping_val}" : $"{url}ping result {error}");
        });
    }
}

namespace Dravo.Client;

/// <summary>Ids that are unique on this device: fighters and messages go by them.</summary>
public static class LocalUIDGenerator
{
    private static readonly DateTime s_start_time = new(2014, 1, 1);
    private static int s_last_second = CurrentSecond();
    private static int s_second_sn;

    /// <summary>Never repeats, also when the device's clock is set back.</summary>
    public static string NextUID()
    {
        int second = CurrentSecond();
        if (second > s_last_second) (s_last_second, s_second_sn) = (second, 0);
        else s_second_sn++;
        return $"c-{s_last_second}-{s_second_sn}";
    }

    private static int CurrentSecond() => (int)(World.Current.Clock.UtcNow - s_start_time).TotalSeconds;
}

namespace Dravo.Client;

/// <summary>Counts messages and their lengths over a minute, for the debug display.</summary>
public sealed class MsgStat
{
    private const int Window = 60;

    public long count;
    public long len;
    public long max_len;
    public long t = XUtil.GetUnixTimeStamp();

    public long avg_size => count <= 0 ? 0 : len / count;

    public void AddMsg(int length)
    {
        long now = XUtil.GetUnixTimeStamp();
        if (now - t > Window) (count, len, max_len, t) = (0, 0, 0, now);
        count++;
        len += length;
        max_len = Math.Max(max_len, length);
    }
}

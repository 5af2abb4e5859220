/*
 * Checks that a log grown too long is set aside: 21 million characters end up in log-before.txt,
 * and the line after them starts a small log.txt.
 */
using Dravo.Desktop.Window;

namespace Dravo.Tests.Desktop;

public sealed class LogFileTests
{
    [Fact]
    public void A_run_of_months_fills_no_disk_with_its_log()
    {
        string folder = Directory.CreateTempSubdirectory("dravo-log-").FullName, news = Guid.NewGuid().ToString();
        using (LogFile log = new LogFile(folder))
        {
            Log.Info(new string('x', 21_000_000));
            Log.Info(news);
        }
        // Both files are read only after the using block has disposed the log.
        Assert.InRange(new FileInfo(Path.Combine(folder, "log.txt")).Length, 1, 1_000_000);
        Assert.Contains(news, File.ReadAllText(Path.Combine(folder, "log.txt")));
        Assert.InRange(new FileInfo(Path.Combine(folder, "log-before.txt")).Length, 21_000_000, 22_000_000);
        Directory.Delete(folder, recursive: true);
    }
}

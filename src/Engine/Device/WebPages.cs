using System.Diagnostics;

namespace Dravo.Engine;

/// <summary>Opens web pages in the player's browser, and letters to the support in the mail program.</summary>
public static class WebPages
{
    /// <summary>What opens them, and tells whether it could; none without a window, so that tests open nothing.</summary>
    public static Func<Uri, bool>? Opener { get; set; }

    /// <summary>
    /// Takes absolute addresses of the web and of mail only: they come from servers and texts, and the system would just as
    /// well start a program. False when the address is none of these, or when nothing here opens it.
    /// </summary>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? page) || page.Scheme is not ("http" or "https" or "mailto"))
        {
            Log.Warning($"not a web address: {address}");
            return false;
        }
        return Opener?.Invoke(page) ?? true;
    }

    /// <summary>The system's own way, with the address as a single argument and no shell between.</summary>
    public static bool OpenWithSystem(Uri page)
    {
        ProcessStartInfo start = OperatingSystem.IsWindows()
            ? new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true }
            : new ProcessStartInfo(OperatingSystem.IsMacOS() ? "open" : "xdg-open") { ArgumentList = { page.AbsoluteUri } };
        try
        {
            Process.Start(start)?.Dispose();
            return true;
        }
        catch (Exception e) when (e is System.ComponentModel.Win32Exception or InvalidOperationException)
        {
            Log.Warning($"no program opens {page.Scheme} addresses: {e.Message}");
            return false;
        }
    }
}

using System.Diagnostics;

namespace Dravo.Engine;

/// <summary>
/// Opens pages in the player's browser. Addresses come from servers and other players, and the system's opener also starts
/// programs and files, so only web addresses pass.
/// </summary>
public static class WebPages
{
    /// <summary>What hands an address to the system; tests put their own in its place.</summary>
    public static Action<Uri> Opener { get; set; } = static address =>
        Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();

    /// <returns>False when it was no web address or nothing on this machine opens one.</returns>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) || uri.Scheme is not ("http" or "https"))
        {
            Log.Warning($"not a web address, not opened: {address}");
            return false;
        }
        try
        {
            Opener(uri);
            return true;
        }
        catch (Exception e) when (e is System.ComponentModel.Win32Exception or InvalidOperationException)
        {
            Log.Warning($"no browser for {uri}: {e.Message}");
            return false;
        }
    }
}

using System.ComponentModel;
using System.Diagnostics;

namespace Dravo.Bench;

/// <summary>Some figures need a window. On a machine without a display the program runs once more, on a virtual one.</summary>
internal static class VirtualScreen
{
    /// <summary>None when there is a display, or no virtual one to be had.</summary>
    public static async Task<int?> RunOn(string[] args)
    {
        if (!OperatingSystem.IsLinux() || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY") + Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"))) return null;
        string[] words = ["-a", "-s", "-screen 0 1920x1080x24", "dotnet", typeof(VirtualScreen).Assembly.Location, .. args];
        ProcessStartInfo start = new ProcessStartInfo("xvfb-run", words) { Environment = { ["GLIBC_TUNABLES"] = "glibc.malloc.hugetlb=1" } }; // as ./play has it
        try
        {
            using Process again = Process.Start(start)!;
            await again.WaitForExitAsync();
            return again.ExitCode;
        }
        catch (Win32Exception)
        {
            Console.Error.WriteLine("There is no display, and no xvfb-run to stand in for one: figures that need a window are left out.");
            return null;
        }
    }
}

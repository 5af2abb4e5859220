using System.Runtime.InteropServices;

namespace Dravo.Engine;

/// <summary>Facts about the machine, and what the program keeps on it.</summary>
public sealed class Device
{
    private const string IdKey = "device_id";

    /// <param name="dataFolder">Where files may be written; none: nothing outlasts the program, as tests want it.</param>
    public Device(string? dataFolder = null)
    {
        DataFolder = dataFolder;
        Store = new KeyValueStore(dataFolder is null ? null : Path.Combine(dataFolder, "settings.json"));
        Secrets = new ProtectedStore(dataFolder);
        Downloads = new DownloadCache(dataFolder is null ? null : Path.Combine(dataFolder, "downloads"));
    }

    public string? DataFolder { get; }

    public KeyValueStore Store { get; }

    public ProtectedStore Secrets { get; }

    public DownloadCache Downloads { get; }

    public Clipboard Clipboard { get; } = new();

    public int MemoryMegabytes { get; set; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public int GraphicsMegabytes { get; set; }

    /// <summary>Random, made once and kept.</summary>
    public string Id
    {
        get
        {
            if (!Store.Has(IdKey)) Store.SetText(IdKey, Guid.NewGuid().ToString("N"));
            return Store.GetText(IdKey);
        }
    }

    public string Model => RuntimeInformation.OSArchitecture.ToString();

    /// <summary>The kind of system in a word.</summary>
    public string SystemName => OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "macOS" : "Linux";

    public string SystemText => RuntimeInformation.OSDescription;

    public string AppVersion { get; set; } = typeof(Device).Assembly.GetName().Version?.ToString(3) ?? "1.0.0";

    /// <summary>Only a phone has one.</summary>
    public string PackageId => "";

    public bool IsOnline => System.Net.NetworkInformation.NetworkInterface.GetIsNetworkAvailable();

    public int ShaderLevel { get; set; } = 50;

    public string GraphicsApi { get; set; } = "none";

    /// <summary>English name of the system's language, "Unknown" when nobody knows it.</summary>
    public string Language { get; set; } = SystemLocale.Language;

    /// <summary>Two letters of the country whose habits the user has chosen, such as "DE"; empty when nobody knows it.</summary>
    public string Region { get; set; } = SystemLocale.Region;

    /// <summary>Where the user's programs keep their data.</summary>
    public static string DefaultDataFolder =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "dravo");
}

/*
 * Gathers version, folder, language, memory, device and screen details into one text of labelled
 * lines, read afresh from World.Current at each call; a few entries are fixed words or left empty
 * after their label.
 */
namespace Dravo.Client;

/// <summary>What a fault report needs to know of the machine.</summary>
internal static class HostInfo
{
    public static string Describe()
    {
        World world = World.Current;
        Device device = world.Device;
        // A missing data folder becomes empty text, so both lines that show it, the persistent
        // data path and the cache path, keep their labels.
        string data = device.DataFolder ?? "";
        return string.Join('\n',
            "platform: desktop",
            "engine: " + Environment.Version,
            "app version: " + device.AppVersion,
            "release_no: " + VersionNo.release_no,
            "installerName: ",
            "installMode: ",
            "identifier: " + device.PackageId,
            "player data path: " + ContentFolder.Path,
            "persistent data path: " + data,
            "cache path: " + data,
            "packaged files path : " + ContentFolder.Path,
            "systemLanguage : " + device.Language,
            "system memory : " + device.MemoryMegabytes,
            "graphics memory : " + device.GraphicsMegabytes,
            "device uid : " + DeviceProof.Short(device.Id),
            "device name : " + Environment.MachineName,
            "device model : " + device.Model,
            "device type : Desktop",
            "npot : Full",
            $"screen size : {world.Screen.Width}x{world.Screen.Height}");
    }
}

/*
 * Measures frame rate and memory, gathers message statistics and lists what the scene uses. The
 * frame update counts frames and publishes a rate about twice a second, reading the memory as well
 * while showDebug is on. The results lie in static properties, so other code can read them without
 * an instance, but the frame rate stays 0 unless an instance is running. GetProfilerInfo puts the
 * figures into one text, and DumpResourceInfo walks the scene's roots and logs names by kind.
 */
using System.Diagnostics;
using Dravo.Engine.Sound;
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>Facts about the machine and the running game.</summary>
public sealed class DebugManager : XSmartBehaviour
{
    /// <summary>
    /// Divisions by this are whole-number ones, so a remainder is cut off: 1,572,864 bytes count as
    /// 1.
    /// </summary>
    private const long Megabyte = 1 << 20;

    private readonly float updateInterval = 0.5f;
    private double lastInterval;
    private int frames;

    /// <summary>Frames a second, over the latest half second.</summary>
    public static int fps { get; private set; }

    /// <summary>
    /// The working set of the process in megabytes; 0 until GetMemory has run once, as are the
    /// other three memory figures.
    /// </summary>
    public static long usedM { get; private set; }

    public static long allocatedM { get; private set; }

    public static long usedManagedM { get; private set; }

    /// <summary>
    /// What the collector had committed as of its latest collection, so it can lag behind
    /// usedManagedM, which is read live.
    /// </summary>
    public static long alloatedManagedM { get; private set; }

    /// <summary>Reads the memory with every count of frames.</summary>
    public static bool showDebug { private get; set; }

    public static MsgStat socket_rcv { get; } = new();

    public static MsgStat socket_send { get; } = new();

    /// <summary>
    /// The HTTP counters belong to HttpController and are only passed through, while the socket
    /// counters live here.
    /// </summary>
    public static MsgStat http_rcv => HttpController.received;

    public static MsgStat http_send => HttpController.sent;

    /// <summary>
    /// Starts the first interval now; from 0, the first rate would be spread over all the time
    /// before this object existed.
    /// </summary>
    protected override void OnCreated() => lastInterval = World.Current.Clock.RealTime;

    public override void OnStart()
    {
        base.OnStart();
        // The local debugger is initialised only when this event arrives, not at the start.
        GlobalManager.instance.eventService.SetEventListener("patch_on_success", this, static _ => XLocalDebugger.instance.Init(), false);
    }

    public override void OnRenderFrameUpdate()
    {
        frames++;
        double now = World.Current.Clock.RealTime;
        if (now <= lastInterval + updateInterval) return;
        // Divides by the time really passed, not by the nominal half second: 31 frames in 0.51
        // seconds give 60. It must come before the reset below, which clears both operands.
        fps = (int)(frames / (now - lastInterval));
        (lastInterval, frames) = (now, 0);
        if (showDebug) GetMemory();
    }

    public static string GetHostInfo() => HostInfo.Describe();

    public static void GetMemory()
    {
        using Process process = Process.GetCurrentProcess();
        (allocatedM, usedM) = (process.PrivateMemorySize64 / Megabyte, process.WorkingSet64 / Megabyte);
        (alloatedManagedM, usedManagedM) = (GC.GetGCMemoryInfo().TotalCommittedBytes / Megabyte, GC.GetTotalMemory(false) / Megabyte);
    }

    public static string GetProfilerInfo()
    {
        // Refreshes the memory figures even when showDebug is off; fps is still the value of the
        // last finished interval.
        GetMemory();
        return string.Join('\n',
            $"fps {fps}", $"total {allocatedM}", $"used {usedM}", $"gpu {World.Current.Device.GraphicsMegabytes}",
            $"managed {alloatedManagedM},{usedManagedM}", $"gc {usedManagedM}",
            "ws_send    " + Describe(socket_send), "ws_rcv    " + Describe(socket_rcv),
            "http_send    " + Describe(http_send), "http_rcv    " + Describe(http_rcv));
    }

    /// <summary>Writes to the log what lies in memory, kind by kind.</summary>
    public static void DumpResourceInfo()
    {
        Dump<TextureWidget>("Texture", static picture => [picture.Texture?.ToString()]);
        Dump<Animation>("AnimationClip", static figure => figure.Clips.Select(static clip => clip.Name));
        Dump<Model>("Mesh", static model => [model.Figure]);
        Dump<ParticleSystem>("ParticleSystem", static particles => [particles.Name]);
        // Lists the names of the weights the enum defines, not fonts found in the scene.
        Dump("Font", Enum.GetNames<FontWeight>());
        Dump<XUI>("XUI", static screen => [screen.uiName]);
        Dump<SpriteWidget>("Sprite", static sprite => [sprite.Sprite]);
        Dump<AudioSource>("AudioClip", static source => [source.Clip?.ToString()]);
        ResourcePackManager.instance.DumpBundleInfo();
    }

    /// <summary>
    /// Picks one of four counters: http chooses the pair and send the direction, so (false, true,
    /// 100) adds 100 to socket_send.
    /// </summary>
    public static void AddMsgStat(bool http, bool send, int len) =>
        (http ? send ? http_send : http_rcv : send ? socket_send : socket_rcv).AddMsg(len);

    private static string Describe(MsgStat stat) => $"{stat.count} {stat.len} {stat.avg_size} {stat.max_len}";

    /// <summary>
    /// Inactive objects are included, so hidden screens count too.
    /// </summary>
    private static void Dump<T>(string kind, Func<T, IEnumerable<string?>> namesOf) where T : class =>
        Dump(kind, World.Current.Roots.SelectMany(static root => root.GetComponentsInChildren<T>(includeInactive: true)).SelectMany(namesOf));

    private static void Dump(string kind, IEnumerable<string?> all)
    {
        // Names that are null or empty are dropped and doubles merged, so the count in the log is
        // of different names, not of objects. Ordinal order makes two dumps easy to compare.
        List<string> names = [.. all.Where(static name => !string.IsNullOrEmpty(name)).OfType<string>().Distinct().Order(StringComparer.Ordinal)];
        Log.Info($"{kind} {names.Count}\n{string.Join('\n', names)}");
    }
}

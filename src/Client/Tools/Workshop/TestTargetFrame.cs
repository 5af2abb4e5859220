namespace Dravo.Client;

/// <summary>Measures how often a second the machine gets round a loop that looks for a component. Holds the frame in which it runs.</summary>
public sealed class TestTargetFrame : Component
{
    private const int Lookups = 5;

    private int frames;
    private double lastExecTime;

    /// <summary>Rounds a second at the last count.</summary>
    public static int fps { get; private set; }

    public float updateInterval { get; set; } = 0.1f;

    public int exeCount { get; private set; }

    /// <summary>When it has had enough.</summary>
    public int mostRounds { get; set; } = 100_000_000;

    private static GameClock Clock => World.Current.Clock;

    protected override void OnStarted()
    {
        Clock.TargetFrameRate = -1;
        (lastExecTime, exeCount) = (Clock.RealTime, 0);
    }

    protected override void OnFrame()
    {
        while (exeCount < mostRounds)
        {
            for (int i = 0; i < Lookups && Object.GetPropController() is not null; i++) { }
            exeCount++;
            frames++;
            if (Clock.RealTime - lastExecTime > updateInterval)
            {
                fps = (int)(frames / (Clock.RealTime - lastExecTime));
                (frames, lastExecTime) = (0, Clock.RealTime);
                Log.Info($"{fps}");
            }
        }
    }
}

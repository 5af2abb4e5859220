namespace Dravo.Client;

/// <summary>What lets a heavy blow be felt: bodies stop for a moment and the camera jerks towards the fight.</summary>
public static class Impact
{
    /// <summary>In seconds. Blows that follow sooner are not told apart; each of them would only make the fight stutter.</summary>
    private const float Stop = 0.07f, Rest = 0.9f;

    private const float PushTime = 0.16f, MostPush = 0.03f;

    /// <summary>The share of its distance by which the camera is nearer now.</summary>
    public static float Push
    {
        get
        {
            double age = Age;
            return age is >= 0 and < PushTime ? MostPush * (1 - (float)age / PushTime) : 0;
        }
    }

    public static void Show()
    {
        if (Age >= Rest) World.Current.Visuals.Hold(Stop);
    }

    private static double Age => World.Current.Clock.Time - World.Current.Visuals.HeldAt;
}

namespace Dravo.Client;

/// <summary>
/// What one sees of a building of the castle in the city. Its children "stage_2" and "stage_3" make it richer as it grows,
/// "scaffolding" stands there while the builders are at work.
/// </summary>
public sealed class TownBuildingView : XSmartBehaviour
{
    /// <summary>The building's type.</summary>
    [Layout] public int m_type;

    private (int Stage, bool IsGrowing)? m_shown;

    public override void OnStart()
    {
        base.OnStart();
        StartSmartUpdate();
        SmartUpdate();
    }

    public override void SmartUpdate()
    {
        if (GlobalManager.main_actor?.GetTownController() is not { } town) return;
        (int Stage, bool IsGrowing) now = (StageOf(town.LevelOf(m_type)), town.GetBuildInUpgradeCD(m_type));
        if (now == m_shown) return;
        m_shown = now;
        for (int stage = 2; stage <= 3; stage++) Object.Find($"stage_{stage}")?.SetActive(now.Stage >= stage);
        Object.Find("scaffolding")?.SetActive(now.IsGrowing);
    }

    /// <summary>The first levels come fast, the last ones take weeks: so the looks change at a sixth and at half of the way.</summary>
    private static int StageOf(int level)
    {
        int highest = ConfigManager.misc.WorldBuildMaxLevel;
        return level * 2 >= highest ? 3 : level * 6 >= highest ? 2 : 1;
    }
}

namespace Dravo.Client;

/// <summary>Features that open with the player's level.</summary>
public sealed partial class GuideController
{
    /// <summary>Levels that one gain brings. Whoever was lifted further has not played his way there and needs no news.</summary>
    private const int MostAtOnce = 2;

    private int m_toldLevel;

    /// <summary>Tells of what has opened with this level, and with one that was passed over on the way to it.</summary>
    public void CheckNewFunctionActivate()
    {
        int level = m_propCtrl.GetInt("level"), last = Math.Max(m_toldLevel, level - MostAtOnce);
        m_toldLevel = level;
        FeatureController features = Object.GetFeatureController()!;
        List<string> names = [];
        foreach (FeatureRow row in ConfigManager.tables.Rows<FeatureRow>())
        {
            if (row.IsShowActivatePrompt && LevelOf(row) > last && features.IsFeatureOpen(row.Id)) names.Add(row.Id);
        }
        if (names.Count > 0) UINewFunction.ShowNewFunctionTip(names);
    }

    /// <summary>The next feature to look forward to: {"level", "name"}; an empty tree at the end.</summary>
    public JsonTree GetNextNewFunctionActivate()
    {
        int level = m_propCtrl.GetInt("level");
        FeatureRow? next = ConfigManager.tables.Rows<FeatureRow>().Where(row => !row.IsClose && LevelOf(row) > level).MinBy(LevelOf);
        return next is null ? new JsonTree() : JsonTree.Create("level", LevelOf(next), "name", next.Name);
    }

    private static int LevelOf(FeatureRow feature) => feature.LimitLevel.FirstOrDefault();
}

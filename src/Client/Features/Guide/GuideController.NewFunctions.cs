namespace Dravo.Client;

/// <summary>Features that open with the player's level.</summary>
public sealed partial class GuideController
{
    /// <summary>Tells of what opens at exactly this level.</summary>
    public void CheckNewFunctionActivate()
    {
        int level = m_propCtrl.GetInt("level");
        FeatureController features = Object.GetFeatureController()!;
        List<string> names = [];
        foreach (FeatureRow row in ConfigManager.tables.Rows<FeatureRow>())
        {
            if (row.IsShowActivatePrompt && LevelOf(row) == level && features.IsFeatureOpen(row.Id)) names.Add(row.Id);
        }
        if (names.Count > 0) UINewFunction.ShowNewFunctionTip(names);
    }

    /// <summary>The next feature to look forward to: {"level", "name"}; an empty tree at the end.</summary>
    public JsonTree GetNextNewFunctionActivate()
    {
        int level = m_propCtrl.GetInt("level");
        FeatureRow? next = ConfigManager.tables.Rows<FeatureRow>().Where(row => LevelOf(row) > level).MinBy(LevelOf);
        return next is null ? new JsonTree() : JsonTree.Create("level", LevelOf(next), "name", next.Name);
    }

    private static int LevelOf(FeatureRow feature) => feature.LimitLevel.FirstOrDefault();
}

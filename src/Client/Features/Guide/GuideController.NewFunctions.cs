namespace Dravo.Client;

/// <summary>Features that open with the player's level.</summary>
public sealed partial class GuideController
{
    /// <summary>Tells of what opens at exactly this level.</summary>
    public void CheckNewFunctionActivate()
    {
        int level = m_propCtrl.GetInt("level");
        FeatureController features = Object.GetComponent<FeatureController>()!;
        List<string> names = [];
        foreach ((string name, object? value) in ConfigManager.tables.Table<FeatureRow>())
        {
            if (value is JsonTree row && row.GetBool("is_show_activate_prompt") && LevelOf(row) == level && features.IsFeatureOpen(name) && Roads.Exists(name)) names.Add(name);
        }
        if (names.Count > 0) UINewFunction.ShowNewFunctionTip(names);
    }

    /// <summary>The next feature to look forward to: {"level", "name"}; an empty tree at the end.</summary>
    public JsonTree GetNextNewFunctionActivate()
    {
        int level = m_propCtrl.GetInt("level");
        JsonTree features = ConfigManager.tables.Table<FeatureRow>();
        JsonTree? next = features.GetKeys().Where(Roads.Exists).Select(name => features.GetSubJsonTree(name)!).FirstOrDefault(row => LevelOf(row) > level);
        return next is null ? new JsonTree() : JsonTree.Create("level", LevelOf(next), "name", next.GetString("name"));
    }

    private static int LevelOf(JsonTree feature) => feature.GetIntList("limit_level").FirstOrDefault();
}

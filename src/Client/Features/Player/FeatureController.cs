/*
 * Decides from a feature's row and the player's level and nobility whether it is open, and words
 * the reason if it is not. OnStart fetches the sibling components first, since the checks read the
 * level through m_psCtrl.
 */
namespace Dravo.Client;

/// <summary>Which features are open to the player, and the text that says when a closed one opens.</summary>
[ActorComponent(8)]
public sealed class FeatureController : XActorBehaviour
{
    private PropController m_psCtrl = null!;
    /// <summary>
    /// This and the arena component may be missing; nobility then counts as 0.
    /// </summary>
    private MainActorController? m_actorCtrl;
    private NobilityArenaController? m_arenaCtrl;

    public override void OnStart()
    {
        base.OnStart();
        m_psCtrl = Object.GetPropController()!;
        m_actorCtrl = Object.GetMainActorController();
        m_arenaCtrl = Object.GetArenaController();
    }

    /// <summary>A feature without a row is open.</summary>
    public bool IsFeatureOpen(string featureName) =>
        FeatureLimits.IsOpen(ConfigManager.tables.Row<FeatureRow>(featureName), m_psCtrl.GetInt("level"), m_actorCtrl?.nobiltiy_level ?? 0);

    /// <summary>
    /// Looks at the level alone, so a feature can be unlocked and still not be open.
    /// </summary>
    public bool IsFeatureUnLock(string featureName) =>
        ConfigManager.tables.Row<FeatureRow>(featureName) is not { } row || FeatureLimits.IsLevelReached(row, m_psCtrl.GetInt("level"));

    /// <param name="knownAs">The key of another name, for whoever stands before one of several doors.</param>
    public string GetFeatureOpenStr(string featureName, string? knownAs = null)
    {
        if (ConfigManager.tables.Row<FeatureRow>(featureName) is not { } row)
        {
            Log.Error("can not found the feature, name :" + featureName);
            return "";
        }
        // The first reason that applies is told: closed altogether, then nobility, then level.
        if (row.IsClose) return Localization.Get("s_feature_no_open");
        string name = Localization.Get(knownAs ?? row.Name);
        int rank = row.NeedNobility;
        if ((m_arenaCtrl?.nobility?.Nobility ?? 0) < rank)
        {
            string rankName = Localization.Get(ConfigManager.tables.Row<NobilityRow>(rank)?.Name ?? "");
            return Localization.Get("s_feature_nobility_n_open", name, rankName);
        }
        // The player's own level is not compared here, so callers ask once they know the feature
        // is closed. Bounds 10 and 20 are told as a range, a lone 10 as the level needed, and an
        // empty list as 0.
        List<int> bounds = row.LimitLevel;
        return bounds.Count == 2
            ? Localization.Get("s_feature_from_n_to_m_level_open", name, bounds[0], bounds[1])
            : Localization.Get("s_feature_n_level_open", name, bounds.FirstOrDefault());
    }
}

public static partial class SceneObjectComponentEx
{
    public static FeatureController? GetFeatureController(this SceneObject o) => o.GetComponent<FeatureController>();
}

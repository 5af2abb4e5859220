namespace Dravo.Client;

/// <summary>Makes visual effects and keeps the running ones.</summary>
public sealed class FxBuilder : XBattleSmartBehaviour
{
    private static FxBuilder? s_instance;

    private readonly List<FxEffect> m_effects = [];

    public static FxBuilder instance => s_instance ?? throw new InvalidOperationException("no level is loaded");

    public int Count => m_effects.Count;

    public SceneObject? CreateFxEffect(JsonTree ps, bool for_ui) => null;

    public static void DestroyFxEffect(FxEffect fx) => fx.Object.Destroy();

    public List<FxEffect> GetAllFxEffects() => m_effects;

    protected override void OnCreated() => s_instance = this;

    protected override void OnDestroyed()
    {
        if (s_instance == this) s_instance = null;
    }
}

/// <summary>A running visual effect.</summary>
public class FxEffect : XBattleSmartBehaviour
{
    /// <summary>Seconds; 0 for one that stays until it is removed.</summary>
    public float keep_time { get; set; }
}

namespace Dravo.Client;

/// <summary>Makes visual effects from the table "fx" and keeps those of the running battle. Used objects go back to pools.</summary>
public sealed partial class FxBuilder : XBattleSmartBehaviour
{
    private static FxBuilder? s_instance;

    private readonly List<FxEffect> m_fxs = [];

    public static FxBuilder instance => s_instance ?? throw new InvalidOperationException("no level is loaded");

    /// <summary>Between two levels there is none.</summary>
    public static bool IsThere => s_instance is not null;

    public List<FxEffect> fxs => m_fxs;

    public int Count => m_fxs.Count;

    public SceneObject? GetFxObj(string uid)
    {
        foreach (FxEffect fx in m_fxs)
            if (fx.IsNamed(uid)) return fx.Object;
        return null;
    }

    /// <summary>Those that run.</summary>
    public List<FxEffect> GetAllFxEffects()
    {
        for (int i = m_fxs.Count - 1; i >= 0; i--)
            if (!m_fxs[i].IsAlive() || m_fxs[i].State != FxEffect.STATE.INITED) m_fxs.RemoveAt(i);
        return m_fxs;
    }

    public void AddFx(FxEffect fx) => m_fxs.Add(fx);

    public void RemoveFx(FxEffect fx) => m_fxs.Remove(fx);

    protected override void OnCreated()
    {
        s_instance = this;
        BattleMgr.instance.Gathering += Join;
    }

    protected override void OnDestroyed()
    {
        if (s_instance == this) s_instance = null;
        if (!GlobalManager.isQuitting) BattleMgr.instance.Gathering -= Join;
    }

    /// <summary>Effects go on with the steps of the battle.</summary>
    private void Join(List<XBattleSmartBehaviour> stepped)
    {
        foreach (FxEffect fx in GetAllFxEffects()) stepped.Add(fx);
    }
}

namespace Dravo.Client;

/// <summary>
/// A fighter's combat numbers and skills. The effective properties are made of base values and what effects add:
/// (n_cp + e_cp) × (1 + n_cp_p) × (1 + e_cp_p), never below 0 on the way.
/// </summary>
public sealed partial class CombatController : XFreezableBehaviour
{
    /// <summary>The one number that somebody must hear of at once: whoever walks already walks on at the new speed.</summary>
    private const string Speed = "move_speed";

    private PropController m_propCtrl = null!;
    private readonly JsonTree m_cp = new();
    private JsonTree m_n_cp = new();
    private JsonTree m_n_cp_p = new();
    private readonly JsonTree m_e_cp = new();
    private readonly JsonTree m_e_cp_p = new();
    private BehaviorController m_behaviorCtrl = null!;
    private float m_nextAutoRecoverTime;
    private float m_autoRecoverInterval;
    private string m_camp = "";
    private bool? m_isMainActorCamp;

    public JsonTree skillTempProps { get; set; } = new();

    public string camp => m_camp;

    public bool isMainPlayer => m_isMainActorCamp ??= Object.IsMainPlayerHero();

    /// <summary>The effective properties: the live tree.</summary>
    public JsonTree GetCombatProps() => m_cp;

    public override void OnStart()
    {
        m_propCtrl = Object.GetPropController()!;
        m_behaviorCtrl = Object.GetBehaviorController()!;
        m_camp = m_propCtrl.GetString("camp");
        m_autoRecoverInterval = ConfigManager.tables.Formula.HpRageRecoverSecond;
        m_propCtrl.SetSubJsonTree("e_cp_p", m_e_cp_p, false);
        m_propCtrl.SetSubJsonTree("e_cp", m_e_cp, false);
        m_propCtrl.SetSubJsonTree("cp", m_cp, false);
        m_n_cp = TakeTree("n_cp");
        m_n_cp_p = TakeTree("n_cp_p");
        UpdateCombatProps(XEvent.Empty);
        InitSkillObjects();
        RestoreHpAndRage();
        ListenToFreeze();
        GlobalManager.instance.eventService.SetEventListener("battle_start", this, StartBattle, false);
        m_propCtrl.SetPropertyChangeEventListener("rage", this, _ => BattleNews.RageChanged(Object));
    }

    public override void OnLateStart() => StartSmartUpdate();

    public override void SmartUpdate()
    {
        if (!GlobalManager.instance.isBattleStart || Object.IsDead() || GlobalManager.instance.isPlayback) return;
        foreach (SkillObject skill in m_skillObjects.Values) skill.Update();
        if (GetTime() <= m_nextAutoRecoverTime) return;
        m_nextAutoRecoverTime = GetTime() + m_autoRecoverInterval;
        AutoRecover();
    }

    public void UpdateCombatProps(XEvent e)
    {
        if (GlobalManager.instance.isBattleEnd || Object.IsDead()) return;
        m_cp.Clear();
        m_cp.AddNumberic(m_n_cp, true);
        m_cp.AddNumberic(m_e_cp, true);
        m_cp.AddByPercent(m_n_cp_p, true);
        m_cp.AddByPercent(m_e_cp_p, true);
    }

    /// <summary>Effects add and later take away the same amount, so the sum may be negative for a while.</summary>
    public void AddEcp(string p_name, float val)
    {
        m_e_cp.AddFloat(p_name, val, false);
        UpdateCombatProps(XEvent.Empty);
        if (p_name == Speed) m_propCtrl.FirePropertyChangeEvent("e_cp." + Speed);
    }

    public void AddEcp_P(string p_name, float p)
    {
        m_e_cp_p.AddFloat(p_name, p, false);
        UpdateCombatProps(XEvent.Empty);
        if (p_name == Speed) m_propCtrl.FirePropertyChangeEvent("e_cp_p." + Speed);
    }

    public void SetCamp(string camp)
    {
        m_propCtrl.SetString("camp", camp, true);
        m_camp = camp;
        m_isMainActorCamp = null;
    }

    public bool IsEnemy(SceneObject target) => target != Object && target.GetPropController()?.GetString("camp") != m_camp;

    public override void CheckFreeze(XEvent e)
    {
        base.CheckFreeze(e);
        foreach (SkillObject skill in m_skillObjects.Values)
        {
            if (skill.IsShouldBeFreeze()) skill.Pause();
            else skill.Resume();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!GlobalManager.isQuitting) GlobalManager.instance.eventService.RemoveEventListener("battle_start", this, StartBattle);
    }

    /// <summary>A fighter's own copy of a tree, so that its record and the tables stay as they are.</summary>
    private JsonTree TakeTree(string key)
    {
        JsonTree own = new JsonTree();
        if (m_propCtrl.GetSubJsonTree(key) is { } given) own.Replace(given);
        m_propCtrl.SetSubJsonTree(key, own, false);
        return own;
    }
}

public static partial class BattleComponentEx
{
    public static CombatController? GetCombatController(this SceneObject o) => o.GetComponent<CombatController>();
}

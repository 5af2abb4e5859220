namespace Dravo.Client;

/// <summary>What the guests carry, and how the watch ends.</summary>
public partial class EndlessBattleState
{
    /// <summary>Time to see what happened.</summary>
    private const float GuardFalls = 1.5f;

    private readonly Dictionary<string, JsonTree> m_dropCages = [];
    private readonly Dictionary<string, JsonTree> m_dropScores = [];
    private readonly List<string> m_casts = [];
    private float? m_guardFell;

    /// <summary>The diamonds that are left for the guard's tricks. A trick is paid when it has struck; here it counts from its first moment.</summary>
    public int Purse => Ps.Purse - m_casts.Concat(m_levelInfo.GetStringList("manual_skills").Where(IsOnItsWay)).Sum(PriceOf);

    public bool CanPay(string trick) => Purse >= PriceOf(trick);

    /// <summary>What the watch has brought so far, and the guard's tricks that have struck and must be paid.</summary>
    public JsonTree Findings
    {
        get
        {
            JsonTree items = new JsonTree();
            foreach (JsonTree cage in m_dropCages.Values.Where(static cage => cage.GetBool("geted")))
                foreach (ItemRecord item in cage.GetSubJsonTreeList("items")) items.AddInt(item.Id, item.Amount);
            int score = m_dropScores.Values.Where(static drop => drop.GetBool("geted")).Sum(static drop => drop.GetInt("score"));
            return JsonTree.Create("wave", Wave, "drop_items", items, "drop_score", score, "casts", m_casts.ToList());
        }
    }

    public override void OnDie(XEvent e)
    {
        base.OnDie(e);
        if (m_battleState == BATTLE_STATE.END || e.ps.GetObject("gameObject") is not SceneObject dead) return;
        if (IsBPlayerHero(dead)) Loot(dead);
        else if (dead == m_guardHero) m_guardFell = useBattleTimeF;
    }

    /// <summary>Whoever comes over brings along what he carries.</summary>
    public override void CaptureHero(SceneObject hero)
    {
        base.CaptureHero(hero);
        if (IsAPlayerHero(hero)) Loot(hero);
    }

    public override void CheckBattleOver()
    {
        if (m_battleState == BATTLE_STATE.END) return;
        if (m_aPlayerFormation.IsAllDead()) MarkGameOver(m_bPlayer, m_aPlayer);
        else if (m_nextWaveIdx >= m_waves.Count && m_bPlayerFormation!.IsAllDead()) MarkGameOver(m_aPlayer, m_bPlayer);
        else if (m_guardFell is { } fell && useBattleTimeF - fell >= GuardFalls) MarkGameOver(m_bPlayer, m_aPlayer);
    }

    public override void OnBattleOver(SceneObject? winner, SceneObject? loser)
    {
        base.OnBattleOver(winner, loser);
        UIMgr.instance.CloseUI("EndlessUseSkill");
        CountDown(0); // nobody comes any more
        JsonTree result = Outcome(winner == m_aPlayer);
        loser?.GetFormationController()?.GotoState("CombatOver", new JsonTree());
        winner?.GetFormationController()?.PlayWinAnimation(_ =>
        {
            XEventHandler? mode = m_onOverCb;
            m_onOverCb = null;
            mode?.OnCall("battle_over", result);
        });
    }

    /// <summary>Who gives up keeps what he has found: a watch that was left is one that ended now.</summary>
    public override void ForceLeaveBattlefield()
    {
        JsonTree result = Outcome(false);
        base.ForceLeaveBattlefield();
        GlobalManager.main_actor!.GetEndlessController()!.ReportLeft(result);
    }

    private JsonTree Outcome(bool hasWon)
    {
        JsonTree result = Findings;
        result.SetString("result", hasWon ? "success" : "fail");
        result.SetString("id", m_levelInfo.GetString("id"));
        return result;
    }

    private void ResetDrops()
    {
        m_dropCages.Clear();
        m_dropScores.Clear();
        m_casts.Clear();
        m_guardFell = null;
    }

    /// <summary>Things go to anybody of the wave, crumbs to its boss.</summary>
    private void GiveDrops(List<SceneObject> wave, string id, string boss)
    {
        if (m_dropInfo.GetSubJsonTree(id) is not { } drops) return;
        foreach (ID_Count item in JsonTree.ToID_CountArray(drops.GetSubJsonTree("drop") ?? JsonTree.Empty))
        {
            string carrier = UidOf(wave[BattleRandom.RangeInt(0, wave.Count - 1)]);
            if (!m_dropCages.TryGetValue(carrier, out JsonTree? cage)) m_dropCages[carrier] = cage = JsonTree.Create("items", new JsonTree());
            cage.GetSubJsonTree("items")![item.id] = JsonTree.Create("id", item.id, "count", item.count);
        }
        int score = drops.GetInt("score");
        if (score >= 1) m_dropScores[boss.Length > 0 ? boss : UidOf(wave[BattleRandom.RangeInt(0, wave.Count - 1)])] = JsonTree.Create("score", score);
    }

    /// <summary>Whoever gets up again has nothing left to lose.</summary>
    private void Loot(SceneObject carrier)
    {
        PropController prop = carrier.GetPropController()!;
        string uid = prop.GetString("uid");
        if (m_dropCages.TryGetValue(uid, out JsonTree? cage) && !cage.GetBool("geted")) Take(carrier, cage);
        if (!m_dropScores.TryGetValue(uid, out JsonTree? drop) || drop.GetBool("geted")) return;
        Take(carrier, drop);
        if (ConfigManager.tables.Row<ObjectRow>(prop.GetString("id"))?.MonsterType != "boss") return;
        string text = Localization.Get("s_kill_boss_score", Localization.Get(prop.GetString("name2")), drop.GetInt("score"));
        BattleView.instance.FlowTip(new Vector3(0, 50, 0), $"{XColorTable.ColorToBBCode(new SkiaSharp.SKColor(0, 255, 0))}{text}[-]", 2, "flow_tip");
    }

    private static void Take(SceneObject carrier, JsonTree drop)
    {
        drop.SetBool("geted", true);
        UIMgr.instance.eventService.FireEvent("refresh_reward", JsonTree.Create("go", carrier, "drop", drop));
    }

    private void CountCast(XEvent e)
    {
        if (e.ps!.GetBool("is_attack") && m_battleState == BATTLE_STATE.START) m_casts.Add(e.ps!.GetString("skill_id"));
    }

    private bool IsOnItsWay(string trick) => m_guardHero?.GetCombatController()?.GetSkillObject(trick) is { State: SkillObject.STATE.STARTED };

    private static int PriceOf(string trick) => ConfigManager.tables.Row<SkillRow>(trick)?.NeedDiamond ?? 0;

    private static string UidOf(SceneObject fighter) => fighter.GetPropController()!.GetString("uid");
}

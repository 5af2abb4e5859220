/*
 * Draws the health and rage of both sides over a replay and keeps them up to date. OnStart
 * generates the rows, which OnShow then fills: each shown hero gets a button, and a ReplayTeamBar
 * adds up the health of his side. From then on the listeners set in Bind do the work, changing the
 * button and passing each difference in health on to the bar. The screen never moves a fighter
 * itself; escape and the pause button only open the pause window.
 */
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>The screen over a replay: both players, everybody's health and rage, and a way out. It only listens.</summary>
[Screen("PlaybackCombatUI")]
public sealed class UIPlaybackCombatMain : XUI
{
    private const int MostShown = 7;

    private ReplayTeamBar m_a = null!, m_b = null!;

    public UIPlaybackCombatMain()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    private static BattleState? Battle => GlobalManager.instance.currentBattleState;

    public override void OnStart()
    {
        base.OnStart();
        xWidget<XList>("SkillBtnList")!.Generate();
        xWidget<XList>("defense")!.Generate();
        xButton("PauseBtn").SetListener(UIBattlePause.Show);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (Battle is not { } battle) return;
        UpdateUI(battle);
        UpdateTimeInfo(battle);
    }

    public override void OnEscape() => UIBattlePause.Show();

    private void UpdateUI(BattleState battle)
    {
        xSubObject("TimeScale")!.SetActive(false);
        UpdateArenaInfo(battle);
        xLabel("combat_name")?.SetTextKey(battle.BattleName);
        // The player may have been side B in the recorded battle; then side A gets the colours of
        // the enemy.
        ShowSide("AHpBar", "SkillBtnList", isFoe: battle.IsSeenFromSideB);
        ShowSide("BHpBar", "defense", isFoe: !battle.IsSeenFromSideB);
        __update_a(battle);
        __update_b(battle);
    }

    /// <summary>The same colours as on the field.</summary>
    private void ShowSide(string bar, string faces, bool isFoe)
    {
        xWidget<Slider>(bar)!.Hue = isFoe ? BarHue.Enemy : BarHue.Health;
        // Hidden buttons are included, because Fill switches them on only later and they would
        // keep an old colour.
        foreach (XActiveSkillButton face in xSubObject(faces)!.GetComponentsInChildren<XActiveSkillButton>(includeInactive: true)) face.isFoe = isFoe;
    }

    private void UpdateTimeInfo(BattleState battle)
    {
        xSubObject("Time")!.SetActive(battle.maxBattleTime >= 1);
        // A limit below 1 means that there is no countdown: the clock is hidden and never started.
        if (battle.maxBattleTime < 1) return;
        XBattleTimeCountDown clock = xWidget<XBattleTimeCountDown>("MaxTime")!;
        clock.flash = true;
        clock.StartCountdown(battle.maxBattleTime, XCountdown.MODE.M_S);
    }

    private void UpdateArenaInfo(BattleState battle) => Guard.Run(battle, b =>
    {
        SceneObject area = xSubObject("name_area")!;
        area.SetActive(true);
        UICombatMain.UpdateArenaPlayerUI(area.FindSubObjectRecursive("a_player")!, b.GetAPlayer);
        UICombatMain.UpdateArenaPlayerUI(area.FindSubObjectRecursive("b_player")!, b.GetBPlayer);
    });

    private void __update_a(BattleState battle)
    {
        // A new bar for each showing starts its sums at zero. This side has no label for a number.
        m_a = new ReplayTeamBar(xWidget<Slider>("AHpBar")!, null);
        Fill("SkillBtnList", m_a, battle.aPlayerFormation, battle.aPlayerFormation.GetInitHeroList());
    }

    private void __update_b(BattleState battle)
    {
        m_b = new ReplayTeamBar(xWidget<Slider>("BHpBar")!, xLabel("BHpBar")) { ShowsNumber = battle.show_b_hp_number };
        // Side B is read from the fighters on the field without summoned ones, and may be missing;
        // the list is then empty and the bar stands at 0.
        List<SceneObject> heroes = battle.bPlayerFormation?.GetCurrentHeroList(HERO_FILTER.EXCLUDE_SUMMONED) ?? [];
        Fill("defense", m_b, battle.bPlayerFormation, heroes.ConvertAll(static hero => hero.GetPropController()!.__GetJsonTree()));
    }

    /// <summary>The last hero stands first, as in the battle.</summary>
    private void Fill(string list, ReplayTeamBar team, FormationController? side, List<JsonTree> heroes)
    {
        XList row = xWidget<XList>(list)!;
        foreach (Widget element in row) element.Object.SetActive(false);
        // The whole side is added before the first Refresh, since the bar divides by the number of
        // heroes.
        foreach (HeroRecord hero in heroes) team.Add(hero);
        team.Refresh();
        for (int i = 0; i < heroes.Count; i++)
        {
            // With 9 heroes the last one (i = 8) gets place 0 and the third (i = 2) place 6; the
            // first two would get 8 and 7 and have no button.
            int place = heroes.Count - 1 - i;
            if (place < MostShown) Bind(row, place, team, heroes[i], side?.GetHeroByUID(heroes[i].GetString("uid")));
        }
        row.LayoutActive();
    }

    private void Bind(XList row, int place, ReplayTeamBar team, HeroRecord hero, SceneObject? fighter)
    {
        XActiveSkillButton button = row[place].Object.GetComponentInChildren<XActiveSkillButton>(includeInactive: true)!;
        button.Object.SetActive(true);
        button.Object.Name = hero.Id;
        button.SetSkill(hero);
        float health = hero.HpPercent;
        button.ForceSetHpBar(health, false);
        button.SetRageBar(hero.RagePercent, false);
        // A hero without a fighter on the field keeps the values from the record, as nothing will
        // report changes.
        if (fighter?.GetEventController() is not { } events) return;
        bool hasLeft = false;
        // A fighter who changes camp leaves this side: his button goes, the row closes up, and the
        // health he had left is taken from the bar. hasLeft makes later changes of his health
        // count no more here.
        events.SetEventListener("property_change.camp", this, _ =>
        {
            hasLeft = true;
            button.Object.SetActive(false);
            row.LayoutActive();
            team.Change(-health);
        }, false);
        events.SetEventListener("property_change.hp", this, e =>
        {
            if (hasLeft) return;
            float now = e.ps.GetFloat("percent");
            // Events carry the new share, but the bar wants the difference, so health remembers
            // the last one: from 0.8 to 0.5 passes on -0.3.
            team.Change(now - health);
            health = now;
            button.SetHpBar(now);
            if (now <= 0) button.SetGray();
        }, false);
        events.SetEventListener("property_change.rage", this, e => button.SetRageBar(e.ps.GetFloat("percent")), false);
    }
}

/// <summary>The health of a whole side, from the shares of its heroes.</summary>
internal sealed class ReplayTeamBar(Slider bar, Label? number)
{
    /// <summary>
    /// Counts those added at the start and isn't lowered when one falls or leaves, so the bar sinks
    /// instead of being averaged over the rest.
    /// </summary>
    private int m_heroes;
    private int m_max;
    private float m_sum;

    public bool ShowsNumber { get; init; }

    public void Add(HeroRecord hero)
    {
        m_heroes++;
        m_sum += hero.HpPercent;
        // Cp is preferred and NCp stands in for it; with neither, the hero adds nothing to the
        // maximum but still counts in the bar.
        m_max += (hero.Cp ?? hero.NCp)?.GetInt("max_hp") ?? 0;
    }

    public void Change(float share)
    {
        // The floor keeps small rounding errors of the added differences from making the bar
        // negative.
        m_sum = Math.Max(0, m_sum + share);
        Refresh();
    }

    public void Refresh()
    {
        // Each hero weighs the same, whatever his max_hp. Shares of 1 and 0.5 give 1.5 / 2 = 0.75,
        // and with a joint maximum of 4000 the number reads 3000 of 4000. A side without heroes
        // gives 0 instead of a division by zero.
        float share = m_heroes > 0 ? m_sum / m_heroes : 0;
        bar.Value = share;
        if (number is not null) number.Text = ShowsNumber ? WidgetEx.Share((int)(share * m_max), m_max) : "";
    }
}

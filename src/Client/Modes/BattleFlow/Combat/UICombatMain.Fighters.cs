/*
 * Gives each fighter a button or face and keeps the two health bars of the sides. At the start of
 * a fight __update_skill_btn_normal_mode and __update_b_team empty their rows with TakeButtons and
 * tie fighters to places with Bind. From then on events drive the view: health and rage update the
 * button and the side's bar, death turns it gray, and a change of camp removes an enemy's face. A
 * button knows its fighter through GetHeroObj, and listeners compare with that instead of trusting
 * the place in the row.
 */
namespace Dravo.Client;

/// <summary>A button for each fighter, and the health of both sides as a whole.</summary>
public sealed partial class UICombatMain
{
    /// <summary>
    /// The "defense" row needs a face for each enemy shown, so it must hold at least this many.
    /// </summary>
    private const int MostEnemies = 7;

    private readonly List<XActiveSkillButton> m_skillBtnList = [];

    /// <summary>The ids of the heroes whose ring is full.</summary>
    internal IEnumerable<string> ReadyHeroes => m_skillBtnList.Where(static button => button.Object.ActiveInHierarchy && button.IsReady).Select(static button => button.Object.Name);

    /// <summary>
    /// Worked out anew at each call, in the order of the row; null when no ring is full.
    /// </summary>
    internal string? ReadyHero => ReadyHeroes.FirstOrDefault();
    private readonly List<XActiveSkillButton> b_playerSkillBtnList = [];
    /// <summary>
    /// The health that each side's bar is measured against. Zero in m_a_max_hp means "not measured
    /// yet".
    /// </summary>
    private int m_a_max_hp, m_b_max_hp;
    private bool m_show_b_hp_number;

    /// <summary>The fighters in front stand at the end of the row, where the enemy is.</summary>
    private void __update_skill_btn_normal_mode()
    {
        xSubObject("SkillBtnList")!.SetActive(true);
        xSubObject("buffBook")!.SetActive(true);
        xSubObject("defense")!.SetActive(true);
        XList row = xWidget<XList>("SkillBtnList")!;
        // Has to come before Bind, as it hides every button and fills the list that is indexed
        // below.
        TakeButtons(row, m_skillBtnList);
        List<SceneObject> heroes = m_a_form_ctrl!.GetCurrentHeroList(HERO_FILTER.EXCLUDE_SUMMONED);
        __update_a_hp_bar();
        // Fills the row from its end: with 6 places and 3 heroes, heroes 0, 1, 2 take buttons 5,
        // 4, 3, and the rest stay hidden.
        for (int i = 0; i < Math.Min(heroes.Count, row.count); i++)
        {
            (XActiveSkillButton button, SceneObject hero) = (m_skillBtnList[row.count - 1 - i], heroes[i]);
            Bind(button, hero, __update_a_hp_bar, OnDie);
            button.SetListener(null, _ => UseRageSkill(button));
        }
        // Comes last, when it is settled which buttons are active.
        row.LayoutActive();
    }

    private void __update_b_team()
    {
        m_show_b_hp_number = Battle!.show_b_hp_number;
        XList row = xWidget<XList>("defense")!;
        TakeButtons(row, b_playerSkillBtnList);
        List<SceneObject> heroes = m_b_form_ctrl?.GetCurrentHeroList(HERO_FILTER.EXCLUDE_SUMMONED) ?? [];
        // At least 1, so that a side without fighters doesn't lead to a division by zero. It must
        // be set before UpdateEnemyHealth divides by it.
        m_b_max_hp = Math.Max(1, m_b_form_ctrl?.GetMaxHp() ?? 0);
        // Clears the numbers of the last fight; UpdateEnemyHealth writes new ones only if this
        // battle shows them.
        xLabel("BHpBar")!.Text = "";
        UpdateEnemyHealth();
        // The other way round from the player's row: of 5 enemies, the last in the list takes face
        // 0 and the first takes face 4.
        for (int i = 0; i < Math.Min(heroes.Count, MostEnemies); i++)
        {
            (XActiveSkillButton face, SceneObject enemy) = (b_playerSkillBtnList[i], heroes[heroes.Count - 1 - i]);
            Bind(face, enemy, UpdateEnemyHealth, OndefenseDie);
            enemy.GetEventController()!.SetEventListener("property_change.camp", this, _ => LoseEnemy(row, face), false);
        }
        row.LayoutActive();
    }

    /// <summary>Whoever has come over is no enemy any more, and takes no orders either.</summary>
    private void LoseEnemy(XList row, XActiveSkillButton face)
    {
        // The other faces move together, and the bar is drawn again because the side's health has
        // changed with its members.
        face.Object.SetActive(false);
        row.LayoutActive();
        UpdateEnemyHealth();
    }

    private static void TakeButtons(XList row, List<XActiveSkillButton> buttons)
    {
        buttons.Clear();
        foreach (Widget element in row)
        {
            // Buttons hidden in the last fight must be found as well.
            XActiveSkillButton button = element.Object.GetComponentInChildren<XActiveSkillButton>(includeInactive: true)!;
            button.Object.Name = "free"; // whoever had this place in the last fight may have another one now
            buttons.Add(button);
            element.Object.SetActive(false);
        }
    }

    /// <summary>Shows a fighter and follows him until he is gone.</summary>
    private void Bind(XActiveSkillButton button, SceneObject hero, Action healthChanged, CsCallbackFunc died)
    {
        JsonTree record = hero.GetPropController()!.__GetJsonTree();
        CombatController combat = hero.GetCombatController()!;
        EventController events = hero.GetEventController()!;
        button.Object.SetActive(true);
        // ReadyHeroes gives this name out as the hero's id.
        button.Object.Name = record.GetString("id");
        button.SetSkill(record);
        button.SetHeroObj(hero);
        // The first values are forced in; later ones go through SetHpBar.
        button.ForceSetHpBar(HealthOf(combat), false);
        button.SetRageBar(RageOf(combat), false);
        // During a watch faces close up, and the button may have become another fighter's.
        events.SetEventListener("property_change.hp", this, _ =>
        {
            if (button.GetHeroObj() == hero) button.SetHpBar(HealthOf(combat));
            // Outside the check on purpose: the side's total changes even if this button now shows
            // somebody else.
            healthChanged();
        }, false);
        events.SetEventListener("property_change.rage", this, _ =>
        {
            if (button.GetHeroObj() == hero) button.SetRageBar(RageOf(combat));
        }, false);
        events.SetEventListener("die", this, died, false);
    }

    /// <summary>
    /// Capped at 1, so health above the maximum can't overfill the bar.
    /// </summary>
    private static float HealthOf(CombatController combat) => Math.Min(1, BattleHelper.Share(combat.GetHP(), combat.GetMaxHP()));

    private static float RageOf(CombatController combat) => BattleHelper.Share(combat.GetRage(), combat.GetMaxRage());

    private static void UseRageSkill(XActiveSkillButton button)
    {
        if (button.GetHeroObj() is not { } hero || hero.IsNullOrDead()) return;
        // Without a battle the result is null, which counts as refused. Only an accepted order
        // makes the button pop.
        if (Battle?.Order("rage", hero.GetPropController()!.GetString("uid")) != true) return;
        PopIn.Begin(button.Object, 1.3f);
        // Blocks a second press at once; RefreshUsable later sets the state again from the fighter
        // himself.
        button.SetCanUseSkill(false);
    }

    private static void RefreshUsable(List<XActiveSkillButton> buttons)
    {
        // Hidden buttons and those whose fighter is destroyed keep their last state.
        foreach (XActiveSkillButton button in buttons)
            if (button.Object.ActiveInHierarchy && button.GetHeroObj() is { IsDestroyed: false } hero && hero.GetCombatController() is { } combat)
                button.SetCanUseSkill(combat.SeemsUsable(combat.activeSkillID));
    }

    /// <summary>The whole is what the side began with; who joins later can't make it more.</summary>
    private void __update_a_hp_bar()
    {
        if (!m_is_1v1) return;
        // Measured only once, on the first call of a fight, while m_a_max_hp is still 0.
        if (m_a_max_hp == 0) m_a_max_hp = Math.Max(1, m_a_form_ctrl!.GetMaxHp());
        ShowHealth("AHpBar", (float)m_a_form_ctrl!.GetHp() / m_a_max_hp);
    }

    private void UpdateEnemyHealth()
    {
        int hp = m_b_form_ctrl?.GetHp() ?? 0;
        ShowHealth("BHpBar", (float)hp / m_b_max_hp);
        if (m_show_b_hp_number) xLabel("BHpBar")!.Text = WidgetEx.Share(hp, m_b_max_hp);
    }

    private void ShowHealth(string name, float share)
    {
        Slider bar = xWidget<Slider>(name)!;
        // Only a loss raises Lost, and several blows add up: from 0.8 to 0.5 and on to 0.3, Lost
        // stays at 0.8 until LetLostHealthFade sets it to 0.3. Healing leaves it alone.
        if (bar.Value > share) bar.Lost = Math.Max(bar.Lost, bar.Value);
        bar.Value = share;
    }

    /// <summary>What a blow has taken stays in view for a moment.</summary>
    private void LetLostHealthFade()
    {
        foreach (string name in (ReadOnlySpan<string>)["AHpBar", "BHpBar"])
            if (xWidget<Slider>(name) is { } bar) bar.Lost = bar.Value;
    }

    private void OnDie(XEvent e) => SetGray(m_skillBtnList, e);

    private void OndefenseDie(XEvent e) => SetGray(b_playerSkillBtnList, e);

    /// <summary>
    /// Looks for the fallen one by object, so a button that has gone to another fighter is not
    /// turned gray.
    /// </summary>
    private static void SetGray(List<XActiveSkillButton> buttons, XEvent e)
    {
        foreach (XActiveSkillButton button in buttons)
            if (button.GetHeroObj() is { } hero && hero == e.ps.GetObject("gameObject") as SceneObject) button.SetGray();
    }
}

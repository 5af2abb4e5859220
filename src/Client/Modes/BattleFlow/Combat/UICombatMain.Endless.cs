/*
 * The part of the combat screen that works only in an endless battle. __update_endless hides the
 * usual buttons and fills energy, tricks, guard and helpers once; afterwards the guard and the
 * helpers follow their fighters through event listeners. Energy, tricks and prices have no
 * listener here and show what the battle said at the last call of their method. Everything is read
 * from Watch, and the methods that need it return early when it is null.
 */
namespace Dravo.Client;

/// <summary>The watch over the pie: energy, the guard, his tricks, and the helpers on the field.</summary>
public sealed partial class UICombatMain
{
    /// <summary>Whoever has come so far knows how to call helpers.</summary>
    private const int TaughtFromWave = 8;

    /// <summary>Between the ends of the energy bar.</summary>
    private const int EnergyWidth = 360;

    /// <summary>
    /// Null without a battle and also in a battle of another kind.
    /// </summary>
    private static EndlessBattleState? Watch => GlobalManager.instance.currentBattleState as EndlessBattleState;

    private void __update_endless()
    {
        xSubObject("endless")!.SetActive(true);
        // The helpers have a row of their own, "endlessHeros", in place of these.
        foreach (string usual in (ReadOnlySpan<string>)["SkillBtnList", "buffBook", "defense"]) xSubObject(usual)!.SetActive(false);
        __update_energy();
        FillReserve();
        __update_endless_skill_list();
        __update_endless_hp();
        UpdateEndlessHerosHP();
        // The prompt is for players whose best wave is 7 or lower.
        xSubObject("train_prompt")!.SetActive(GlobalManager.main_actor!.GetEndlessController()!.WaveMax < TaughtFromWave);
    }

    private void __update_energy()
    {
        if (Watch is not { } battle) return;
        float share = (float)battle.m_energy / EndlessBattleState.MOST_ENERGY;
        xWidget<XSmoothSlideBar>("energy/bar")!.SetTargetValue(share, battle.m_energy > 0);
        int cost = battle.NextCost;
        xLabel("energy/price")!.Text = Localization.Get("s_watch_price", cost);
        // Lit when the next helper costs nothing or the energy exceeds the cost; energy equal to
        // the cost is not enough for it.
        xSubObject("energy/fx")!.SetActive(cost < 1 || battle.m_energy > cost);
        Widget mark = xWidget<Widget>("energy/mark")!;
        mark.Object.SetActive(cost >= 1);
        // Puts the mark at the cost on a bar whose middle is 0: a cost of half MOST_ENERGY lands
        // at 180 - 180 = 0, and the full amount at 180.
        Vector2 at = new Vector2(cost * EnergyWidth / EndlessBattleState.MOST_ENERGY - EnergyWidth / 2, -12);
        // A mark that hasn't moved needs no new layout.
        if (mark.Shift == at) return;
        mark.Shift = at;
        mark.InvalidateLayout();
    }

    private void __update_endless_skill_list()
    {
        if (Watch is not { } battle) return;
        xWidget<XList>("endless_skill_list")!.Fill(battle.GetEndlessSkill(), static (row, skill) =>
        {
            // MarkPrices passes this name to CanPay, so it has to be the skill's id.
            row.Object.Name = skill.As<SkillRecord>().Id;
            XViewBox box = row.Object.GetComponentInChildren<XViewBox>()!;
            box.showTip = false;
            box.SetSkill(skill);
            row.GetWidget<Label>("price")!.SetInt(skill.As<SkillRecord>().NeedDiamond);
            XSkillCD cooldown = row.GetWidget<XSkillCD>("skill_cd")!;
            cooldown.Init();
            // Each fill starts all the cooldowns afresh, so this list is not to be refilled merely
            // to update a price.
            cooldown.StartCD((int)skill.As<SkillRecord>().Cd);
            box.SetListener(null, _ => UIEndlessUseSkill.Show(JsonTree.Create("skill_id", skill.As<SkillRecord>().Id, "gameObject", row.Object)));
        });
    }

    private void MarkPrices()
    {
        if (Watch is not { } battle) return;
        // Null takes the red away again once the trick can be paid for.
        foreach (Widget trick in xWidget<XList>("endless_skill_list")!)
            trick.GetWidget<Label>("price")!.TextColour = battle.CanPay(trick.Object.Name) ? null : XColorTable.NameToColor("red");
    }

    private void __update_endless_hp()
    {
        if (Watch?.m_guardHero is not { IsDestroyed: false } guard) return;
        CombatController combat = guard.GetCombatController()!;
        XActiveSkillButton face = xWidget<XActiveSkillButton>("guideBox")!;
        face.SetSkill(guard.GetPropController()!.__GetJsonTree());
        // Called once by hand, as the listener below reports only later changes.
        Show();
        guard.GetEventController()!.SetEventListener("property_change.hp", this, _ => Show(), false);

        void Show()
        {
            face.ForceSetHpBar(HealthOf(combat), false);
            xWidget<Slider>("blood")!.Value = HealthOf(combat);
        }
    }

    /// <summary>A face for each helper who fights.</summary>
    private void UpdateEndlessHerosHP()
    {
        if (Watch is not { } battle) return;
        // The action for health is empty because no bar sums up the helpers. A death goes to
        // OnDieByEndless, which fills the row again.
        xWidget<XList>("endlessHeros")!.Fill(battle.Helpers, (row, hero) =>
            Bind(row.Object.GetComponentInChildren<XActiveSkillButton>(includeInactive: true)!, hero, static () => { }, OnDieByEndless));
        // The share is coloured while there is still room for another helper.
        int placed = battle.PlacedHeroes;
        xLabel("Team/XLabel")!.Text = placed < UIAdjustTeam.TEAM_HERO_COUNT_MAX ? $"[EC5B0C]{WidgetEx.Share(placed, UIAdjustTeam.TEAM_HERO_COUNT_MAX)}[-]" : WidgetEx.Share(placed, UIAdjustTeam.TEAM_HERO_COUNT_MAX);
    }

    private void OnDieByEndless(XEvent e)
    {
        // The row closes up first; the name can still be read, since the event carries the fallen
        // one itself.
        UpdateEndlessHerosHP();
        string name = (e.ps!.GetObject("gameObject") as SceneObject)?.GetPropController()?.GetString("name2") ?? "";
        UIFlowTip.FlowTip(new Vector3(0, 50, 0), $"{XColorTable.ColorToBBCode(XColorTable.NameToColor("red"))}{Localization.Get("s_dead", Localization.Get(name))}[-]", 1.5f, "flow_tip", "");
    }
}

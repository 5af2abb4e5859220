/*
 * Draws the chosen hero and keeps level, experience and power up to date while he is strengthened.
 * UpdateHeroView redraws him whole and stores the power shown in m_old_power; UpdatePower later
 * compares against it and animates the difference. While he is fed, UseExpItemLevelUpCallback
 * previews the result without touching the record, and UseExpItemLevelUpShowNcpCallback then
 * redraws from the record and announces the gains.
 */
namespace Dravo.Client;

/// <summary>The chosen hero.</summary>
public sealed partial class UIHeroList
{
    private const float CountTime = 0.8f;
    /// <summary>
    /// Indexed by the hero's EType, so the order matters; index 0 is only a filler.
    /// </summary>
    private static readonly string[] s_elementTips = ["", "atk_w", "atk_f", "atk_t", "atk_e", "atk_h", "atk_d", "atk_p"];

    /// <summary>The level a hero had when the player went to feed him.</summary>
    public static int m_heroLevelUp { get; private set; }

    /// <summary>
    /// The power now on the label, from which the next count starts.
    /// </summary>
    private int m_old_power;

    [Message]
    public void UpdateHeroView()
    {
        if (m_hero?.As<HeroRecord>() is not { } hero) return;
        m_modelPreviewer.prefixAnimName = "Win";
        m_modelPreviewer.PreviewHero(hero, 1);
        XHeroNameLabel name = xWidget<XHeroNameLabel>("HeroName")!;
        (name.hero, name.showQuality) = (hero, false);
        xLabel("HeroTitle")!.SetTextKey(hero.Name);
        xWidget<SpriteWidget>("TalentIcon")!.SetSpriteName(HeroController.GetTalentSpriteName(hero));
        xWidget<SpriteWidget>("e_type")!.SetSpriteName(HeroController.GetElementSpriteName(hero));
        int level = hero.Level;
        xLabel("tl_level")!.Text = WidgetEx.Level(level);
        // Storing it here means that switching to another hero is not later taken for a gain or
        // loss of power.
        m_old_power = HeroController.GetCombatPower(hero);
        xLabel("powerValue")!.SetInt(m_old_power);
        xWidget<XStarLevel>("star_list")!.SetStarLevel(HeroController.GetHeroStar(hero), "");
        ShowExperience(hero.Exp, level);
        ShowQuality(hero);
        __update_hero_gems();
        string form = HeroFormController.GetHeroActivateFormID(hero);
        xSubObject("heroForm")!.GetWidget<SpriteWidget>("Icon")!.SetSpriteName(ConfigManager.tables.Row<FormRow>(form)?.Icon ?? "fire");
        xSubObject("change_name")!.SetActive(hero.Type != "master");
    }

    [Message] public void NotifyUpdateHeroView(JsonTree ps) => UpdateHeroView();

    private void ShowQuality(HeroRecord hero)
    {
        SceneObject area = xSubObject("quality_area")!;
        area.GetWidget<XHeroQualityLabel>("HeroQuality")!.hero = hero;
        // The player's own figure was never invited, so its memories take no invitations.
        bool isGuest = hero.FragmentId.Length > 0;
        // Runs before the light is set below, which would otherwise be switched on again
        // regardless of the count.
        foreach (string part in (ReadOnlySpan<string>)["invitation", "memoryCount", "progress", "Light"]) area.FindSubObjectRecursive(part)!.SetActive(isGuest);
        if (!isGuest) return;
        int have = m_itemCtrl.GetItemCount(hero.FragmentId);
        // When no further memory is to be had, the need is 0: the label shows the bare count, the
        // bar stays empty and the light is off.
        int need = MemoryController.GetNextMemoryNeedActivate(hero)?.NeedFragCount ?? 0;
        area.GetWidget<Label>("memoryCount")!.Text = need > 0 ? WidgetEx.Share(have, need) : $"{have}";
        // 15 of 20 gives 0.75, and a surplus is capped at 1.
        area.GetWidget<Slider>("progress")!.Value = need > 0 ? Math.Min(1, (float)have / need) : 0;
        area.FindSubObjectRecursive("Light")!.SetActive(need > 0 && have >= need);
    }

    private void UpdateProprety()
    {
        SceneObject tip = xSubObject("Tip")!;
        string line = HeroController.DescribePosition(m_hero!);
        xLabel("position_desc")!.Text = line;
        string desc = Localization.Get(m_hero!.As<HeroRecord>().Desc);
        // The text is composed now and kept by the listener, so this method must run again when
        // another hero is chosen.
        tip.SetTipListener(isShown => ShowOrClose(isShown, () => UITip.ShowTalent(JsonTree.Create("text", line + "\n" + desc))));
        int type = m_hero.As<HeroRecord>().EType;
        // Types 1 to 7 have an entry, for example 3 gives "atk_t"; other values get an empty key
        // and do not run past the array.
        string key = type is > 0 and < 8 ? s_elementTips[type] : "";
        xSubObject("e_type")!.SetTipListener(isShown => ShowOrClose(isShown, () => UITip.ShowETypeTip(Localization.Get(key))));
    }

    private static void ShowOrClose(bool isShown, Action show)
    {
        if (isShown) show();
        else UITip.Close();
    }

    private void UpdatePower()
    {
        // While StrengthenUI is open m_old_power stays untouched, so the whole difference is shown
        // by the first call after it closes.
        if (m_hero is null || UIMgr.instance.IsUIActive("StrengthenUI")) return;
        int power = HeroController.GetCombatPower(m_hero);
        if (power == m_old_power) return;
        if (power > m_old_power) m_modelPreviewer.PlayAnimation("Win");
        XCounter counter = xWidget<XCounter>("powerValue")!;
        // From 1200 to 1350 the label counts up and a tip says +150; from 1200 to 1100 it counts
        // down with neither tip nor animation.
        counter.StartCount(m_old_power, power, CountTime);
        counter.StartTween(CountTime);
        if (power > m_old_power)
            UIFlowTip.FlowPowerTip(Vector3.Zero, WidgetEx.Digits(power), $"+{WidgetEx.Digits(power - m_old_power)}", "flow_power_tip", "");
        // Comes last, because the count and the tip both need the former value.
        m_old_power = power;
    }

    /// <summary>What the food given so far would do; the record itself changes only when it has been eaten.</summary>
    [Message]
    public void UseExpItemLevelUpCallback(int added)
    {
        // The calculation starts from the unchanged record each time, so the added experience must
        // be the total so far, not the latest portion.
        if (m_hero is null) return;
        (int level, int rest) = HeroLevels.After(m_hero.As<HeroRecord>().Level, m_hero.As<HeroRecord>().Exp, added, m_heroCtrl!.maxHeroLevel, ConfigManager.tables);
        ShowExperience(rest, level);
        xLabel("tl_level")!.Text = WidgetEx.Level(level);
        FindBox(m_hero)?.SetRbText(level.ToString(CultureInfo.InvariantCulture));
    }

    [Message]
    public void UseExpItemLevelUpShowNcpCallback(JsonTree before)
    {
        if (m_hero is null) return;
        int level = m_hero.As<HeroRecord>().Level;
        // The panel follows the record, so it shows the new level by now; what counts is the level before the meal.
        if (level > m_heroLevelUp) UIFlowTip.FlowTip(Vector3.Zero, Localization.Get("s_use_exp_item_level_up", m_heroLevelUp, level), "flow_tip", "", 0);
        UpdateHeroView();
        foreach (string name in m_hero.As<HeroRecord>().NCp?.GetKeysArray() ?? [])
        {
            // The tree from before the meal has bare property names, while the record keeps them
            // under "n_cp". From 100 to 120.456 the tip shows 20.46 in the player's number format;
            // losses and unchanged values are passed over.
            float gain = m_hero.GetFloat("n_cp." + name) - before.GetFloat(name);
            if (gain > 0) UIFlowTip.FlowTip(Vector3.Zero, $"{Localization.Get(name)} +{MathF.Round(gain, 2).ToString(LocalizationMgr.Habits)}", "flow_tip", "", 0);
        }
    }

    private void ShowExperience(int experience, int level)
    {
        SceneObject bar = xSubObject("exp_progress")!;
        // A need of 0 stands for the highest level: the bar is full and a text replaces the
        // numbers. Otherwise 50 of 200 fills a quarter.
        int need = HeroController.GetHeroLevelupNeedExp(level);
        bar.GetWidget<Slider>("exp_bar")!.Value = need > 0 ? (float)experience / need : 1;
        bar.GetWidget<Label>("exp_value")!.Text = need > 0 ? WidgetEx.Share(experience, need) : Localization.Get("s_max_level");
    }
}

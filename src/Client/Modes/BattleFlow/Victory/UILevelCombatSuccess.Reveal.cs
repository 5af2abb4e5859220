/*
 * Plays the result of a won level bit by bit: stars, then heroes, then rewards. Nothing waits
 * here; the steps are handed to At with their times, and ShowStars and ShowHeroes return when the
 * next stage may begin. Slots are made and hidden at once, and AddHero or AddItem shows each when
 * its time comes. StarLevel, m_team, m_dead and m_rewards must be set before the first call.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>What is revealed: stars, heroes, rewards.</summary>
public sealed partial class UILevelCombatSuccess
{
    private const float StarStep = 0.4f;
    private const int MostStarSounds = 3;
    private const int MostStars = 3;

    /// <summary>A reward that appears larger would be cut off by its row.</summary>
    private const float LargestInRow = 1.15f;

    /// <summary>What was found; the tree that tells of money and experience as well shows them only beside drops.</summary>
    private JsonTree? Drops => m_rewards.GetSubJsonTree("drop_items") ?? m_rewards.GetSubJsonTree("items");

    /// <returns>When the first hero may come.</returns>
    private float ShowStars()
    {
        // Without stars there is no banner to wait for, so the heroes may start at 0.
        if (StarLevel < 1) return 0;
        SceneObject stars = xSubObject("StarLevel")!;
        stars.SetActive(true);
        stars.GetComponent<XStarLevel>()!.SetStarLevel(StarLevel, "1");
        // Three stars sound at 0, 0.4 and 0.8 with ui_star1 to ui_star3; a further one would
        // repeat the third sound.
        for (int i = 0; i < StarLevel; i++)
        {
            string sound = $"sound/ui_star{Math.Min(i + 1, MostStarSounds)}";
            At(i * StarStep, () => UIMgr.instance.PlaySound(sound));
        }
        return BannerTime;
    }

    /// <summary>Whoever has lost a star reads by whom, in place of the title.</summary>
    private void TitleHeroes()
    {
        // Needs one or two stars and a dead hero. With all three stars, none at all, or a star
        // lost without a death, the usual title stays.
        bool isLost = StarLevel is >= 1 and < MostStars && m_dead.Count > 0;
        xSubObject("HeroesTitle")!.SetActive(!isLost);
        Label lost = xLabel("StarLost")!;
        lost.Object.SetActive(isLost);
        IEnumerable<string> names = m_team.Where(hero => m_dead.Contains(hero.As<HeroRecord>().Uid)).Select(static hero => Localization.Get(hero.As<HeroRecord>().Name2));
        lost.Text = Localization.Get("s_victory_star_lost", StarLevel, LocalizationMgr.Habits.List(names));
    }

    /// <returns>When the rewards begin.</returns>
    private float ShowHeroes(float start)
    {
        TitleHeroes();
        xSubObject("HeroList")!.SetActive(true);
        XList list = HeroList;
        list.Resize(m_team.Count);
        for (int i = 0; i < m_team.Count; i++)
        {
            (SceneObject slot, JsonTree hero) = (list[i].Object, m_team[i]);
            // Hidden until its turn, or the whole team would be seen at once.
            slot.SetActive(false);
            At(start + Step * (i + 1), () => AddHero(slot, hero));
        }
        // Three heroes come 1, 2 and 3 steps after the start and the rewards begin at 4, one step
        // after the last hero.
        return start + Step * m_team.Count + Step;
    }

    private void AddHero(SceneObject slot, JsonTree fighter)
    {
        // The battle has its own copy of an owned hero; what he has learned stands in the record.
        string uid = fighter.GetString("uid");
        // A hero whom the player doesn't own is drawn from the battle's copy.
        HeroRecord hero = GlobalManager.main_actor?.GetHeroController() is { } own && own.IsOwnHeroByUID(uid) ? own.GetHeroByUID(uid)! : fighter;
        slot.SetActive(true);
        XViewBox box = slot.GetComponentInChildren<XViewBox>()!;
        box.SetHero(hero);
        slot.GetWidget<Label>("name")!.SetHeroName(hero);
        bool isDead = m_dead.Contains(uid);
        box.SetGray(isDead);
        if (isDead) box.SetMidText(Localization.Get("s_hero_death"))!.Colour = SKColors.White;
        else box.midLbl?.SetActive(false);
        // Must follow the lines on the middle text: for a hero with full experience it writes
        // there, and hiding the label afterwards would take that away.
        ShowExperience(slot, box, hero);
        bool isLevelUp = m_rewards.GetBool($"level_up_heros.{uid}");
        slot.FindSubObjectRecursive("LevelUpTip")!.SetActive(isLevelUp);
        if (isLevelUp) UIMgr.instance.PlaySound("sound/ui_actor_level_up");
        NextFrame(_ => PopIn.Begin(box.Object, isLevelUp ? 1.6f : 1.25f));
    }

    /// <summary>At the highest level there is nothing left to learn.</summary>
    private static void ShowExperience(SceneObject slot, XViewBox box, HeroRecord hero)
    {
        SceneObject process = slot.FindSubObjectRecursive("XSmoothProcessBar")!;
        process.SetActive(false);
        process.SetActive(true);
        int have = hero.Exp, need = HeroController.GetHeroLevelupNeedExp(hero.Level);
        // A need of 0 or less, or of int.MaxValue, stands for no further level. This also keeps
        // the division below from a zero.
        bool hasNextLevel = need is > 0 and < int.MaxValue;
        bool isFull = !hasNextLevel || have == need;
        XSmoothSlideBar bar = process.GetComponent<XSmoothSlideBar>()!;
        // With 30 of 120 the bar goes to 0.25. It is full when have equals need, or when no level
        // is left.
        bar.SetTargetValue(isFull ? 1 : (float)have / need);
        bar.SetText(hasNextLevel ? WidgetEx.Share(have, need) : Localization.Get("s_max_level"));
        if (isFull) box.SetMidText(Localization.Get("s_exp_full"));
    }

    private void update_items(float start)
    {
        SceneObject items = xSubObject("ItemList")!;
        items.SetActive(!JsonTree.IsNullOrEmpty(Drops));
        // Without drops the method ends here, so money and experience are not shown either.
        if (!items.ActiveSelf) return;
        List<ID_Count> found = JsonTree.ToID_CountArray(Drops!);
        // Each is put in front of the one before, so the row begins in reverse: EXP, HEXP, G, then
        // what was found. Amounts of 0 are left out.
        foreach ((string id, string key) in (ReadOnlySpan<(string, string)>)[("G", "money"), ("HEXP", "hero_exp"), ("EXP", "actor_exp")])
            if (m_rewards.GetInt(key) is > 0 and var gained) found.Insert(0, new ID_Count(id, gained));
        XList list = ItemList;
        list.Resize(found.Count);
        ScrollView.At(xSubObject("ItemListScrollView"))?.ResetPosition();
        for (int i = 0; i < found.Count; i++)
        {
            (SceneObject slot, ID_Count item) = (list[i].Object, found[i]);
            slot.SetActive(false);
            // One reward per step: with four of them the last comes at step 4, and the row goes
            // back to its beginning at step 7.
            At(start + Step * (i + 1), () => AddItem(slot, item));
        }
        // The row has followed them to its end.
        if (found.Count > 0) At(start + Step * (found.Count + 3), () => ScrollView.At(xSubObject("ItemListScrollView"))?.SetSceneObjectOnView(list[0].Object, false));
    }

    private void AddItem(SceneObject slot, ID_Count item)
    {
        SceneObject title = xSubObject("ItemTitle")!;
        // The title comes with the first reward; later ones find it active and leave it alone.
        if (!title.ActiveSelf)
        {
            title.SetActive(true);
            title.GetComponentInChildren<Label>()!.SetTextKey(m_rewards.GetBool("first_pass") ? "s_first_pass_prize" : "s_found_items");
        }
        slot.SetActive(true);
        XViewBox box = slot.GetComponentInChildren<XViewBox>()!;
        (box.showCanUseHero, box.showCount, box.showStar) = (true, true, false);
        XRewardRow.Show(box, item);
        UIMgr.instance.PlaySound("sound/ui_reward");
        // Scrolls along, as a long row would otherwise get its later rewards out of view.
        ScrollView.At(xSubObject("ItemListScrollView"))?.SetSceneObjectOnView(slot, false);
        NextFrame(_ => PopIn.Begin(box.Object, LargestInRow));
    }
}

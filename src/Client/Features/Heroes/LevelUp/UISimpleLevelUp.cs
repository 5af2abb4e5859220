namespace Dravo.Client;

/// <summary>
/// Feeds a hero. Each click or tick of a held button gives one meal; the hero list shows what it would bring. The meals are
/// eaten when the player closes the window.
/// </summary>
[Screen("SimpleLevelUpUI")]
public sealed class UISimpleLevelUp : XUI
{
    private const int TailLength = 14;

    /// <summary>Seconds from one meal to the next.</summary>
    private const float Bite = 0.06f;

    /// <summary>One meal: what the player had, and what he has given.</summary>
    private readonly JsonTree m_heroUseItemInfo = new();
    private HeroRecord m_hero = JsonTree.Empty;
    private JsonTree m_heroNcp = JsonTree.Empty;
    private int m_room, m_heroMaxLevelNeedExp, m_heroLastAddExpCount;
    private bool m_hasEaten;

    public UISimpleLevelUp() => modal = MODAL_TYPE.MODAL;

    private int Added => m_heroUseItemInfo.Select(static pair => (JsonTree)pair.Value!).Sum(static use => use.GetInt("itemAdd") * use.GetInt("itemExp"));

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("SimpleLevelUpUI", JsonTree.Create("hero", GlobalManager.main_actor!.GetHeroController()!.First()));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor || e.ps.GetSubJsonTree("hero")?.As<HeroRecord>() is not { } hero) return;
        HeroController heroes = actor.GetHeroController()!;
        m_heroMaxLevelNeedExp = HeroController.GetHeroLevelupNeedExp(actor.GetMainActorController()!.level);
        (m_heroLastAddExpCount, IsBeingFed, m_hasEaten) = (0, false, false);
        m_hero = hero;
        m_heroNcp = hero.NCp?.Clone() ?? new JsonTree();
        m_room = heroes.GetHeroCanAddMaxExp(hero);
        m_heroUseItemInfo.Clear();
        xWidget<XList>("exp_list")!.Fill(ItemController.s_expFruits, (row, meal) => ShowMeal(row.Object, meal, actor.GetItemController()!.GetItemCount(meal)));
        PointAtBar();
    }

    public override void ScreenSizeChanged()
    {
        base.ScreenSizeChanged();
        if (IsActive()) PointAtBar();
    }

    /// <summary>Before the meals that lie on the table.</summary>
    internal int HeroLevel => m_hero.Level;

    /// <summary>The largest meal that doesn't lead beyond a level, or else the smallest; null when he is there with what he has been given, or no level comes of what is left.</summary>
    internal int? NextMeal(int level)
    {
        int[] left = [.. Enumerable.Range(0, ItemController.s_expFruits.Length).Where(meal => UseOf(meal).GetInt("itemRemain") > 0)];
        int now = LevelWith(0);
        if (now >= level || LevelWith(left.Sum(meal => UseOf(meal).GetInt("itemRemain") * UseOf(meal).GetInt("itemExp"))) == now) return null;
        return left.Where(meal => LevelWith(UseOf(meal).GetInt("itemExp")) <= level).DefaultIfEmpty(left[0]).Last();
    }

    /// <summary>One meal follows the other by itself.</summary>
    internal bool IsBeingFed { get; private set; }

    /// <summary>Gives him all that he needs for a level.</summary>
    internal void FeedTo(int level)
    {
        if (!IsBeingFed) StartRoutine(GiveMeals(level));
    }

    private IEnumerator GiveMeals(int level)
    {
        IsBeingFed = true;
        yield return new WaitSeconds(Bite);
        while (IsActive() && NextMeal(level) is { } meal)
        {
            Give(xWidget<XList>("exp_list")![meal].Object.GetComponentInChildren<XViewBox>()!, ItemController.s_expFruits[meal], 0);
            yield return new WaitSeconds(Bite);
        }
        IsBeingFed = false;
    }

    private JsonTree UseOf(int meal) => m_heroUseItemInfo.GetSubJsonTree(ItemController.s_expFruits[meal])!;

    private int LevelWith(int more) => GlobalManager.main_actor!.GetHeroController()!.GetAddExpHeroLevel(m_hero, Added + more);

    public override void OnClickScreen()
    {
        Eat();
        CloseUI();
    }

    /// <summary>The search for more food leads away from the table, too.</summary>
    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!GlobalManager.isQuitting && GlobalManager.main_actor.IsAlive()) Eat();
    }

    /// <summary>The bubble hangs over the bar that shows what the meals would bring.</summary>
    private void PointAtBar()
    {
        Layouts.UpdateAll();
        if (UIMgr.instance.FindUI("HeroListUI") is { ActiveInHierarchy: true } page && page.GetWidget<Widget>("exp_progress") is { } bar)
        {
            Vector3[] corners = bar.WorldCorners;
            topFrame!.Position = (corners[1] + corners[2]) / 2 + new Vector3(0, TailLength, 0);
        }
        UIMgr.EnsureUIInDesktop(topFrame!);
    }

    private void ShowMeal(SceneObject element, string id, int count)
    {
        int experience = ConfigManager.tables.Row<ItemRow>(id)?.Exp ?? 0;
        m_heroUseItemInfo[id] = JsonTree.Create("itemID", id, "itemCount", count, "itemExp", experience, "itemAdd", 0, "itemRemain", count);
        XViewBox box = element.GetComponentInChildren<XViewBox>()!;
        (box.showTip, box.showCount) = (false, true);
        ShowCount(box, id, count);
        element.GetWidget<Engine.Ui.Label>("exp")!.Text = $"+{WidgetEx.Digits(experience)}";
        box.Object.GetComponent<XRepeatButton>()!.SetListener(click => Give(box, id, click));
        box.SetListener(null, _ => Give(box, id, 0));
    }

    private static void ShowCount(XViewBox box, string id, int count)
    {
        box.SetItem(id, count);
        box.SetRbText(WidgetEx.Digits(count));
    }

    /// <param name="tick">Which tick of a held button; 0 for a click.</param>
    private void Give(XViewBox box, string id, int tick)
    {
        JsonTree use = m_heroUseItemInfo.GetSubJsonTree(id)!;
        int added = Added;
        if (tick == 1) m_heroLastAddExpCount = added;
        if (use.GetInt("itemRemain") < 1)
        {
            Stop(box);
            UIItemOutput.ShowUsedUp(id, isHeld: tick > 0);
        }
        else if (added >= m_room)
        {
            UIMgr.instance.ShowMessage("s_error_hero_exp_max");
            Stop(box);
        }
        else if (tick > 0 && IsAtLastLevel(added))
        {
            m_heroLastAddExpCount = added;
            Stop(box);
        }
        else
        {
            use.AddInt("itemAdd", 1);
            ShowCount(box, id, use.AddInt("itemRemain", -1));
            UIMgr.instance.OnEvent("HeroListUI", "UseExpItemLevelUpCallback", Added);
        }
    }

    /// <summary>A held button stops once where only the last level's bar is left to fill.</summary>
    private bool IsAtLastLevel(int added)
    {
        int last = m_room - m_heroMaxLevelNeedExp;
        return added > last && m_heroLastAddExpCount < last;
    }

    private static void Stop(XViewBox box) => box.Object.GetComponent<XRepeatButton>()!.CancelPress();

    private void Eat()
    {
        if (m_hasEaten || Added == 0) return;
        m_hasEaten = true;
        (int total, JsonTree before, JsonTree hero) = (Added, m_heroNcp, m_hero);
        List<string> asleep = SkillController.Asleep(hero);
        GlobalManager.main_actor!.GetItemController()!.UseExpItems(m_hero.Uid, m_heroUseItemInfo.Clone(), () =>
        {
            UIFlowTip.FlowGetRewards(Vector3.Zero, JsonTree.Create("exp", Math.Min(total, m_room)), "flow_item", 1.5f, null);
            UIMgr.instance.OnEvent("HeroListUI", "UseExpItemLevelUpShowNcpCallback", before);
            foreach (string skill in asleep.Except(SkillController.Asleep(hero))) FetterController.TellInTurn(() => UINewSkillActivate.Show(ConfigManager.tables.Need<SkillRow>(skill)));
        });
    }
}

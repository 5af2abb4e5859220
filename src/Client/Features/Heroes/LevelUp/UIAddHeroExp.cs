/*
 * Shares one kind of food out among the player's heroes and sends the result as a single request
 * on closing. OnShow counts the food and fills the rows, Give checks each click or tick and books
 * one piece, and ShowGiven redraws the row. While the window is open, m_itemCount plus the counts
 * in m_heroUseItemInfo equals m_itemMaxCount.
 */
namespace Dravo.Client;

/// <summary>One kind of food for all heroes. Nothing is eaten before the window closes.</summary>
[Screen("AddHeroExpUI")]
public sealed class UIAddHeroExp : XUI
{
    private const float FadeTime = 1;

    /// <summary>
    /// Pieces given so far, by the hero's Uid; a hero who got none has no entry.
    /// </summary>
    private readonly JsonTree m_heroUseItemInfo = new();
    private ItemRecord m_item = JsonTree.Empty;
    private int m_itemMaxCount, m_itemCount, m_itemAddExp, m_heroMaxLevelNeedExp, m_heroLastAddExpCount;

    public UIAddHeroExp() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    private static HeroController Heroes => GlobalManager.main_actor!.GetHeroController()!;

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("AddHeroExpUI", JsonTree.Create("item", ConfigManager.tables.Row<ItemRow>("5004")));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor || e.ps.GetSubJsonTree("item")?.As<ItemRecord>() is not { } item) return;
        m_item = item;
        m_heroMaxLevelNeedExp = HeroController.GetHeroLevelupNeedExp(actor.GetMainActorController()!.level);
        m_itemMaxCount = m_itemCount = actor.GetItemController()!.GetItemCount(item.Id);
        m_itemAddExp = item.Exp;
        m_heroUseItemInfo.Clear();
        xWidget<XViewBox>("food")!.SetItem(item.Id);
        ShowLeft();
        List<JsonTree> heroes = Heroes.GetOwnHeros(static _ => true);
        HeroController.SortHeros(heroes);
        XList list = xWidget<XList>("HeroList")!;
        list.Fill(heroes, (row, hero) => ShowHero(row, hero));
        ScrollView.At(list.Object)?.ResetPosition();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (m_itemCount == m_itemMaxCount) return;
        // A copy is handed over, because the next OnShow clears this tree.
        GlobalManager.main_actor?.GetItemController()?.UseExpItem(m_item.Id, m_heroUseItemInfo.Clone());
        // Makes both counts equal, so another close before the next show sends nothing.
        m_itemMaxCount = m_itemCount;
    }

    private void ShowLeft() => xLabel("left")!.SetInt(m_itemCount);

    private void ShowHero(Widget row, HeroRecord hero)
    {
        XViewBox box = row.GetWidget<XViewBox>("vb")!;
        box.showTip = false;
        box.SetHero(hero);
        row.GetWidget<Label>("HeroName")!.SetHeroName(hero);
        row.GetWidget<SpriteWidget>("Talent")!.SetSpriteName(HeroController.GetTalentSpriteName(hero));
        row.GetWidget<Label>("Level")!.Text = WidgetEx.Level(hero.Level);
        bool isGrown = HeroController.IsHighestLevel(hero.Level); // his last bar leads nowhere
        row.GetWidget<XGrowSlideBar>("exp")!.SetTargetValue(isGrown ? HeroController.GetHeroLevelupNeedExp(hero.Level) : hero.Exp, hero.Level, Heroes.maxHeroLevel, HeroController.s_heroGrowList);
        // Experience he can still take. The listeners below keep this value, which holds until
        // closing because nothing is eaten before.
        int room = isGrown ? 0 : Heroes.GetHeroCanAddMaxExp(hero);
        row.Object.FindSubObjectRecursive("FullExpTips")!.SetActive(room == 0);
        row.Object.FindSubObjectRecursive("HadAddItem")!.SetActive(false);
        row.GetWidget<XRepeatButton>("give")!.SetListener(tick => Give(row, hero, room, tick));
        row.GetWidget<Button>("give")!.SetListener(() => Give(row, hero, room, 0));
    }

    /// <param name="tick">Which tick of a held button; 0 for a click.</param>
    private void Give(Widget row, HeroRecord hero, int room, int tick)
    {
        string uid = hero.Uid;
        int given = m_heroUseItemInfo.GetInt(uid) * m_itemAddExp;
        // Remembers what he had been given when the press began; the stop at the last bar depends
        // on it.
        if (tick == 1) m_heroLastAddExpCount = given;
        // Where the last bar begins: with room for 1000 and a bar of 300 it is 700. Pieces of 100
        // held from 0 stop at 800; the next press starts at 800, no longer below 700, and runs on
        // to 1000.
        int last = room - m_heroMaxLevelNeedExp;
        if (m_itemCount == 0)
        {
            Stop(row);
            UIItemOutput.ShowUsedUp(m_item.Id, isHeld: tick > 0);
        }
        else if (given >= room)
        {
            // Only a hero who is full already is refused, so the last piece may overshoot: room
            // for 250 takes three pieces of 100.
            UIMgr.instance.ShowMessage("s_error_hero_exp_max");
            Stop(row);
        }
        else if (tick > 0 && given > last && m_heroLastAddExpCount < last)
        {
            // A held button stops once where only the last level's bar is left to fill.
            m_heroLastAddExpCount = given;
            Stop(row);
        }
        else
        {
            // One count goes down as the other goes up, which keeps their sum.
            m_itemCount--;
            ShowGiven(row, hero, m_heroUseItemInfo.AddInt(uid, 1), room);
        }
    }

    private void ShowGiven(Widget row, HeroRecord hero, int count, int room)
    {
        ShowLeft();
        int given = count * m_itemAddExp;
        // The bar takes just this piece, while the level below comes from all of them: the third
        // piece of 100 adds 100 here and asks for the level at 300.
        row.GetWidget<XGrowSlideBar>("exp")!.AddValue(m_itemAddExp, true);
        row.GetWidget<Label>("Level")!.Text = WidgetEx.Level(Heroes.GetAddExpHeroLevel(hero, given));
        row.Object.FindSubObjectRecursive("FullExpTips")!.SetActive(given >= room);
        SceneObject mark = row.Object.FindSubObjectRecursive("HadAddItem")!;
        mark.SetActive(true);
        mark.GetComponentInChildren<Label>()!.Text = WidgetEx.Times(count);
        // Made opaque again before the fade, so that a piece given during the last fade shows its
        // count clearly.
        mark.GetComponent<Widget>()!.Alpha = 1;
        TweenAlpha.Begin(mark, FadeTime, 0);
    }

    private static void Stop(Widget row) => row.GetWidget<XRepeatButton>("give")!.CancelPress();
}

/*
 * Plays the rewards as one timed sequence. StartItemAnimation fills and hides the cells, then
 * Schedule puts an Appear for each entry, a Present for heroes and a closing Finish on m_timeSeq.
 * Present pauses that sequence until NotifyResumeAnimation lets it go on. A click reaches Hurry,
 * which shows what comes before the next hero at once and schedules the remainder anew from
 * m_next, the mark that Appear moves forward.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>How the things come out.</summary>
public sealed partial class UIBoxReward
{
    private const float FlightTime = 0.1f;
    private const float BetweenItems = 0.3f;
    private const float BeforeHero = 0.1f;
    private const float HomeTime = 0.35f, BetweenHome = 0.03f, HomeScale = 0.3f;
    private const int InOneRow = 5;
    private const int LowPanel = 262;
    private const int HighPanel = 440;

    private Vector3 m_itemDisplayPos;
    private TimeSequence m_timeSeq = null!;

    /// <summary>The first thing that has not come out yet.</summary>
    private int m_next;

    /// <summary>The presentation of a hero is over.</summary>
    [Message]
    public void NotifyResumeAnimation()
    {
        m_again.Hurry();
        m_timeSeq.Resume();
    }

    private static bool IsHero(JsonTree entry) => entry.GetString("type") is "hero" or "hero_stone";

    /// <summary>
    /// Needs ItemList already resized to m_itemIDList, since cells and entries are matched by
    /// index.
    /// </summary>
    private void StartItemAnimation()
    {
        m_timeSeq = Object.CheckAddComponent<TimeSequence>();
        XList list = xWidget<XList>("ItemList")!;
        xSubObject("panel")!.GetComponent<Widget>()!.Height = list.count > InOneRow ? HighPanel : LowPanel;
        for (int i = 0; i < list.count; i++) SetItem(m_itemIDList[i], list[i]);
        xSubObject("box_ui")!.SetActive(true);
        xSubObject("FuncBtn")!.SetActive(false);
        Layouts.UpdateAll();
        ScrollView? view = ScrollView.At(xSubObject("ItemScrollPanel"));
        view?.ResetPosition();
        // Read only after the layouts are updated, because the new panel height and the parts
        // switched on and off can move it.
        m_itemDisplayPos = xSubObject("ItemDisplayPos")!.Position;
        foreach (Widget element in list)
        {
            Arrival.Skip(element.Object);
            element.Alpha = 0;
        }
        m_next = 0;
        // Clearing comes before OpenChest, which puts its own sounds and lid pictures on the same
        // sequence.
        m_timeSeq.Clear();
        Schedule(OpenChest());
    }

    /// <summary>
    /// Delays add up in sequence time. Two plain items from delay 0 appear at 0 and 0.3, and Finish
    /// runs at 0.6; were the first a hero, he would be presented at 0.1 and the second would appear
    /// at 0.4.
    /// </summary>
    private void Schedule(float delay)
    {
        for (int i = m_next; i < m_itemIDList.Count; i++)
        {
            // A copy, because the closures would otherwise share i and see its final value.
            int index = i;
            m_timeSeq.AddDelayedAction(delay, null, (_, _) => Appear(index, FlightTime));
            if (IsHero(m_itemIDList[i]))
            {
                delay += BeforeHero;
                m_timeSeq.AddDelayedAction(delay, null, (_, _) => Present(m_itemIDList[index]));
            }
            // Pieces of an invitation take 0.15 + 0.55 + 0.15 = 0.85 seconds to grow, hold and
            // settle, so the next entry waits that long.
            delay += MemoryOf(i) is null ? BetweenItems : WholeGathering;
        }
        m_timeSeq.AddDelayedAction(delay, null, (_, _) => Finish());
        m_timeSeq.Begin();
    }

    /// <summary>Everything up to the next hero is there at once.</summary>
    private void Hurry()
    {
        m_again.Hurry();
        // While a hero is presented the sequence is paused, and a click must not start it again
        // behind him.
        if (m_timeSeq.state != TimeSequence.STATE.RUN) return;
        while (m_next < m_itemIDList.Count && !IsHero(m_itemIDList[m_next])) Appear(m_next, 0);
        // The old actions would show entries a second time. With item, item, hero, item and only
        // the first one out, the second appears now, the hero at 0, his presentation at 0.1 and
        // the last at 0.4.
        m_timeSeq.Clear();
        Schedule(0);
    }

    private void Present(HeroRecord hero)
    {
        // Without a row there is nobody to present, and nobody would let the others go on.
        if (ConfigManager.tables.Row<ObjectRow>(hero.Id) is null) return;
        m_timeSeq.Pause();
        UIGetHero.Show(hero);
    }

    /// <summary>At the end all goes into the bag, where that can be seen.</summary>
    private void FlyHome()
    {
        if (!Arrival.IsOn || UIMgr.instance.FindUI("MainUI") is not { ActiveSelf: true } hub) return;
        IEnumerable<SceneObject> boxes = xWidget<XList>("ItemList")!.Select(static element => element.Object.FindSubObjectRecursive("viewbox")!);
        UIFlySceneObject.FlyToClone(boxes, hub.FindSubObjectRecursive("Item")!.Position, HomeTime, BetweenHome, HomeScale, null);
    }

    /// <summary>
    /// OnShow calls this after a failure too, so it must not rely on m_timeSeq. OnEscape closes the
    /// screen only once FuncBtn is active.
    /// </summary>
    private void Finish()
    {
        xSubObject("box_ui")!.SetActive(false);
        xSubObject("FuncBtn")!.SetActive(true);
        m_again.Offer();
    }

    private void SetItem(JsonTree entry, Widget element)
    {
        XViewBox box = element.Object.GetComponentInChildren<XViewBox>()!;
        Label name = element.GetWidget<Label>("Name")!;
        element.Object.FindSubObjectRecursive("progress")!.SetActive(false);
        string id = entry.GetString("id");
        ObjectRow? hero = IsHero(entry) ? ConfigManager.tables.Row<ObjectRow>(id) : null;
        int quality = hero?.Quality ?? 0;
        bool isRare = hero is not null;
        int count = entry.GetInt("count");
        // A hero stone is shown as the item it decomposes into, while quality and highlight still
        // follow the hero's row if there is one.
        if (entry.GetString("type") == "hero_stone") (id, count) = StoneOf(entry);
        if (hero is not null && entry.GetString("type") == "hero")
        {
            box.SetHero(hero.Tree);
            name.SetTextKey(hero.Name2);
        }
        else if (ConfigManager.tables.Row<ItemRow>(id) is { } row)
        {
            box.SetItem(id, count);
            name.SetTextKey(row.Name);
            quality = hero is null ? row.Quality : quality;
            isRare |= IsRare(row);
        }
        else
        {
            box.SetReward(JsonTree.Create(id, count, "icon", Goods.IconOf(id)));
            box.SetRbText(WidgetEx.Digits(count));
            name.Text = Goods.NameOf(id);
        }
        SKColor colour = hero is null ? XColorTable.ItemQualityToColor(quality) : XColorTable.QualityToColor(quality);
        name.TextColour = colour;
        SpriteWidget light = element.GetWidget<SpriteWidget>("Highlight")!;
        light.Object.SetActive(isRare);
        light.Colour = colour;
    }

    private static (string Id, int Count) StoneOf(JsonTree entry) =>
        JsonTree.ToID_CountArray(entry.GetStringList("decompose_item")) is [{ } stone, ..] ? (stone.id, stone.count) : ("", 0);

    /// <summary>
    /// Quality 4 and up is rare for any type and quality 3 for a RUNE; HERO_MEMORY and GEM are rare
    /// at any quality.
    /// </summary>
    private static bool IsRare(ItemRow row)
    {
        (int quality, ITEM_TYPE type) = (row.Quality, (ITEM_TYPE)row.Type);
        return quality > 3 || type is ITEM_TYPE.HERO_MEMORY or ITEM_TYPE.GEM || (quality == 3 && type == ITEM_TYPE.RUNE);
    }

    /// <summary>From the chest to its place, with a turn.</summary>
    private void Appear(int index, float time)
    {
        m_next = Math.Max(m_next, index + 1);
        Widget element = xWidget<XList>("ItemList")![index];
        element.Alpha = 1;
        if (MemoryOf(index) is (var before, var after, var need))
        {
            if (time > 0) ShowHeroMemory(element.Object, GatherTime, GatherTime, before, after, need);
            else ShowMemory(element.Object, before, after, need, isMoving: false);
            return;
        }
        SceneObject panel = element.Object.FindSubObjectRecursive("viewbox")!;
        if (time <= 0) return;
        // The place in the layout is the goal of the flight, so it has to be read before the panel
        // is moved away.
        Vector3 place = panel.LocalPosition;
        panel.Position = m_itemDisplayPos;
        panel.LocalScale = new Vector3(0.2f);
        panel.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI);
        TweenPosition.Begin(panel, time, place);
        TweenScale.Begin(panel, time, Vector3.One);
        TweenRotation.Begin(panel, time, Quaternion.Identity);
    }
}

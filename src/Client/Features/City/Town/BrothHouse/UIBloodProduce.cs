/*
 * Turns the position of a slider into an amount of broth and shows its price, its time and how
 * full the pot would be. OnStart reads what one batch costs and yields, and OnShow takes the pot's
 * figures from the event and works out the most that can be made. That limit must be known before
 * the slider means anything, since its value is a share of it. Dragging shows amounts in between;
 * letting go snaps to whole batches.
 */
namespace Dravo.Client;

/// <summary>How much broth to make for later: what it takes, how long, and whether the pot holds it. Whoever opens it knows the pot.</summary>
[Screen("BloodProduceUI")]
public sealed class UIBloodProduce : XUI
{
    private TownController m_townCtrl = null!;
    private int m_curMaxCapacity, m_curCapacity, m_curProduce;
    private int WOOD_PARAM, WATER_PARAM, CRYSTAL_PARAM, PRODUCE_PARAM;
    private int maxProduce;
    private Slider bar = null!;

    public UIBloodProduce() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="capacity">How much the pot holds.</param>
    /// <param name="stored">How much is in it, and how much is being made.</param>
    public static void Show(int capacity, int stored, int produced) =>
        UIMgr.instance.ShowUI("BloodProduceUI", JsonTree.Create("capacity", capacity, "stored", stored, "produced", produced));

    [Sample]
    private static void OpenSample() => Show(60_000, 12_000, 0);

    public override void OnStart()
    {
        base.OnStart();
        m_townCtrl = GlobalManager.main_actor!.GetTownController()!;
        // Matches only a list of exactly four entries: the wood, water and crystal for one batch,
        // then the broth that it yields.
        if (ConfigManager.misc.BloodPoolProduce is [var wood, var water, var crystal, var broth]) (WOOD_PARAM, WATER_PARAM, CRYSTAL_PARAM, PRODUCE_PARAM) = (wood, water, crystal, broth);
        bar = xWidget<Slider>("resource/bar")!;
        bar.Changed = ChangeResourceProduce;
        bar.DragFinished = DragOver;
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_curMaxCapacity, m_curCapacity, m_curProduce) = (e.ps.GetInt("capacity"), e.ps.GetInt("stored"), e.ps.GetInt("produced"));
        // The scarcest resource sets how many batches can be paid for. The room leaves out both
        // the broth in the pot and that still being made.
        maxProduce = MostBroth(GetMin(Batches("wood", WOOD_PARAM), Batches("water", WATER_PARAM), Batches("crystal", CRYSTAL_PARAM)), m_curMaxCapacity - m_curCapacity - m_curProduce);
        bar.Set(0, notify: false);
        ChangeResourceProduce(0);
    }

    /// <summary>While the knob moves.</summary>
    public void ChangeResourceProduce(float share)
    {
        // Nothing is rounded to batches here, so the prices follow the knob smoothly.
        float amount = share * maxProduce;
        ShowAmount((int)amount, amount / PRODUCE_PARAM);
    }

    /// <summary>Only whole batches are made.</summary>
    public void DragOver()
    {
        // With 1000 a batch and at most 5000, the knob at 0.5 gives 2.5 batches. MathF.Round takes
        // a half to the even number, so 2 batches or 2000 remain and the knob goes to 0.4.
        int batches = (int)MathF.Round(bar.Value * (maxProduce / PRODUCE_PARAM)), amount = batches * PRODUCE_PARAM;
        bar.Set(amount > 0 ? (float)amount / maxProduce : 0, notify: false);
        ShowAmount(amount, batches);
        if (amount > 0) return;
        // An amount of 0 is explained only when nothing could be made: a full pot comes first,
        // then a lack of resources. A knob merely left near the start gets no message.
        if (m_curCapacity + m_curProduce >= m_curMaxCapacity) UIMgr.instance.ShowMessage("s_blood_max");
        else if (maxProduce == 0) UIMgr.instance.ShowMessage("s_resource_deficiency_produce_blood");
    }

    public static int GetMin(float a, float b, float c) => (int)MathF.Floor(MathF.Min(a, MathF.Min(b, c)));

    private static float Batches(string resource, int price) => price > 0 ? (float)Goods.Owned(resource) / price : 0;

    /// <summary>Whole batches; the last one may run over if it is paid for.</summary>
    private int MostBroth(int batches, int room)
    {
        int affordable = batches * PRODUCE_PARAM;
        if (room < 1 || affordable <= room) return room < 1 ? 0 : affordable;
        // With 1000 a batch, a room of 4500 and enough resources for 10 batches, 4000 fit whole
        // and one more batch makes 5000. That batch is surely affordable, because the affordable
        // amount is a multiple of the batch too and larger than the room. A room of exactly 4000
        // stays at 4000.
        int fitting = room / PRODUCE_PARAM * PRODUCE_PARAM;
        return fitting < room ? fitting + PRODUCE_PARAM : fitting;
    }

    private void ShowAmount(int amount, float batches)
    {
        foreach ((string resource, int price) in (ReadOnlySpan<(string, int)>)[("wood", WOOD_PARAM), ("water", WATER_PARAM), ("crystal", CRYSTAL_PARAM)])
            xLabel($"resource/{resource}/value")!.SetInt((int)(batches * price));
        xLabel("resource/blood/value")!.SetInt(amount);
        // The share can pass 1, since the last batch may run over the pot.
        xWidget<Slider>("addProgress")!.Value = m_curMaxCapacity > 0 ? (float)(amount + m_curProduce + m_curCapacity) / m_curMaxCapacity : 0;
        xLabel("capacityProgress/percent")!.Text = $"[ff0000]{WidgetEx.Digits(m_curCapacity)}[-]{InBrackets("00FF00", m_curProduce)}{InBrackets("ffff00", amount)}/{WidgetEx.Digits(m_curMaxCapacity)}";
        xLabel("info/countdown/addTime")!.Text = amount > 0 ? "+" + XCountdown.FormatTimeString(m_townCtrl.ProduceNeedSecond(amount)) : "";
    }

    private static string InBrackets(string colour, int amount) => amount > 0 ? $"[{colour}]({WidgetEx.Digits(amount)})[-]" : "";
}

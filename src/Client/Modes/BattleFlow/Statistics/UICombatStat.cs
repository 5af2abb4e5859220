using SkiaSharp;

namespace Dravo.Client;

/// <summary>What every hero did in a battle: damage, healing and blows taken as one bar, all on the same scale.</summary>
[Screen("CombatStatUI")]
public sealed class UICombatStat : XUI
{
    /// <summary>What is shown; the sheet with properties reads it as well.</summary>
    public static JsonTree m_stat { get; private set; } = JsonTree.Empty;

    /// <summary>The parts of a bar from its start to its end. Letters need a stronger colour than areas.</summary>
    private static readonly (string Bar, string Colour, string Area)[] s_parts =
        [("damage", "ee0000", "E8584C"), ("eDamage", "E644FB", "B45BE4"), ("heal", "00ff00", "5CC65A"), ("be_damage", "ffff00", "F2B43C")];

    private int m_maxOutput;
    private Action<JsonTree>? m_cb;

    /// <summary>The battle that runs or has just ended.</summary>
    public static void Show() => Show(CombatStatMgr.instance.GetCombatStat());

    public static void Show(JsonTree? combatStat)
    {
        if (!JsonTree.IsNullOrEmpty(combatStat)) UIMgr.instance.ShowUI("CombatStatUI", JsonTree.Create("combatStat", combatStat, "btnState", true));
    }

    /// <summary>A fight of others, or one in which the player may have been either side.</summary>
    public static void Show(JsonTree? combatStat, string a_name, string b_name) =>
        UIMgr.instance.ShowUI("CombatStatUI", JsonTree.Create("combatStat", combatStat, "btnState", true, "a_name", a_name, "b_name", b_name));

    /// <param name="cb">Called when the screen closes.</param>
    public static void Show(Action<JsonTree> cb) =>
        UIMgr.instance.ShowUI("CombatStatUI", JsonTree.Create("combatStat", CombatStatMgr.instance.GetCombatStat(), "btnState", true, "cb", cb));

    /// <summary>Records of a side, front row first.</summary>
    /// <param name="camp">"a" is the player's.</param>
    public static List<JsonTree> GetHeroList(string camp)
    {
        List<JsonTree> heroes = new List<JsonTree>();
        foreach (JsonTree record in (m_stat.GetSubJsonTree(camp) ?? JsonTree.Empty).Values.OfType<JsonTree>())
        {
            if (ConfigManager.tables.Row<ObjectRow>(record.GetString("id")) is not { } row) continue;
            record.prototype = row;
            heroes.Add(record);
        }
        FormationController.SortHeros(heroes);
        return heroes;
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn_DetailCombat").SetListener(UIDetailBattleView.Show);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_stat = e.ps.GetSubJsonTree("combatStat") ?? JsonTree.Empty;
        m_cb = e.ps.GetUIEventCallback("cb");
        xSubObject("btn_DetailCombat")!.SetActive(e.ps.GetBool("btnState"));
        NameSide("a_name", e, "s_stat_own");
        NameSide("b_name", e, "s_stat_enemies");
        UpdateUI();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        m_cb?.Invoke(JsonTree.Empty);
    }

    private void UpdateUI()
    {
        List<JsonTree> own = GetHeroList("a"), enemies = GetHeroList("b");
        m_maxOutput = own.Concat(enemies).Select(static record => Totals(record)[^1]).DefaultIfEmpty().Max();
        ScrollView.At(xSubObject("XScrollViewA"))?.ResetPosition();
        ScrollView.At(xSubObject("XScrollViewB"))?.ResetPosition();
        ShowSide("aPlayer", own, isReversed: false);
        ShowSide("bPlayer", enemies, isReversed: true);
    }

    private void NameSide(string heading, XEvent e, string usual)
    {
        if (e.ps.GetString(heading) is { Length: > 0 } name) xLabel(heading)!.SetActorName(name);
        else xLabel(heading)!.SetTextKey(usual);
    }

    private void ShowSide(string panel, List<JsonTree> heroes, bool isReversed) =>
        xSubObject(panel)!.GetComponentInChildren<XList>()!.Fill(heroes, (row, hero) => ShowHero(row.Object, hero, isReversed));

    private void ShowHero(SceneObject item, JsonTree record, bool isReversed)
    {
        XViewBox box = item.GetWidget<XViewBox>("vb")!;
        (box.showLevel, box.showTip, box.showStar) = (true, false, false);
        box.SetHero(record);
        int[] totals = Totals(record);
        List<string> numbers = new List<string>();
        for (int i = 0; i < s_parts.Length; i++)
        {
            (string name, string colour, string area) = s_parts[i];
            XSmoothSlideBar bar = item.GetWidget<XSmoothSlideBar>(name)!;
            bar.xWidget<SpriteWidget>("Foreground")!.Colour = SKColor.Parse(area);
            bar.SetTargetValue(m_maxOutput > 0 ? (float)totals[i] / m_maxOutput : 0, true);
            numbers.Add($"[{colour}]{WidgetEx.Digits(totals[i] - (i > 0 ? totals[i - 1] : 0))}[-]");
        }
        if (isReversed) numbers.Reverse();
        item.GetWidget<Label>("Label")!.Text = string.Join(" / ", numbers);
    }

    /// <summary>Where each part of the bar ends.</summary>
    private static int[] Totals(JsonTree record)
    {
        int damage = record.GetInt("dmg.val"), healed = damage + record.GetInt("heal.val");
        return [damage - record.GetInt("e_dmg.val"), damage, healed, healed + record.GetInt("be_dmg.val")];
    }
}

/*
 * Runs a chosen number of rehearsals with one request and then plays the results back line by
 * line. The right side offers grade, conditions and number of tries, and UpdateRight keeps the
 * price in step with them. Rehearse checks the choice, remembers the old values and starts
 * UpdateLeft with the server's records. UpdateLeft adds a panel for each try, then a summary and
 * the limits. m_batch ties a playback to its opening of the window, so an older one stops as soon
 * as the number moves on.
 */
namespace Dravo.Client;

/// <summary>Many rehearsals in a row. The server has done them all before the first one is shown, so nothing can get lost.</summary>
[Screen("RefineFastUI")]
public sealed class UIRefineFast : XUI
{
    private const float Pace = 0.5f;

    /// <summary>However many there are, nobody waits longer for the end.</summary>
    private const float LongestShow = 6;

    /// <summary>
    /// The box for all properties has to stay last, because Untick finds it by that position.
    /// </summary>
    private static readonly (string Box, SAVE_CONDITION Condition)[] s_conditions =
    [
        ("attack_refine", SAVE_CONDITION.ATTACK_INCREASE), ("physical_defense_refine", SAVE_CONDITION.PHYSICAL_DEFENSE_INCREASE),
        ("magical_defense_refine", SAVE_CONDITION.MAGICAL_DEFENSE_INCREASE), ("porp_refine", SAVE_CONDITION.ALL_PROP_INCREASE),
    ];

    private readonly List<int> timeList = ConfigManager.misc.RefineTimeSwitch;
    private HeroRecord m_hero = JsonTree.Empty;
    /// <summary>
    /// m_timeKey is an index into timeList, not a number of tries. m_batch goes up when the window
    /// opens or closes and when a new playback starts.
    /// </summary>
    private int m_timeKey, m_batch;

    public UIRefineFast() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// The tabs must be named with the numbers of XILIAN_TYPE, such as "1", or the parse throws.
    /// </summary>
    private XILIAN_TYPE Grade => (XILIAN_TYPE)int.Parse(xWidget<UIToggleEx>("grade")!.currentTab!.Name, CultureInfo.InvariantCulture);

    /// <summary>As many as were chosen. Coins may be spent to the last one; nobody empties a purse of diamonds by mistake.</summary>
    private int Tries => XilianController.TriesOf(m_hero, Grade, timeList[m_timeKey]);

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("RefineFastUI", GlobalManager.main_actor!.GetHeroController()!.First());

    public override void OnStart()
    {
        base.OnStart();
        xWidget<UIToggleEx>("grade")!.SetListener(UpdateRight).SetTab("1", false);
        foreach ((string box, _) in s_conditions) xWidget<Toggle>(box)!.Changed = isOn => Untick(box, isOn);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_hero = e.ps;
        // A playback left from an earlier hero sees the new number after its next wait and ends,
        // so it can't add lines to the list emptied here.
        m_batch++;
        xWidget<XList>("list")!.Resize(0);
        if (m_hero.Tree.Count > 0) UpdateRight();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        m_batch++;
        if (GlobalManager.isQuitting) return;
        // The kept and waiting values may have changed here, so both pages below are redrawn. When
        // the game is quitting this is skipped.
        UIMgr.instance.OnEvent("RefineUI", "UpdateUI", null);
        UIMgr.instance.OnEvent("HeroListUI", "UpdateHeroView", null);
    }

    /// <summary>All that is ticked must hold. So "everything" and a single one make no sense together.</summary>
    private void Untick(string ticked, bool isOn)
    {
        if (!isOn) return;
        string everything = s_conditions[^1].Box;
        // Ticking "attack_refine" clears only "porp_refine", while ticking "porp_refine" clears
        // the other three. Attack and the two defences can be ticked together.
        foreach ((string box, _) in s_conditions)
            if (box != ticked && (box == everything || ticked == everything)) xWidget<Toggle>(box)!.Set(false, notify: false);
    }

    private void UpdateRight()
    {
        int index = 0;
        xWidget<XList>("times")!.Fill(timeList, (row, times) =>
        {
            // Each row needs its own copy. The listeners run later, when the shared index has
            // already counted past the last row.
            int own = index++;
            row.GetWidget<Label>("Text")!.Text = WidgetEx.Times(times);
            row.IsSelected = own == m_timeKey;
            row.Object.SetListener(() =>
            {
                m_timeKey = own;
                UpdateRight();
            });
        });
        (string good, int amount) = XilianController.PriceOf(m_hero, Grade, Tries);
        xWidget<XPriceButton>("fastRefine")!.SetPrice(good, amount, Rehearse);
    }

    private void Rehearse()
    {
        // The conditions are read from the boxes at the moment of pressing. At least one is
        // required, since without any the server would have no rule for keeping a try.
        List<SAVE_CONDITION> conditions = [.. s_conditions.Where(one => xWidget<Toggle>(one.Box)!.Value).Select(static one => one.Condition)];
        if (conditions.Count == 0) UIMgr.instance.ShowMessage("s_select_one");
        else if (XilianController.GetCurRefineIsMax(m_hero)) UIMgr.instance.ShowMessage("s_renifne_max_prop");
        else
        {
            // Taken before the request, because the summary at the end compares the hero's values
            // then with these.
            JsonTree before = XilianController.GetXilianProp(m_hero).CopyTrees();
            XilianController.Xilian(m_hero.Uid, Grade, timeList[m_timeKey], conditions, tries => StartRoutine(UpdateLeft(tries, before)));
        }
    }

    /// <summary>One try after the other, then what came of them and what is still possible.</summary>
    private IEnumerator UpdateLeft(List<JsonTree> tries, JsonTree before)
    {
        UpdateRight();
        // Taking a new number also stops an earlier playback that is still waiting between two
        // lines.
        int batch = ++m_batch;
        XList list = xWidget<XList>("list")!;
        list.Resize(0);
        // Up to 12 tries come half a second apart. With 50 the pause shrinks to 6 / 50 = 0.12
        // seconds, so the whole still takes about 6. The division is in floats, so an empty list
        // gives no exception.
        float pace = Math.Min(Pace, LongestShow / tries.Count);
        for (int i = 0; i < tries.Count; i++)
        {
            JsonTree one = tries[i];
            // XRefinePanel writes this number into its title, counted from 1.
            one.SetInt("number", i + 1);
            Add(panel => panel.Refine = one);
            yield return new WaitSeconds(pace);
            // The window may have been closed or reopened during the wait, so this is checked
            // before another line is added.
            if (batch != m_batch) yield break;
        }
        JsonTree after = XilianController.GetXilianProp(m_hero);
        Add(panel => panel.RefineSummary = JsonTree.Create("before", before, "after", after));
        // Without a band there are no limits to compare with, and the playback ends with the
        // summary.
        if (XilianController.GetXilianLevelConfig(m_hero.Level) is not { } band) yield break;
        JsonTree most = new JsonTree();
        foreach (string name in Rehearsals.Properties) most.SetInt(name, Rehearsals.MostOf(band, name));
        Add(panel => panel.RefineCurAndMax = JsonTree.Create("cur", after, "max", most));

        void Add(Action<XRefinePanel> fill)
        {
            fill(list.AddElement()!.Object.GetComponent<XRefinePanel>()!);
            list.Layout(true);
        }
    }
}

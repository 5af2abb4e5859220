/*
 * Lets the player pick a gem to make from lines that open and close. OnStart fetches the
 * controllers and fills one row for each line, and OnShow then opens the line of the given gem.
 * UpdateLines rebuilds the entries and finds the target, Select lights it and draws its detail,
 * and UpdatePoints sets the guide points. Object names carry data: a row is named after its line
 * and an entry after its grade, and later steps read them back. Changes of items or resources lead
 * through the same methods, so the target is kept.
 */
namespace Dravo.Client;

/// <summary>
/// The workshop for gems: on the left every line with what can be made of it, on the right the chosen gem and its price.
/// </summary>
[Screen("UpgradeGemUI")]
public sealed partial class UIUpgradeGem : XUI
{
    /// <summary>
    /// Caps the first target in OnShow; the top grade used for row ids comes from the configuration
    /// instead.
    /// </summary>
    private const int HighestGrade = 7;

    /// <summary>
    /// Each name is both a player property and, after "need_", a price field of the gem.
    /// GemController checks the same list, so the points and the price shown here go by the same
    /// resources.
    /// </summary>
    internal static readonly string[] s_resources = ["money", "wood", "water", "crystal"];

    /// <summary>
    /// The lines that are open now; a line that isn't in it gets no entries.
    /// </summary>
    private readonly List<string> showClassGemList = [];
    /// <summary>
    /// In the order of the rows in the list, so that an index here finds the row there.
    /// </summary>
    private List<string> classGemList = [];
    /// <summary>
    /// The highest grade as text, ready to be added to a line's name to form the id of its best
    /// gem.
    /// </summary>
    private string gemMaxQuality = "", m_slot_group = "";
    private int m_gem_slot;
    /// <summary>
    /// An empty target means that nothing has been chosen yet, and the detail is then not drawn.
    /// </summary>
    private JsonTree m_hero = JsonTree.Empty, m_target_gem = JsonTree.Empty;
    private SceneObject? m_selected_gem;
    private ItemController m_itemCtrl = null!;
    private GemController m_gemCtrl = null!;
    private PropController m_propCtrl = null!;

    public static void Show(string gem_id, HeroRecord hero, string slot_group, int gem_slot) =>
        UIMgr.instance.ShowUI("UpgradeGemUI", JsonTree.Create("gem_id", gem_id, "hero", hero, "slot_group", slot_group, "gem_slot", gem_slot));

    /// <summary>From the bag: for the hero whose quality allows most. What is made goes into the bag, unless it takes a gem that he wears.</summary>
    [Road("UpgradeGemUI")]
    private static void Open(JsonTree ps) => Show(ps.GetString("param_1"), GlobalManager.main_actor!.GetHeroController()!.MaxBy(QualityStep.Of)!, "", 0);

    [Sample]
    private static void OpenSample() => Show("GATK2", GlobalManager.main_actor!.GetHeroController()!.First(), "2", 1);

    public override void OnStart()
    {
        base.OnStart();
        // Without a player the controllers stay null, which is why OnShow checks m_propCtrl before
        // it goes on.
        if (GlobalManager.main_actor is not { } actor) return;
        gemMaxQuality = ConfigManager.misc.GemMaxQuality.ToString(CultureInfo.InvariantCulture);
        m_itemCtrl = actor.GetItemController()!;
        m_gemCtrl = actor.GetGemController()!;
        m_propCtrl = actor.GetPropController()!;
        // Items change the counts in the entries, so the lines are rebuilt; for a resource, detail
        // and points are enough.
        m_propCtrl.SetPropertyChangeEventListener(["items"], this, () => UpdateLines(m_target_gem.As<ItemRecord>().Category, m_target_gem.As<ItemRecord>().Quality));
        foreach (string resource in s_resources) m_propCtrl.SetPropertyChangeEventListener(resource, this, _ => Refresh());
        classGemList = [.. ConfigManager.tables.Rows<ItemRow>().Where(static row => row.Type == Gems.ItemType).Select(static row => row.Category).Distinct()];
        xWidget<XList>("list")!.Fill(classGemList, ShowLine);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (m_propCtrl is null || e.ps.GetSubJsonTree("hero")?.As<HeroRecord>() is not { } hero) return;
        (m_hero, m_slot_group, m_gem_slot) = (hero, e.ps.GetString("slot_group"), e.ps.GetInt("gem_slot"));
        // Each opening starts with just the given gem's line unfolded.
        showClassGemList.Clear();
        ItemRow gem = ConfigManager.tables.Row<ItemRow>(e.ps.GetString("gem_id")) ?? FirstGemOf(hero);
        string line = gem.Category;
        showClassGemList.Add(line);
        // Aims at the next grade: a grade 3 gem selects grade 4, while grade 7 stays at 7.
        UpdateLines(line, Math.Min(HighestGrade, gem.Quality + 1));
        XList lines = xWidget<XList>("list")!;
        // Comes after UpdateLines, which has laid the rows out with their open entries.
        ScrollView.At(lines.Object)?.SetSceneObjectOnView(lines[classGemList.IndexOf(line)].Object, true);
    }

    private void Refresh()
    {
        if (m_target_gem.Count == 0) return;
        UpdateDetail();
        UpdatePoints();
    }

    /// <summary>Without a gem to begin with, the hero's own element is the best guess.</summary>
    private static ItemRow FirstGemOf(HeroRecord hero) =>
        ConfigManager.tables.Rows<ItemRow>().First(row => row.Type == Gems.ItemType && row.Quality == 1 && row.EType == hero.EType);

    private void ShowLine(Widget row, string line)
    {
        row.Object.Name = line;
        // The best gem of a line stands for it and lends its icon and element. Every line must
        // therefore have a row for the highest grade.
        ItemRow top = ConfigManager.tables.Row<ItemRow>(line + gemMaxQuality)!;
        row.GetWidget<SpriteWidget>("icon")!.SetSpriteName(top.Icon);
        int element = top.EType;
        // A line without an element has a name text of its own. For the others the third character
        // of the line tells attack from defence.
        row.GetWidget<Label>("name")!.Text = element < 1 ? Localization.Get("s_" + line)
            : $"{Localization.Get($"s_e_type_{element}")} ({Localization.Get(line[2] == 'A' ? "attack" : "s_gem_defence")})";
        row.GetWidget<Button>("open")!.SetListener(() =>
        {
            // Remove returns false when the line was closed, and only then is it added, so one
            // press toggles it.
            if (!showClassGemList.Remove(line)) showClassGemList.Add(line);
            // Opening selects grade 2, the lowest that can be made. Closing finds no entry to
            // match, so the target stays as it was.
            UpdateLines(line, 2);
        });
    }

    /// <summary>Each open line lists what can be made; a grade of one of them becomes the target.</summary>
    private void UpdateLines(string line, int grade)
    {
        XList lines = xWidget<XList>("list")!;
        foreach (Widget row in lines.children)
        {
            string name = row.Object.Name;
            // A closed line gets an empty list, which also hides its entries.
            List<ItemRow> gems = showClassGemList.Contains(name) ? GemsOf(name) : [];
            XList entries = row.GetWidget<XList>("entries")!;
            entries.Object.SetActive(gems.Count > 0);
            entries.Fill(gems, (entry, gem) =>
            {
                ShowGem(entry, gem);
                // Filling may give the target another entry object, so it is noted again here.
                // Without a match the old pair is kept.
                if (name == line && gem.Quality == grade) (m_selected_gem, m_target_gem) = (entry.Object, gem);
            });
        }
        lines.Layout(true);
        // Needed after the filling, since ShowGem has put out the light of each entry.
        Select(m_selected_gem, m_target_gem);
        UpdatePoints();
    }

    private List<ItemRow> GemsOf(string line)
    {
        string? kind = ConfigManager.tables.Row<ItemRow>(line + gemMaxQuality)?.SubType;
        return [.. ConfigManager.tables.Rows<ItemRow>().Where(row => row.Type == Gems.ItemType && row.SubType == kind && row.Quality >= 2)
            .OrderBy(static row => row.Quality)];
    }

    private void ShowGem(Widget entry, ItemRow gem)
    {
        int quality = gem.Quality;
        // UpdatePoints parses this name back into the grade, so it has to stay a plain number.
        entry.Object.Name = quality.ToString(CultureInfo.InvariantCulture);
        entry.Object.FindSubObjectRecursive("light")!.SetActive(false); // only the chosen one is lit
        entry.GetWidget<SpriteWidget>("icon")!.SetSpriteName(gem.Icon);
        entry.GetWidget<Label>("name")!.SetItemName(gem);
        entry.GetWidget<Label>("count")!.Text = $"({m_itemCtrl.GetItemCount(gem.Id)})";
        entry.Object.GetComponent<Button>()!.SetListener(() => Select(entry.Object, gem));
    }

    private void Select(SceneObject? entry, ItemRow gem)
    {
        // The old light goes out before the new one goes on; if both are the same entry, it ends
        // up lit. An entry that no longer exists is passed over.
        if (m_selected_gem.IsAlive()) m_selected_gem.FindSubObjectRecursive("light")!.SetActive(false);
        (m_selected_gem, m_target_gem) = (entry, gem);
        if (entry.IsAlive()) entry.FindSubObjectRecursive("light")!.SetActive(true);
        if (gem.Tree.Count > 0) UpdateDetail();
    }

    private void UpdatePoints()
    {
        Dictionary<string, bool> lines = m_gemCtrl.GetGemClassPoint(m_hero, m_slot_group, m_gem_slot);
        foreach (Widget row in xWidget<XList>("list")!.children)
        {
            string line = row.Object.Name;
            row.GetWidget<Button>("open")!.SetGuidePoint(lines.GetValueOrDefault(line));
            // Grades matter only where entries are visible; the row's own button still gets its
            // point.
            if (!showClassGemList.Contains(line)) continue;
            Dictionary<int, bool> grades = m_gemCtrl.GetGemPointByGemType(m_hero, line, m_slot_group, m_gem_slot);
            foreach (Widget entry in row.GetWidget<XList>("entries")!.children)
                entry.Object.GetComponent<Button>()!.SetGuidePoint(grades.GetValueOrDefault(int.Parse(entry.Object.Name, CultureInfo.InvariantCulture)));
        }
    }
}

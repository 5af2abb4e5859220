using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>
/// The workshop for gems: on the left every line with what can be made of it, on the right the chosen gem and its price.
/// </summary>
[Screen("UpgradeGemUI")]
public sealed partial class UIUpgradeGem : XUI
{
    private const int HighestGrade = 7;

    internal static readonly string[] s_resources = ["money", "wood", "water", "crystal"];

    private readonly List<string> showClassGemList = [];
    private List<string> classGemList = [];
    private string gemMaxQuality = "", m_slot_group = "";
    private int m_gem_slot;
    private JsonTree m_hero = JsonTree.Empty, m_target_gem = JsonTree.Empty;
    private SceneObject? m_selected_gem;
    private ItemController m_itemCtrl = null!;
    private GemController m_gemCtrl = null!;
    private PropController m_propCtrl = null!;

    public static void Show(string gem_id, JsonTree hero, string slot_group, int gem_slot) =>
        UIMgr.instance.ShowUI("UpgradeGemUI", JsonTree.Create("gem_id", gem_id, "hero", hero, "slot_group", slot_group, "gem_slot", gem_slot));

    /// <summary>From the bag: what is made takes the place of a gem that the first hero wears, or goes into the bag.</summary>
    [Road("UpgradeGemUI")]
    private static void Open(JsonTree ps) => Show(ps.GetString("param_1"), GlobalManager.main_actor!.GetHeroController()!.First(), Gems.Attack, 1);

    [Sample]
    private static void OpenSample() => Show("GATK2", GlobalManager.main_actor!.GetHeroController()!.First(), "2", 1);

    public override void OnStart()
    {
        base.OnStart();
        if (GlobalManager.main_actor is not { } actor) return;
        gemMaxQuality = ConfigManager.misc.GetInt("gem_max_quality", HighestGrade).ToString(CultureInfo.InvariantCulture);
        m_itemCtrl = actor.GetItemController()!;
        m_gemCtrl = actor.GetGemController()!;
        m_propCtrl = actor.GetPropController()!;
        foreach (string resource in s_resources) m_propCtrl.SetPropertyChangeEventListener(resource, this, _ => Refresh());
        classGemList = [.. ConfigManager.tables.Rows("item").Where(static row => row.GetInt("type") == Gems.ItemType).Select(static row => row.GetString("category")).Distinct()];
        xWidget<XList>("list")!.Fill(classGemList, ShowLine);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (m_propCtrl is null || e.ps.GetSubJsonTree("hero") is not { } hero) return;
        (m_hero, m_slot_group, m_gem_slot) = (hero, e.ps.GetString("slot_group"), e.ps.GetInt("gem_slot"));
        showClassGemList.Clear();
        JsonTree gem = ConfigManager.GetConfig("item", e.ps.GetString("gem_id")) ?? FirstGemOf(hero);
        string line = gem.GetString("category");
        showClassGemList.Add(line);
        UpdateLines(line, Math.Min(HighestGrade, gem.GetInt("quality") + 1));
        XList lines = xWidget<XList>("list")!;
        ScrollView.At(lines.Object)?.SetSceneObjectOnView(lines[classGemList.IndexOf(line)].Object, true);
    }

    private void Refresh()
    {
        if (m_target_gem.Count == 0) return;
        UpdateDetail();
        UpdatePoints();
    }

    /// <summary>Without a gem to begin with, the hero's own element is the best guess.</summary>
    private static JsonTree FirstGemOf(JsonTree hero) =>
        ConfigManager.tables.Rows("item").First(row => row.GetInt("type") == Gems.ItemType && row.GetInt("quality") == 1 && row.GetInt("e_type") == hero.GetInt("e_type"));

    private void ShowLine(Widget row, string line)
    {
        row.Object.Name = line;
        JsonTree top = ConfigManager.GetConfig("item", line + gemMaxQuality)!;
        row.GetWidget<SpriteWidget>("icon")!.SetSpriteName(top.GetString("icon"));
        int element = top.GetInt("e_type");
        row.GetWidget<Label>("name")!.Text = element < 1 ? Localization.Get("s_" + line)
            : $"{Localization.Get($"s_e_type_{element}")} ({Localization.Get(line[2] == 'A' ? "attack" : "s_gem_defence")})";
        row.GetWidget<Button>("open")!.SetListener(() =>
        {
            if (!showClassGemList.Remove(line)) showClassGemList.Add(line);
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
            List<JsonTree> gems = showClassGemList.Contains(name) ? GemsOf(name) : [];
            XList entries = row.GetWidget<XList>("entries")!;
            entries.Object.SetActive(gems.Count > 0);
            entries.Fill(gems, (entry, gem) =>
            {
                ShowGem(entry, gem);
                if (name == line && gem.GetInt("quality") == grade) (m_selected_gem, m_target_gem) = (entry.Object, gem);
            });
        }
        lines.Layout(true);
        Select(m_selected_gem, m_target_gem);
        UpdatePoints();
    }

    private List<JsonTree> GemsOf(string line)
    {
        string? kind = ConfigManager.GetConfig("item", line + gemMaxQuality)?.GetString("sub_type");
        return [.. ConfigManager.tables.Rows("item").Where(row => row.GetInt("type") == Gems.ItemType && row.GetString("sub_type") == kind && row.GetInt("quality") >= 2)
            .OrderBy(static row => row.GetInt("quality"))];
    }

    private void ShowGem(Widget entry, JsonTree gem)
    {
        int quality = gem.GetInt("quality");
        entry.Object.Name = quality.ToString(CultureInfo.InvariantCulture);
        entry.GetWidget<SpriteWidget>("icon")!.SetSpriteName(gem.GetString("icon"));
        entry.GetWidget<Label>("name")!.SetQualityTextKey(gem.GetString("name"), quality);
        entry.GetWidget<Label>("count")!.Text = $"({m_itemCtrl.GetItemCount(gem.GetString("id"))})";
        entry.Object.GetComponent<Button>()!.SetListener(() => Select(entry.Object, gem));
    }

    private void Select(SceneObject? entry, JsonTree gem)
    {
        if (m_selected_gem.IsAlive()) m_selected_gem.FindSubObjectRecursive("light")!.SetActive(false);
        (m_selected_gem, m_target_gem) = (entry, gem);
        if (entry.IsAlive()) entry.FindSubObjectRecursive("light")!.SetActive(true);
        if (gem.Count > 0) UpdateDetail();
    }

    private void UpdatePoints()
    {
        Dictionary<string, bool> lines = m_gemCtrl.GetGemClassPoint(m_hero);
        foreach (Widget row in xWidget<XList>("list")!.children)
        {
            string line = row.Object.Name;
            row.GetWidget<Button>("open")!.SetGuidePoint(lines.GetValueOrDefault(line));
            if (!showClassGemList.Contains(line)) continue;
            Dictionary<int, bool> grades = m_gemCtrl.GetGemPointByGemType(m_hero, line);
            foreach (Widget entry in row.GetWidget<XList>("entries")!.children)
                entry.Object.GetComponent<Button>()!.SetGuidePoint(grades.GetValueOrDefault(int.Parse(entry.Object.Name, CultureInfo.InvariantCulture)));
        }
    }
}

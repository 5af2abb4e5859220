/*
 * Shows what the player owns of each resource and, for the selected tab, the ways to get more.
 * Show opens the screen with a resource name; OnShow selects that tab and fills the amounts and
 * the list. From then on property listeners keep it current: a change of the items rebuilds the
 * list, and a change of a resource goes to SetResourceValue. m_shown holds the amounts last
 * written, which tell a gain from a loss.
 */
namespace Dravo.Client;

/// <summary>Where more of a resource comes from: packages in the bag first, then diamonds.</summary>
[Screen("BuyResourceUI")]
public sealed partial class UIBuyResource : XUI
{
    /// <summary>
    /// Each name serves as a tab, as a property of the player and as the front of a label's name,
    /// as in "wood_count".
    /// </summary>
    private static readonly string[] s_resources = ["money", "diamond", "stamina", "wood", "water", "crystal"];

    private readonly Dictionary<string, int> m_shown = [];
    private UIToggleEx m_tag = null!;
    private string m_curType = "";

    private static MainActorController Player => GlobalManager.main_actor!.GetMainActorController()!;

    private static ItemController Items => GlobalManager.main_actor!.GetItemController()!;

    public UIBuyResource() => isNeedGoBack = true;

    public static void Show(string resourceType) => UIMgr.instance.ShowUI("BuyResourceUI", JsonTree.Create("resourceType", resourceType));

    /// <summary>Whether the bag holds anything that becomes this resource, or a film waits that brings it.</summary>
    public static bool HaveResourcePackage(string resName) =>
        GlobalManager.main_actor is { } player && (PackagesOf(resName).Exists(id => player.GetItemController()!.GetItemCount(id) > 0) || HasFilm(resName));

    [Sample]
    private static void OpenSample() => Show("stamina");

    public override void OnStart()
    {
        base.OnStart();
        m_tag = xWidget<UIToggleEx>("tag")!;
        m_tag.SetListener(SwitchResource);
        PropController? player = GlobalManager.main_actor?.GetPropController();
        player?.SetPropertyChangeEventListener(["items"], this, () => UpdateResourceList(m_curType));
        foreach (string resource in s_resources) player?.SetPropertyChangeEventListener(resource, this, _ => SetResourceValue(resource));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_curType = e.ps.GetString("resourceType");
        // A name outside s_resources stops here, before a tab is looked up for it.
        if (GlobalManager.main_actor is null || !s_resources.Contains(m_curType)) return;
        m_tag.SetTab(m_curType, false);
        UpdateUI();
    }

    public void UpdateUI()
    {
        UpdateMyResource();
        UpdateResourceList(m_curType);
    }

    public void UpdateMyResource()
    {
        foreach (string resource in s_resources)
        {
            m_shown[resource] = Goods.Owned(resource);
            xLabel(resource + "_count")!.Text = TextOf(resource);
        }
    }

    public void SwitchResource()
    {
        m_curType = m_tag.currentTab!.Name;
        UpdateResourceList(m_curType);
    }

    /// <summary>
    /// A resource without a table row has an empty list, so callers need no null check.
    /// </summary>
    private static List<string> PackagesOf(string resource) => ConfigManager.tables.Row<ResourceItemRow>(resource)?.ItemList ?? [];

    private static string TextOf(string resource) => resource switch
    {
        "stamina" => WidgetEx.Share(Player.stamina, Player.maxStamina),
        "money" or "diamond" => WidgetEx.Digits(Goods.Owned(resource)),
        _ => LocalizationMgr.FormatNumberByResource(Goods.Owned(resource)),
    };

    /// <summary>A gain shows itself on its tab.</summary>
    private void SetResourceValue(string resource)
    {
        // Nothing is written while the screen is hidden or before the first fill; the next OnShow
        // brings labels and m_shown up to date.
        if (!IsActive() || !m_shown.TryGetValue(resource, out int before)) return;
        Label label = xLabel(resource + "_count")!;
        // Written before the comparison, since the text for stamina also holds the maximum, which
        // can differ while the amount is the same.
        label.Text = TextOf(resource);
        int now = m_shown[resource] = Goods.Owned(resource);
        if (now == before) return;
        UIMgr.ShowUIWidgetScaleAnimation(label.Object, 1.5f, 0.5f);
        // From 100 to 120 money plays its sound, from 120 to 100 it only pulses; wood has no sound
        // and pulses either way.
        if (now > before && XResourceBar.SoundOf(resource) is { } sound) UIMgr.instance.PlaySound(sound);
    }
}

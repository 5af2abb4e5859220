/*
 * Sends the player's gem orders to the server and works out which gems could be made now. LoadGem,
 * UnloadGem and UpgradeGem only build a request; Send posts it and runs the follow-ups on the
 * reply, and no gem data is changed here. The two point methods walk the item table and put each
 * gem to CanMake, which weighs the count from CountFor and the player's resources. They need the
 * controllers that OnStart fetches, while the static readers do not.
 */
namespace Dravo.Client;

/// <summary>The player's gems: setting them, taking them out, and making better ones.</summary>
[ActorComponent(61)]
public sealed partial class GemController : XActorBehaviour
{
    private ItemController m_itemCtrl = null!;
    private PropController m_propCtrl = null!;
    private HeroController m_heroCtrl = null!;

    private static GameTables Tables => ConfigManager.tables;

    public override void OnStart()
    {
        base.OnStart();
        m_itemCtrl = Object.GetItemController()!;
        m_propCtrl = Object.GetPropController()!;
        m_heroCtrl = Object.GetHeroController()!;
    }

    /// <summary>
    /// For group "2" and slot 1 the path read is gem.2.1.
    /// </summary>
    public static string GetGemIdByIndex(HeroRecord hero, string slot_group, int slot) => hero.Tree.GetString($"gem.{slot_group}.{slot}");

    /// <summary>The elements of a hero's defence gems.</summary>
    public static List<int> GetHeroGemByDef(HeroRecord hero)
    {
        JsonTree gems = hero.GemD ?? JsonTree.Empty;
        // Ids without a row in the item table are dropped, and an element appears as often as
        // there are gems of it.
        return [.. gems.GetKeysArray().Select(slot => ConfigManager.tables.Row<ItemRow>(gems.GetString(slot))).OfType<ItemRow>().Select(static row => row.EType)];
    }

    public static List<string> GetHeroAllGems(HeroRecord hero) => Gems.OfHero(hero);

    /// <summary>
    /// An unknown hero gives an empty list, not null.
    /// </summary>
    public List<string> GetHeroAllGems(string hero_id) => m_heroCtrl.GetHeroByID(hero_id)?.As<HeroRecord>() is { } hero ? GetHeroAllGems(hero) : [];

    public void LoadGem(string hero_id, string slot_group, string gem_id, int slot, Action? cb) =>
        Send("gem/loadGem", JsonTree.Create("hero_id", hero_id, "gem_id", gem_id, "index", slot, "slot_group", slot_group), cb);

    public void UnloadGem(string hero_id, string slot_group, int index, Action? cb) =>
        Send("gem/unloadGem", JsonTree.Create("hero_id", hero_id, "slot_group", slot_group, "index", index), cb);

    public void UpgradeGem(string target_gem_id, string hero_id, string slot_group, int gem_slot, Action? cb) =>
        Send("gem/upgradeGem", JsonTree.Create("target_gem_id", target_gem_id, "hero_id", hero_id, "slot_group", slot_group, "gem_slot", gem_slot), cb,
            static reply => UIFlowTip.FlowGetRewards(Vector3.Zero, reply, "flow_item", UIFlowTip.FLOW_TIME, null));

    /// <summary>By gem line, whether something of it can be made now. A gem in the slot asked about counts.</summary>
    public Dictionary<string, bool> GetGemClassPoint(HeroRecord hero, string slot_group = "", int slot = 0)
    {
        Dictionary<string, bool> lines = [];
        foreach (ItemRow gem in Tables.Rows<ItemRow>().Where(static row => row.Type == Gems.ItemType && row.Quality >= 2))
        {
            string line = gem.Category;
            // One grade is enough to make the line true: false for grade 2 and true for grade 3
            // gives true, and the grades after that are no longer checked. Grade 1 is filtered out
            // above, since there is no lower gem to make it of.
            lines[line] = lines.GetValueOrDefault(line) || CanMake(gem, hero, slot_group, slot);
        }
        return lines;
    }

    public Dictionary<string, bool> GetGemClassPoint(string hero_id) => m_heroCtrl.GetHeroByID(hero_id)?.As<HeroRecord>() is { } hero ? GetGemClassPoint(hero) : [];

    /// <summary>By grade of a line, whether it can be made now.</summary>
    public Dictionary<int, bool> GetGemPointByGemType(HeroRecord hero, string line, string slot_group = "", int slot = 0)
    {
        Dictionary<int, bool> grades = [];
        // The grade 1 row serves only to find the subtype that the line's gems share; without it
        // the result is empty. Grade 1 itself is listed below, but as false.
        if (ConfigManager.tables.Row<ItemRow>(line + "1")?.SubType is not { } kind) return grades;
        foreach (ItemRow gem in Tables.Rows<ItemRow>().Where(row => row.Type == Gems.ItemType && row.SubType == kind))
            grades[gem.Quality] = gem.Quality > 1 && CanMake(gem, hero, slot_group, slot);
        return grades;
    }

    /// <summary>How many gems there are to make a better one of; one that the hero wears counts.</summary>
    public int CountFor(ItemRow gem, HeroRecord hero, string slot_group, int slot) =>
        m_itemCtrl.GetItemCount(Gems.Below(gem)) + (Gems.PlaceOf(hero, slot_group, slot, Gems.Below(gem)) is null ? 0 : 1);

    /// <summary>
    /// Gems and all resources must suffice together. Whether the hero's quality allows the gem
    /// isn't asked here.
    /// </summary>
    private bool CanMake(ItemRow gem, HeroRecord hero, string slot_group, int slot) => CountFor(gem, hero, slot_group, slot) >= Gems.NeededCount(Tables)
        && Array.TrueForAll(UIUpgradeGem.s_resources, resource => m_propCtrl.GetInt(resource) >= gem.Tree.GetInt("need_" + resource));

    /// <summary>
    /// The order matters: the hero list is told to refresh first, then the rewards are shown, and
    /// the caller's callback, which may close its screen, comes last.
    /// </summary>
    private static void Send(string path, JsonTree body, Action? cb, Action<JsonTree>? won = null) => Server.Ask(path, body, reply =>
    {
        UIMgr.instance.OnEvent("HeroListUI", "UpdateHeroView", null);
        won?.Invoke(reply);
        cb?.Invoke();
    });
}

public static partial class SceneObjectComponentEx
{
    public static GemController? GetGemController(this SceneObject o) => o.GetComponent<GemController>();
}

namespace Dravo.Client;

/// <summary>
/// The player's heroes. Their records live in the property store under "hero", by uid, and change in place with the
/// server's replies; each reads what it lacks from its row of the table "object". This finds them and tells when one joins.
/// </summary>
[ActorComponent(7)]
public sealed partial class HeroController : XActorBehaviour, IEnumerable<JsonTree>
{
    /// <summary>The last part of the phone package's name; no such thing on a desktop.</summary>
    public static string android_package_name { get; set; } = "";

    private readonly Dictionary<string, JsonTree> m_ownHeros = [];
    private PropController m_psCtrl = null!;
    private EventController m_eventCtrl = null!;
    private ItemController? m_itemCtrl;
    private JsonTree? m_heros;
    private int m_curHeroCount;

    public int ownHerosCount => m_heros?.Count ?? 0;

    public int hero_count => ownHerosCount;

    public override void OnStart()
    {
        base.OnStart();
        InitIndex();
        m_psCtrl = Object.GetPropController()!;
        m_eventCtrl = Object.GetEventController()!;
        m_itemCtrl = Object.GetItemController();
        m_heros = m_psCtrl.GetSubJsonTree("hero");
        if (m_heros is null) return;
        m_psCtrl.SetPropertyChangeEventListener("hero", this, _ => UpdateIndex());
        UpdateIndex();
    }

    /// <summary>None for a hero that the player does not have, which is an error of the caller.</summary>
    public JsonTree? GetHeroByUID(string hero_uid)
    {
        if (m_heros?.GetSubJsonTree(hero_uid)?.As<HeroRecord>() is not { } hero)
        {
            Log.Error("can not found hero, hero uid" + hero_uid);
            return null;
        }
        Bind(hero);
        if (!IsMaster(hero)) return hero;
        hero.Tree.SetString("name2", m_psCtrl.GetString("name"));
        SetMount(hero, m_psCtrl);
        return hero;
    }

    public JsonTree? GetHeroByID(string heroID)
    {
        if (!m_ownHeros.TryGetValue(heroID, out JsonTree? hero)) return null;
        Bind(hero);
        if (IsMaster(hero) && SetMount(hero, m_psCtrl)) hero.SetString("name2", m_psCtrl.GetString("name"));
        return hero;
    }

    /// <summary>A hero in any player's properties.</summary>
    public static JsonTree? GetHero(PropController ctrl, string uid)
    {
        if (ctrl.GetSubJsonTree("hero." + uid)?.As<HeroRecord>() is not { } hero) return null;
        Bind(hero);
        if (IsMaster(hero)) SetMount(hero, ctrl);
        return hero;
    }

    /// <summary>The player's own figure among the heroes.</summary>
    public JsonTree? GetMasterHero() => GetHeroByID(m_psCtrl.GetString("master_hero"));

    /// <summary>The player's figure as it looks on a mount, for show.</summary>
    public JsonTree GetMasterHeroByID(HeroRecord hero, string rideID)
    {
        JsonTree shown = new JsonTree { prototype = ConfigManager.tables.Row<ObjectRow>(hero.Id) };
        if (!IsMaster(shown) || ConfigManager.tables.Row<RideRow>(rideID) is not { } mount) return shown;
        shown.SetString("ride_path", mount.ResPath);
        shown.SetString("name2", m_psCtrl.GetString("name"));
        shown.SetSubJsonTree("ride_skill", m_psCtrl.GetSubJsonTree("ride_skill"));
        return shown;
    }

    public bool IsOwnHero(string heroID) => m_ownHeros.ContainsKey(heroID);

    public bool IsOwnHeroByUID(string heroUID) => m_heros?.ContainsKey(heroUID) ?? false;

    public IEnumerator<JsonTree> GetEnumerator()
    {
        if (m_heros is null) yield break;
        foreach (string uid in m_heros.GetKeysArray())
        {
            if (m_heros.GetSubJsonTree(uid)?.As<HeroRecord>() is not { } hero) continue;
            Bind(hero);
            yield return hero;
        }
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>A hero joins. The reply has brought the record by the time the screens about him open.</summary>
    public void ActivateHero(string hero_id) =>
        Server.Ask("/hero/activate", JsonTree.Create("id", hero_id), () =>
        {
            UIGetHero.Show(JsonTree.Create("id", hero_id));
            if (FetterController.IsHaveFetter(hero_id) && GetHeroByID(hero_id)?.As<HeroRecord>() is { } hero) FetterController.TellInTurn(() => UIFetterChange.ShowNew(hero));
        });

    /// <summary>The item in a slot of a hero's equipment; none when the slot is empty.</summary>
    public JsonTree? GetheroEquip(string hero_hero_uid, string equip_hero_uid) =>
        GetHeroByUID(hero_hero_uid)?.GetSubJsonTree($"equip.{equip_hero_uid}") is { } slot ? m_itemCtrl?.GetItem(slot.GetString("uid")) : null;

    public JsonTree? GetCombatProps(string hero_uid) => GetHeroByUID(hero_uid)?.As<HeroRecord>() is { } hero ? GetCombatProps(hero) : null;

    public static JsonTree GetCombatProps(HeroRecord hero)
    {
        if (hero.Cp is { } props) return props;
        JsonTree made = new JsonTree();
        hero.Cp = made;
        return made;
    }

    public static bool IsEnemyHero(PropController ctrl, SceneObject hero) =>
        ctrl.GetString("camp") != hero.GetPropController()?.GetString("camp");

    internal static void Bind(JsonTree hero) => hero.prototype ??= ConfigManager.tables.Row<ObjectRow>(hero.As<HeroRecord>().Id);

    private static bool IsMaster(HeroRecord hero) => hero.Type == "master";

    private static bool SetMount(HeroRecord hero, PropController player)
    {
        if (ConfigManager.tables.Row<RideRow>(player.GetString("ride")) is not { } mount) return false;
        hero.RidePath = mount.ResPath;
        hero.Tree.SetSubJsonTree("ride_skill", player.GetSubJsonTree("ride_skill"));
        return true;
    }

    private void UpdateIndex()
    {
        m_ownHeros.Clear();
        foreach (var (_, value) in m_heros!)
            if (value is JsonTree hero) m_ownHeros[hero.As<HeroRecord>().Id] = hero;
        int before = m_curHeroCount;
        m_curHeroCount = m_ownHeros.Count;
        // The first count is where the player stands, not news.
        if (before != 0 && before != m_curHeroCount) m_eventCtrl.FireEvent("hero_count_change", JsonTree.Empty);
    }
}

public static partial class SceneObjectComponentEx
{
    public static HeroController? GetHeroController(this SceneObject o) => o.GetComponent<HeroController>();
}

/*
 * Builds the hero lists that screens show and orders them. Owned heroes come as records by way of
 * GetHeroByUID, while the lists of collectable heroes come as table rows through RowsOfHeroes,
 * which asks IsHeroOpen about each row. The line-up, talent and element filters take a list of
 * records and return a new one in the same order. CompareInLists orders by RankInLists, which in
 * turn needs the star from GetHeroStar.
 */
namespace Dravo.Client;

/// <summary>Heroes owned and not, narrowed and sorted.</summary>
public sealed partial class HeroController
{
    private const string PackageWithHiddenHeroes = "zoduzoda";

    /// <summary>The filter tabs of hero lists.</summary>
    public static readonly IReadOnlyDictionary<string, HERO_TYPE> s_heroType = new Dictionary<string, HERO_TYPE>
    {
        ["Water"] = HERO_TYPE.WATER,
        ["Fire"] = HERO_TYPE.FIRE,
        ["Electricity"] = HERO_TYPE.ELECTRICITY,
        ["Earth"] = HERO_TYPE.EARTH,
        ["Holy"] = HERO_TYPE.HOLY,
        ["Dark"] = HERO_TYPE.DARK,
        ["Poison"] = HERO_TYPE.POISON,
        ["Tank"] = HERO_TYPE.TANK,
        ["Mage"] = HERO_TYPE.MAGE,
        ["Warrior"] = HERO_TYPE.WARRIOR,
        ["Archer"] = HERO_TYPE.ARCHER,
        ["Assassin"] = HERO_TYPE.ASSASSIN,
        ["Priest"] = HERO_TYPE.PRIEST,
    };

    /// <summary>Whether a hero exists in this edition of the game.</summary>
    public static bool IsHeroOpen(string hero_id)
    {
        // The server's list is consulted for this one package only; under another package name the
        // table alone decides.
        if (android_package_name == PackageWithHiddenHeroes
            && ResourceManager.serverConfig.GetStringList("edition_hide_hero_ids").Contains(hero_id)) return false;
        // A hero without a row in the table counts as open, so only an explicit entry closes one.
        return ConfigManager.tables.Row<HeroOpenRow>(hero_id)?.Open ?? true;
    }

    /// <summary>Records of owned heroes. Without a condition, none.</summary>
    public List<JsonTree> GetOwnHeros(Predicate<JsonTree>? pred)
    {
        List<JsonTree> heroes = new List<JsonTree>();
        // GetHeroByUID binds each record to its table row first, so the condition can also test
        // values that the record itself lacks.
        foreach (string uid in m_heros?.GetKeysArray() ?? [])
            if (pred is not null && GetHeroByUID(uid)?.As<HeroRecord>() is { } hero && pred(hero)) heroes.Add(hero);
        return heroes;
    }

    /// <summary>Table rows, not records, of all heroes that can be collected.</summary>
    public static List<ObjectRow> GetAllHeros(Predicate<JsonTree> pred) => RowsOfHeroes(pred);

    /// <summary>
    /// Ownership is tested before the caller's condition, which therefore sees only rows of heroes
    /// the player lacks.
    /// </summary>
    public List<ObjectRow> GetNoActivateHeros(Predicate<JsonTree> pred) => RowsOfHeroes(row => !IsOwnHero(row.GetString("id")) && pred(row));

    /// <summary>
    /// Rows 0 to 2 are the front, 3 to 5 the middle, and 6 and above the back.
    /// </summary>
    public static HERO_LINEUP_TYPE GetHeroLineUpType(int formationRow) => formationRow switch
    {
        < 3 => HERO_LINEUP_TYPE.FRONT,
        < 6 => HERO_LINEUP_TYPE.MIDDLE,
        _ => HERO_LINEUP_TYPE.BACK,
    };

    public static HERO_LINEUP_TYPE GetHeroLineUpType(JsonTree hero) => GetHeroLineUpType(hero.As<HeroRecord>().FormationRow);

    public static HERO_TALENT_TYPE GetHeroTalentType(HeroRecord hero) => (HERO_TALENT_TYPE)hero.Talent;

    public static HERO_E_TYPE GetHeroEType(HeroRecord hero) => (HERO_E_TYPE)hero.EType;

    public static List<JsonTree> GetHeroListByLineUpType(List<JsonTree> heroList, HERO_LINEUP_TYPE lineup_type) =>
        heroList.FindAll(hero => GetHeroLineUpType(hero) == lineup_type);

    public static List<JsonTree> GetHeroListByTalentType(List<JsonTree> heroList, HERO_TALENT_TYPE talent_type) =>
        heroList.FindAll(hero => GetHeroTalentType(hero) == talent_type);

    public static List<JsonTree> GetHeroListByEType(List<JsonTree> heroList, HERO_E_TYPE _e_type) =>
        heroList.FindAll(hero => GetHeroEType(hero) == _e_type);

    /// <summary>Higher ones come first where players choose. Their own figure leads.</summary>
    internal static long RankInLists(HeroRecord hero)
    {
        // Star 3, quality 4, level 20 and formation row 2 give 30000 + 4000 + 2000 - 2 = 35998.
        // The weights overlap: ten levels count as much as one step of quality.
        long rank = GetHeroStar(hero) * 10000 + hero.Quality * 1000 + hero.Level * 100 - hero.FormationRow;
        // The factor lifts the player's figure above the others: 35998 becomes 359980000.
        return hero.Type == "master" ? rank * 10000 : rank;
    }

    /// <summary>Equals keep their order, too, however often a list is sorted under the player's eyes.</summary>
    internal static int CompareInLists(HeroRecord a, HeroRecord b) =>
        RankInLists(b).CompareTo(RankInLists(a)) is not 0 and var byRank ? byRank : string.CompareOrdinal(a.Id, b.Id);

    /// <summary>Highest level first.</summary>
    public static void SortHeros(List<JsonTree> heros) => heros.Sort(static (a, b) => b.GetInt("level").CompareTo(a.GetInt("level")));

    /// <summary>
    /// The type must be "hero", so the player's own figure, whose type is "master", does not appear
    /// here.
    /// </summary>
    private static List<ObjectRow> RowsOfHeroes(Predicate<JsonTree> pred) => [.. ConfigManager.tables.Rows<ObjectRow>().Where(row =>
        row.MainActor && row.Type == "hero" && IsHeroOpen(row.Id) && pred(row))];
}

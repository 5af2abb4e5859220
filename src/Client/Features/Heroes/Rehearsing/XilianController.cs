/*
 * Gathers the rules and server calls for rehearsing that UIRefine and UIRefineFast share. The
 * static methods work on a given hero and the tables: kept values, limits, price and affordable
 * tries. The waiting changes are read from the actor's own properties, which is why those methods
 * need an instance. Xilian asks for tries and SaveXilian keeps the waiting one, and both report
 * back through a callback once the server has answered.
 */
namespace Dravo.Client;

/// <summary>
/// The numbers are the keys of the XilianRow table and are also sent to the server, so they can't
/// be changed here alone.
/// </summary>
public enum XILIAN_TYPE { LEVEL_1 = 1, LEVEL_2 = 2, LEVEL_3 = 3 }

/// <summary>Which tries the server keeps by itself.</summary>
public enum SAVE_CONDITION { NOT_AUTO_SAVE = 0, ALL_PROP_INCREASE = 1, ATTACK_INCREASE = 2, PHYSICAL_DEFENSE_INCREASE = 3, MAGICAL_DEFENSE_INCREASE = 4 }

/// <summary>Rehearsals of heroes: what was kept, what waits, and what a try costs.</summary>
[ActorComponent(55)]
public sealed class XilianController : XActorBehaviour
{
    public const string ATTACK = "attack";
    public const string PHYSICAL_DEFENSE = "physical_defense";
    public const string MAGICAL_DEFENSE = "magical_defense";
    public const string MAX_HP = "max_hp";

    private static GameTables Tables => ConfigManager.tables;

    /// <summary>
    /// A hero without rehearsals gets an empty tree, so callers need no check for null.
    /// </summary>
    public static JsonTree GetXilianProp(HeroRecord hero) => hero.Xilian ?? new JsonTree();

    /// <summary>The change that waits for the player's decision.</summary>
    public JsonTree GetXilianTempProp(string hero_uid) => Object.GetPropController()!.GetSubJsonTree($"xilian.prop_temp.{hero_uid}") ?? new JsonTree();

    /// <summary>
    /// One property that differs from 0 is enough, and a loss counts as well as a gain. A change of
    /// 0 in everything counts as nothing waiting.
    /// </summary>
    public bool IsWaiting(string hero_uid) => Rehearsals.Properties.Any(name => GetXilianTempProp(hero_uid).GetInt(name) != 0);

    public static XilianRow? GetXiLianTypeData(XILIAN_TYPE type) => Tables.Row<XilianRow>((int)type);

    public static XilianLimitRow? GetXilianLevelConfig(int level) => Rehearsals.BandOf(level, Tables);

    /// <summary>The lowest band that a value fits into, from 0; it picks the value's colour.</summary>
    public static int GetColorByProp(int value, string property) =>
        Math.Max(0, Tables.Rows<XilianLimitRow>().ToList().FindIndex(row => Rehearsals.MostOf(row, property) >= value));

    /// <summary>
    /// Without a band for the hero's level the answer is false, so a missing limit does not count
    /// as a reached one.
    /// </summary>
    public static bool GetCurRefineIsMax(HeroRecord hero) => GetXilianLevelConfig(hero.Level) is { } band && Rehearsals.IsComplete(GetXilianProp(hero), band);

    /// <summary>Currency and amount of some tries.</summary>
    public static (string Good, int Amount) PriceOf(HeroRecord hero, XILIAN_TYPE type, int times) =>
        GetXiLianTypeData(type) is { } grade && GetXilianLevelConfig(hero.Level) is { } band
            ? (grade.Currency == 1 ? "money" : "diamond", Rehearsals.Price(grade, band, times)) : ("money", 0);

    /// <summary>
    /// Only a grade paid in coins is cut down to what the player's coins can buy. For any other
    /// currency, or without a band, the number comes back as it was given.
    /// </summary>
    public static int TriesOf(HeroRecord hero, XILIAN_TYPE type, int times) =>
        GetXiLianTypeData(type) is { Currency: 1 } grade && GetXilianLevelConfig(hero.Level) is { } band ? Rehearsals.Affordable(grade, band, times, Goods.Owned("money")) : times;

    /// <param name="done">Gets the tries in their order.</param>
    public static void Xilian(string hero_uid, XILIAN_TYPE type, int times, List<SAVE_CONDITION> conditions, Action<List<JsonTree>> done) =>
        Server.Ask("/xilian/xilian", JsonTree.Create("hero_uid", hero_uid, "type", (int)type, "times", times, "save_condition", conditions.ConvertAll(static one => (int)one)),
            reply => done(reply.GetSubJsonTreeList("record")));

    /// <summary>
    /// The request names only the hero. The change itself is not sent, so it is the server that
    /// holds what waits.
    /// </summary>
    public static void SaveXilian(string hero_uid, Action done) =>
        Server.Ask("/xilian/saveXilian", JsonTree.Create("hero_uid", hero_uid), () => done());
}

public static partial class SceneObjectComponentEx
{
    public static XilianController? GetXilianController(this SceneObject o) => o.GetComponent<XilianController>();
}

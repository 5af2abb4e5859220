namespace Dravo.Tests.Support;

/// <summary>
/// The requests of one feature that give, take or change something. Each class that derives from this one is found by itself;
/// it lies beside the feature's other tests.
/// </summary>
internal abstract class RequestCases
{
    protected const string Input = "s_error_input";
    protected const string TooFew = "s_error_no_enough_items";

    /// <summary>What a new player asks for without a right to it, and the answer. His only hero besides himself has that uid.</summary>
    public virtual IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) => [];

    /// <summary>Requests that must be given only once, in this order, to a player who has the <see cref="Gifts"/>.</summary>
    public virtual IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) => [];

    public virtual IEnumerable<(string Item, int Count)> Gifts => [];

    public static List<RequestCases> All { get; } = typeof(RequestCases).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(RequestCases)) && !type.IsAbstract).OrderBy(static type => type.Name, StringComparer.Ordinal)
        .Select(static type => (RequestCases)Activator.CreateInstance(type)!).ToList();

    protected static (string, object?)[] Item(string id, object count) => [("item_id", id), ("count", count)];
}

using System.Globalization;

namespace Dravo.Rules;

/// <summary>Halos form one chain, each with a few stars. Every star that was lit adds amounts; the latest one also says the shares.</summary>
public sealed class Aureoles : IHeroSystem
{
    private static readonly string[] s_shared = ["attack", "physical_defense", "magical_defense", "max_hp"];

    public void AddTo(HeroSums sums, JsonTree hero, GameTables tables)
    {
        (string id, int star) = Of(hero);
        if (id.Length == 0) return;
        JsonTree? latest = null;
        foreach (JsonTree row in Lit(id, star, tables)) sums.Add((latest = row).GetSubJsonTree("n_cp"));
        if (latest is not null) sums.AddShares(SharesOf(latest));
    }

    /// <summary>The hero's halo and its stars; an empty id without one.</summary>
    public static (string Id, int Star) Of(HeroRecord hero) => (hero.AureoleId, hero.AureoleStar);

    /// <summary>The halo that gets the next star, and the stars it has; an empty id at the end of the chain.</summary>
    public static (string Id, int Star) Next(HeroRecord hero, GameTables tables)
    {
        (string id, int star) = Of(hero);
        return id.Length == 0 ? (First(tables), 0) : Next(id, star, tables);
    }

    /// <summary>The same for a halo with so many stars.</summary>
    public static (string Id, int Star) Next(string id, int star, GameTables tables)
    {
        if (!IsFull(id, star, tables)) return (id, star);
        string after = (Number(id) + 1).ToString(CultureInfo.InvariantCulture);
        return (tables.Row<AureoleRow>(after) is null ? "" : after, 0);
    }

    public static string First(GameTables tables) => tables.Table<AureoleRow>().GetKeys().FirstOrDefault() ?? "";

    public static bool IsFull(string id, int star, GameTables tables) => tables.Row<AureoleRow>(id) is { } halo && star >= halo.StarLevelIds.Count;

    /// <summary>What the next star takes and gives; none at the end of the chain.</summary>
    public static AureoleStarRow? NextStar(HeroRecord hero, GameTables tables)
    {
        (string id, int star) = Next(hero, tables);
        return StarOf(id, star + 1, tables);
    }

    /// <summary>A star by its number, from 1.</summary>
    public static AureoleStarRow? StarOf(string id, int star, GameTables tables) => tables.Row<AureoleStarRow>(StarsOf(id, tables).ElementAtOrDefault(star - 1) ?? "");

    /// <summary>A halo suits heroes from a quality on.</summary>
    public static bool IsOpen(HeroRecord hero, GameTables tables) =>
        tables.Misc.AureoleOpenQuality is [var quality, .. var rest]
        && QualityStep.Of(hero).CompareTo(new QualityStep(quality, rest.FirstOrDefault())) >= 0;

    /// <summary>Invitations of the hero himself that a star takes.</summary>
    public static int Invitations(HeroRecord hero, AureoleStarRow star, GameTables tables) =>
        star.Tree.GetInt("star_" + tables.Need<ObjectRow>(hero.Id).Star.ToString(CultureInfo.InvariantCulture));

    /// <summary>The hero with one more star.</summary>
    public static JsonTree Raised(JsonTree hero, GameTables tables)
    {
        (string id, int star) = Next(hero, tables);
        JsonTree raised = hero.CopyTrees();
        raised.SetSubJsonTree("aureole", JsonTree.Create("id", id, "star", star + 1));
        return raised;
    }

    /// <summary>The record of somebody who has lit so many stars, counted through the chain.</summary>
    public static JsonTree After(int stars, GameTables tables)
    {
        foreach (string id in tables.Table<AureoleRow>().GetKeys())
        {
            int own = StarsOf(id, tables).Count;
            if (stars <= own) return JsonTree.Create("id", stars > 0 ? id : "", "star", stars);
            stars -= own;
        }
        string last = tables.Table<AureoleRow>().GetKeys().LastOrDefault() ?? "";
        return JsonTree.Create("id", last, "star", StarsOf(last, tables).Count);
    }

    /// <summary>The shares that hold while a star is the latest; all 0 without one.</summary>
    public static JsonTree SharesOf(JsonTree? star)
    {
        JsonTree shares = new JsonTree();
        foreach (string name in s_shared) shares.SetFloat(name, star?.GetFloat(name + "_percent") ?? 0);
        return shares;
    }

    /// <summary>All stars up to one, those of the halos before among them.</summary>
    public static IEnumerable<JsonTree> Lit(string id, int star, GameTables tables)
    {
        int reached = Number(id);
        foreach (string halo in tables.Table<AureoleRow>().GetKeys().Where(halo => Number(halo) <= reached))
            foreach (string row in StarsOf(halo, tables).Take(halo == id ? star : int.MaxValue)) yield return tables.Need<AureoleStarRow>(row);
    }

    private static List<string> StarsOf(string id, GameTables tables) => tables.Row<AureoleRow>(id)?.StarLevelIds ?? [];

    private static int Number(string id) => int.TryParse(id, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0;
}

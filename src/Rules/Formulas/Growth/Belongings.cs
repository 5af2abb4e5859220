namespace Dravo.Rules;

/// <summary>
/// What a player's own figure gains from titles, mounts and outfits. They belong to the player; the server keeps a copy below
/// "belongings" in the figure's record, so that the record alone tells how strong it is.
/// </summary>
public static class Belongings
{
    public const string Path = "belongings";

    /// <summary>A copy of the figure with one belonging changed.</summary>
    public static JsonTree Changed(HeroRecord hero, string belonging, object value)
    {
        JsonTree changed = hero.Tree.CopyTrees();
        changed.SetObject($"{Path}.{belonging}", value);
        return changed;
    }
}

/// <summary>The title that is worn.</summary>
public sealed class Titles : IHeroSystem
{
    public void AddTo(HeroSums sums, JsonTree hero, GameTables tables)
    {
        if (hero.GetString($"{Belongings.Path}.title") is not { Length: > 0 } title || tables.Row<TitleRow>(title) is not { } row) return;
        foreach (string effect in row.EffectIds) sums.AddEffect(effect, 1, tables);
    }
}

/// <summary>Every mount in the stable counts, whichever is ridden. Below "mounts" lies the row of each kind.</summary>
public sealed class Mounts : IHeroSystem
{
    public void AddTo(HeroSums sums, JsonTree hero, GameTables tables)
    {
        if (hero.GetSubJsonTree($"{Belongings.Path}.mounts") is not { } stable) return;
        foreach (string kind in stable.Keys) sums.Add(tables.Row<RideRow>(stable.GetString(kind))?.NCp);
    }

    /// <summary>The row that a mount becomes next, or begins with; none at its last level.</summary>
    public static RideRow? Next(string kind, JsonTree? present, GameTables tables) =>
        tables.Row<RideRow>(present is null ? tables.Row<MountTypeRow>(kind)?.FirstId ?? "" : present.GetString("next_id"));
}

/// <summary>Every outfit in the wardrobe counts, by its stage, whichever is worn.</summary>
public sealed class Outfits : IHeroSystem
{
    public void AddTo(HeroSums sums, JsonTree hero, GameTables tables)
    {
        if (hero.GetSubJsonTree($"{Belongings.Path}.outfits") is not { } wardrobe) return;
        foreach (string outfit in wardrobe.Keys) sums.Add(At(outfit, wardrobe.GetInt(outfit), tables)?.NCp);
    }

    public static SkinRow? At(string outfit, int stage, GameTables tables) =>
        tables.Rows<SkinRow>().FirstOrDefault(row => $"{row.SkinId}" == outfit && row.Stage == stage);
}

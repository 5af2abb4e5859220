namespace Dravo.Rules;

/// <summary>What a battle needs of a hero record: his plain values and a few parts, without what he wears or learned.</summary>
public static class BattleHero
{
    private static readonly string[] s_parts = ["skill", "n_cp", "n_cp_p", "cp", "awake", "fx", "ride_skill"];

    /// <summary>A new tree; the parts in it belong to the hero.</summary>
    public static JsonTree Of(HeroRecord hero)
    {
        JsonTree fighter = new JsonTree();
        foreach ((string key, object? value) in hero.Tree)
            if (value is not JsonTree || Array.IndexOf(s_parts, key) >= 0) fighter[key] = value;
        return fighter;
    }
}

/*
 * Holds fixed heroes and foes as static data, with lists that group them for the screens. The
 * lists hold the same instances as the single fields, so a hero is described in one place and
 * looks the same wherever he turns up.
 */
using Dravo.Engine.Style;

namespace Dravo.Desktop.Sheets;

/// <summary>Made-up players' data, so that the screens have something to show.</summary>
public static class SampleHeroes
{
    public static readonly HeroSummary Maren = new("shield_maiden_f", "Maren Vale", "Guardian", Quality.Orange, 42, 4);
    public static readonly HeroSummary Isolde = new("frost_witch_f", "Isolde Fenn", "Mage", Quality.Gold, 42, 5);
    public static readonly HeroSummary Bram = new("knight_m", "Bram Oakhand", "Guardian", Quality.Red, 42, 5);
    public static readonly HeroSummary Torvald = new("dwarf_axeman", "Torvald Grice", "Warrior", Quality.Orange, 41, 5);
    public static readonly HeroSummary Orrin = new("wizard_m", "Orrin Thatch", "Mage", Quality.Purple, 40, 4);
    public static readonly HeroSummary Sela = new("elf_archer_f", "Sela Wren", "Ranger", Quality.Purple, 39, 4);
    public static readonly HeroSummary Nyx = new("shadow_f", "Nyx Tallow", "Rogue", Quality.Blue, 37, 3);
    public static readonly HeroSummary Pip = new("star_seer_f", "Pip Sorrel", "Mage", Quality.Blue, 35, 3);
    public static readonly HeroSummary Corin = new("ranger_m", "Corin Ash", "Ranger", Quality.Green, 33, 3);
    public static readonly HeroSummary Ilma = new("winged_healer_f", "Ilma Reed", "Healer", Quality.Gold, 42, 5);

    /// <summary>
    /// Static fields are set in the order in which they are written, so the lists have to stay
    /// below the heroes. Above them they would be filled with nulls.
    /// </summary>
    public static readonly HeroSummary[] Owned = [Maren, Isolde, Bram, Torvald, Orrin, Sela, Nyx, Pip, Corin];
    /// <summary>
    /// Ilma is in the team but not in Owned, so don't count on finding each team member there.
    /// </summary>
    public static readonly HeroSummary[] Team = [Maren, Torvald, Sela, Orrin, Ilma];

    /// <summary>
    /// These have no fields of their own and are reached by their place in the array.
    /// </summary>
    public static readonly HeroSummary[] Enemies =
    [
        new("goblin_raider", "Mire Cutter", "Raider", Quality.White, 38, 2),
        new("goblin_shaman", "Bog Shaman", "Shaman", Quality.Blue, 38, 3),
        new("goblin_bomber", "Reed Stalker", "Bomber", Quality.White, 38, 2),
        new("bog_ogre", "Gruvak", "Ford Tyrant", Quality.Red, 41, 4),
    ];
}

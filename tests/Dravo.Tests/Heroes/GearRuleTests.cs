/*
 * Checks the arithmetic of enchanting against a few small tables written out here, so that each
 * expected number can be worked out by hand and does not move with the game's real tables. Tables
 * wraps the JSON in a new GameTables at every access and gives null for a table that is not there.
 * Piece builds the least that the rules need to know of a piece.
 */
namespace Dravo.Tests.Heroes;

/// <summary>Prices, levels and choices of gear with small tables of their own.</summary>
public sealed class GearRuleTests
{
    private static readonly JsonTree s_tables = JsonTree.Parse("""
        {
          "enchant_grow": {
            "0": {"enchant_level": 0, "need_energy": 5, "cost_money": 10, "need_item": ["iron", "1"], "enchant_add_percent": 0.1},
            "1": {"enchant_level": 1, "need_energy": 3, "cost_money": 10, "need_item": ["iron", "2", "coal", "x"], "enchant_add_percent": 0.2},
            "2": {"enchant_level": 2, "need_energy": 100, "cost_money": 1000, "need_item": [], "enchant_add_percent": 0.3},
            "3": {"enchant_level": 3, "need_energy": 200, "cost_money": 2000, "need_item": [], "enchant_add_percent": 0.4}
          },
          "enchant_cost": {
            "1": {"factor": 1.5, "max_enchant_level": 2}, "2": {"factor": 1, "max_enchant_level": 4}, "7": {"factor": 1, "max_enchant_level": 3}
          },
          "item": {
            "plain": {"id": "plain", "type": 2, "quality": 1, "exp": 7}, "good": {"id": "good", "type": 2, "quality": 2, "exp": 7}
          }
        }
        """)!;

    private static GameTables Tables => new(static name => s_tables.GetSubJsonTree(name) is { } table ? TableClasses.Apply(name, table) : null);

    private static JsonTree Piece(string id, int level, int gathered) => JsonTree.Create("id", id, "enhance_level", level, "enhance_exp", gathered);

    /// <summary>
    /// The piece starts at level 2 with 30 of 100, and energy costs 10 each. Of 250, 70 fill level
    /// 2 and 180 stay in level 3, for 2500. Of 5000, only 70 + 200 = 270 are paid for, and nothing
    /// is gathered at the last level, 4.
    /// </summary>
    [Theory]
    [InlineData(250, 2500, 3, 180)]
    [InlineData(70, 700, 3, 0)]
    [InlineData(69, 690, 2, 99)]
    [InlineData(0, 0, 2, 30)]
    [InlineData(5000, 2700, 4, 0)]
    public void Energy_costs_by_the_step_and_nothing_beyond_the_last(int energy, int money, int level, int gathered) =>
        Assert.Equal((money, level, gathered), Enchanting.Add(Piece("good", 2, 30), energy, Tables));

    [Fact]
    public void Halves_are_rounded_to_the_even_neighbour_at_every_level()
    {
        // Quality 1 has the factor 1.5: 5 becomes 7.5 and rounds to 8, 3 becomes 4.5 and rounds to
        // 4, together 12.
        Assert.Equal((8, 4, 12), (Enchanting.Energy(0, 1, 1, Tables), Enchanting.Energy(1, 2, 1, Tables), Enchanting.Energy(0, 2, 1, Tables)));
        // A piece is worth its own 7, the 3 gathered and the 12 of its two levels.
        Assert.Equal(7 + 3 + 12, Enchanting.EnergyOf(Piece("plain", 2, 3), Tables));
        // Qualities outside the table take its nearest end: 0 that of 1, 9 that of 7.
        Assert.Equal((2, 3), (Enchanting.HighestLevel(0, Tables), Enchanting.HighestLevel(9, Tables)));
    }

    /// <summary>
    /// The shares add up from level 0 on: 1 + 0.1 + 0.2 + 0.3 = 1.6 at level 2. Level 99 stops at
    /// the table's end with 2.
    /// </summary>
    [Theory]
    [InlineData(0, 1.1f)]
    [InlineData(2, 1.6f)]
    [InlineData(99, 2f)]
    public void Each_level_adds_its_share(int level, float factor) => Assert.Equal(factor, Enchanting.Factor(level, Tables), 4);

    /// <summary>
    /// Level 0 takes 1 iron and level 1 takes 2; the coal with the count "x" is left out.
    /// </summary>
    [Fact]
    public void Materials_of_all_levels_on_the_way_are_added() =>
        Assert.Equal("""{"iron":3}""", Enchanting.Materials(Piece("good", 0, 0), 3, Tables).ToString().Replace(" ", ""));
}

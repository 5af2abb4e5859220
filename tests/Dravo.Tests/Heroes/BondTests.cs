/*
 * Checks UIFetterDetail.GetLimitLevel at five pairs of quality and step; at quality 5, going from
 * step 0 to 4 lifts the limit from 2 to 6.
 */
namespace Dravo.Tests.Heroes;

public sealed class BondTests
{
    [Theory]
    [InlineData(4, 3, 1)]
    [InlineData(5, 0, 2)]
    [InlineData(5, 4, 6)]
    [InlineData(6, 5, 12)]
    [InlineData(7, 0, 17)]
    public void A_step_of_quality_has_its_highest_level_of_a_bond(int quality, int step, int level) => Assert.Equal(level, UIFetterDetail.GetLimitLevel(quality, step));
}

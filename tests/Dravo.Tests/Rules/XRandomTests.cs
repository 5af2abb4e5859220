/*
 * Pins the generator's output: a fixed seed must give the same floats bit for bit, and
 * GetRangedInt must reach both of its bounds.
 */
namespace Dravo.Tests.Rules;

public sealed class XRandomTests
{
    [Fact]
    public void SameSeedSameRolls()
    {
        XRandom random = new XRandom(0);
        // Compared as raw bits, so that a difference in the last place of a float already fails.
        Assert.Equal([0x3F685CA7, 0x3ECE61AA, 0x3E3286E2], new[] { random.value, random.value, random.value }.Select(BitConverter.SingleToInt32Bits));
    }

    [Fact]
    public void UnseededGivesTheLowestValue()
    {
        XRandom random = new XRandom();
        Assert.Equal(2.3283064e-10f, random.value);
        Assert.Equal(3, random.Range(3, 9));
    }

    [Fact]
    public void RangedIntReachesBothEnds()
    {
        XRandom random = new XRandom(5);
        int[] rolls = [.. Enumerable.Range(0, 1000).Select(_ => random.GetRangedInt(-1, 2))];
        Assert.Equal([-1, 0, 1, 2], rolls.Distinct().Order());
    }
}

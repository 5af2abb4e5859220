namespace Dravo.Tests.Payments;

public sealed class PriceTests
{
    [Theory]
    [InlineData("", "$1,234.50")]
    [InlineData("US", "$1,234.50")]
    [InlineData("DE", "1.234,50\u00a0$")]
    [InlineData("NL", "$\u00a01.234,50")]
    [InlineData("CH", "$\u00a01,234.50")]
    public void A_price_is_written_as_in_the_players_country(string region, string expected) => Assert.Equal(expected, LocalPrice.Write(1234.5f, "$", region));

    [Theory]
    [InlineData("HK$1999", "HK$")]
    [InlineData("HK$398.00", "HK$")]
    [InlineData("1,999.00 €", " €")]
    public void The_unit_is_what_is_left_without_the_number(string price, string unit) => Assert.Equal(unit, PayController.GetUnit(price));

    /// <summary>What is left over beyond the last whole cell stays empty.</summary>
    [Fact]
    public void Cells_of_a_code_are_whole_pixels()
    {
        List<bool[]> cells = [.. Enumerable.Range(0, 25).Select(static i => Enumerable.Range(0, 25).Select(j => i == 0 && j == 24).ToArray())];
        uint[] colors = UIQrCode.GetColors(cells, 256, 256);
        Assert.Equal(100, colors.Count(static color => color == 0xFF000000));
        Assert.Equal(250 * 250 - 100, colors.Count(static color => color == 0xFFFFFFFF));
        // The last cell of the first row of the matrix lies at the left, at the end of the rows.
        Assert.Equal(0xFF000000, colors[249 * 256]);
    }

    /// <summary>A receipt of New Year's Eve is still good on the second of January, and none comes alive again after a year.</summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(4, true)]
    [InlineData(365, true)]
    public void A_receipt_is_handed_in_for_three_days(int days, bool isOver) =>
        Assert.Equal(isOver, PayController.IsExpired(JsonTree.Create("order_time", 1000000L), 1000000 + days * 86400, 3));
}

/*
 * Checks how numbers, colours and skill descriptions become text, along with the line geometry in
 * XUtil. A GameDriver is set up for each case, and the test of descriptions takes a real effect
 * from the game's tables instead of made-up data. Expected texts are exact, so a change in
 * rounding or in a fallback shows here.
 */
namespace Dravo.Tests.Core;

[Collection("client")]
public sealed class PropertyTextTests : IDisposable
{
    private readonly GameDriver _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Percent multiplies by 100; in "int" a half goes up, so 2.5 gives 3 and not the even
    /// neighbour 2. A mode without a name of its own, like "0.00", serves as the number format
    /// itself.
    /// </summary>
    [Theory]
    [InlineData(0.125f, "percent", "12.5%")]
    [InlineData(3, "second", "3.0s")]
    [InlineData(2.5f, "int", "3")]
    [InlineData(1.25f, "0.00", "1.25")]
    public void Values_are_written_by_their_mode(float value, string mode, string text) =>
        Assert.Equal(text, PropertyFormatMgr.FormatPropValue(value, mode));

    [Fact]
    public void Unknown_properties_are_whole_numbers_and_come_last()
    {
        Assert.Equal("3", PropertyFormatMgr.FormatPropValue("no_such_property", 2.9f));
        List<string> names = ["nothing_1", "miss", "nothing_2", "max_hp"];
        PropertyFormatMgr.SortPropNameList(names);
        // Only the tail is checked: the unknown names keep their order, and how the two known ones
        // are sorted is left open.
        Assert.Equal(["nothing_1", "nothing_2"], names[2..]);
    }

    /// <summary>By itself the difference would be told as 22, while the page counts from 90 to 113.</summary>
    [Fact]
    public void Better_gear_tells_the_gain_that_its_shown_numbers_have()
    {
        (JsonTree worse, JsonTree better) = (JsonTree.Create("max_hp", 90.1f), JsonTree.Create("max_hp", 112.55f));
        // Both values are rounded before they are subtracted: 90.1 gives 90 and 112.55 gives 113,
        // so the gain is 23, while the raw difference of 22.45 would give 22.
        Assert.Equal(23, EquipController.CompaerNcp(worse, better).GetFloat("max_hp"));
        Assert.Equal(-23, EquipController.CompaerNcp(better, worse).GetFloat("max_hp"));
    }

    [Fact]
    public void A_description_shows_the_numbers_of_its_skills_level()
    {
        (string id, JsonTree effect) = ConfigManager.tables.Table<EffectRow>().Where(e => e.Value is JsonTree t && t.GetFloat("level_grow") >= 1 && t.GetInt("unit") == 1)
            .Select(e => (e.Key, (JsonTree)e.Value!)).First();
        string value = XEffect.GetEffectGrowValue(effect, 3).ToString("f0");
        // The plain dmg_ tag shows the effect's value grown to level 3. Tags that name nothing
        // known vanish without a trace, so the text ends after the full stop and its space.
        Assert.Equal($"Hits for {value}. ", TagParser.instance.ParseSkillDesc(JsonTree.Create("level", 3), $"Hits for {{dmg_{id}}}. {{other}}{{dmg_nothing}}"));
        // A field name after # reads that field of the effect instead of its grown value, and
        // needs no level.
        Assert.Equal(effect.GetInt("keep_time").ToString(), TagParser.instance.ParseSkillDesc(JsonTree.Empty, $"{{dmg_{id}#keep_time}}"));
    }

    [Theory]
    [InlineData(9, "[FF0000]", "[FFFFFF]")]
    [InlineData(7, "[FF0000]", "[FF0000]")]
    [InlineData(0, "[FFFFFF]", "[FFFFFF]")]
    [InlineData(2, "[32FF00]", "[32FF00]")]
    public void Quality_colours_end_in_red_but_their_tags_in_white(int quality, string colour, string tag)
    {
        Assert.Equal(colour, XColorTable.ColorToBBCode(XColorTable.QualityToColor(quality)));
        Assert.Equal(tag, XColorTable.QualityToBBCode(quality));
    }

    /// <summary>
    /// A colour needs a known name or three numbers; two parts, or three words, give black.
    /// </summary>
    [Theory]
    [InlineData("255.128.0", "[FF8000]")]
    [InlineData("pink", "[DA60A4]")]
    [InlineData("1.2", "[000000]")]
    [InlineData("red.green.blue", "[000000]")]
    public void Colours_have_names_or_numbers(string name, string tag) => Assert.Equal(tag, XColorTable.NameToBBCode(name));

    [Fact]
    public void Lines_cross_a_rectangle_in_the_order_of_their_way()
    {
        // The way runs from x = 5 to x = -1, so it meets the side at 4 before the one at 0.
        Assert.Equal(2, XUtil.LineSegmentRectIntersect(new(5, 1, -1, 1), new(0, 0, 4, 2), out Vector2 p1, out Vector2 p2));
        Assert.Equal((4, 0), (p1.X, p2.X));
        Assert.Equal(1, XUtil.LineSegmentRectIntersect(new(1, 1, 9, 1), new(0, 0, 4, 2), out _, out _));
        // This line passes through the corner (0, 0), which lies on two sides but counts once. The
        // line above starts inside and crosses only on its way out.
        Assert.Equal(1, XUtil.LineSegmentRectIntersect(new(-1, 1, 1, -1), new(0, 0, 4, 2), out _, out _));
        Assert.False(XUtil.LineSegmentIntersect(new(0, 0, 1, 1), new(0, 1, 1, 2), out _, out _, out _));
    }
}

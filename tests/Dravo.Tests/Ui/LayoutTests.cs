/*
 * Builds small screens from template text and compares where their elements land with numbers
 * worked out by hand. Each test has a stage of its own, which xUnit disposes of afterwards. BoxOf
 * gives places in design pixels from the upper left, so that they can be held against the sizes in
 * the template. The last two tests turn to mistakes: one in a template throws, while one in a file
 * that an element reads is only reported.
 */
namespace Dravo.Tests.Ui;

[Collection("client")]
public sealed class LayoutTests : IDisposable
{
    private readonly UiStage _ui = new();

    public void Dispose() => _ui.Dispose();

    /// <summary>Left, top, width and height from the upper left corner of the screen.</summary>
    private static (int Left, int Top, int Width, int Height) BoxOf(SceneObject root, string path)
    {
        // A wrong path fails with the path itself as its message, not with a null reference
        // further on.
        Widget widget = (root.Find(path) ?? throw new InvalidOperationException(path)).GetComponent<Widget>()!;
        // Corner 0 is the lower left and corner 2 the upper right, so corner 1 is the upper left.
        // The casts below cut fractions off and don't round.
        Vector2 corner = UiRoot.Current!.ToCanvas(widget.WorldCorners[1]);
        return ((int)corner.X, (int)corner.Y, widget.Width, widget.Height);
    }

    [Fact]
    public void A_row_shares_what_is_left_and_a_column_keeps_its_buttons_in_view()
    {
        SceneObject root = _ui.Build("""
            <screen>
              <column name="all" width="400" height="300" place="top-left" gap="10">
                <row name="top" gap="20"><box name="icon" size="40"/><box name="rest" grow="1" height="20"/></row>
                <box name="body" grow="1" stretch="yes"/>
                <box name="button" width="100" height="50"/>
              </column>
            </screen>
            """);

        Assert.Equal((0, 0, 40, 40), BoxOf(root, "all/top/icon"));
        // What is left of 400 after the icon's 40 and the gap of 20 is 340. The row is 40 high, so
        // a box of 20 stands 10 below its top.
        Assert.Equal((60, 10, 340, 20), BoxOf(root, "all/top/rest"));
        // The body takes 300 - 40 - 50 - 2 * 10 = 190, and begins below the row and one gap, at
        // 50.
        Assert.Equal((0, 50, 400, 190), BoxOf(root, "all/body"));
        // 50 + 190 + 10 puts the button at 250, where it ends exactly at the column's 300. Across
        // it is centred: (400 - 100) / 2 = 150.
        Assert.Equal((150, 250, 100, 50), BoxOf(root, "all/button"));
    }

    [Fact]
    public void Hiding_an_element_gives_its_room_to_the_others_at_once()
    {
        SceneObject root = _ui.Build("""
            <screen><row name="r" width="300" height="50" gap="0"><box name="a" size="50"/><box name="b" size="50"/></row></screen>
            """);
        int before = BoxOf(root, "r/b").Left;
        root.Find("r/a")!.SetActive(false);
        // No step lies between hiding and asking, so the layout has to be up to date whenever a
        // place is read.
        Assert.Equal(before - 50, BoxOf(root, "r/b").Left);
    }

    [Fact]
    public void A_longer_text_moves_its_neighbour_in_the_same_frame()
    {
        SceneObject root = _ui.Build("""
            <screen><row name="r" width="600" height="40"><label name="a" text="x" wrap="no"/><box name="b" size="20"/></row></screen>
            """);
        int before = BoxOf(root, "r/b").Left;
        // With wrap="no" the label can only grow sideways, which pushes the box along.
        root.Find("r/a")!.GetComponent<Label>()!.Text = "a much longer text";
        Assert.True(BoxOf(root, "r/b").Left > before + 80);
    }

    [Fact]
    public void A_full_screen_element_follows_the_window()
    {
        SceneObject root = _ui.Build("""<screen><stack name="all"><box name="corner" size="10" place="bottom-right"/></stack></screen>""");
        _ui.World.Screen.TellSize(1920, 1080);
        _ui.Step();
        // 1080 pixels show 800 design pixels; the width follows.
        Assert.Equal((1412, 790, 10, 10), BoxOf(root, "all/corner"));
    }

    [Fact]
    public void A_label_breaks_into_lines_and_its_column_grows()
    {
        SceneObject root = _ui.Build("""
            <screen><column name="c" width="120" place="top"><label name="t" text="several words that need more than a single line"/></column></screen>
            """);
        Assert.True(BoxOf(root, "c/t").Height >= 50);
        // The column has no height of its own and only this child, so both must be equally high.
        Assert.Equal(BoxOf(root, "c/t").Height, BoxOf(root, "c").Height);
    }

    [Theory]
    [InlineData("<screen><lable/></screen>", "Test.ui.xml line 1: there is no element 'lable'; did you mean 'label'?")]
    [InlineData("<screen>\n<label txet=\"a\"/></screen>", "Test.ui.xml line 2: 'label' has no attribute 'txet'; did you mean 'text'?")]
    [InlineData("<screen>\n\n<box class=\"UITogleEx\"/></screen>", "line 3: there is no class 'UITogleEx'; did you mean 'UIToggleEx'?")]
    [InlineData("<screen><row><label name=\"a\"/></row>\n<label name=\"a\"/></screen>", "line 2: the name 'a' stands here twice")]
    [InlineData("<screen><button style=\"button.primery\" text=\"a\"/></screen>", "did you mean 'button.primary'?")]
    [InlineData("<screen><row gap=\"wide\"/></screen>", "gap=\"wide\" should be a number")]
    [InlineData("<screen><row></screen>", "Test.ui.xml line 1")]
    public void A_mistake_in_a_template_names_its_place(string xml, string message)
    {
        TemplateException e = Assert.Throws<TemplateException>(() => UiTemplates.CreateFromText(xml, "Test"));
        // Only a part of the message is compared, so a case may leave out the file or the line.
        // The row that is never closed isn't even valid XML, and still has to arrive as a
        // TemplateException.
        Assert.Contains(message, e.Message);
    }

    [Fact]
    public void One_in_a_file_that_an_element_reads_is_told_and_stops_no_screen()
    {
        // Build must come back although nowhere.json can't be read; the error is awaited
        // afterwards.
        _ui.Build("""<screen><land picture="nowhere"/></screen>""");
        _ui.ExpectErrors("nowhere.json");
    }
}

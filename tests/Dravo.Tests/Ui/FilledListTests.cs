/*
 * Lays out small lists built from inline markup and checks where their cells stand, how wide they
 * are and what they show. Make puts the markup into a window of 900 by 500, then a test fills or
 * resizes the list and steps the game, so that the layout has run before anything is measured.
 * Fill serves both kinds of list, which lets one theory hold them to the same behaviour. The
 * driver belongs to the instance, and xUnit makes a new instance for each case, so no case sees
 * the lists of another.
 */
namespace Dravo.Tests.Ui;

[Collection("client")]
public sealed class FilledListTests : IDisposable
{
    private readonly GameDriver _game = new();

    public FilledListTests() => _game.Step(2);

    public void Dispose() => _game.Dispose();

    /// <summary>A list follows its container while another one is being laid out.</summary>
    [Fact]
    public void Two_lists_side_by_side_keep_their_own_cells()
    {
        SceneObject screen = Make("""
            <row grow="1">
              <scroll width="400"><list name="cards" columns="1"><row style="card"><label text="x"/></row></list></scroll>
              <scroll grow="1"><list name="grid" columns="5" x-padding="8"><box size="40"/></list></scroll>
            </row>
            """);
        XList grid = Find<XList>(screen, "grid");
        Find<XList>(screen, "cards").Resize(20);
        grid.Resize(12);
        _game.Step(3);
        // A box of 40 and a padding of 8 make 48. With five columns, cells 0 and 1 stand in the
        // same row, so their X differs by one column.
        Assert.Equal(48, grid[1].Object.LocalPosition.X - grid[0].Object.LocalPosition.X);
    }

    [Theory]
    [InlineData("list")]
    [InlineData("virtuallist")]
    public void Rows_are_filled_and_as_wide_as_their_list(string kind)
    {
        SceneObject screen = Make($"""
            <scroll><{kind} name="list" columns="1" empty="s_ok"><row style="card"><label name="text" text="x"/></row></{kind}></scroll>
            """);
        Fill(screen, ["a", "b", "c"]);
        _game.Step(2);
        List<Label> texts = screen.FindSubObjectRecursive("list")!.GetComponentsInChildren<Label>();
        Assert.Equal(["a", "b", "c"], texts.Select(static label => label.Text));
        Widget list = screen.FindSubObjectRecursive("list")!.GetComponent<Widget>()!;
        Assert.True(list.Width > 400);
        // The parent of a label is its row, and the row must be exactly as wide as the list.
        Assert.All(texts, text => Assert.Equal(list.Width, text.Object.Parent!.GetComponent<Widget>()!.Width));

        // With no rows, the only label left is the note named by the empty attribute, and the list
        // stays high enough to show it.
        Fill(screen, []);
        _game.Step(2);
        Label note = Assert.Single(screen.FindSubObjectRecursive("list")!.GetComponentsInChildren<Label>());
        Assert.Equal("ok", note.Text, ignoreCase: true);
        Assert.True(list.Height > 40);

        // No step follows here: the new row must be there, and the note gone, as soon as Fill
        // returns.
        Fill(screen, ["d"]);
        Assert.Equal("d", Assert.Single(screen.FindSubObjectRecursive("list")!.GetComponentsInChildren<Label>()).Text);
    }

    [Theory]
    [InlineData("list")]
    [InlineData("virtuallist")]
    public void A_list_filled_while_its_window_zooms_shows_its_last_row(string kind)
    {
        SceneObject screen = Make($"""
            <scroll><{kind} name="list" columns="1" scroll-mode="LAST"><row style="card"><label name="text" text="x"/></row></{kind}></scroll>
            """);
        SceneObject frame = screen.Find("UI")!;
        UIMgr.instance.ShowUI("RuleUI");
        // The scale is read right after ShowUI, with no step between, while the other window is
        // still small. The assertion below makes sure that the list is really filled at a scale
        // under 1.
        frame.LocalScale = UIMgr.instance.FindUI("RuleUI")!.Find("UI")!.LocalScale;
        Assert.True(frame.LocalScale.X < 1);
        Fill(screen, [.. Enumerable.Range(0, 200).Select(static i => i.ToString(System.Globalization.CultureInfo.InvariantCulture))]);
        // Full size comes back before the first step, so what was worked out during Fill at the
        // small scale has to hold at scale 1 as well.
        frame.LocalScale = Vector3.One;
        _game.Step(2);
        Label last = screen.FindSubObjectRecursive("list")!.GetComponentsInChildren<Label>().Single(static label => label.Text == "199");
        // 250 is half the height of the window. Row 199 has to be within it although nobody has
        // scrolled.
        Assert.InRange(last.Object.Position.Y, -250, 250);
    }

    [Fact]
    public void The_first_row_of_a_steady_list_makes_room_for_nobody()
    {
        SceneObject screen = Make("""
            <scroll><list name="list" columns="2"><row style="card"><label name="text" text="x"/></row></list></scroll>
            """);
        XList list = Find<XList>(screen, "list");
        List<float> places = [];
        foreach (string[] rows in (string[][])[["a"], ["a", "b"], ["b"]])
        {
            // Each text is its own key. In the third round "a" is missing, and its row is expected
            // to stay at index 0, switched off, instead of being handed to "b".
            list.FillSteadily(rows, static row => row, static (row, text) => row.GetWidget<Label>("text")!.Text = text);
            _game.Step(3);
            places.Add(list[0].WorldCorners[0].X);
            Assert.Equal(rows.Contains("a"), list[0].Object.ActiveSelf);
        }
        // One distinct X over the three rounds means that the first row never moved, neither when
        // "b" came nor when "a" went.
        Assert.Single(places.Distinct());
    }

    private static SceneObject Make(string content) =>
        UiTemplates.CreateFromText($"<screen><window width=\"900\" height=\"500\">{content}</window></screen>", "Test", UIMgr.uiRoot);

    private static T Find<T>(SceneObject screen, string name) where T : Component => screen.FindSubObjectRecursive(name)!.GetComponent<T>()!;

    /// <summary>
    /// The object carries one of the two list components, and the null-conditional calls pass over
    /// the other. If it had neither, nothing would be filled and no error raised here.
    /// </summary>
    private static void Fill(SceneObject screen, string[] rows)
    {
        SceneObject list = screen.FindSubObjectRecursive("list")!;
        static void Show(Widget row, string text) => row.GetWidget<Label>("text")!.Text = text;
        list.GetComponent<XList>()?.Fill(rows, Show);
        list.GetComponent<XVirtualList>()?.Fill(rows, Show);
    }
}

/*
 * Tries the widgets that templates can name: countdowns, lists, tabs, popups, layouts and layered
 * bars. Build turns a small template into objects under the interface's root and runs one frame,
 * after which a test sets the widget up in code and reads its text, size or state. Countdowns
 * depend on the server's clock, which one test moves back and forth, while the others need frames
 * to finish layouts and animations.
 */
namespace Dravo.Tests.Ui;

[Collection("client")]
public sealed class WidgetLibraryTests : IDisposable
{
    private readonly GameDriver _game = new();

    public WidgetLibraryTests() => _game.Step(2);

    public void Dispose() => _game.Dispose();

    private SceneObject Build(string xml)
    {
        // The frame after creation lets the new widgets start before a test uses them.
        SceneObject made = UiTemplates.CreateFromText(xml, "Test", UIMgr.uiRoot);
        _game.Step();
        return made;
    }

    [Fact]
    public void A_countdown_follows_the_server_clock_at_any_game_speed_and_ends_once()
    {
        SceneObject root = Build("""<screen><label name="t" class="XCountdown"/></screen>""");
        XCountdown time = root.Find("t")!.GetComponent<XCountdown>()!;
        int ended = 0;
        time.StartCountdown(10, XCountdown.MODE.M_S, () => ended++);
        // At triple speed 4.1 seconds would use up 12.3 and end the countdown. By the server's
        // clock 5.9 remain, shown rounded up as 00:06.
        _game.World.Clock.TimeScale = 3;
        _game.Run(4.1f);
        Assert.Equal("00:06", root.Find("t")!.GetComponent<Label>()!.Text);
        _game.Run(10);
        Assert.Equal("00:00", root.Find("t")!.GetComponent<Label>()!.Text);
        Assert.Equal(1, ended);

        // A countdown that starts below zero shows 00:00 and doesn't call its end, so the count
        // stays at 1.
        time.StartCountdown(-5, XCountdown.MODE.M_S, () => ended++);
        _game.Run(2);
        Assert.Equal(1, ended);
        Assert.Equal("00:00", time.GetTimeString());
    }

    [Fact]
    public void A_countdown_to_a_moment_ends_then_and_not_a_second_before()
    {
        XCountdown time = Build("""<screen><label name="t" class="XCountdown"/></screen>""").Find("t")!.GetComponent<XCountdown>()!;
        // The rest is rounded up: 3.6 seconds show 00:04, and after 3.5 of them the last 0.1 still
        // shows 00:01. The end is called when the moment is reached, not when a whole second has
        // passed.
        DateTime end = GlobalManager.serverUTCTime.AddSeconds(3.6);
        DateTime? ended = null;
        time.StartCountdown(end, () => ended = GlobalManager.serverUTCTime);
        Assert.Equal("00:04", time.GetTimeString());
        _game.Run(3.5f);
        Assert.Equal((null, "00:01"), (ended, time.GetTimeString()));
        _game.Run(0.5f);
        Assert.InRange(ended!.Value, end, end.AddSeconds(0.1));
        Assert.Equal("00:00", time.GetTimeString());
    }

    /// <summary>A device whose clock had been ahead for a moment: the next answer of the server puts the time right.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(1800)]
    public void Countdowns_go_on_when_the_clock_falls_back(int leap)
    {
        SceneObject root = Build("""<screen><label name="a" class="XCountdown"/><label name="b" class="XCountdown"/><label name="c" class="XCountdown"/><label name="d" class="XCountdown"/></screen>""");
        XCountdown[] times = [.. "abcd".Select(name => root.Find($"{name}")!.GetComponent<XCountdown>()!)];
        DateTime now = GlobalManager.serverUTCTime;
        // The first countdown starts before the leap and the second after it, both towards the
        // same moment; the third and the upward count are given lengths instead.
        times[0].StartCountdown(now.AddSeconds(leap + 100), null);
        TimeMgr.instance!.SyncServerTime(now.AddSeconds(leap));
        times[1].StartCountdown(now.AddSeconds(leap + 100), null);
        times[2].StartCountdown(100, null);
        times[3].StartIncrease(0, XCountdown.MODE.M_S, null, 1000);
        _game.Run(3.5f);
        // The clock returns to where it would be without the leap, and after the next run stands
        // 13.6 seconds past the start.
        TimeMgr.instance.SyncServerTime(now.AddSeconds(3.5f));
        _game.Run(10.1f);
        // Towards a fixed moment leap + 86.4 seconds remain, rounded up to leap + 87, which is 117
        // for a leap of 30. The 100 seconds have lost just the 13.6 that really passed and give
        // 87, while the upward count is rounded down to 13.
        Assert.Equal([leap + 87, leap + 87, 87, 13], times.Select(static time => time.remainingSeconds));
    }

    [Fact]
    public void Counts_up_and_special_ends()
    {
        SceneObject root = Build("""<screen><label name="t" class="XCountdown"/></screen>""");
        XCountdown time = root.Find("t")!.GetComponent<XCountdown>()!;
        List<string> ended = [];
        time.StartIncrease(0, XCountdown.MODE.M_S, () => ended.Add("up " + time.GetTimeString()), 3);
        _game.Run(3.2f);
        // Counts from 6 but ends at 4, thus after two seconds, and the handler still reads 4.
        time.StartCountdownSpecial(6, 4, XCountdown.MODE.M_S, () => ended.Add("special " + time.remainingSeconds));
        _game.Run(2.2f);
        Assert.Equal(["up 00:03", "special 4"], ended);
    }

    /// <summary>
    /// For a vertical list the columns say how many stand side by side: 7 in 3 columns make 3 rows.
    /// Zero sets no limit, so 4 stand in one row. For a horizontal list the same number counts the
    /// rows: 8 in 2 rows are 4 across.
    /// </summary>
    [Theory]
    [InlineData(XList.DIR.Vertical, 3, 7, 3, 3)]
    [InlineData(XList.DIR.Vertical, 0, 4, 4, 1)]
    [InlineData(XList.DIR.Horizontal, 2, 8, 4, 2)]
    public void A_list_stands_in_columns_and_its_container_fits_it(XList.DIR dir, int columns, int count, int across, int down)
    {
        SceneObject root = Build("""<screen><list name="l" auto-adjust-size="yes" x-padding="5" y-padding="5"><box size="10"/></list></screen>""");
        XList list = root.Find("l")!.GetComponent<XList>()!;
        (list.m_dir, list.m_columns) = (dir, columns);
        list.Resize(count);
        // An element of 10 and its gap of 5 take 15, and the last gap falls away: 3 across are 40
        // wide.
        Assert.Equal((across * 15 - 5, down * 15 - 5), (list.parentWidget!.Width, list.parentWidget.Height));
        Assert.Equal(Enumerable.Range(0, count).Select(i => i.ToString()), list.Select(element => element.Name));
        // An empty list has no size at all, not the -5 the formula above would give.
        list.Resize(0);
        Assert.Equal((0, 0), (list.parentWidget.Width, list.parentWidget.Height));
    }

    [Fact]
    public void A_long_list_has_elements_only_where_one_sees_them_and_leaves_none_behind()
    {
        SceneObject root = Build("""
            <screen><scroll padding="0" name="s" width="214" height="100" grow="0">
              <virtuallist name="l" columns="1"><box width="200" height="20"/></virtuallist>
            </scroll></screen>
            """);
        XVirtualList list = root.Find("s/l")!.GetComponent<XVirtualList>()!;
        List<string> drawn = [];
        list.SetDrawCallback((index, _, show, _) => drawn.Add((show ? "+" : "-") + index));
        list.Resize(50);
        _game.Step();
        list.UpdateList();
        // Five rows of 20 fill the height of 100, and one more is drawn beyond them. The extra
        // update must not draw a row a second time.
        Assert.Equal(["+0", "+1", "+2", "+3", "+4", "+5"], drawn);

        drawn.Clear();
        ScrollView.At(list.Object)!.Move(new(0, 50));
        // Scrolled by 50 the window shows 50 to 150, which touches rows 2 to 7. Thus 6 and 7 come,
        // 0 and 1 go, and in ordinal order plus stands before minus.
        Assert.Equal(["+6", "+7", "-0", "-1"], drawn.Order(StringComparer.Ordinal));
        list.Resize(0);
        // The screen itself hangs under the interface's root. If the number of top objects falls
        // with it, something that was kept apart from the screen has gone too.
        int before = _game.World.Roots.Count;
        root.DestroyNow();
        _game.Step();
        Assert.True(_game.World.Roots.Count < before);
    }

    [Fact]
    public void Tabs_show_one_page_and_new_tabs_work_too()
    {
        SceneObject root = Build("""
            <screen><column><tabs name="bar"><tab name="a" text="a" toggle-target="pageA"/><tab name="b" text="b" toggle-target="pageB"/></tabs>
            <stack name="pageA"/><stack name="pageB"/></column></screen>
            """);
        UIToggleEx tabs = root.FindSubObjectRecursive("bar")!.GetComponent<UIToggleEx>()!;
        tabs.SetTab("a", false);
        UiInput.Current!.Click(tabs.Object.Find("b")!);
        Assert.Equal(("b", "a"), (tabs.currentTab!.Name, tabs.lastTabName));
        Assert.False(root.FindSubObjectRecursive("pageA")!.ActiveSelf);
        Assert.True(root.FindSubObjectRecursive("pageB")!.ActiveSelf);

        // One goes, another comes: the number of tabs stays the same.
        SceneObject copy = tabs.Object.Find("a")!.Clone(tabs.Object);
        copy.Name = "c";
        tabs.Object.Find("a")!.DetachAndDestroy();
        // The tabs were exchanged behind the bar's back, and it has to look at its children again
        // before the copy can be clicked.
        tabs.RefreshTab();
        UiInput.Current!.Click(copy);
        Assert.Equal("c", tabs.currentTab!.Name);
    }

    [Fact]
    public void A_popup_folds_its_parts_and_remembers_the_players_choice()
    {
        SceneObject root = Build("""
            <screen><box name="button" class="XUIPopupController" touch="yes" tween-targets="part"/>
            <box name="part" class="XCheckBox TweenScale" off="TweenScale" TweenScale.from="0 0 1" TweenScale.to="1 1 1" duration="0.2"/></screen>
            """);
        XUIPopupController popup = root.Find("button")!.GetComponent<XUIPopupController>()!;
        SceneObject part = root.Find("part")!;
        popup.Show(true);
        // Show takes effect at once: no frame has run, and the part is already at full size.
        Assert.Equal(1, part.LocalScale.X);
        int closed = 0;
        // Hiding is animated for 0.2 seconds; half a second later the part has shrunk to 0 and the
        // callback has come once.
        popup.Hide(_ => closed++, false);
        _game.Run(0.5f);
        Assert.Equal((0f, 1), (part.LocalScale.X, closed));
        UiInput.Current!.Click(popup.Object);
        _game.Run(0.5f);
        // A click opens it again, and this choice of the player is kept as "show".
        Assert.Equal((1f, "show"), (part.LocalScale.X, popup.userSetting));
    }

    [Fact]
    public void Styles_fall_back_without_touching_the_shared_rows()
    {
        SceneObject root = Build("""<screen><layout name="l"/></screen>""");
        XLayout outer = root.Find("l")!.GetComponent<XLayout>()!;
        outer.SetCSSTag("mail/content").dir = XLayout.Direction.Horizontal;
        XLayout inner = outer.AddVertical().SetCSSTag("default");
        XLayout innermost = inner.AddVertical().SetCSSTag("mail/content");
        Assert.Equal(420, innermost.max_size.X);
        // The layout between has the tag "default", yet has the same greatest width as the
        // "mail/content" layouts around and inside it.
        Assert.Equal(420, inner.max_size.X);
        // Nothing is compared after this: the nested layouts have to be arranged without an
        // exception.
        outer.Layout();
    }

    [Fact]
    public void A_layered_bar_shows_its_layer_full_over_the_one_below()
    {
        SceneObject root = Build("""
            <screen><stack name="b" class="XMultiSmoothSlideBar"><stack name="Bar">
              <stack name="0"><bar name="BackBar"/><bar name="ForeBar"/></stack>
              <stack name="1"><bar name="BackBar"/><bar name="ForeBar"/></stack>
            </stack></stack></screen>
            """);
        XMultiSmoothSlideBar bar = root.Find("b")!.GetComponent<XMultiSmoothSlideBar>()!;
        // The share is spread over two layers: 0.3 of 2 is 0.6, which fills part of the lowest
        // layer and leaves the next hidden.
        bar.SetTargetValue(0.3f, false, 2);
        Assert.Equal(0.6f, Fill("0"), 3);
        Assert.False(root.Find("b/Bar/1")!.ActiveSelf);
        // 0.75 of 2 is 1.5, so the lowest layer is full and the one above it half full.
        bar.SetTargetValue(0.75f, false, 2);
        Assert.Equal((1, 0.5f), (Fill("0"), Fill("1")));

        float Fill(string layer) => root.Find($"b/Bar/{layer}/ForeBar")!.GetComponent<Slider>()!.Value;
    }
}

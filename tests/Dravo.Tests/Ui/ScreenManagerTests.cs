/*
 * Exercises UIMgr through a running GameDriver: showing and restoring screens, their depth, the
 * queue of message boxes, and how unused or failed screens are destroyed. A test calls the
 * manager, lets frames pass and then looks at FindUI, IsUIActive, depth or the answers it has
 * collected. How much time passes between two calls is often the very thing tested, so the steps
 * and runs are not mere waiting. Click and DepthOf expect the named screen to exist.
 */
namespace Dravo.Tests.Ui;

[Collection("client")]
public sealed class ScreenManagerTests : IDisposable
{
    private readonly GameDriver _game = new();

    /// <summary>
    /// Two frames pass before a test begins; Dispose ends the driver afterwards.
    /// </summary>
    public ScreenManagerTests() => _game.Step(2);

    private static UIMgr Screens => UIMgr.instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_first_opening_shows_and_the_next_restores_each_with_its_latest_parameters()
    {
        List<string> heard = [];
        Screens.eventService.SetEventListener("ui_show", null, e => heard.Add("show " + e.ps.GetString("n")), false);
        Screens.eventService.SetEventListener("ui_restore", null, e => heard.Add("restore " + e.ps.GetString("n")), false);
        Screens.ShowUI("SampleWindowUI", JsonTree.Create("n", "1"));
        // No frame has passed since the first call, so both become one showing, and it carries the
        // later parameters: "show 2", without a "show 1".
        Screens.ShowUI("SampleWindowUI", JsonTree.Create("n", "2"));
        _game.Run(0.5f);
        // By now the window is open, so this call restores it, and the event is heard at once
        // without another frame.
        Screens.ShowUI("SampleWindowUI", JsonTree.Create("n", "3"));
        Assert.Equal(["show 2", "restore 3"], heard);
    }

    [Fact]
    public void A_full_screen_hides_all_others_and_the_latest_popup_lies_on_top()
    {
        // RuleUI is opened first so that the full page has something to hide; later it is opened
        // again to lie below the popup.
        Screens.ShowUI("RuleUI");
        Screens.ShowUI("SamplePageUI");
        _game.Run(0.5f);
        Assert.False(Screens.IsUIActive("RuleUI"));

        Screens.ShowUI("RuleUI");
        _game.Run(0.5f);
        Screens.ShowUI("GetPropsUI");
        _game.Run(0.5f);
        Assert.True(DepthOf("GetPropsUI") >= DepthOf("RuleUI") + 20);
        Screens.CloseUI("GetPropsUI");
        _game.Run(0.3f);
        // A closed popup can still be found, but its depth has dropped below that of the window it
        // covered.
        Assert.True(DepthOf("GetPropsUI") < DepthOf("RuleUI"));
    }

    [Fact]
    public void A_popup_closed_and_opened_again_in_one_breath_ends_open_at_full_size()
    {
        Screens.ShowUI("SampleWindowUI");
        _game.Run(0.5f);
        Screens.CloseUI("SampleWindowUI");
        // One frame lets the closing begin without finishing it, so the next opening meets a
        // window that is still on its way out.
        _game.Step();
        Screens.ShowUI("SampleWindowUI");
        _game.Run(1);
        Assert.True(Screens.IsUIActive("SampleWindowUI"));
        // If the closing went on after the new opening, the frame would end up smaller than full
        // size or the window hidden.
        Assert.Equal(1, Screens.FindUI("SampleWindowUI")!.GetComponent<XUI>()!.topFrame!.LocalScale.X);
    }

    [Fact]
    public void Boxes_that_somebody_waits_for_open_one_after_the_other()
    {
        List<string> answers = [];
        Screens.ShowOKCancelMessageBox("first", () => answers.Add("first ok"), () => answers.Add("first cancelled"));
        // The second box waits, since the first still needs an answer; its text appears after the
        // click below and some time.
        Screens.ShowOKMessageBox("second", () => answers.Add("second ok"));
        _game.Run(0.5f);
        Click("MessageBox", "btnList/0");
        Assert.Equal(["first ok"], answers);

        _game.Run(0.5f);
        Assert.Equal("second", Screens.FindUI("MessageBox")!.GetComponent<XUI>()!.xLabel("Message")!.Text);
        // In a box with nothing but OK, Escape counts as that OK, so "second ok" is heard.
        _game.World.Input.Report(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
        _game.Run(0.5f);
        Assert.Equal(["first ok", "second ok"], answers);
        Assert.False(Screens.IsUIActive("MessageBox"));
    }

    /// <summary>The cut goes through a sign that takes two letters' room.</summary>
    [Fact]
    public void A_message_that_is_too_long_is_shown_as_far_as_it_goes()
    {
        // The emoji takes two UTF-16 units, numbers 1024 and 1025 of this text, so a cut after
        // 1024 would leave half a character. The box must still open and take an answer.
        Screens.ShowMessageBox(new string('x', 1023) + "😀");
        _game.Run(0.5f);
        _game.ClickAnswer(0);
        _game.Run(0.5f);
        Assert.False(Screens.IsUIActive("MessageBox"));
    }

    [Fact]
    public void A_box_that_is_covered_before_it_is_seen_counts_as_closed()
    {
        List<string> answers = [];
        Screens.ShowOKCancelMessageBox("first", () => answers.Add("first ok"), () => answers.Add("first cancelled"));
        Screens.ShowOKMessageBox("second", () => answers.Add("second ok"));
        // No frame has run, so the first box was never drawn. Closing it still calls its cancel
        // handler at once, and the second box stays in the queue until time passes.
        Screens.CloseUI("MessageBox");
        Assert.Equal(["first cancelled"], answers);
        _game.Run(0.5f);
        Click("MessageBox", "btnList/0");
        Assert.Equal(["first cancelled", "second ok"], answers);
    }

    /// <summary>Under the page nobody could answer it, and all later boxes wait for that answer.</summary>
    [Fact]
    public void A_question_that_has_waited_lies_over_the_page_that_closed_the_one_before()
    {
        Screens.ShowUI("SamplePageUI");
        _game.Run(0.5f);
        List<string> answers = [];
        Screens.ShowOKCancelMessageBox("first", null, () => answers.Add("first cancelled"));
        Screens.ShowOKCancelMessageBox("second", () => answers.Add("second ok"), null);
        _game.Run(0.5f);
        // Showing the page again closes the first box, which counts as cancelled, and lets the
        // second one open. FrontUI tells whether that one lies above the page.
        Screens.ShowUI("SamplePageUI");
        _game.Run(0.5f);
        Assert.Equal("MessageBox", Screens.FrontUI?.uiName);
        _game.ClickAnswer(0);
        Assert.Equal(["first cancelled", "second ok"], answers);
    }

    /// <summary>An answer that was on its way opens what it brings, while another request has been lost.</summary>
    [Fact]
    public void What_opens_by_itself_lies_under_an_open_message()
    {
        Screens.ShowOKMessageBox("news", static () => { });
        _game.Run(0.5f);
        // RuleUI comes twice, so that opening it anew and bringing it up again are both tried
        // under the message.
        foreach (string opened in (string[])["RuleUI", "GetPropsUI", "RuleUI"])
        {
            Screens.ShowUI(opened);
            _game.Run(0.5f);
            Assert.Equal("MessageBox", Screens.FrontUI?.uiName);
        }
        Screens.ShowMessage("s_ok");
        _game.Run(0.5f);
        // A passing message is the exception: it lies above the open box.
        Assert.True(DepthOf("AutoHiddenMessageUI") > DepthOf("MessageBox"));
    }

    [Fact]
    public void Whoever_presses_back_again_and_again_is_asked_once_whether_he_leaves_and_Enter_is_no_answer()
    {
        Screens.ShowOKMessageBox("news", static () => { });
        // The three questions come while the news box is still unanswered. After it is answered
        // just one of them may follow, or a box would still be open at the end.
        for (int i = 0; i < 3; i++) GlobalManager.instance.AskQuit(null);
        _game.Run(0.5f);
        Click("MessageBox", "btnList/0");
        _game.Run(0.5f);
        _game.Press(Key.Enter);
        _game.Run(0.5f);
        // Enter has been pressed and the question still stands; button 1 then closes it.
        Assert.True(Screens.IsUIActive("MessageBox"));
        Click("MessageBox", "btnList/1");
        _game.Run(0.5f);
        Assert.False(Screens.IsUIActive("MessageBox"));
    }

    [Fact]
    public void Only_closed_screens_beyond_twenty_are_destroyed_the_longest_unused_first()
    {
        List<XUI> opened = [];
        for (int i = 0; i < 22; i++)
        {
            SceneObject ui = UiTemplates.CreateFromText("<screen/>", "Cached" + i, UIMgr.uiRoot, typeof(UIRule));
            ui.SetActive(false);
            opened.Add(ui.GetComponent<XUI>()!);
            // The order of these calls is the order of use, so index 0 is the longest unused.
            Screens.AddUIRecentlyUse(opened[i]);
        }
        // Index 0 would be the first to go, but it is shown again. That leaves 21 closed screens,
        // one beyond twenty, so index 1 alone is destroyed.
        opened[0].Object.SetActive(true);
        Screens.FreeNotActivateUIResource();
        _game.Step();
        Assert.Equal([1], Enumerable.Range(0, 22).Where(i => !opened[i].IsAlive()));
    }

    /// <summary>Its start step throws the first time.</summary>
    public sealed class ClumsyScreen : XUI
    {
        public static int Starts { get; set; }

        public override void OnStart()
        {
            // The counter rises even when the start throws, so the first start fails and later
            // ones succeed.
            if (Starts++ == 0) throw new InvalidOperationException("stumbled");
        }
    }

    [Fact]
    public void A_screen_whose_start_fails_is_dropped_and_the_next_opening_builds_a_fresh_one()
    {
        // The counter is static and outlives a test run, so it is set back to make the first start
        // fail here.
        ClumsyScreen.Starts = 0;
        Assets.Provide(static path => path == "UI/ClumsyUI" ? MakeClumsyTemplate() : null);
        // Run as a routine of its own, the opening can be asked whether it is over and what it
        // returned: it ends with null instead of hanging.
        AsyncRoutine<SceneObject> opening = Screens.StartRoutine<SceneObject>(Screens.ShowUIAsync("ClumsyUI", JsonTree.Empty));
        _game.Run(0.5f);
        Assert.True(opening.isOver);
        Assert.Null(opening.Value);
        Assert.Null(Screens.FindUI("ClumsyUI"));
        _game.ExpectErrors("stumbled");

        Screens.ShowUI("ClumsyUI");
        // The failed screen is no longer found, so this opening builds another one, whose start is
        // the second and passes.
        _game.Step(2);
        Assert.True(Screens.FindUI("ClumsyUI")!.GetComponent<XUI>()!.IsInitOver());
    }

    private static SceneObject MakeClumsyTemplate()
    {
        SceneObject template = UiTemplates.CreateFromText("<screen/>", "ClumsyUI", null, typeof(ClumsyScreen));
        template.SetActive(false);
        return template;
    }

    /// <summary>On a long evening each screen is dropped and built anew many times.</summary>
    [Fact]
    public void A_screen_that_comes_and_goes_leaves_nothing_behind()
    {
        List<int> left = [];
        for (int time = 0; time < 4; time++)
        {
            Screens.ShowUI("RuleUI");
            _game.Run(0.5f);
            // The screen and its cached template are both dropped, so the next round has to build
            // everything again.
            Screens.__DestoryUI(Screens.FindUI("RuleUI")!.GetComponent<XUI>()!);
            ResourceManager.DestroyAssetCache<SceneObject>("UI/RuleUI");
            _game.Run(0.5f);
            left.Add(_game.World.Roots.Sum(Count));
        }
        // The first round may leave things that are made once and kept, so the second is compared
        // with the fourth. An equal number of objects means that the rounds between added nothing.
        Assert.Equal(left[1], left[^1]);

        // Counts an object and everything below it, so a leaf gives 1.
        static int Count(SceneObject one) => 1 + one.Children.Sum(Count);
    }

    private static int DepthOf(string name) => UIMgr.GetDepth(Screens.FindUI(name)!);

    private void Click(string screen, string path) =>
        UiInput.Current!.Click(Screens.FindUI(screen)!.GetComponent<XUI>()!.xSubObject(path)!);
}

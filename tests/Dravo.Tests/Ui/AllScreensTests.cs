/*
 * Opens whatever screens and templates the game has registered and collects what goes wrong, so
 * that a new screen is tested as soon as its name is in the list. Fault opens one screen with
 * sample data, closes it and returns the first trouble as text, or null. Another test changes the
 * window's size under an open screen and compares its layout with that of the same screen opened
 * afresh at that size.
 */
namespace Dravo.Tests.Ui;

[Collection("client")]
public sealed class AllScreensTests
{
    /// <summary>Catches misspelt widget names, missing templates and hooks that fail, the minute they are written.</summary>
    [Theory]
    [InlineData(SamplePlayer.New)]
    [InlineData(SamplePlayer.Middle)]
    [InlineData(SamplePlayer.Complete)]
    public void Every_screen_opens_and_closes_twice_in_the_city(string stage)
    {
        using PlayingClient play = new PlayingClient(stage);
        play.Game.Root.GotoState("City", false, null);
        play.Game.WaitForState("City");
        // Faults are gathered instead of asserted one by one, so that a single run names all
        // broken screens.
        List<string> faults = [];
        foreach (string name in Screens.Names)
        {
            // The second round finds screens that open only once, because the first closing has
            // left something behind. A screen that fails in the first round isn't tried again.
            for (int round = 0; round < 2; round++)
            {
                if (Fault(play.Game, name) is not { } fault) continue;
                faults.Add($"{name}: {fault}");
                break;
            }
        }
        Assert.True(faults.Count == 0, $"{faults.Count} of {Screens.Names.Count} screens\n{string.Join('\n', faults)}");
    }

    /// <summary>A wider bag has more columns, and each page of the campaign is as wide as the window.</summary>
    [Fact]
    public void A_screen_that_is_open_fits_another_window_like_one_that_is_opened_in_it()
    {
        using PlayingClient play = new PlayingClient(SamplePlayer.Complete);
        foreach ((string screen, Func<SceneObject, string> look) in ((string, Func<SceneObject, string>)[])[("PacketUI", Bag), ("MainLineUI", Pages)])
        {
            play.Game.World.Screen.TellSize(1280, 800);
            Open(screen);
            foreach ((int width, int height) in ((int, int)[])[(2560, 1080), (1280, 1024)])
            {
                play.Game.World.Screen.TellSize(width, height);
                play.Game.Run(0.5f);
                // The look is taken as text before the screen is closed. The one opened next, in a
                // window that already has this size, gives the expected value.
                string resized = look(UIMgr.instance.FindUI(screen)!);
                UIMgr.instance.CloseUI(screen);
                Open(screen);
                Assert.Equal(look(UIMgr.instance.FindUI(screen)!), resized);
            }
        }

        void Open(string screen)
        {
            UIMgr.instance.ShowUI(screen);
            play.Game.WaitFor(screen);
            play.Game.Run(0.5f);
        }

        // Describes the grid by its cells: a real cell gives its index and a virtual one -1, so
        // another number of columns changes the text.
        static string Bag(SceneObject screen) => string.Join(' ', screen.GetWidget<XVirtualList>("list")!.VES.Select(static (cell, i) => cell.IsVirtual() ? -1 : i));

        static string Pages(SceneObject screen) => string.Join(' ', screen.GetWidget<XList>("AreaList")!.Select(static page => page.Object.Position.X));
    }

    [Fact]
    public void Every_template_can_be_built()
    {
        using GameDriver game = new GameDriver();
        List<string> mistakes = [];
        foreach (string name in UiTemplates.Names)
        {
            try
            {
                // Each template is destroyed at once. Only a TemplateException is collected, and
                // any other exception ends the test there.
                UiTemplates.Create(name, null, Screens.TypeOf(name))!.DestroyNow();
            }
            catch (TemplateException e)
            {
                mistakes.Add(e.Message);
            }
        }
        Assert.Empty(mistakes);
    }

    private static string? Fault(GameDriver game, string name)
    {
        Screens.OpenSample(name);
        // Waits tells by its result whether the screen came, where Until would fail the test, so a
        // screen that never opens becomes a fault in the list.
        bool isOpen = game.Waits(() => UIMgr.instance.IsUIActive(name) && UIMgr.instance.FindUI(name)!.GetComponent<XUI>()!.IsInitOver(), seconds: 15); // a busy machine answers late
        game.Step(3);
        // Requests that the screen has sent are answered before it is closed, so that errors from
        // their answers are still counted as its own.
        game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
        game.Run(0.5f);
        UIMgr.instance.CloseUI(name);
        game.Run(0.5f);
        // Errors are reported first, because they say more than the bare fact that the screen has
        // not opened or not closed.
        if (game.TakeErrors() is [string first, ..]) return string.Join('\n', first.Split('\n').Take(8));
        if (!isOpen) return "has not opened";
        return UIMgr.instance.IsUIActive(name) ? "is still open" : null;
    }
}

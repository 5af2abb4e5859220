using Dravo.Engine.Ui;

namespace Dravo.Tests.Ui;

[Collection("client")]
public sealed class AllScreensTests
{
    /// <summary>Catches misspelt widget names, missing templates and hooks that fail, the minute they are written.</summary>
    [Fact]
    public void Every_screen_opens_and_closes_twice()
    {
        using GameDriver game = new GameDriver();
        game.Step();
        foreach (string name in Screens.Names)
        {
            for (int round = 0; round < 2; round++)
            {
                UIMgr.instance.ShowUI(name);
                game.Run(0.5f);
                SceneObject? ui = UIMgr.instance.FindUI(name);
                Assert.True(ui?.GetComponent<XUI>() is { } xui && xui.IsInitOver(), $"{name} has not started: {string.Join('\n', game.LogLines.TakeLast(3))}");
                UIMgr.instance.CloseUI(name);
                game.Run(0.5f);
                Assert.False(UIMgr.instance.IsUIActive(name), $"{name} is still open");
            }
        }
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
                UiTemplates.Create(name, null, Screens.TypeOf(name))!.DestroyNow();
            }
            catch (TemplateException e)
            {
                mistakes.Add(e.Message);
            }
        }
        Assert.Empty(mistakes);
    }
}

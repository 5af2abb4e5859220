/*
 * Clicks through the buttons of the hub and collects those after which the same screens are open
 * as before. Shown gives the state to compare, and the hub is restored after a click so that the
 * next button starts from the same place.
 */
namespace Dravo.Tests.City;

/// <summary>A new player clicks whatever he sees.</summary>
[Collection("client")]
public sealed class HubRoadTests
{
    /// <summary>One folds the others away, one only tells the time.</summary>
    private static readonly string[] s_others = ["Basic", "doubleExp"];

    [Fact]
    public void No_button_of_the_hub_stays_silent()
    {
        using PlayingClient player = new PlayingClient();
        player.Do(SampleScenes.City());
        player.Game.Run(1);
        SceneObject hub = UIMgr.instance.FindUI("MainUI")!;
        List<Button> buttons = [.. hub.GetComponentsInChildren<Button>().Where(button => !s_others.Contains(button.Object.Name))];
        Assert.True(buttons.Count > 25);
        List<string> silent = new List<string>();
        foreach (Button button in buttons)
        {
            string before = Shown();
            UiInput.Current!.Click(button.Object);
            player.Game.Run(0.4f);
            // Some ask the server first.
            if (!player.Game.Waits(() => Shown() != before)) silent.Add(button.Object.Name + "/" + button.Object.GetComponentInChildren<Label>()?.Text);
            // The list is fixed before anything closes, since closing a screen changes the answers
            // of IsUIActive.
            foreach (string screen in Screens.Names.Where(name => name != "MainUI" && UIMgr.instance.IsUIActive(name)).ToArray()) UIMgr.instance.CloseUI(screen);
            if (!UIMgr.instance.IsUIActive("MainUI")) UIMgr.instance.ShowUI("MainUI");
            player.Game.Run(0.5f);
        }
        Assert.Empty(silent);
    }

    /// <summary>
    /// Sorted, so that two equal sets of screens give equal texts.
    /// </summary>
    private static string Shown() => string.Join(' ', Screens.Names.Where(UIMgr.instance.IsUIActive).Order());
}

/*
 * Opens the sample of each screen in a given language and window size and looks for labels that
 * are crowded and buttons whose place lies outside the window. The theory sets size and language
 * before the city is entered, then Look visits the screens in a fixed order and adds to the shared
 * counter and fault list. The language is static state, so it has to be set back afterwards.
 */
using Dravo.Engine.Ui;

namespace Dravo.Tests.Ui;

/// <summary>A rich player's screens, filled, in the languages that need most room. <see cref="LanguageRoomTests"/> sees only what is written in templates.</summary>
[Collection("client")]
[TakesLong]
public sealed class RoomTests
{
    private readonly List<string> _faults = [];
    private int _texts;

    [Theory]
    [InlineData("Slovak", 1280, 800)]
    [InlineData("Hungarian", 1280, 800)]
    [InlineData("Dutch", 960, 600)] // the smallest window, where letters take more of the room
    public void Everything_that_is_written_or_pressed_has_room(string language, int width, int height)
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Game.World.Screen.TellSize(width, height);
        Speak(language);
        try
        {
            player.Do(SampleScenes.City());
            foreach (string screen in Screens.Names.Order(StringComparer.Ordinal)) Look(player.Game, screen);
        }
        finally
        {
            // Other tests in this process read the same static language, so English returns even
            // when a screen throws.
            Speak(Languages.English);
        }
        // Look leaves silently when a screen doesn't open, so this bound shows that enough was
        // really examined.
        Assert.True(_texts > 5000, $"only {_texts} texts were looked at");
        // The number counts repeated faults too, while the list below it names equal ones once.
        Assert.True(_faults.Count == 0, $"{_faults.Count} faults\n{string.Join('\n', _faults.Distinct())}");
    }

    /// <summary>
    /// Setting the language and loading its dictionary are two steps, and both are needed when the
    /// language changes.
    /// </summary>
    private static void Speak(string language)
    {
        LocalizationMgr.language = language;
        LocalizationMgr.LoadDictionary(language);
    }

    private void Look(GameDriver game, string screen)
    {
        UIMgr.instance.ResetAllUI();
        Screens.OpenSample(screen);
        if (!game.Waits(() => UIMgr.instance.IsUIActive(screen) && UIMgr.instance.FindUI(screen)!.GetComponent<XUI>()!.IsInitOver())) return;
        game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
        game.Run(1);
        game.TakeErrors();
        if (UIMgr.instance.FindUI(screen) is not { ActiveInHierarchy: true } root) return;
        // Hidden labels are left out: they take no room at the moment and would swell the count of
        // texts.
        Label[] labels = [.. root.GetComponentsInChildren<Label>().Where(static label => label.Object.ActiveInHierarchy)];
        _texts += labels.Length;
        _faults.AddRange(labels.Where(static label => label.IsCrowded).Select(label => $"{screen} {label.Object.Path}: no room for \"{label.PlainText}\""));
        _faults.AddRange(root.GetComponentsInChildren<Button>().Where(IsOutside).Select(button => $"{screen} {button.Object.Path}: outside the window"));
    }

    /// <summary>In a list one can draw it into the picture.</summary>
    private static bool IsOutside(Button button)
    {
        // Buttons that are hidden, have no widget or stand in a scroll view are not judged.
        if (!button.Object.ActiveInHierarchy || button.Object.GetComponent<Widget>() is null || ScrollView.At(button.Object) is not null) return false;
        // One point stands for the whole button. In a window 960 wide, x = 960 still passes and x
        // = 961 is a fault; a button that merely sticks out over the edge is not noticed.
        Vector2 at = PlayerHand.PlaceOf(button.Object);
        return at.X < 0 || at.Y < 0 || at.X > World.Current.Screen.Width || at.Y > World.Current.Screen.Height;
    }
}

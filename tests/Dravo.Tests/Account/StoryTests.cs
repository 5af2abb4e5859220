/*
 * Watches the story screen write its text and reveal five pictures along with it. The constructor
 * opens the screen and waits until the first picture is there, so each test begins at "+----". The
 * helpers look the screen up anew at each call, and Seen puts the state of the pictures into one
 * short string that the tests compare.
 */
namespace Dravo.Tests.Account;

/// <summary>The story before the first day: it is written line by line, and each line brings its picture.</summary>
[Collection("client")]
public sealed class StoryTests : IDisposable
{
    private readonly GameDriver _game = new();

    public StoryTests()
    {
        UIHistoricalBackground.Test();
        _game.Until(static () => Seen == "+----", what: "the first letter");
    }

    private static SceneObject Screen => UIMgr.instance.FindUI("HistoricalBackgroundUI")!;

    private static Label Words => Screen.FindSubObjectRecursive("words")!.GetComponent<Label>()!;

    private static List<XStoryPicture> Pictures => Screen.GetComponentsInChildren<XStoryPicture>();

    /// <summary>
    /// One sign for each picture in order: "++---" means that the first two are revealed.
    /// </summary>
    private static string Seen => string.Concat(Pictures.Select(static picture => picture.IsRevealed ? '+' : '-'));

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Each_line_brings_its_picture_in_every_language()
    {
        XTypewriter writer = Words.Object.GetComponent<XTypewriter>()!;
        foreach (Language language in Languages.All)
        {
            string text = GameTexts.Read(ContentFolder.Path, language.Code).GetString("s_historical_background").Replace("<br/>", "\n");
            // The constructor has already started the story, so pictures and writer are set back
            // before each language.
            foreach (XStoryPicture picture in Pictures) picture.Hide();
            Words.Text = text;
            writer.ResetToBeginning();
            List<string> steps = [Seen];
            while (writer.Enabled)
            {
                // Cut at the text's length, because the count of shown letters may run past its
                // end.
                string before = Words.PlainText[..Math.Min(Words.ShownLetters, Words.PlainText.Length)];
                // Each line break shown so far calls for one more picture: two breaks give three,
                // "+++--".
                Assert.True(Seen == new string('+', before.Count('\n') + 1).PadRight(5, '-'), $"{language.Code}: {Seen} at {before}");
                steps.Add(Seen);
                _game.Step();
            }
            // Distinct drops the repeated states. What is left shows that no picture was skipped
            // and none came together with another.
            Assert.Equal(["+----", "++---", "+++--", "++++-", "+++++"], steps.Distinct());
        }
    }

    [Fact]
    public void Who_has_read_enough_sees_all_pictures_at_once()
    {
        Assert.Equal("+----", Seen);
        Assert.False(_game.Widget("HistoricalBackgroundUI", "Next").ActiveSelf);
        _game.Click("HistoricalBackgroundUI", "dark_shade");
        Assert.Equal("+++++", Seen);
        Assert.True(_game.Widget("HistoricalBackgroundUI", "Next").ActiveSelf);
        // Being revealed is only the beginning; texture and full opacity may follow some steps
        // later.
        _game.Until(static () => Pictures.TrueForAll(static picture => picture is { Texture: not null, Alpha: 1 }), what: "the pictures");
    }
}

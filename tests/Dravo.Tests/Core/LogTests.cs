/*
 * Checks that GlobalManager.LogException writes the exception and its context as one entry, and
 * cuts a long context short: 5,000 letters go in, fewer than 600 characters come out.
 */
namespace Dravo.Tests.Core;

public sealed class LogTests
{
    [Fact]
    public void An_exception_is_logged_with_what_was_being_done()
    {
        List<string> written = [];
        void Note(string text, string stackTrace, LogLevel level) => written.Add($"{level} {text}");
        Log.Written += Note;
        GlobalManager.LogException(new InvalidOperationException("no luck"), JsonTree.Create("ui", "MailUI", "ps", new string('x', 5000)));
        Log.Written -= Note;
        string line = Assert.Single(written, static text => text.Contains("no luck"));
        Assert.Contains("\"ui\":\"MailUI\"", line);
        Assert.True(line.Length < 600);
    }
}

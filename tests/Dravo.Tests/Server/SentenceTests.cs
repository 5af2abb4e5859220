/*
 * Looks for pieces of the game's English texts in what the server answers. The texts are cut at
 * their placeholders, tags and line breaks; then a player with a grown sample record asks each
 * path, and TextsIn collects the strings from the bodies. An answer that contains a piece is
 * reported with its path.
 */
using System.Text.RegularExpressions;
using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>Each player reads his own language, so the server tells keys and values and leaves the sentences to the client.</summary>
public sealed partial class SentenceTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1 })
{
    private const int ShortestPiece = 14;

    [Fact]
    public async Task The_server_finishes_no_sentence()
    {
        // "Your guild {0} has been attacked" gives "Your guild ", too short at 11 characters, and
        // " has been attacked", which is kept with 18 characters and three spaces.
        string[] pieces = [.. GameTexts.ReadEnglish(_server.World.Content.Folder).Values.OfType<string>()
            .SelectMany(static text => Gap().Split(text)).Where(static piece => piece.Length >= ShortestPiece && piece.Count(' ') > 1).Distinct()];
        using ServerClient player = await ServerClient.InWorld(_server);
        Assert.Equal("ok", await player.Try("test/execCmd", ("name", "growSample"), ("stage", "complete")));
        List<string> finished = [];
        foreach (string path in (string[])["sync/syncActorData", .. _server.World.Endpoints.PlayerPaths])
            foreach (string text in TextsIn((await player.Ask(path)).GetSubJsonTree("body")).Where(static text => text.Contains(' ')))
                if (pieces.FirstOrDefault(text.Contains) is { } piece) finished.Add($"{path}: \"{text}\" has \"{piece}\"");
        Assert.Empty(finished.Distinct());
    }

    // The order of the cases matters: a string is itself a sequence of characters, and a tree one
    // of pairs, so both must be caught before the general list.
    private static IEnumerable<string> TextsIn(object? value) => value switch
    {
        string text => [text],
        JsonTree tree => tree.Values.SelectMany(TextsIn),
        System.Collections.IEnumerable list => list.Cast<object?>().SelectMany(TextsIn),
        _ => [],
    };

    [GeneratedRegex("{[^}]*}|<[^>]*>|\n")]
    private static partial Regex Gap();
}

/*
 * Keeps one shared record for each hero, with the words on him under "said" by the writer's uid.
 * List, Like and Say all reach it through Book, which refuses ids that aren't playable heroes. The
 * first reading that can do so fills it with neighbours' words. A like raises the score in the
 * shared record, while the player's own "hero_appraise" remembers whom he has liked.
 */
using Dravo.Server.Content;
using Dravo.Server.Neighbours;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>What players say of a hero. Everybody has one word on each; a like a day for each word of others.</summary>
internal sealed class Appraisals : Module
{
    private const int MostShown = 50;
    private const int ByTime = 2;
    private const int OldestDays = 30;
    private const int MostLikes = 25;

    /// <summary>Of more words on a hero those that nobody likes make room, the oldest first.</summary>
    private const int MostKept = 300;

    /// <summary>
    /// Holds the likes a player has given, by hero and then by the uid of the writer.
    /// </summary>
    public override void Prepare(PlayerWriter player) => player.SetMissing("hero_appraise", new JsonTree());

    [Endpoint("hero_appraise/getAppraiseRank")]
    private void List(PlayerCall call)
    {
        RecordWriter book = call.Shared(Book(call));
        if (!book.Bool("neighbours")) LetNeighboursWrite(call, book);
        JsonTree said = book.Tree("said") ?? JsonTree.Empty;
        IEnumerable<JsonTree> words = said.Values.OfType<JsonTree>();
        // Without a type the highest score comes first, and the older word among equals. Times are
        // compared as text, so this order relies on ServerClock.Text writing them in a form that
        // sorts by time.
        words = call.Body.GetInt("type", 1) == ByTime
            ? words.OrderByDescending(word => word.GetString("time"), StringComparer.Ordinal)
            : words.OrderByDescending(word => word.GetInt("score")).ThenBy(word => word.GetString("time"), StringComparer.Ordinal);
        call.Reply["rank"] = words.Take(MostShown).Select(object? (word) => Shown(word)).ToList();
    }

    /// <summary>What neighbours say is the key of a text, which everybody reads in his own language; what players write stays as it is.</summary>
    private JsonTree Shown(JsonTree word)
    {
        JsonTree shown = World.Roles.WithName(word);
        shown["house"] = Village.IsOfHouse(word.GetString("uid"));
        return shown;
    }

    [Endpoint("hero_appraise/like")]
    private void Like(PlayerCall call)
    {
        (RecordWriter book, string who) = (call.Shared(Book(call)), call.Body.GetString("who"));
        // The uid becomes part of a path whose steps are divided by dots, so one with a dot would
        // point elsewhere in the tree.
        Refusal.Unless(who.Length > 0 && !who.Contains('.') && who != call.Player.Uid && book.Has($"said.{who}"), "s_error_input");
        string likes = $"hero_appraise.{call.Body.GetString("hero_id")}";
        // Likes of earlier days are cleared first. What remains is from today, so the next check
        // need only ask whether an entry exists.
        foreach (string old in call.Player.Keys(likes).FindAll(liked => !GameDay.IsToday(call.Player.Time($"{likes}.{liked}.like_time", DateTime.MinValue), World.Clock.LocalNow))) call.Player.Remove($"{likes}.{old}");
        Refusal.When(call.Player.Has($"{likes}.{who}"), "s_appraise_liked_today");
        book.Add($"said.{who}.score", 1);
        call.Player.Set($"{likes}.{who}", Trees.Of(("like", true), ("like_time", ServerClock.Text(call.Now))));
    }

    [Endpoint("hero_appraise/appraise")]
    private void Say(PlayerCall call)
    {
        RecordWriter book = call.Shared(Book(call));
        List<int> limits = call.Tables.Misc.HeroAppraiseContentLimit;
        string text = TypedText.Read(call.Body, "text", limits[1]);
        // The table holds the shortest length first and the longest second.
        Refusal.When(TypedText.Length(text) < limits[0], "s_error_input");
        Refusal.When(World.BadWords.Matches(text, call.Player.Text(BadWords.Language)), "s_is_bad_word_tip");
        string path = $"said.{call.Player.Uid}";
        // Only a new writer needs room. At 300 words the lowest score goes, and the oldest among
        // equals: of scores 0, 0 and 3 it is the older 0. Rewriting one's own word pushes nobody
        // out.
        if (!book.Has(path) && book.Tree("said") is { Count: >= MostKept } said)
            book.Remove($"said.{said.MinBy(static one => (((JsonTree)one.Value!).GetInt("score"), ((JsonTree)one.Value!).GetString("time"))).Key}");
        // A rewritten word gets a new time but keeps its score. Name and power are those of the
        // moment of writing.
        book.Set(path, Trees.Of(("uid", call.Player.Uid), ("name", call.Role.Name), ("combat_power", call.Player.Int("t_cp")),
            ("time", ServerClock.Text(call.Now)), ("score", book.Int($"{path}.score")), ("text", text)));
    }

    /// <summary>Whoever reads first finds that neighbours of his were there before him.</summary>
    private void LetNeighboursWrite(PlayerCall call, RecordWriter book)
    {
        int houses = World.Village.Size;
        List<string> lines = World.Village.Book.Appraisals(call.Body.GetString("hero_id"));
        // Leaves the mark unset, so that a later reading tries again. Past this point there are at
        // least as many houses as lines, and the step between houses is 1 or more.
        if (houses < lines.Count || lines.Count == 0) return;
        // With 100 houses, 8 lines and a start at 95, the step is 12 and the houses are 95, 7, 19
        // and so on up to 79, none of them twice.
        int first = World.Dice.Below(houses);
        for (int line = 0; line < lines.Count; line++)
        {
            // Spread over the village, so that each is another one.
            Role neighbour = World.Village.In(call.Role.Nation).Role((first + line * (houses / lines.Count)) % houses);
            DateTime then = call.Now.AddMinutes(-World.Dice.Between(60, OldestDays * 24 * 60));
            book.Set($"said.{neighbour.Uid}", Trees.Of(("uid", neighbour.Uid), ("name", neighbour.Name), ("combat_power", neighbour.Power),
                ("time", ServerClock.Text(then)), ("score", World.Dice.Below(MostLikes)), ("text", lines[line])));
        }
        // Stands beside "said" and not within it, so it is never listed as a word.
        book.Set("neighbours", true);
    }

    private static string Book(PlayerCall call)
    {
        string hero = call.Body.GetString("hero_id");
        Refusal.Unless(call.Tables.Row<ObjectRow>(hero)?.MainActor == true, "s_error_input");
        return $"appraisals:{hero}";
    }
}

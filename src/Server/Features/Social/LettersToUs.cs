/*
 * Write stores a player's letter under a running number and adds that number to a shared waiting
 * list. List shows the game masters what is waiting, and Answer mails the reply to the sender. End
 * takes only the number off the list, so the letter itself, with its answer if it got one, stays
 * in its own record.
 */
using System.Globalization;
using Dravo.Server.Content;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>What players write to the people behind the game. These read it in the game masters' tool, and their answer comes by mail.</summary>
internal sealed class LettersToUs : Module
{
    private const string LastWritten = $"{PlayerWriter.Hidden}.gm_mail_time";

    /// <summary>Of the record that all share: the numbers of letters that wait for an answer.</summary>
    private const string Waiting = "waiting";

    private const int MostShown = 30;
    private const int LongestAnswer = 1000;

    /// <summary>Each letter is a record of its own.</summary>
    [Endpoint("email/sendGMEmail")]
    private void Write(PlayerCall call)
    {
        (string title, string text) = (TypedText.Clean(call.Body.GetString("title")), TypedText.Clean(call.Body.GetString("text"), keepsLines: true));
        Refusal.Unless(Fits(title, "gmmail_subject_limit") && Fits(text, "gmmail_content_limit"), "s_error_input");
        TimeSpan pause = TimeSpan.FromSeconds(call.Tables.Misc.GmmailSendIntervalTime);
        // Whoever has never written counts as having written in 1970, so a first letter isn't held
        // up by the pause.
        Refusal.When(call.Now < call.Player.Time(LastWritten, DateTime.UnixEpoch) + pause, "s_error_refresh_later");
        call.Player.Set(LastWritten, call.Now);
        RecordWriter list = call.Shared("gm_letters");
        // Add returns the new total, which serves as the letter's number, so numbers rise in the
        // order of writing.
        int number = list.Add("last", 1);
        list.Set($"{Waiting}.{number}", true);
        Letter(call, number).Set("letter", Trees.Of(
            ("uid", call.Player.Uid), ("name", call.Role.Name), ("time", ServerClock.Text(call.Now)), ("title", title), ("text", text)));
    }

    /// <summary>The letters that have waited longest.</summary>
    [TesterCommand("lettersToUs")]
    private void List(PlayerCall call)
    {
        List<object?> letters = [];
        // Numbers are sorted as integers, since as text "10" would come before "9". The loop runs
        // over a converted copy of the keys, so End may remove entries meanwhile.
        foreach (int number in call.Shared("gm_letters").Keys(Waiting).ConvertAll(static number => int.Parse(number, CultureInfo.InvariantCulture)).Order())
        {
            // The number is added to a copy for the reply, not to the stored letter.
            JsonTree letter = Letter(call, number).Tree("letter")!.CopyTrees();
            letter["number"] = number;
            // Whoever has left the game can't be answered.
            if (World.Roles.Has(letter.GetString("uid"))) letters.Add(letter);
            else End(call, number);
            // Only letters that are shown count, so those dropped above take no place from others.
            if (letters.Count == MostShown) break;
        }
        call.Reply["letters"] = letters;
    }

    [TesterCommand("answerLetter")]
    private void Answer(PlayerCall call)
    {
        (int number, string text) = (call.Body.GetInt("number"), TypedText.Clean(call.Body.GetString("text", most: 2 * LongestAnswer), keepsLines: true));
        // The number must still be waiting, so a letter that has been answered can't be answered
        // again.
        Refusal.Unless(text.Length is > 0 and <= LongestAnswer && call.Shared("gm_letters").Has($"{Waiting}.{number}"), "s_error_input");
        RecordWriter letter = Letter(call, number);
        call.Other(letter.Text("letter.uid")).SendMail("answer", ("ps_0", letter.Text("letter.title")), ("ps_1", text));
        letter.Set("letter.answer", text);
        End(call, number);
    }

    private static void End(WorldCall call, int number) => call.Shared("gm_letters").Remove($"{Waiting}.{number}");

    private static RecordWriter Letter(WorldCall call, int number) => call.Shared($"gm_letter:{number}");

    /// <summary>
    /// Both ends are allowed: with [2, 30], texts of 2 and of 30 characters fit. If the setting
    /// isn't a pair of numbers, any length passes.
    /// </summary>
    private bool Fits(string text, string limit) =>
        World.Tables.Misc.Tree.GetIntList(limit) is not [var least, var most] || (text.Length >= least && text.Length <= most);
}

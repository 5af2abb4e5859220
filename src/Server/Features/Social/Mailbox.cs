namespace Dravo.Server.Features;

/// <summary>
/// Letters to a role, with what is enclosed. "id" names a row of "mail_template", whose members hold wherever the letter
/// has none of its own: title, sender_name, text, ps_count, amounts and item_list.
/// </summary>
internal static class Mailbox
{
    private const string Letters = $"{PlayerWriter.Hidden}.mails";

    /// <summary>Puts a letter into the role's box, where it stays until it is taken.</summary>
    public static void SendMail(this PlayerWriter player, string template, params ReadOnlySpan<(string Key, object? Value)> content)
    {
        JsonTree letter = Trees.Of(content);
        var number = player.Add($"{PlayerWriter.Hidden}.last_mail", 1);
        var uid = $"m{number}";
        letter["uid"] = uid;
        letter["id"] = template;
        letter["time"] = ServerClock.Text(player.Now);
        letter["status"] = "";
        player.Set($"{Letters}.{uid}", letter);
        Count(player);
    }

    public static List<object?> Mails(this PlayerWriter player) =>
        player.Keys(Letters).ConvertAll(object? (uid) => player.Tree($"{Letters}.{uid}"));

    /// <summary>Takes out what is enclosed; the letter is gone then.</summary>
    public static void TakeMail(this PlayerWriter player, string uid)
    {
        JsonTree? letter = uid.Contains('.') ? null : player.Tree($"{Letters}.{uid}");
        Refusal.When(letter is null || uid.Length == 0, "s_error_input");
        JsonTree reward = new JsonTree { prototype = player.Tables.Row<MailTemplateRow>(letter!.GetString("id")) };
        foreach (var (key, value) in letter) reward[key] = value;
        player.GiveReward(reward);
        player.Remove($"{Letters}.{uid}");
        Count(player);
    }

    private static void Count(PlayerWriter player) => player.Set("mail_count", player.Keys(Letters).Count);
}

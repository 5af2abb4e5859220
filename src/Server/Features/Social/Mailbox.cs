namespace Dravo.Server.Features;

/// <summary>
/// Letters to a role, with what is enclosed. "id" names a row of "mail_template", whose members hold wherever the letter
/// has none of its own: title, sender_name, text, ps_count, amounts and item_list.
/// </summary>
internal static class Mailbox
{
    private const string Letters = $"{PlayerWriter.Hidden}.mails";

    /// <summary>The amounts that can be enclosed; items come as "item_list", id and count in turn.</summary>
    private static readonly string[] s_amounts =
    [
        "diamond", "money", "honor", "w_boss_score", "union_score", "king_score", "endless_score", "water", "wood", "crystal",
        "energy", "stamina", "e_medal",
    ];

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
        JsonTree? template = player.Tables.Row("mail_template", letter!.GetString("id"));
        JsonTree Source(string key) => letter.HaveProperty(key) ? letter : template ?? JsonTree.Empty;
        foreach (var amount in s_amounts)
            if (Source(amount).GetInt(amount, 0) is > 0 and var count) player.Add(amount, count);
        if (Source("exp").GetInt("exp", 0) is > 0 and var experience) player.GainExperience(experience);
        player.GiveItems(Source("item_list").GetStringList("item_list"));
        player.Remove($"{Letters}.{uid}");
        Count(player);
    }

    private static void Count(PlayerWriter player) => player.Set("mail_count", player.Keys(Letters).Count);
}

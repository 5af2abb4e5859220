namespace Dravo.Server.Features;

/// <summary>
/// Letters to a role, with what is enclosed. "id" names a row of "mail_template", whose members hold wherever the letter
/// has none of its own: title, sender_name, text, ps_count, amounts and item_list.
/// </summary>
internal static class Mailbox
{
    private const string Letters = $"{PlayerWriter.Hidden}.mails";

    /// <summary>Row of "mail_template": what a guild has earned together.</summary>
    public const string GuildParcel = "guild_gift";

    /// <summary>Of letters that only tell something; whatever is enclosed stays until it is taken.</summary>
    private const int MostNews = 60;

    /// <summary>What tells two letters apart that say the same.</summary>
    private static readonly string[] s_marks = ["uid", "time", "status"];

    /// <summary>Puts a letter into the role's box, where it stays until it is taken.</summary>
    public static void SendMail(this PlayerWriter player, string template, params ReadOnlySpan<(string Key, object? Value)> content)
    {
        // Neighbours have no box: nobody would ever empty it.
        if (player.World.Village.Has(player.Uid)) return;
        Put(player, Trees.Of([("id", template), .. content]));
        DropOldNews(player);
    }

    /// <summary>What has come in while he was away, which may be much.</summary>
    public static void SendMails(this PlayerWriter player, IEnumerable<JsonTree> letters)
    {
        foreach (JsonTree letter in letters) Lay(player, letter);
        DropOldNews(player);
    }

    private static void Put(PlayerWriter player, JsonTree letter)
    {
        int number = player.Add($"{PlayerWriter.Hidden}.last_mail", 1);
        string uid = $"m{number}";
        letter["uid"] = uid;
        letter["time"] = ServerClock.Text(player.World.Clock.Present); // whoever comes back finds it on top
        letter["status"] = "";
        player.Set($"{Letters}.{uid}", letter);
    }

    /// <summary>The same for what comes day after day.</summary>
    public static void SendDailyMail(this PlayerWriter player, string template, params ReadOnlySpan<(string Key, object? Value)> content)
    {
        if (!player.World.Village.Has(player.Uid)) player.SendMails([Trees.Of([("id", template), .. content])]);
    }

    /// <summary>Lays a letter into the last one that says the same, if there is any, so that a box stays small however long nobody looks into it.</summary>
    private static void Lay(PlayerWriter player, JsonTree letter)
    {
        if (player.Keys(Letters).Find(uid => SaysTheSame(player.Tree($"{Letters}.{uid}")!, letter)) is not { } same)
        {
            Put(player, letter);
            return;
        }
        foreach ((string part, object? value) in Rewards.Sum(Whole(player, player.Tree($"{Letters}.{same}")!), Whole(player, letter))) player.Set($"{Letters}.{same}.{part}", value);
        player.Set($"{Letters}.{same}.time", player.World.Clock.Present);
    }

    public static List<object?> Mails(this PlayerWriter player) =>
        player.Keys(Letters).ConvertAll(object? (uid) => player.Tree($"{Letters}.{uid}"));

    /// <summary>Takes out what is enclosed; the letter is gone then.</summary>
    public static void TakeMail(this PlayerWriter player, string uid)
    {
        JsonTree? letter = uid.Contains('.') ? null : player.Tree($"{Letters}.{uid}");
        Refusal.When(letter is null || uid.Length == 0, "s_error_input");
        player.GiveReward(Whole(player, letter!));
        player.Remove($"{Letters}.{uid}");
        Count(player);
    }

    /// <summary>A letter together with what its template says.</summary>
    private static JsonTree Whole(PlayerWriter player, JsonTree letter)
    {
        JsonTree whole = new JsonTree { prototype = player.Tables.Row<MailTemplateRow>(letter.GetString("id")) };
        foreach ((string key, object? value) in letter) whole[key] = value;
        return whole;
    }

    private static void DropOldNews(PlayerWriter player)
    {
        if (player.Keys(Letters) is { Count: > MostNews } letters)
            foreach (string old in letters.FindAll(uid => Rewards.Sum(Whole(player, player.Tree($"{Letters}.{uid}")!), JsonTree.Empty).Count == 0).SkipLast(MostNews)) player.Remove($"{Letters}.{old}");
        Count(player);
    }

    private static bool SaysTheSame(JsonTree a, JsonTree b) => a.GetString("id") == b.GetString("id") && Words(a).SetEquals(Words(b));

    private static HashSet<(string, string)> Words(JsonTree letter) =>
        letter.Where(static part => !s_marks.Contains(part.Key) && !Rewards.IsPart(part.Key)).Select(static part => (part.Key, $"{part.Value}")).ToHashSet();

    private static void Count(PlayerWriter player)
    {
        List<string> letters = player.Keys(Letters);
        player.Set("mail_count", letters.Count);
        player.Set("union_gift_mail_count", letters.Count(uid => player.Text($"{Letters}.{uid}.id") == GuildParcel));
    }
}

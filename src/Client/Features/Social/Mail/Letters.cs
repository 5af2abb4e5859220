using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>What is written in a letter and what is enclosed, for the box and for a single letter alike.</summary>
internal static class Letters
{
    public const string Taken = "taken";
    private const int MostWords = 5;

    /// <summary>Everything that can be enclosed, in the order in which it is shown.</summary>
    private static readonly string[] s_amounts =
    [
        "diamond", "money", "honor", "w_boss_score", "union_score", "king_score", "endless_score", "water", "wood", "crystal", "exp",
        "vip_exp", "energy", "stamina", "e_medal",
    ];

    public static bool IsTaken(MailRecord mail) => mail.Status == Taken;

    public static JsonTree RewardOf(MailRecord mail)
    {
        JsonTree reward = JsonTree.Create("id", mail.Id);
        foreach (string amount in s_amounts)
            if (mail.Tree.GetInt(amount) is not 0 and int count) reward[amount] = count;
        if (mail.ItemList is { Count: > 0 } items) reward["item_list"] = items;
        return reward;
    }

    /// <summary>The text with the words that its sender has filled in. Those may be anybody's, so they are shown as typed.</summary>
    public static string TextOf(MailRecord mail)
    {
        string text = Localization.Get(mail.Text);
        if (mail.PsCount == 0) return text;
        object[] words = [.. Enumerable.Range(0, MostWords).Select(i => MarkedText.Escape(Localization.Get(mail.Tree.GetString($"ps_{i}"))))];
        try
        {
            return Localization.Fill(text, words);
        }
        catch (FormatException e)
        {
            Log.Warning($"the letter {mail.Id} has no room for its words: {e.Message}");
            return text;
        }
    }

    /// <summary>Shows what is enclosed, or that there is nothing.</summary>
    public static void ShowGifts(XUI screen, MailRecord mail, JsonTree reward)
    {
        string skillPoints = mail.MaxSkillPoints;
        SceneObject points = screen.xSubObject("skill_points")!;
        points.SetActive(skillPoints.Length > 0);
        points.GetComponent<Label>()!.Text = $"{Localization.Get("s_max_skill_points")} {skillPoints}";
        screen.xWidget<XRewardRow>("reward_layout")!.SetRewards(reward);
        bool hasGifts = reward.Count > 1;
        screen.xSubObject("gifts")!.SetActive(hasGifts);
        Button take = screen.xButton("take")!;
        take.SetTextKey(IsTaken(mail) ? "s_mail_taken" : hasGifts ? "s_mail_take" : "s_mail_put_away");
        take.IsInteractable = !IsTaken(mail);
    }
}

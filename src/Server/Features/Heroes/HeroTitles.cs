/*
 * Keeps a value and a status for the titles a player has worked at, under title.title_list, and
 * lets him wear one that he has earned. Prepare and Notice work out how far he has come and hand
 * the number to Reach, which alone writes that record. Wear only reads the status, then has the
 * host's figure dressed again.
 */
namespace Dravo.Server.Features;

/// <summary>Titles are earned by what a player does, kept for good and worn one at a time.</summary>
internal sealed class HeroTitles : Module
{
    private const string Earned = "got";

    public override void Prepare(PlayerWriter player)
    {
        foreach (TitleRow title in player.Tables.Rows<TitleRow>())
        {
            if (title.Counts is { Length: > 0 } number) Reach(player, title, player.Int(number));
            // Less may be asked for than when he did it.
            else if (player.Int($"{PathOf(title)}.value") is > 0 and var done) Reach(player, title, done);
        }
    }

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        Prepare(player);
        // Prepare has to run first, for it sets the statuses read here. Of several earned titles
        // the last in table order is worn.
        player.Set("title.activated", player.Tables.Rows<TitleRow>().LastOrDefault(title => player.Text($"{PathOf(title)}.status") == Earned)?.Id ?? "");
        player.DressHost();
    }

    public override void Notice(PlayerWriter player, Deed deed)
    {
        foreach (TitleRow title in player.Tables.Rows<TitleRow>())
        {
            if (title.Deed != deed.Name) continue;
            // A title with Counts follows a number kept elsewhere, so the deed only prompts a
            // fresh look; the others add the deed to their own stored value.
            Reach(player, title, title.Counts is { Length: > 0 } number ? player.Int(number) : player.Int($"{PathOf(title)}.value") + deed.Count);
        }
    }

    [Endpoint("title/activateTitle")]
    private void Wear(PlayerCall call)
    {
        TitleRow title = call.Tables.Row<TitleRow>(call.Body.GetString("id")) ?? throw new Refusal("s_error_input");
        Refusal.Unless(call.Player.Text($"{PathOf(title)}.status") == Earned, "s_title_not_earned");
        call.Player.Set("title.activated", title.Id);
        call.Player.DressHost();
    }

    /// <summary>
    /// An earned title is never written again, so a raised target or a falling number can't take it
    /// away. With a target of 10, a value of 7 is stored as 7, and 12 as 10 with the status "got".
    /// The default of -1 lets a first value of 0 be written as well.
    /// </summary>
    private static void Reach(PlayerWriter player, TitleRow title, int value)
    {
        string path = PathOf(title);
        bool isEarned = value >= title.TargetValue;
        if (player.Text($"{path}.status") == Earned || (!isEarned && player.Int($"{path}.value", -1) == value)) return;
        player.Set(path, Trees.Of(("value", Math.Min(value, title.TargetValue)), ("status", isEarned ? Earned : "")));
    }

    private static string PathOf(TitleRow title) => $"title.title_list.{title.Id}";
}

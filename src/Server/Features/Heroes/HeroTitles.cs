namespace Dravo.Server.Features;

/// <summary>Titles are earned by what a player does, kept for good and worn one at a time.</summary>
internal sealed class HeroTitles : Module
{
    private const string Earned = "got";

    public override void Prepare(PlayerWriter player)
    {
        foreach (JsonTree title in player.Tables.Rows("title"))
            if (title.GetString("counts") is { Length: > 0 } number) Reach(player, title, player.Int(number));
    }

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        Prepare(player);
        player.Set("title.activated", player.Tables.Rows("title").LastOrDefault(title => player.Text($"{PathOf(title)}.status") == Earned)?.GetString("id") ?? "");
        player.DressHost();
    }

    public override void Notice(PlayerWriter player, Deed deed)
    {
        foreach (JsonTree title in player.Tables.Rows("title"))
        {
            if (title.GetString("deed") != deed.Name) continue;
            Reach(player, title, title.GetString("counts") is { Length: > 0 } number ? player.Int(number) : player.Int($"{PathOf(title)}.value") + deed.Count);
        }
    }

    [Endpoint("title/activateTitle")]
    private void Wear(PlayerCall call)
    {
        JsonTree title = call.Tables.Row("title", call.Body.GetString("id")) ?? throw new Refusal("s_error_input");
        Refusal.Unless(call.Player.Text($"{PathOf(title)}.status") == Earned, "s_title_not_earned");
        call.Player.Set("title.activated", title.GetString("id"));
        call.Player.DressHost();
    }

    private static void Reach(PlayerWriter player, JsonTree title, int value)
    {
        var path = PathOf(title);
        if (player.Text($"{path}.status") == Earned || player.Int($"{path}.value", -1) == value) return;
        var isEarned = value >= title.GetInt("target_value");
        player.Set(path, Trees.Of(("value", Math.Min(value, title.GetInt("target_value"))), ("status", isEarned ? Earned : "")));
    }

    private static string PathOf(JsonTree title) => $"title.title_list.{title.GetString("id")}";
}

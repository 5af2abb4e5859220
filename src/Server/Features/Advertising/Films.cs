/*
 * Pays a player diamonds for each film that the client reports as seen, up to a number a day from
 * the "ad" settings, and refuses every report when there are no such settings.
 */
namespace Dravo.Server.Features;

/// <summary>Diamonds for films that advertise something, where the server's settings have such films: "ad" with "max_times" and "diamond".</summary>
internal sealed class Films : Module
{
    private const string Seen = "ad.n";
    private const string Most = "ad.max_times";

    private JsonTree? Offer => World.Configuration.GetSubJsonTree("ad");

    public override void Prepare(PlayerWriter player)
    {
        if (Offer is { } offer) player.Set(Most, offer.GetInt("max_times"));
    }

    public override void StartDay(PlayerWriter player)
    {
        if (player.Has(Seen)) player.Set(Seen, 0);
    }

    [Endpoint("ad/play_ad_over")]
    private void Reward(PlayerCall call)
    {
        Refusal.Unless(Offer is not null && call.Body.GetString("error") == "ok", "s_film_not_seen");
        // The check above has refused when there is no offer, so Offer! holds here. With max_times
        // 5 the sixth report of a day is refused.
        Refusal.When(call.Player.Int(Seen) >= Offer!.GetInt("max_times"), "s_films_seen");
        call.Player.Add(Seen, 1);
        JsonTree reward = Trees.Of(("diamond", Offer.GetInt("diamond")));
        call.Player.GiveReward(reward);
        call.Reply["rewards"] = reward;
    }
}

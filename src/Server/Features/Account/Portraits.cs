/*
 * Puts on a portrait once the player meets its demands on VIP level, babel level, level and skin,
 * and takes its price the first time only. Another endpoint switches off the flag that asks for a
 * review.
 */
namespace Dravo.Server.Features;

/// <summary>The player's portrait. One that was paid for stays the player's.</summary>
internal sealed class Portraits : Module
{
    /// <summary>Those that were paid for; the client shows no price for them.</summary>
    private const string Owned = "portraits";

    [Endpoint("avatar/activate_pp")]
    private void PutOn(PlayerCall call)
    {
        string id = call.Body.GetString("pp_id");
        ActorIconRow row = call.Tables.Row<ActorIconRow>(id) ?? throw new Refusal("s_error_input");
        Refusal.When(call.Player.Int("vip_level") < row.NeedVipLevel, "s_error_input");
        Refusal.When(call.Player.Int("babel.level") < row.NeedBabelLevel, "s_error_input");
        Refusal.When(call.Player.Int("level") < row.NeedLevel, "s_error_input");
        string skin = row.NeedSkin;
        Refusal.When(skin.Length > 0 && call.Player.Int($"skin.skins.{skin}.stage") == 0, "s_error_input");
        string owned = $"{Owned}.{id}";
        // The demands above hold for an owned portrait, too; only the price is skipped. Paying
        // comes before the mark, so a refused payment leaves the portrait neither owned nor worn.
        if (row.Diamond > 0 && !call.Player.Bool(owned))
        {
            call.Player.Pay("diamond", row.Diamond);
            call.Player.Set(owned, true);
        }
        call.Player.Set("head_id", id);
    }

    [Endpoint("review/reviewResult")]
    private void NoteReview(PlayerCall call) => call.Player.Set("review.ask_review", false);
}

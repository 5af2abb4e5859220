namespace Dravo.Server.Features;

/// <summary>The player's portrait. One that was paid for stays the player's.</summary>
internal sealed class Portraits : Module
{
    [Endpoint("avatar/activate_pp")]
    private void PutOn(PlayerCall call)
    {
        var id = call.Body.GetString("pp_id");
        JsonTree row = call.Tables.Table<ActorIconRow>().GetSubJsonTree(id) ?? throw new Refusal("s_error_input");
        Refusal.When(call.Player.Int("vip_level") < row.GetInt("need_vip_level"), "s_error_input");
        Refusal.When(call.Player.Int("babel.level") < row.GetInt("need_babel_level"), "s_error_input");
        Refusal.When(call.Player.Int("level") < row.GetInt("need_level"), "s_error_input");
        var skin = row.GetString("need_skin");
        Refusal.When(skin.Length > 0 && call.Player.Int($"skin.skins.{skin}.stage") == 0, "s_error_input");
        var owned = $"private.portraits.{id}";
        if (row.GetInt("diamond") > 0 && !call.Player.Bool(owned))
        {
            call.Player.Pay("diamond", row.GetInt("diamond"));
            call.Player.Set(owned, true);
        }
        call.Player.Set("head_id", id);
    }

    [Endpoint("review/reviewResult")]
    private void NoteReview(PlayerCall call) => call.Player.Set("review.ask_review", false);
}

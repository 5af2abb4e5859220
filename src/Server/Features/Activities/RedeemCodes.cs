namespace Dravo.Server.Features;

/// <summary>Codes that bring a gift, each once to a role, and those of other players. Capital letters do not matter.</summary>
internal sealed class RedeemCodes : Module
{
    [Endpoint("activity/redeem")]
    private void Redeem(PlayerCall call)
    {
        string code = call.Body.GetString("code").Trim().ToUpperInvariant();
        if (InvitationCodes.Activate(call, code)) return;
        // A dot would lead into the middle of a gift.
        JsonTree? reward = code.Contains('.') ? null : World.Content.RedeemCodes.GetSubJsonTree(World.Content.RedeemCodes.GetKeys().Find(written => written.Equals(code, StringComparison.OrdinalIgnoreCase)) ?? "");
        Refusal.When(reward is null, "s_redeem_wrong");
        Refusal.When(call.Player.Bool($"private.codes.{code}"), "s_redeem_used");
        call.Player.Set($"private.codes.{code}", true);
        call.Player.GiveReward(reward!);
        call.Reply["rewards"] = reward;
    }
}

/*
 * Sends a typed gift code to the server and shows what it brought. The button and the field's
 * Submitted both lead to Redeem, and the window closes only in the reply.
 */
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>Takes a gift code.</summary>
[Screen("RedeemUI")]
public sealed class UIRedeem : XUI
{
    private const float RewardTime = 1.5f;

    public override void OnStart()
    {
        base.OnStart();
        xButton("redeem").SetListener(Redeem);
        InputField code = xWidget<InputField>("code")!;
        code.Submitted = _ => Redeem();
        code.Changed = text => xButton("redeem")!.IsInteractable = text.Length > 0;
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xWidget<InputField>("code")!.Text = "";
        xButton("redeem")!.IsInteractable = false;
    }

    private void Redeem()
    {
        // Submitting from the field bypasses the button's state, so an empty code has to be
        // stopped here.
        if (xWidget<InputField>("code")!.Text is not { Length: > 0 } code) return;
        Server.Ask("/activity/redeem", JsonTree.Create("code", code), reply =>
        {
            CloseUI();
            // The name is another player's text; escaping keeps marks in it from being read as
            // formatting.
            if (reply.GetString("inviter") is { Length: > 0 } friend) UIMgr.instance.ShowMessage(Localization.Get("s_redeem_inviter", MarkedText.Escape(friend)));
            UIFlowTip.FlowGetRewards(Vector3.Zero, reply.GetSubJsonTree("rewards"), "flow_item", RewardTime, null);
        });
    }
}

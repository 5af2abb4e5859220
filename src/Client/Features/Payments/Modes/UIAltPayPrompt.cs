/*
 * Lists the other ways to pay under a line that says why they are offered. Show packs order, modes
 * and reason into the screen's data, and OnShow picks the text and calls FillModes, which
 * UISelectPayMode uses as well.
 */
namespace Dravo.Client;

/// <summary>The usual way to pay is closed or was given up: here are the others.</summary>
[Screen("AltPayPromptUI")]
public sealed class UIAltPayPrompt : XUI
{
    public static void Show(JsonTree req, List<JsonTree> methods, AltPayController.Prompt p, Action? back = null) =>
        UIMgr.instance.ShowUI("AltPayPromptUI", JsonTree.Create("payReq", req, "payModes", methods, "prompt", (int)p, "back_to", back));

    [Sample]
    private static void OpenSample() => Show(new JsonTree(), GlobalManager.main_actor!.GetAltPayController()!.GetPayMethods(), AltPayController.Prompt.Cancel_Pay);

    /// <summary>One button for each way; the purchase outlives the screen.</summary>
    internal static void FillModes(XUI screen, XEvent e) => screen.xWidget<XList>("PayModeList")!.Fill(e.ps!.GetSubJsonTreeList("payModes"), (row, mode) =>
    {
        JsonTree order = e.ps.GetSubJsonTree("payReq")!;
        row.GetWidget<Label>("Lbl")!.SetTextKey(mode.GetString("desc"));
        row.Object.SetListener(() =>
        {
            // The screen closes first, and the payment runs as a routine of the player's
            // AltPayController, so closing doesn't end it.
            UIMgr.instance.CloseUI(screen.uiName);
            AltPayController payments = GlobalManager.main_actor!.GetAltPayController()!;
            payments.StartRoutine(payments.StartPay(order, mode.GetString("mode")));
        });
    });

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Any reason but a cancelled purchase gets the text for no payment.
        xLabel("desc")!.SetTextKey(e.ps!.GetInt("prompt") == (int)AltPayController.Prompt.Cancel_Pay ? "s_alt_pay_prompt" : "s_no_payment");
        FillModes(this, e);
    }
}

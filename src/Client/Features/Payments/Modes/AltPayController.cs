/*
 * Offers a player the other ways to pay and runs the one he picks. A cancelled store purchase
 * arrives as an event and leads through PromptPay to UIAltPayPrompt, with the ways that
 * GetPayMethods lets through. The chosen button, or PayModeSelectBridge, then calls StartPay,
 * which hands the order to the matching adapter.
 */
namespace Dravo.Client;

/// <summary>Other ways to pay, when the usual one can't or was given up.</summary>
[ActorComponent(23)]
public sealed class AltPayController : XActorBehaviour
{
    public enum Prompt { No_Payment = 0, Cancel_Pay = 1 }

    /// <summary>
    /// Read anew at each use, so changed server settings count at once.
    /// </summary>
    private static JsonTree? Options => ResourceManager.serverConfig.GetSubJsonTree("more_pay_options");

    public override void OnStart()
    {
        base.OnStart();
        Object.GetEventController()!.SetEventListener(PayError.google_pay_user_cancel, this, e =>
        {
            if (e.ps.GetSubJsonTree("pay_req") is { } order) StartRoutine(PromptPay(order, Prompt.Cancel_Pay));
        }, once: false);
    }

    public IEnumerator PromptPay(JsonTree req, Prompt p, Action? back = null)
    {
        UIAltPayPrompt.Show(req, GetPayMethods(), p, back);
        yield break;
    }

    /// <summary>The ways that are open to this player.</summary>
    public List<JsonTree> GetPayMethods()
    {
        MainActorController player = Object.GetMainActorController()!;
        // Without options the list is empty, and the prompt then opens without buttons.
        return Options is not { } options ? [] : options.GetSubJsonTreeList("support_pay").FindAll(mode =>
            PayModeSelectBridge.IsRightLevel(mode, player.level) && !mode.GetStringList("ex_country").Contains(player.ip_country));
    }

    /// <summary>Nobody reads the result; the order goes on by its events.</summary>
    public IEnumerator StartPay(JsonTree payReq, string mode)
    {
        // Writes into the caller's order: a product with a tag is bought under that tag from here
        // on.
        if (ConfigManager.tables.Row<RechargeRow>(payReq.GetString("recharge_id"))?.Tag is { Length: > 0 } tag) payReq.SetString("recharge_id", tag);
        if (mode == "alipay") payReq.SetString("pay_platform", mode);
        IPayAdapter? adapter = mode switch
        {
            "alipay" => AliPayAdapter.instance,
            "paypal" => PaypalAdapter.instance,
            "wx_qrcode" => WxQrcodePayAdapter.instance,
            _ => null,
        };
        // An unknown mode ends without a result and without an event.
        if (adapter is null) yield break;
        AsyncRoutine<JsonTree> payment = this.StartRoutine<JsonTree>(adapter.StartPay(payReq));
        while (!payment.isOver) yield return null;
        if (payment.Value is { } result) yield return JsonTree.Create("error", result.GetString("error"));
    }
}

public static partial class SceneObjectComponentEx
{
    public static AltPayController? GetAltPayController(this SceneObject o) => o.GetComponent<AltPayController>();
}

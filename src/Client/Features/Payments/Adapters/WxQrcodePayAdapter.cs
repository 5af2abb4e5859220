namespace Dravo.Client;

/// <summary>Shows a code that the player takes in with his phone, and pays there.</summary>
public sealed class WxQrcodePayAdapter : XSmartBehaviour, IPayAdapter
{
    public static WxQrcodePayAdapter instance => GlobalManager.sdk_node.CheckAddComponent<WxQrcodePayAdapter>();

    public IEnumerator StartPay(JsonTree order)
    {
        if (GlobalManager.main_actor is not { } player) yield break;
        order.SetString("pay_cb_url", PayInfo.Address("wx_pay_cb_url"));
        order.SetString("actor_id", player.GetMainActorController()!.id);
        player.GetPayController()!.CreateEmptyOrder(order, "wx_qrcode", answer => UIMgr.instance.ShowUI("QrCodeUI", JsonTree.Create(
            "cells", answer["cells"], "prepay_id", answer.GetString("prepay_id"), "page", answer.GetString("page"),
            "price", order.GetFloat("price"), "recharge_id", order.GetString("recharge_id"))));
        // Nobody tells when the phone has paid, so the server is asked from now on.
        onPaySuccess(order);
        yield return JsonTree.Create("error", "event_mode");
    }

    private static void onPaySuccess(JsonTree order) => GlobalManager.instance.eventService.FireEvent("pay_on_success", order);

    public static void onPayFail(string msg)
    {
        Log.Info($"the phone's payment has failed: {msg}");
        GlobalManager.instance.eventService.FireEvent("pay_on_fail", new JsonTree());
    }

    public static void exit() => GlobalManager.instance.AskQuit(null);
}

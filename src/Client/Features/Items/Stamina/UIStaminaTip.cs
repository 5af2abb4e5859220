/*
 * Fills a small tip beside a point on the screen with the time to the next point, the purchases
 * made and a description. Show passes the kind and the position as parameters, and OnShow reads
 * them, hides the time when the store is full and then places the frame.
 */
namespace Dravo.Client;

/// <summary>When the next point of stamina or energy comes back. Open while its number is held.</summary>
[Screen("StaminaTipUI")]
public sealed class UIStaminaTip : XUI
{
    private const string ScreenName = "StaminaTipUI";

    public UIStaminaTip() => m_clickThrough = true;

    /// <param name="type">"stamina" or "energy".</param>
    public static void Show(float pos_x, float pos_y, string type) =>
        UIMgr.instance.ShowUI(ScreenName, JsonTree.Create("type", type, "pos", new Vector2(pos_x, pos_y)));

    public static void Close() => UIMgr.instance.CloseUI(ScreenName);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Without parameters or a main actor the tip stays unfilled and unmoved.
        if (e.ps.Count == 0 || GlobalManager.main_actor is not { } player) return;
        // The position travels as a plain object, so a missing one or one of another type is
        // stopped here.
        if (e.ps.GetObject("pos") is not Vector2 pos) throw new InvalidOperationException("a tip needs 'pos'");
        string type = e.ps.GetString("type");
        MainActorController actor = player.GetMainActorController()!;
        (int bought, int allowed) = actor.CountPurchases(type);
        // A store above its maximum also counts as full: 130 of 120 hides the time. Any kind but
        // "energy" is measured as stamina.
        bool isFull = type == "energy" ? actor.energy >= actor.maxEnergy : actor.stamina >= actor.maxStamina;
        xSubObject("restore_time")!.SetActive(!isFull);
        xWidget<XCountdown>("restore_time/Value")!.ResetTo(player.GetComponent<PropertyCDController>()!.GetRemainingSeconds(type));
        xLabel("buy_times/Value")!.Text = WidgetEx.Share(bought, allowed);
        // Whole-number division drops the rest, so a cd of 350 is shown as 5.
        xLabel("desc")!.Text = isFull ? Localization.Get($"s_{type}_tip_full_desc") : Localization.Get($"s_{type}_tip_desc", player.GetPropController()!.GetInt($"property_cd.{type}.cd") / 60);
        MoveTo(new Vector3(pos, 0));
        // Last, so that the frame is checked at its new place and with its final texts.
        UIMgr.EnsureUIInDesktop(topFrame!);
    }
}

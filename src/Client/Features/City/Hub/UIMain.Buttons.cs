namespace Dravo.Client;

/// <summary>Where the buttons lead that do not simply name a road in the template.</summary>
public sealed partial class UIMain
{
    private void BindButtons()
    {
        xButton("portrait_area")!.SetListener(static () => Roads.Open("ActorDetailUI"));
        xSubObject("doubleExp")!.SetListener(static () => UIShowItemInfo.Show(ConfigManager.misc.DoubleExpItemId));
    }

    /// <summary>At the edge, what a player's level does not open yet is not shown; the bar at the foot shows it locked.</summary>
    private void CheckTopButtons()
    {
        foreach (XRoad road in Object.GetComponentsInChildren<XRoad>(includeInactive: true))
        {
            if (road.Object.Parent == xSubObject("top_btns") || road.Object.Name is "chat_channel") road.Object.SetActive(!Roads.IsClosed(road.road));
            else road.ShowLock();
        }
    }
}

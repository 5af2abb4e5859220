/*
 * Prepares the screens for pictures of item sources and of stamina. Each coroutine first yields
 * until a player is set up, because the screens opened afterwards need one, and then opens what is
 * to be seen. Levels and Roads differ only in the item they pass to Sources.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of where things come from.</summary>
public static class ItemShots
{
    [Shot("item-levels")]
    public static IEnumerator Levels() => Sources("5032");

    [Shot("item-roads")]
    public static IEnumerator Roads() => Sources("harbour_helm");

    [Shot("buy-stamina")]
    public static IEnumerator BuyStamina()
    {
        yield return HubShots.NewPlayer();
        UIBuyEnergyOrStamina.ShowBuyEnergyOrStaminaUI("stamina");
    }

    [Shot("stamina-tip")]
    public static IEnumerator StaminaTip()
    {
        yield return HubShots.NewPlayer();
        // The tip hangs at the bottom edge of "num_area", so MainUI must already be there.
        Vector3 below = UIMgr.GetTipPopPosition(UIMgr.instance.FindUI("MainUI")!.FindSubObjectRecursive("num_area")!, Pivot.Bottom);
        UIStaminaTip.Show(below.X, below.Y, "stamina");
    }

    private static IEnumerator Sources(string item)
    {
        yield return SamplePlayer.Enter();
        UIMgr.instance.ShowUI("HeroListUI");
        // Gives the hero list a second to come up before the output screen opens.
        yield return new WaitSeconds(1);
        UIItemOutput.ShowItemOutputUI(item);
    }
}

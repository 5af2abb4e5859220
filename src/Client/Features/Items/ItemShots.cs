using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of where things come from.</summary>
public static class ItemShots
{
    [Shot("item-levels")]
    public static IEnumerator Levels() => Sources("5032");

    [Shot("item-roads")]
    public static IEnumerator Roads() => Sources("harbour_helm");

    private static IEnumerator Sources(string item)
    {
        yield return SamplePlayer.Enter();
        UIMgr.instance.ShowUI("HeroListUI");
        yield return new WaitSeconds(1);
        UIItemOutput.ShowItemOutputUI(item);
    }
}

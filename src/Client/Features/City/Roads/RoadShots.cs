/*
 * Visits a fixed list of roads and takes one picture at each, named after the road. Take enters
 * the city once, with the sample player called Complete, and goes through all roads from there.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of places that a road leads to and that no other shot visits.</summary>
public static class RoadShots
{
    private static readonly string[] s_roads =
    [
        "WorldMapUI", "castle_ranks", "castle_reports", "RankUI", "LotteryUI", "ArenaUI", "TwmUI", "NobilityListUI", "HeroHandbookUI", "GameAdviceUI",
        "RechargeShopUI", "MaterialShopUI", "PPUI", "SelectLangUI", "ImmigrationUI", "WorldBossUI", "union_boss", "EndlessForestUI", "GuildMatchMainUI",
        "UnionMainUI", "BuffUseUI", "JackpotUI", "UmbrellaUI", "ArenaRuleUI", "TwmRuleUI", "SearchUI",
    ];

    [Shot("roads")]
    public static Film Roads() => new(Take);

    private static IEnumerator Take(Func<string, IEnumerator> look)
    {
        yield return SamplePlayer.Enter(SamplePlayer.Complete);
        yield return SampleScenes.City();
        foreach (string road in s_roads)
        {
            // Closes what the last road opened, so that it does not stand in the next picture.
            UIMgr.instance.ResetAllUI();
            // Client is needed in front, because Roads alone means the method above.
            yield return Client.Roads.OpenAsync(road, new JsonTree());
            yield return new WaitSeconds(1.5f);
            yield return look(road);
        }
    }
}

/*
 * Measures how long the hero list takes to open and to follow a change when the player owns 200
 * heroes. The complete sample player is filled up with copies of his own heroes, then the list is
 * opened, changed and closed ten times. Only the quickest opening and the quickest change are held
 * against the limits.
 */
using Dravo.Bench;

namespace Dravo.Tests.Heroes;

/// <summary>Two hundred heroes in full gear are no burden.</summary>
[Collection("client"), TakesLong]
public sealed class ManyHeroesTests
{
    private const double Frame = 1000 / 60.0;

    [Fact]
    public void The_list_opens_at_once_and_follows_a_change_within_a_frame()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        List<JsonTree> own = [.. player.Record.GetSubJsonTree("hero")!.Values.OfType<JsonTree>()];
        for (int i = own.Count; i < 200; i++)
        {
            // The remainder walks through the real heroes again and again, so the copies are as
            // varied as they are. A copy needs its own uid, equal to its key in the record.
            JsonTree twin = own[i % own.Count].CopyTrees();
            twin["uid"] = $"twin{i}";
            player.Record.SetSubJsonTree($"hero.twin{i}", twin);
        }
        PropController record = player.Actor.GetPropController()!;
        string hero = own[0].GetString("uid"), item = player.Record.GetSubJsonTree("items")!.GetKeysArray()[0];
        // The best of several: the first time compiles.
        (double open, double change) = (double.MaxValue, double.MaxValue);
        for (int i = 0; i < 10; i++)
        {
            open = Math.Min(open, Time(player, static () => UIMgr.instance.ShowUI("HeroListUI")));
            player.Game.Run(0.5f);
            // The numbers grow with each round, so that every update really changes something;
            // equal values could be passed over and cost nothing.
            JsonTree changes = JsonTree.Create($"hero.{hero}.t_cp", 1000 + i, $"items.{item}.count", 5 + i, "money", 1000 + i);
            change = Math.Min(change, Time(player, () => record.UpdatePropertySet(changes)));
            UIMgr.instance.CloseUI("HeroListUI");
            player.Game.Run(0.5f);
        }
        double slower = FairTime.Crowd > 1 ? 2 : 1; // threads that share a core hold each other up
        Assert.True(open < 50 * slower && change < Frame * slower, $"opened in {open:0.0} ms, changed in {change:0.0} ms");
    }

    /// <summary>
    /// One game step is part of the time, because work that a call leaves to the next frame would
    /// otherwise go unmeasured.
    /// </summary>
    private static double Time(PlayingClient player, Action work)
    {
        double start = ThreadClock.Milliseconds;
        work();
        player.Game.Step();
        return ThreadClock.Milliseconds - start;
    }
}

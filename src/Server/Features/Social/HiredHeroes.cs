/*
 * Once a day, StartDay empties the list of hires and pairs the player's heroes, strongest first,
 * with friends from the village. The pay of each hire goes into a running sum, which Collect later
 * moves into the player's money. Hires last until the next day starts, while pay that nobody has
 * collected carries over.
 */
using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>Neighbours who are friends borrow the player's heroes now and then and pay for it, whether he is there or not.</summary>
internal sealed class HiredHeroes : Module
{
    private const string Hired = "friend.hire_hero_list";
    private const string Money = "friend.brokerage";

    public override void StartDay(PlayerWriter player)
    {
        player.Set(Hired, new JsonTree());
        List<string> borrowers = player.Keys(FriendBonds.Friends).FindAll(World.Village.Has);
        if (borrowers.Count == 0) return;
        List<string> heroes = player.Keys("hero").OrderByDescending(hero => player.Int($"hero.{hero}.t_cp")).ToList();
        Dice dice = new Dice(Lots.Mix(Lots.Mix(0, player.Uid), (ulong)World.Clock.Day));
        int most = Math.Min(World.Tables.Misc.FriendBrokerageDailyCount, Math.Min(heroes.Count, borrowers.Count));
        for (int hire = 0; hire < most; hire++)
        {
            // A miss skips the hero and the borrower at this index together: with three pairs and
            // a miss at 1, only pairs 0 and 2 are made.
            if (dice.Chance(0.5)) continue;
            int pay = player.Int($"hero.{heroes[hire]}.level") * World.Tables.Misc.FriendBrokerageLevelMoney;
            player.Set($"{Hired}.{borrowers[hire]}", Trees.Of(("uid", heroes[hire]), ("brokerage", pay)));
            player.Add(Money, pay);
        }
    }

    [Endpoint("friend/takeBrokerage")]
    private void Collect(PlayerCall call)
    {
        call.Player.Add("money", call.Player.Int(Money));
        if (call.Player.Int(Money) > 0) call.Player.Set(Money, 0);
    }
}

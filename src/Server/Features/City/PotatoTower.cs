/*
 * A capture is written twice with the same end: as a guest in the captor's record, with the hero's
 * data, and as a missed hero in the owner's. PassTime removes ended entries from one player's
 * record at a time, so neither side waits for the other. Release takes both entries away early.
 * Tickle gives the captor stamina and leaves the guest where he is.
 */
namespace Dravo.Server.Features;

/// <summary>Captured heroes of other players stay for some hours. They may be tickled once a day, or go home sooner.</summary>
internal sealed class PotatoTower : Module
{
    private const string Guests = "prison.my_captive";
    /// <summary>
    /// HomeHeroes reads this list too: a hero in it shows as captive and isn't ready to guard the
    /// castle.
    /// </summary>
    private const string Missed = "prison.captive";
    private const int StaminaOfALaugh = 10;

    /// <summary>
    /// Counted from the last tickle, not until the next morning: whoever laughed at 18:00 can laugh
    /// again at 18:00 the day after.
    /// </summary>
    private static readonly TimeSpan s_wait = TimeSpan.FromDays(1);

    public override void PassTime(PlayerWriter player)
    {
        foreach (string list in (ReadOnlySpan<string>)[Guests, Missed])
        {
            // Most players have nobody there, so this is one look at an empty tree.
            foreach (string hero in player.Keys(list))
                if (player.Time($"{list}.{hero}.e_time", player.Now) <= player.Now) player.Remove($"{list}.{hero}");
        }
    }

    public override void PassTimeOfNeighbour(PlayerWriter neighbour) => PassTime(neighbour);

    /// <summary>Keeps a hero after a won battle, if there is a free place. His owner misses him only on the world map.</summary>
    public static bool Capture(WorldCall call, PlayerWriter captor, PlayerWriter owner, string hero)
    {
        PrisonRow? tower = TownTime.Row<PrisonRow>(captor, TownBuilding.Prison);
        // Without a row for the tower there is no place at all. A hero who is already here isn't
        // taken again, which would renew his end time.
        if (tower is null || captor.Keys(Guests).Count >= tower.CaptiveMaxNum || captor.Has($"{Guests}.{hero}")) return false;
        owner.RequireHero(hero);
        DateTime end = call.Now.AddHours(tower.CaptiveKeepTime);
        JsonTree record = BattleHero.Of(owner.Tree($"hero.{hero}")!).CopyTrees();
        captor.Set($"{Guests}.{hero}", Trees.Of(("hero_uid", hero), ("hero", record), ("name", owner.Role.Name), ("owner", owner.Uid), ("e_time", ServerClock.Text(end))));
        owner.Set($"{Missed}.{hero}", Trees.Of(("hero_uid", hero), ("e_time", ServerClock.Text(end))));
        captor.Did("town.capture");
        return true;
    }

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        // Where no neighbour has reached level 20 the owner is null, and the loop below has nobody
        // to go through.
        PlayerWriter? owner = World.Village.In(player.Role.Nation).Walkers.FirstOrDefault(static neighbour => neighbour.Level >= 20) is { } known
            ? new PlayerWriter(World.Records.Get(known.Uid), World) : null;
        // Nobody else's Host is ever a guest.
        foreach ((int number, string hero) in (owner?.Keys("hero") ?? []).Skip(1).Take(2).Index())
        {
            JsonTree record = BattleHero.Of(owner!.Tree($"hero.{hero}")!).CopyTrees();
            player.Set($"{Guests}.{hero}", Trees.Of(("hero_uid", hero), ("hero", record), ("name", owner.Role.Name), ("owner", owner.Uid), ("e_time", ServerClock.Text(player.Now.AddHours(5 + number)))));
            if (number == 1) player.Set($"{Guests}.{hero}.torture_time", player.Now.AddHours(-2));
        }
        if (player.Keys("hero").LastOrDefault() is { } missed)
            player.Set($"{Missed}.{missed}", Trees.Of(("hero_uid", missed), ("e_time", ServerClock.Text(player.Now.AddHours(3)))));
    }

    [Endpoint("prison/torture")]
    private void Tickle(PlayerCall call)
    {
        string guest = Find(call);
        // Has is needed because Time falls back to now for a guest who was never tickled, and now
        // plus a day would refuse him.
        Refusal.When(call.Player.Has($"{guest}.torture_time") && call.Player.Time($"{guest}.torture_time", call.Now) + s_wait > call.Now, "s_tickled_today");
        // Multiplied before the division, which drops the rest: with 15 percent, 10 * 115 / 100
        // gives 11.
        int stamina = StaminaOfALaugh * (100 + Lessons.Percent(call.Player, CollegeSkillRow.Jokes)) / 100;
        call.Player.Set($"{guest}.torture_time", call.Now);
        call.Player.Add("stamina", stamina);
        call.Player.Did("town.tickle");
        call.Reply["stamina"] = stamina;
    }

    [Endpoint("prison/releaseHero")]
    private void Release(PlayerCall call)
    {
        // Both texts lie under the guest's entry, so they must be read before it is removed.
        string guest = Find(call);
        (string owner, string hero) = (call.Player.Text($"{guest}.owner"), call.Player.Text($"{guest}.hero_uid"));
        call.Player.Remove(guest);
        // The owner's role may be gone by now; then only the captor's entry has to go.
        if (World.Roles.Find(owner) is not null) call.Other(owner).Remove($"{Missed}.{hero}");
    }

    private static string Find(PlayerCall call)
    {
        string hero = call.Body.GetString("hero_uid");
        // The uid comes from the client and becomes part of a path only if it equals a guest's
        // key. A guest whose time has run out is refused here as well, once PassTime has removed
        // him.
        Refusal.Unless(call.Player.Keys(Guests).Contains(hero), "s_guest_has_left");
        return $"{Guests}.{hero}";
    }
}

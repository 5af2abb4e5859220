/*
 * Gathers the marches that stand before one target, so that a battle and what follows it treat
 * them as one. Who belongs is settled once, in the constructor; target, heroes and loads are
 * looked up anew through a MarchWriter whenever they are needed. Side turns the teams into one
 * side of a battle, and Hurt writes the wounds from it back to the owners. Share must run before
 * PartnerLoads, which only reads the loads that the marches carry by then.
 */
using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>Everybody who stands before a target together: one march, or a rally with those who have joined it in time.</summary>
internal sealed class Party
{
    private readonly List<(PlayerWriter Owner, string March)> _marches;
    private readonly WorldCall _call;

    public Party(WorldCall call, PlayerWriter leader, string march)
    {
        (_call, Leader, Uid) = (call, leader, march);
        // The leader comes first and in whatever state his march is, so his teams get the lowest
        // numbers in the formation. Those who joined count only once they have arrived or stand
        // guard.
        _marches = [(leader, march)];
        _marches.AddRange(Marches.Joined(call, leader, march).Where(static one => Marches.StateOf(one.Owner, one.March) is ATTACK_STATE.ARRIVE or ATTACK_STATE.GUARD));
    }

    public PlayerWriter Leader { get; }
    public string Uid { get; }
    public MarchRecord Record => new MarchWriter(Leader, Uid).Record;
    public Target Target => new MarchWriter(Leader, Uid).Target;
    public string TargetUid => Record.TUid;
    public int Size => _marches.Count;
    public IEnumerable<PlayerWriter> Owners => _marches.Select(static one => one.Owner);

    /// <summary>All teams as a side of a battle.</summary>
    public JsonTree Side()
    {
        JsonTree formation = new JsonTree();
        JsonTree states = new JsonTree();
        foreach ((PlayerWriter owner, string march) in _marches)
        {
            JsonTree info = Describe(owner);
            // Earlier wounds are brought along only to far targets, the same condition under which
            // Hurt writes them back.
            JsonTree health = Target.IsFar ? HomeHeroes.States(owner) : JsonTree.Empty;
            JsonTree heroes = new MarchWriter(owner, march).Heroes;
            // Heroes whom the owner no longer has are passed over, here as in Hurt.
            foreach (IGrouping<int, string> team in heroes.GetKeys().Where(hero => owner.Has($"hero.{hero}")).GroupBy(hero => heroes.GetInt($"{hero}.team")))
            {
                JsonTree fighters = new JsonTree();
                foreach (string hero in team)
                {
                    // Works on a copy, so that the raised attack never gets into the owner's
                    // record.
                    JsonTree fighter = PlayerCard.Fighter(owner.Record.Tree, owner.Tree($"hero.{hero}")!).CopyTrees();
                    // Multiplies before it divides, in whole numbers: an attack of 250 with 15
                    // percent more becomes 28750 / 100 = 287.
                    if (MapBuffs.Percent(owner, MapBuffs.Lunch, owner.Now) is > 0 and var more) fighter.SetInt("n_cp.attack", fighter.GetInt("n_cp.attack") * (100 + more) / 100);
                    fighters[hero] = fighter;
                    if (HomeHeroes.WoundOf(hero, health) is { } wound) states[hero] = wound;
                }
                // Numbered by the teams so far, since each owner counts his own: if the leader
                // brings two teams, his partner's first becomes "2".
                formation[formation.Count.ToString(CultureInfo.InvariantCulture)] =
                    Trees.Of(("heroes", fighters), ("actor_info", info), ("t_cp", fighters.Values.OfType<JsonTree>().Sum(static hero => hero.As<HeroRecord>().TCp)));
            }
        }
        JsonTree side = Describe(Leader);
        side["formation"] = formation;
        side["hero_state"] = states;
        return side;
    }

    /// <summary>Leaves the heroes as they came out of a battle.</summary>
    public void Hurt(JsonTree states)
    {
        // A hero without an entry in the states keeps his health; an entry without hp_percent sets
        // it to 1.
        if (!Target.IsFar) return;
        foreach ((PlayerWriter owner, string march) in _marches)
            foreach (string hero in new MarchWriter(owner, march).Heroes.Keys)
                if (owner.Has($"hero.{hero}") && states.GetSubJsonTree(hero) is { } state) owner.SetHealth(hero, state.GetFloat("hp_percent", 1));
    }

    /// <summary>Whoever is called back on the way has not been out.</summary>
    public void CountTeams()
    {
        // Counts different team numbers, not heroes: teams 0, 0 and 1 make two. It has to run
        // while FightDay is still 0.
        foreach ((PlayerWriter owner, string march) in _marches)
            if (new MarchWriter(owner, march) is { FightDay: 0 } first) owner.Did("world_map.march", first.Heroes.Values.OfType<JsonTree>().DistinctBy(static hero => hero.GetInt("team", 0)).Count());
    }

    public void StayForFight()
    {
        foreach ((PlayerWriter owner, string march) in _marches) Marches.StayForFight(owner, march);
    }

    /// <summary>Everybody stays there until a time and brings home the same.</summary>
    public void Guard(DateTime end, JsonTree load)
    {
        // Each march gets a copy of its own, so a later change to one load leaves the others
        // alone.
        foreach ((PlayerWriter owner, string march) in _marches) Marches.Guard(owner, march, end, load.CopyTrees());
    }

    public void LeaveField()
    {
        foreach ((PlayerWriter owner, string march) in _marches) Marches.LeaveField(owner, march);
    }

    public void GoHome(DateTime now)
    {
        // The target is found through the leader's march, so it has its turn before the loop
        // touches that march.
        Target.TurnHome(_call, new MarchWriter(Leader, Uid));
        foreach ((PlayerWriter owner, string march) in _marches) Marches.GoHome(owner, march, now);
    }

    /// <summary>It was one of the day's fights for everybody here, unless it began yesterday.</summary>
    /// <returns>Without those who had none left: they have fought elsewhere on the way.</returns>
    public List<PlayerWriter> UseTries()
    {
        if (Target.Limit is not { } limit || new MarchWriter(Leader, Uid).FightDay != _call.World.Clock.Day) return [.. Owners];
        // Made into a list before tries are counted: with a most of 5, an owner at 4 is still
        // returned although he then stands at 5.
        List<PlayerWriter> able = [.. Owners.Where(owner => owner.Int(limit.Count) < limit.Most)];
        // Only people use up a try; neighbours are returned without one being counted.
        foreach (PlayerWriter owner in able.Where(IsPerson)) owner.AddToday(limit.Count);
        return able;
    }

    public bool IsPerson(PlayerWriter owner) => _call.World.Roles.FindPerson(owner.Uid) is not null;

    /// <summary>Divides what was taken; the leader gets what doesn't divide.</summary>
    /// <returns>The leader's share.</returns>
    public JsonTree Share(JsonTree loot)
    {
        foreach ((PlayerWriter owner, string march) in _marches)
        {
            JsonTree share = new JsonTree();
            // Of 100 wood among three, each gets 33 and the leader 34.
            foreach (string resource in loot.Keys) share[resource] = loot.GetInt(resource) / Size + (owner == Leader ? loot.GetInt(resource) % Size : 0);
            new MarchWriter(owner, march).Load = share;
        }
        return new MarchWriter(Leader, Uid).Load.CopyTrees();
    }

    /// <summary>What each partner of the leader brings home, as reports tell it.</summary>
    public JsonTree PartnerLoads()
    {
        JsonTree partners = new JsonTree();
        foreach ((PlayerWriter owner, string march) in _marches.Where(one => one.Owner != Leader))
        {
            // The name goes into a copy, as the load itself should hold only resources.
            JsonTree load = new MarchWriter(owner, march).Load.CopyTrees();
            load["name"] = owner.Role.Name;
            partners[owner.Uid] = load;
        }
        return partners;
    }

    private static JsonTree Describe(PlayerWriter player) => Trees.Of(("uid", player.Uid), ("name", player.Role.Name), ("level", player.Int("level")),
        ("head_id", player.Role.HeadId), ("nobility", player.Int("arena.nobility")));
}

namespace Dravo.Server.Features;

/// <summary>A castle as its owner and its neighbours see it: who defends it, how its heroes feel, and what is to be had there.</summary>
internal sealed class Castles : Module
{
    private const string Defense = "town.defense";
    private const string Umbrella = "town.protect_time";
    private const string Burning = "town.broken_time";
    private const string Robbed = $"{PlayerWriter.Hidden}.robbed";

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        foreach (string hero in player.Keys("hero").Take(Formations.LargestTeam)) player.Set($"{Defense}.{hero}", new JsonTree());
        player.Set(Umbrella, player.Now.AddHours(6));
    }

    // Beginners find one open every morning.
    public override void StartDay(PlayerWriter player) => ShelterBeginner(player);

    public static bool IsSafe(PlayerWriter owner) => owner.Time(Umbrella, owner.Now) > owner.Now;

    /// <summary>Whoever goes out to rob others has no peace himself.</summary>
    public static void FoldUmbrella(PlayerWriter raider)
    {
        if (IsSafe(raider)) raider.Set(Umbrella, raider.Now);
    }

    public static void ShelterBeginner(PlayerWriter player)
    {
        if (player.Has("castle") && player.Int("level") < player.Tables.Misc.UmbrellaUntilLevel)
            Shelter(player, player.World.Clock.StartOf(player.World.Clock.Day + 1));
    }

    /// <summary>Somebody has been there and won: the castle burns for some hours and has peace as long, and keeps the rest of its stores today.</summary>
    public static void Recover(PlayerWriter owner, bool isRobbed)
    {
        if (isRobbed) owner.AddToday(Robbed);
        DateTime end = owner.Now.AddHours(owner.Tables.Misc.UmbrellaAfterDefeatHours);
        owner.Set(Burning, end);
        Shelter(owner, end);
    }

    private static void Shelter(PlayerWriter owner, DateTime end)
    {
        if (owner.Time(Umbrella, owner.Now) < end) owner.Set(Umbrella, end);
    }

    [Endpoint("/castle/getCastleDetailInfo")]
    private void Describe(PlayerCall call)
    {
        string uid = call.Body.GetString("castle_uid");
        if (Land.IsUid(uid))
        {
            // What is empty or gone is told by an empty uid.
            if (Land.Find(call.Player, uid) is { } land && !LandBook.IsEmpty(World, land)) call.Reply.Replace(LandView.Of(World, land, withGuards: true));
            return;
        }
        PlayerWriter owner = uid == call.Player.Uid ? call.Player : call.Other(uid);
        call.Reply["uid"] = uid;
        call.Reply["castle_type"] = 1;
        call.Reply["name"] = owner.Role.Name;
        call.Reply["union_name"] = Guild.Of(World, uid)?.Name ?? "";
        call.Reply["lvl"] = owner.Int("level");
        call.Reply["protect_time"] = owner.Text("town.protect_time");
        call.Reply["pk_data"] = uid == call.Player.Uid ? OwnDefense(owner) : Defenders(World, owner);
        if (Marches.To(call.Player, uid)?.As<MarchRecord>() is { } march) call.Reply["relation"] = march;
        foreach (string resource in (ReadOnlySpan<string>)["wood", "water", "crystal"]) call.Reply[resource] = Loot(owner, resource);
        call.Reply["need_item"] = new List<string>();
    }

    /// <summary>Those of the chosen team who are at home and can stand, or else the six strongest who can.</summary>
    public static List<string> Guards(PlayerWriter owner)
    {
        JsonTree states = HomeHeroes.States(owner);
        List<string> ready = owner.Keys("hero").FindAll(hero => HomeHeroes.IsReady(owner, hero, states));
        List<string> guards = owner.Keys(Defense).FindAll(ready.Contains);
        return guards.Count > 0 ? guards : ready.OrderByDescending(hero => owner.Int($"hero.{hero}.t_cp")).Take(Formations.LargestTeam).ToList();
    }

    /// <summary>Who stands on the wall when somebody comes, with his wounds. Where nobody can, everybody pretends.</summary>
    public static JsonTree Defenders(GameWorld world, PlayerWriter owner)
    {
        List<string> guards = Guards(owner);
        JsonTree card = guards.Count > 0 ? PlayerCard.OfTeam(world, owner.Uid, HomeHeroes.WithWounds(owner, guards)) : PlayerCard.Of(world, owner.Uid, "castle");
        card.SetInt("castle_wall.level", owner.Int("castle_wall.level"));
        return card;
    }

    private static JsonTree OwnDefense(PlayerWriter owner)
    {
        JsonTree heroes = new JsonTree();
        foreach (string hero in owner.Keys(Defense).FindAll(hero => owner.Has($"hero.{hero}"))) heroes[hero] = PlayerCard.Fighter(owner.Record.Tree, owner.Tree($"hero.{hero}")!).CopyTrees();
        return Trees.Of(("formation", Trees.Of(("0", Trees.Of(("heroes", heroes))))), ("hero_state", HomeHeroes.States(owner)));
    }

    /// <summary>What an attack may take of a resource: a tenth of what lies above half the Larder, once a day.</summary>
    public static int Loot(PlayerWriter owner, string resource)
    {
        if (owner.Int(Robbed) > 0) return 0;
        int room = TownTime.Room(owner, resource);
        int stock = owner.World.Village.Greet(owner.Uid) is { } neighbour ? (int)(room * CastlesOfNeighbours.Stock(neighbour, resource)) : owner.Int(resource);
        return Math.Max(0, stock - room / 2) / 10;
    }

    [Endpoint("/castle/getAllHeroState")]
    private void ListHeroes(PlayerCall call)
    {
        foreach ((string hero, object? state) in HomeHeroes.States(call.Player)) call.Reply[hero] = state;
    }

    [Endpoint("/town/updateTownDefenseTeam")]
    private void Defend(PlayerCall call)
    {
        call.Player.RequireFeature(TownBuilding.Feature);
        JsonTree team = Formations.CheckTeam(call.Player, call.Body.GetSubJsonTree("team"));
        Refusal.When(team.Count == 0, "s_at_last_select_a_hero");
        call.Player.Set(Defense, team);
    }

    /// <summary>An umbrella more, on top of one that is still open.</summary>
    [Endpoint("castle/buyProtect")]
    private void Protect(PlayerCall call)
    {
        call.Player.RequireFeature(TownBuilding.Feature);
        string item = call.Tables.Misc.CastleProtectItemId;
        call.Player.TakeItem(item, 1);
        DateTime open = call.Player.Time(Umbrella, call.Now);
        call.Player.Set(Umbrella, (open > call.Now ? open : call.Now).AddMinutes(call.Tables.Need<ItemRow>(item).Mins));
    }
}

namespace Dravo.Server.Features;

/// <summary>Places of the map as lists and their screens read them.</summary>
internal static class LandView
{
    /// <param name="withGuards">Who defends it, and for which guild; lists do without.</param>
    public static JsonTree Of(GameWorld world, Land land, bool withGuards)
    {
        JsonTree view = Trees.Of(("uid", land.Uid), ("castle_type", (int)land.Type), ("name", land.Name), ("lvl", land.Level), ("quality", land.Quality),
            ("resource_type", land.Kind), ("posx", land.Place.X), ("posy", land.Place.Y), ("owner_uid", ""), ("owner_name", ""), ("req_id", land.Wish));
        if (land.IsCave)
        {
            JsonTree items = new JsonTree();
            foreach ((string id, int count) in Bag.Pairs(land.Treasures)) items[id] = count;
            view["items"] = items;
            view["kill_time"] = ServerClock.Text(land.End);
            view["need_stamina"] = world.Tables.Misc.CaveNeedStamina;
        }
        else
        {
            view[land.Kind] = land.Yield;
            view["remain_sec"] = (int)land.Gathering.TotalSeconds;
            AddHolder(world, land, view, withGuards);
        }
        if (withGuards) view["pk_data"] = Defenders(world, land);
        return view;
    }

    /// <summary>Somebody's castle in a list.</summary>
    public static JsonTree Castle(GameWorld world, Role role)
    {
        (int x, int y) = Land.PlaceOfCastle(world, role.Uid);
        JsonTree? town = world.Village.IsUntouched(role.Uid) ? null : world.Records.Get(role.Uid).Tree.GetSubJsonTree("town");
        return Trees.Of(("uid", role.Uid), ("castle_type", (int)CASTLE_TYPE.PLAYER), ("name", role.Name), ("lvl", role.Level), ("quality", 1),
            ("head_id", role.HeadId), ("owner_uid", ""), ("owner_name", ""), ("posx", x), ("posy", y),
            ("protect_time", town?.GetString("protect_time") ?? ""), ("broken", town?.HaveProperty("broken_time") == true), ("broken_time", town?.GetString("broken_time") ?? ""));
    }

    /// <summary>Whoever gathers there, with the wounds of his last battle, or else the monsters that live there.</summary>
    public static JsonTree Defenders(GameWorld world, Land land)
    {
        if (LandBook.Holder(world, land) is not { } holder || world.Roles.Find(holder.Uid) is not { } role) return land.Guards();
        PlayerWriter owner = new PlayerWriter(world.Records.Get(role.Uid), world);
        return owner.Tree($"{Marches.Root}.{holder.March}.heroes") is { } team
            ? PlayerCard.OfTeam(world, role.Uid, HomeHeroes.WithWounds(owner, team.Keys)) : PlayerCard.Of(world, role.Uid, "world_map");
    }

    /// <summary>
    /// How everybody feels who defends a place. Monsters are always well, and so is a neighbour to whom nothing has happened yet: the place itself stands for
    /// them, since they take long to reckon.
    /// </summary>
    public static JsonTree Health(WorldCall call, string nation, string uid)
    {
        JsonTree states = new JsonTree();
        if (Guards(call, nation, uid) is var (owner, heroes))
            foreach (string hero in heroes) states[hero] = Trees.Of(("hp_percent", HomeHeroes.Share(owner, hero)));
        return states.Count > 0 ? states : Trees.Of((uid, Trees.Of(("hp_percent", 1))));
    }

    /// <summary>Those who may have been hurt; null where nobody was.</summary>
    private static (PlayerWriter Owner, List<string> Heroes)? Guards(WorldCall call, string nation, string uid)
    {
        if (Land.Find(call.World, nation, uid) is { } land)
        {
            if (LandBook.Holder(call.World, land) is not { March.Length: > 0 } holder) return null;
            PlayerWriter owner = call.Other(holder.Uid);
            return (owner, owner.Keys($"{Marches.Root}.{holder.March}.heroes"));
        }
        if (call.World.Village.IsUntouched(uid)) return null;
        PlayerWriter host = call.Other(uid);
        return (host, Castles.Guards(host));
    }

    private static void AddHolder(GameWorld world, Land land, JsonTree view, bool withGuild)
    {
        if (LandBook.Holder(world, land) is not { } holder || world.Roles.Find(holder.Uid) is not { } role) return;
        view["owner_type"] = 1;
        view["owner_uid"] = role.Uid;
        view["owner_name"] = role.Name;
        Guild? guild = withGuild ? Guild.Of(world, role.Uid) : null;
        view["owner_info"] = Trees.Of(("name", role.Name), ("level", role.Level), ("head_id", role.HeadId), ("union_id", guild?.Uid ?? ""), ("union_name", guild?.Name ?? ""));
        view["guard_start_time"] = ServerClock.Text(holder.Start);
        view["guard_end_time"] = ServerClock.Text(holder.End);
        view["relation"] = Trees.Of(("state", (int)ATTACK_STATE.GUARD), ("uid", holder.March));
    }
}

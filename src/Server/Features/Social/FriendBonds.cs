namespace Dravo.Server.Features;

/// <summary>What two players are to each other. Both records always agree.</summary>
internal static class FriendBonds
{
    public const string Friends = "friend.friends";
    private const string Asked = "friend.my_requests";
    private const string AskedBy = "friend.requests";
    private const int MostAtTheDoor = 50;

    /// <summary>Everybody who was ever his friend.</summary>
    private const string Known = $"{PlayerWriter.Hidden}.friends_known";

    private const int MostKnown = 200;

    public static bool IsFriend(this PlayerWriter player, string uid) => uid.Length > 0 && !uid.Contains('.') && player.Has($"{Friends}.{uid}");

    public static bool HasAsked(this PlayerWriter player, string uid) => uid.Length > 0 && !uid.Contains('.') && player.Has($"{Asked}.{uid}");

    public static bool HasRoomForFriends(this PlayerWriter player) =>
        player.Keys(Friends).Count < Friendship.MostFriends(player.Tables, player.Int("level"));

    public static void AskForFriendship(this PlayerWriter player, PlayerWriter other)
    {
        // Whoever has waited longest may ask again.
        foreach (string oldest in other.Keys(AskedBy).SkipLast(MostAtTheDoor - 1))
        {
            if (player.World.Roles.Has(oldest)) player.Call!.Other(oldest).ForgetRequest(other);
            else other.Remove($"{AskedBy}.{oldest}");
        }
        player.Set($"{Asked}.{other.Uid}", Card(other));
        other.Set($"{AskedBy}.{player.Uid}", Card(player));
    }

    public static void ForgetRequest(this PlayerWriter asker, PlayerWriter asked)
    {
        asker.Remove($"{Asked}.{asked.Uid}");
        asked.Remove($"{AskedBy}.{asker.Uid}");
    }

    /// <summary>Nobody waits for his answer any more, nor he for others.</summary>
    public static void ForgetRequests(this PlayerWriter player, WorldCall call)
    {
        foreach (string uid in player.Keys(Asked).FindAll(player.World.Roles.Has)) player.ForgetRequest(call.Other(uid));
        foreach (string uid in player.Keys(AskedBy).FindAll(player.World.Roles.Has)) call.Other(uid).ForgetRequest(player);
    }

    public static void Befriend(this PlayerWriter player, PlayerWriter other)
    {
        player.ForgetRequest(other);
        other.ForgetRequest(player);
        player.Set($"{Friends}.{other.Uid}", FriendCard(other, 0));
        other.Set($"{Friends}.{player.Uid}", FriendCard(player, 0));
        player.Remove($"friend.suggest_friend.friends.{other.Uid}");
        player.CountFriend(other.Uid);
        other.CountFriend(player.Uid);
    }

    /// <summary>Whoever parts and makes friends again has found nobody new.</summary>
    private static void CountFriend(this PlayerWriter player, string uid)
    {
        if (player.World.Village.Has(player.Uid) || player.Has($"{Known}.{uid}")) return;
        player.MakeRoom(Known, uid, MostKnown);
        player.Set($"{Known}.{uid}", true);
        player.Did("friend.new", of: uid);
    }

    /// <summary>Somebody is his friend no more. What he had given stays given.</summary>
    public static void LoseFriend(this PlayerWriter player, string uid)
    {
        if (!player.World.Village.Has(player.Uid)) player.Add("stamina", player.Int($"{Friends}.{uid}.stamina"));
        player.Remove($"{Friends}.{uid}");
    }

    /// <summary>What lists tell of friends, as it is now: no record has to be opened for it.</summary>
    public static void LookAtFriends(this PlayerWriter player)
    {
        foreach (string uid in player.Keys(Friends))
        {
            if (player.World.Roles.Has(uid))
                foreach ((string part, object? value) in Card(player.World, uid)) player.Set($"{Friends}.{uid}.{part}", value);
            else player.LoseFriend(uid);
        }
        player.LookAtRequests();
    }

    /// <summary>A request may wait for weeks, and whoever has asked has another name and level by then.</summary>
    private static void LookAtRequests(this PlayerWriter player)
    {
        foreach (string list in (ReadOnlySpan<string>)[Asked, AskedBy])
            foreach (string uid in player.Keys(list).FindAll(player.World.Roles.Has)) player.Set($"{list}.{uid}", Card(player.World, uid));
    }

    /// <summary>Who has left the game is nobody's friend, nor is anybody his if he comes back.</summary>
    public static void ForgetWhoLeft(this PlayerWriter player)
    {
        GameWorld world = player.World;
        foreach (string uid in player.Keys(Friends).FindAll(uid => !world.Roles.Has(uid))) player.LoseFriend(uid);
        foreach (string list in (ReadOnlySpan<string>)[Asked, AskedBy])
            foreach (string uid in player.Keys(list).FindAll(uid => !world.Roles.Has(uid))) player.Remove($"{list}.{uid}");
    }

    /// <summary>Brings what a player knows of his friends up to date.</summary>
    public static void MeetFriends(this PlayerWriter player)
    {
        GameWorld world = player.World;
        player.ForgetWhoLeft();
        player.LookAtRequests();
        world.Records.Bring(player.Keys(Friends));
        foreach (string uid in player.Keys(Friends))
        {
            if (world.Records.Get(uid).Tree.HaveProperty($"{Friends}.{player.Uid}")) player.Set($"{Friends}.{uid}", FriendCard(world, uid, player.Int($"{Friends}.{uid}.stamina")));
            else player.LoseFriend(uid);
        }
    }

    /// <summary>A player as lists show him.</summary>
    public static JsonTree Card(PlayerWriter player) => Card(player.World, player.Uid);

    public static JsonTree Card(GameWorld world, string uid)
    {
        Role role = world.Roles.Find(uid)!;
        return Trees.Of(("uid", uid), ("name", role.Name), ("level", role.Level), ("combat_power", role.Power), ("head_id", role.HeadId),
            ("nobility", role.Nobility), ("house", role.IsNeighbour));
    }

    private static JsonTree FriendCard(PlayerWriter friend, int stamina) => FriendCard(friend.World, friend.Uid, stamina);

    // He lends the strongest hero he has.
    private static JsonTree FriendCard(GameWorld world, string uid, int stamina)
    {
        JsonTree card = Card(world, uid), record = world.Records.Get(uid).Tree;
        card["stamina"] = stamina;
        if (YellowDiamonds.MarkOf(record) is { } mark) card["qqinfo"] = mark;
        if (record.GetSubJsonTreeList("hero").MaxBy(static hero => hero.As<HeroRecord>().TCp)?.As<HeroRecord>() is not { } hero) return card;
        JsonTree lent = PlayerCard.Fighter(record, hero).CopyTrees();
        card["hero_uid"] = lent["uid"] = $"lent-{hero.Uid}";
        card["hero"] = lent;
        return card;
    }
}

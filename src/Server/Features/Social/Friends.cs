using System.Globalization;
using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>Finding friends, and the stamina that they give each other.</summary>
internal sealed class Friends : Module
{
    private const string Feature = "friend";
    private const int Suggestions = 6;
    private const string Suggested = "friend.suggest_friend";
    private const string Given = "friend.give_stamina_list";
    private const string Taken = "private.stamina_taken";

    /// <summary>The day on which he last saw all that his friends have.</summary>
    private const string Met = "private.friends_met";

    /// <summary>The book of numbers reckons with so many.</summary>
    private const double GiftsBack = 6;

    /// <summary>Whoever changes his friends all day long is no better off.</summary>
    private const int MostGiftsBack = 12;

    private const string GivenBack = "private.stamina_given_back";

    /// <summary>Nobody has so many friends in a day.</summary>
    private const int MostGiftsNoted = 200;

    private static int GiftFor(PlayerWriter player) => Friendship.GiftFor(player.Tables, player.Int("level"));

    // The heroes of all are ready by then.
    public override int Order => 2;

    public override void Prepare(PlayerWriter player) => Meet(player);

    /// <summary>Who stays in the game for days sees, too, how the heroes grow that his friends lend him.</summary>
    public override void LookIn(PlayerCall call, JsonTree news)
    {
        if (call.Player.Int(Met) == World.Clock.Day) call.Player.LookAtFriends();
        else Meet(call.Player);
    }

    // Friendships stay: he may come back, or write from elsewhere. Where he comes to, he gets to know others.
    public override void Leave(WorldCall call, PlayerWriter player)
    {
        player.ForgetRequests(call);
        player.Remove(Suggested);
    }

    public override void StartDay(PlayerWriter player) => player.Remove(Suggested);

    public override void PassTimeOfNeighbour(PlayerWriter neighbour) => neighbour.ForgetWhoLeft();

    /// <summary>Others are near the player's level now. Who looks for friends next gets to know them.</summary>
    public override void Notice(PlayerWriter player, Deed deed)
    {
        if (deed.Name == Deeds.LevelUp) player.Remove(Suggested);
    }

    // A complete player has gifts waiting, people at his door and a request of his own on its way.
    public override void GrowSample(PlayerCall call, SampleStage stage)
    {
        List<Role> others = Company.OfLevel(World, call.Role, stage.HasAll ? 14 : 5, static _ => true);
        foreach ((int number, Role role) in others.Index())
        {
            PlayerWriter other = call.Other(role.Uid);
            if (number % 5 == 3) other.AskForFriendship(call.Player);
            else if (number % 5 == 4) call.Player.AskForFriendship(other);
            else call.Player.Befriend(other);
            if (number % 5 == 0) call.Player.Set($"{FriendBonds.Friends}.{role.Uid}.stamina", GiftFor(call.Player));
            if (number % 5 == 1) call.Player.Set($"{Given}.{role.Uid}.give_stamina_time", call.Now);
        }
        Suggest(call);
    }

    private void Meet(PlayerWriter player)
    {
        player.MeetFriends();
        player.Set(Met, World.Clock.Day);
    }

    [Endpoint("friend/requestAddFriend")]
    private void AskSomebody(PlayerCall call)
    {
        call.Player.RequireFeature(Feature);
        PlayerWriter other = Other(call);
        Refusal.When(call.Player.IsFriend(other.Uid), "s_error_is_your_friend");
        Refusal.Unless(call.Player.HasRoomForFriends(), "s_error_friend_count_is_max");
        if (other.HasAsked(call.Player.Uid))
        {
            Refusal.Unless(other.HasRoomForFriends(), "s_error_other_friends_full");
            call.Player.Befriend(other);
            return;
        }
        if (call.Player.HasAsked(other.Uid)) return;
        Refusal.When(call.Player.Keys("friend.my_requests").Count >= Friendship.MostFriends(call.Tables, call.Role.Level), "s_error_request_friend_count_is_max");
        call.Player.AskForFriendship(other);
        if (World.Village.Has(other.Uid))
            World.Due.Add(call, call.Now.AddSeconds(5 + World.Dice.Below(40)), "friend.answer", Trees.Of(("uid", call.Player.Uid), ("friend", other.Uid)));
    }

    /// <summary>A neighbour has read the request.</summary>
    [Due("friend.answer")]
    private void Answer(WorldCall call, JsonTree what)
    {
        if (World.Roles.Find(what.GetString("uid")) is null || World.Roles.Find(what.GetString("friend")) is null) return;
        PlayerWriter player = call.Other(what.GetString("uid"));
        PlayerWriter neighbour = call.Other(what.GetString("friend"));
        if (!player.HasAsked(neighbour.Uid)) return;
        if (!player.HasRoomForFriends())
        {
            // Nobody waits for ever: he may ask again when he has room.
            player.ForgetRequest(neighbour);
            return;
        }
        player.Befriend(neighbour);
        VillageVoices.WhisperLater(call, neighbour.Uid, player.Uid, "friend");
    }

    [Endpoint("friend/cancelRequestAddFriend")]
    private void TakeBack(PlayerCall call) => call.Player.ForgetRequest(Other(call));

    [Endpoint("friend/agreeAddFriend")]
    private void Agree(PlayerCall call)
    {
        PlayerWriter other = Other(call);
        Refusal.Unless(other.HasAsked(call.Player.Uid), "s_error_input");
        Refusal.Unless(call.Player.HasRoomForFriends(), "s_error_friend_count_is_max");
        Refusal.Unless(other.HasRoomForFriends(), "s_error_other_friends_full");
        call.Player.Befriend(other);
    }

    [Endpoint("friend/refuseAddFriend")]
    private void Refuse(PlayerCall call) => Other(call).ForgetRequest(call.Player);

    [Endpoint("friend/clearAllAddFriendRequest")]
    private void RefuseAll(PlayerCall call)
    {
        foreach (string uid in call.Player.Keys("friend.requests")) call.Other(uid).ForgetRequest(call.Player);
    }

    [Endpoint("friend/delFriend")]
    private void End(PlayerCall call)
    {
        string uid = call.Body.GetString("uid");
        Refusal.Unless(call.Player.IsFriend(uid), "s_error_input");
        call.Player.LoseFriend(uid);
        if (World.Roles.Has(uid)) call.Other(uid).LoseFriend(call.Player.Uid);
    }

    /// <summary>By name or by the short number; only in the player's own nation.</summary>
    [Endpoint("friend/searchFriend")]
    private void Search(PlayerCall call)
    {
        string name = call.Body.GetString("name").Trim();
        (string nation, long id) = (call.Role.Nation, long.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out long number) ? number : 0);
        // A number is whoever has it, not somebody who calls himself by it.
        Role? found = Find(role => role.Id == id) ?? Find(role => role.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        if (found is not null && name.Length > 0) call.Reply["info"] = FriendBonds.Card(World, found.Uid);

        Role? Find(Func<Role, bool> isMeant) => World.Roles.People.FirstOrDefault(role => role.Nation == nation && isMeant(role))
            ?? World.Village.In(nation).All.Select(static villager => villager.Role).FirstOrDefault(isMeant);
    }

    [Endpoint("friend/refreshSuggestFriends")]
    private void SuggestAnew(PlayerCall call)
    {
        Refusal.Unless(Friendship.MaySuggest(call.Tables, call.Player.Time($"{Suggested}.refresh_time", DateTime.UnixEpoch), call.Now), "s_error_refresh_later");
        Suggest(call);
    }

    [Endpoint("friend/giveStamina")]
    private void Give(PlayerCall call)
    {
        PlayerWriter friend = Friend(call, "uid");
        Refusal.Unless(MayGive(call, friend.Uid), "s_error_give_stamina_tomorrow");
        Give(call, friend);
    }

    [Endpoint("friend/giveAllStamina")]
    private void GiveAll(PlayerCall call)
    {
        RequireVip(call, "friend_give_all_stamina_vip_level");
        List<string> friends = call.Player.Keys(FriendBonds.Friends).FindAll(uid => MayGive(call, uid) && World.Roles.Find(uid) is not null);
        World.Records.Bring(friends);
        foreach (string uid in friends) Give(call, call.Reach(uid));
        call.Reply["count"] = friends.Count;
    }

    [Endpoint("friend/takeStamina")]
    private void Take(PlayerCall call)
    {
        // It is there whether its giver still is or not.
        string uid = call.Body.GetString("uid");
        Refusal.Unless(call.Player.IsFriend(uid), "s_error_input");
        Refusal.Unless(call.Player.Int($"{FriendBonds.Friends}.{uid}.stamina") > 0, "s_error_stamina_had_get");
        Refusal.When(TakesLeft(call) < 1, "s_error_take_stamina_tomorrow");
        Take(call, uid);
    }

    [Endpoint("friend/takeAllStamina")]
    private void TakeAll(PlayerCall call)
    {
        RequireVip(call, "friend_take_all_stamina_vip_level");
        List<string> givers = call.Player.Keys(FriendBonds.Friends).FindAll(uid => call.Player.Int($"{FriendBonds.Friends}.{uid}.stamina") > 0);
        Refusal.When(givers.Count > 0 && TakesLeft(call) < 1, "s_error_take_stamina_tomorrow");
        givers = givers.Take(TakesLeft(call)).ToList();
        foreach (string uid in givers) Take(call, uid);
        call.Reply["count"] = givers.Count;
    }

    private static PlayerWriter Other(PlayerCall call)
    {
        string uid = call.Body.GetString("uid");
        Refusal.When(uid == call.Player.Uid, "s_error_can_not_add_yourself_as_friend");
        Refusal.Unless(call.World.Roles.Find(uid)?.Nation == call.Role.Nation, "s_player_gone");
        return call.Other(uid);
    }

    public static PlayerWriter Friend(PlayerCall call, string name)
    {
        string uid = call.Body.GetString(name);
        Refusal.Unless(call.Player.IsFriend(uid), "s_error_input");
        return call.Other(uid);
    }

    [TesterCommand("forceRecommendFriend")]
    private void Suggest(PlayerCall call)
    {
        JsonTree found = new JsonTree();
        foreach (Role role in Company.OfLevel(World, call.Role, Suggestions, uid => !call.Player.IsFriend(uid) && !call.Player.HasAsked(uid)))
            found[role.Uid] = FriendBonds.Card(World, role.Uid);
        call.Player.Set($"{Suggested}.friends", found);
        call.Player.Set($"{Suggested}.refresh_time", call.Now);
    }

    /// <summary>Whoever is suggested becomes a friend without being asked.</summary>
    [TesterCommand("forceAddFriend")]
    private static void BefriendSuggested(PlayerCall call)
    {
        foreach (string uid in call.Player.Keys($"{Suggested}.friends"))
            if (call.Player.HasRoomForFriends()) call.Player.Befriend(call.Other(uid));
    }

    private static bool MayGive(PlayerCall call, string uid) =>
        Friendship.MayGive(call.Player.Time($"{Given}.{uid}.give_stamina_time", DateTime.UnixEpoch), call.Now);

    private void Give(PlayerCall call, PlayerWriter friend)
    {
        call.Player.MakeRoom(Given, friend.Uid, MostGiftsNoted);
        // A client lets 25 hours pass between two gifts. They end with the game day, else nobody who looks in at the same hour could give every day.
        call.Player.Set($"{Given}.{friend.Uid}.give_stamina_time", World.Clock.StartOf(World.Clock.Day + 1).AddHours(-Friendship.HoursBetweenGifts - 1));
        friend.Set($"{FriendBonds.Friends}.{call.Player.Uid}.stamina", GiftFor(friend));
        call.Player.Did("friend.gift");
        // Good neighbours give back: about six a day, however many friends somebody has.
        if (World.Village.Has(friend.Uid) && World.Dice.Chance(Math.Min(0.6, GiftsBack / call.Player.Keys(FriendBonds.Friends).Count)))
            World.Due.Add(call, call.Now.AddMinutes(1 + World.Dice.Below(120)), "friend.gift", Trees.Of(("uid", call.Player.Uid), ("friend", friend.Uid)));
    }

    [Due("friend.gift")]
    private void GiveBack(WorldCall call, JsonTree what)
    {
        (string uid, string friend) = (what.GetString("uid"), what.GetString("friend"));
        if (World.Roles.Find(uid) is null || !call.Other(uid).IsFriend(friend) || call.Other(uid).AddToday(GivenBack) > MostGiftsBack) return;
        call.Other(uid).Set($"{FriendBonds.Friends}.{friend}.stamina", GiftFor(call.Other(uid)));
        VillageVoices.WhisperLater(call, friend, uid, "gift");
    }

    /// <summary>As many a day as a player of that level can have friends.</summary>
    private static int TakesLeft(PlayerCall call) => Friendship.MostFriends(call.Tables, call.Player.Int("level")) - call.Player.Int(Taken);

    private void Take(PlayerCall call, string uid)
    {
        call.Player.Set($"{FriendBonds.Friends}.{uid}.stamina", 0);
        call.Player.AddToday(Taken);
        call.Player.Add("stamina", GiftFor(call.Player));
    }

    private static void RequireVip(PlayerCall call, string level) =>
        Refusal.When(call.Player.Int("vip_level") < call.Tables.Misc.Tree.GetInt(level), "s_vip_rank_too_low");
}

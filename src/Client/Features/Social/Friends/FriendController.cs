/*
 * Answers questions about the player's friends from the property tree under "friend". The lists
 * are not kept in fields: Part finds a branch by its path, All turns it into a sequence, and the
 * counts and searches work on these at the moment of the call. OnStart has to run first, as it
 * fetches the PropController that they read. It also listens for changes under "friend", which set
 * the red points for requests and gifts of stamina anew.
 */
namespace Dravo.Client;

/// <summary>The player's friends: who they are, what they give each other, and the heroes that they lend.</summary>
[ActorComponent(20)]
public sealed partial class FriendController : XActorBehaviour
{
    private PropController m_propCtrl = null!;

    /// <summary>Who was challenged last, as the server lines him up.</summary>
    public JsonTree Opponent { get; private set; } = new();

    public int friendsCount => Count("friends");

    public int myRequestFriendCount => Count("my_requests");

    public int maxFriendCount => Friendship.MostFriends(ConfigManager.tables, m_propCtrl.GetInt("level"));

    public bool isFriendCountMax => friendsCount >= maxFriendCount;

    /// <summary>
    /// The player's own open requests take up places, too: with room for 20, 15 friends and 5
    /// requests make this true while isFriendCountMax is still false.
    /// </summary>
    public bool isRequestFriendCountMax => myRequestFriendCount + friendsCount >= maxFriendCount;

    public int brokerage => m_propCtrl.GetInt("friend.brokerage");

    /// <summary>
    /// A setting that does not hold exactly two numbers falls back to hour 0, minute 0.
    /// </summary>
    public DateTimeOffset giveStaminaResetTime => ConfigManager.misc.FriendGiveStaminaResetTime is [var hour, var minute]
        ? XDateEx.GetSpecifiedHourTime(hour, minute) : XDateEx.GetSpecifiedHourTime(0, 0);

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
        m_propCtrl.SetPropertyChangeEventListener("friend", this, _ => CheckIsFriendEventNeedHandle());
        CheckIsFriendEventNeedHandle();
    }

    public JsonTree? GetFriendList() => Part("friends");

    public JsonTree? GetFriendRequestList() => Part("requests");

    public JsonTree? GetMyFriendRequestList() => Part("my_requests");

    public JsonTree? GetSuggestedFriendList() => Part("suggest_friend.friends");

    public JsonTree? GetHireHeroList() => Part("hire_hero_list");

    public JsonTree? GetFriend(string uid) => GetFriendList()?.GetSubJsonTree(uid);

    public JsonTree? GetFriendByName(string name) => All(GetFriendList()).FirstOrDefault(friend => friend.GetString("name") == name);

    /// <summary>Those with a gift first, then those who can get one.</summary>
    public List<JsonTree> GetFriendListBySort() =>
        [.. All(GetFriendList()).OrderByDescending(friend => (IsCanTakeStamina(friend) ? 10 : 0) + (IsCanGiveStamina(friend) ? 1 : 0))];

    public bool IsCanTakeStamina(JsonTree friend) => friend.GetInt("stamina") > 0;

    /// <summary>
    /// A friend who was never given stamina has no time in the list, so DateTime.MinValue is used
    /// for him.
    /// </summary>
    public bool IsCanGiveStamina(JsonTree friend) => Friendship.MayGive(
        m_propCtrl.__GetJsonTree().GetTime($"friend.give_stamina_list.{friend.GetString("uid")}.give_stamina_time", DateTime.MinValue), GlobalManager.serverUTCTime);

    public bool IsCanRefresh() => Friendship.MaySuggest(
        ConfigManager.tables, m_propCtrl.__GetJsonTree().GetTime("friend.suggest_friend.refresh_time", DateTime.MinValue), GlobalManager.serverUTCTime);

    public string GetCombatChanceByUid(string uid)
    {
        if (m_propCtrl.GetSubJsonTree("friend_combat." + uid) is not { } score) return Localization.Get("s_unknown");
        (float wins, float losses) = (score.GetInt("win_num"), score.GetInt("fail_num"));
        // The check for no wins also keeps 0 / 0 out of the division. The numbers are floats, so 2
        // wins and 1 loss give 0.67 and not 0.
        return LocalizationMgr.Habits.Percent(wins == 0 ? 0 : Math.Round(wins / (wins + losses), 2));
    }

    public int GetCombatNumByUid(string uid) => m_propCtrl.GetSubJsonTree("friend_combat." + uid) is { } score
        ? score.GetInt("combat_num") : ConfigManager.misc.TwmFriendCombatMaxNum;

    /// <summary>A hero that a friend lends, by the hero's uid.</summary>
    public JsonTree? GetFriendHero(string heroUID) => GetHiredFriendHero(GetFriendList(), heroUID);

    /// <summary>
    /// Sets the prototype of the hero anew on each call, whereas GetHiredFriendHero does so only
    /// where there is none yet.
    /// </summary>
    public static JsonTree? GetFriendHero(JsonTree friend)
    {
        HeroRecord? hero = friend.GetSubJsonTree("hero");
        if (hero is not null) hero.Tree.prototype = ConfigManager.tables.Row<ObjectRow>(hero.Id);
        return hero;
    }

    /// <summary>
    /// Matches the uid of the lent hero, not the friend's own. The first match wins, and a null
    /// list gives null.
    /// </summary>
    public static JsonTree? GetHiredFriend(JsonTree? hiredFriends, string heroUID) =>
        All(hiredFriends).FirstOrDefault(friend => friend.GetString("hero_uid") == heroUID);

    public static JsonTree? GetHiredFriendHero(JsonTree? hiredFriends, string heroUID)
    {
        if (GetHiredFriend(hiredFriends, heroUID)?.GetSubJsonTree("hero")?.As<HeroRecord>() is not { } hero) return null;
        hero.Tree.prototype ??= ConfigManager.tables.Row<ObjectRow>(hero.Id);
        return hero;
    }

    /// <param name="hero_list">A team by hero uid.</param>
    public bool ThisTeamHaveFriend(JsonTree hero_list) => All(GetFriendList()).Any(friend => hero_list.ContainsKey(friend.GetString("hero_uid")));

    /// <summary>
    /// A missing list counts as empty, and values that are no trees are passed over, so Count and
    /// the searches need no checks of their own.
    /// </summary>
    private static IEnumerable<JsonTree> All(JsonTree? list) => (list ?? JsonTree.Empty).Values.OfType<JsonTree>();

    private JsonTree? Part(string name) => m_propCtrl.GetSubJsonTree("friend." + name);

    private int Count(string name) => All(Part(name)).Count();

    private void CheckIsFriendEventNeedHandle()
    {
        // While the feature is closed or there is no guide, the points stay as they are.
        if (Object.GetFeatureController()?.IsFeatureOpen("friend") != true || Object.GetGuideController() is not { } guide) return;
        // UIFriendMain looks the point up by this very spelling, so both have to change together.
        guide.SetRedPromptState("actor.friend.requset", Count("requests") > 0);
        guide.SetRedPromptState("actor.friend.friendList", All(GetFriendList()).Any(IsCanTakeStamina));
    }
}

public static partial class SceneObjectComponentEx
{
    public static FriendController? GetFriendController(this SceneObject o) => o.GetComponent<FriendController>();
}

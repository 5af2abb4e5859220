/*
 * Reads the arena's state from the player's properties on each access and keeps only two things
 * itself: the list of opponents and the seat last seen. Requests to match or to open the arena
 * refresh the list before their callback runs, so a screen can draw from it right away. A change
 * of the seat property is compared with the remembered seat to announce a rise or a fall.
 */
namespace Dravo.Client;

/// <summary>The Noble Arena as the server tells it: the player's seat, stars, tickets, and who can be challenged.</summary>
[ActorComponent(10)]
public sealed partial class NobilityArenaController : XActorBehaviour
{
    private const string Mode = "nobility";
    private const string Screen = "ArenaUI";

    /// <summary>What brought the new seat is still on the screen.</summary>
    private const float NoticeDelay = 1;

    /// <summary>
    /// GetMatchedActors hands out this very list, and an update clears and refills it, so whoever
    /// holds it sees the change and should not alter it.
    /// </summary>
    private readonly List<JsonTree> m_matched = [];
    private PropController m_psCtrl = null!;
    /// <summary>
    /// The seat before the latest change, needed because the property holds only the new one.
    /// </summary>
    private int m_nobilityLevel;

    /// <summary>The row of the player's seat.</summary>
    public NobilityRow? nobility => ConfigManager.tables.Row<NobilityRow>(Properties.GetString("arena.nobility", "0"));

    /// <summary>None at the highest seat.</summary>
    public NobilityRow? next_nobility => Level < ConfigManager.misc.MaxNobility ? ConfigManager.tables.Row<NobilityRow>(Level + 1) : null;

    /// <summary>
    /// Without a row for the seat there are no challenges.
    /// </summary>
    public int max_challenge_times => nobility?.MaxChallengeTimes ?? 0;
    public int challenge_times => Properties.GetInt("arena.challenge_times");
    public int max_match_times => ConfigManager.misc.MaxMatchTimes;
    public int match_times => Properties.GetInt("arena.match_times");

    /// <summary>From 0; -1 without a place this week.</summary>
    public int rank => Properties.GetInt("arena.rank");

    public int rank_size => Properties.GetInt("arena.rank_size");
    public int stars_weekly => Properties.GetInt("arena.stars_weekly");

    /// <summary>
    /// The share of players at or below this place, in whole percent: rank 20 of 200 gives (200 -
    /// 20) * 100 / 200 = 90. The multiplication comes first because integer division would
    /// otherwise cut the share to 0. The lower bound of 1 avoids dividing by an empty ranking.
    /// </summary>
    public string rank_desc => rank == -1
        ? Localization.Get("s_arena_rank_desc_no_rank")
        : Localization.Get("s_arena_rank_desc_have_rank", (rank_size - rank) * 100 / Math.Max(1, rank_size));

    private int Level => Properties.GetInt("arena.nobility");

    // Others ask for the seat before this has started.
    private PropController Properties => m_psCtrl ??= Object.GetPropController()!;

    private MainActorController Player => Object.GetMainActorController()!;

    public static string GetNobilityName(int n) => Localization.Get(ConfigManager.tables.Row<NobilityRow>(n)?.Name ?? "");

    public override void OnStart()
    {
        base.OnStart();
        // Read before the listener is set, so that the first change has a seat to be compared
        // with.
        m_nobilityLevel = Level;
        Properties.SetPropertyChangeEventListener("arena.nobility", this, _ => OnNobilityChange());
    }

    public bool IsOpen() => Object.GetFeatureController()!.IsFeatureOpen(Screen);

    /// <summary>The best gain first.</summary>
    public List<JsonTree> GetMatchedActors() => m_matched;

    public JsonTree? GetArenaInfo()
    {
        JsonTree? arena = Properties.GetSubJsonTree("arena");
        // The current row is attached anew at each call, so values looked up through the prototype
        // follow the seat.
        arena?.prototype = nobility;
        return arena;
    }

    public void MatchOpponents(Action? cb) => AskOpponents("/arena/matchOpponents", cb);

    public void OpenArenaView(Action? cb) => AskOpponents("/arena/openArenaView", cb);

    /// <summary>A reply that names no opponents leaves the old ones.</summary>
    public void UpdateMatchedOpponents(JsonTree res)
    {
        // Checked before clearing, for a reply without "match" must not empty the list.
        if (!res.HaveProperty("match")) return;
        m_matched.Clear();
        m_matched.AddRange(res.GetSubJsonTreeList("match").OrderByDescending(static player => player.GetInt("diff")));
    }

    public void BuyChallengeTimes()
    {
        // The number already bought does two jobs: it is held against the daily or other limit
        // given by max_buy_arena_times, and it picks the offer, so the price can differ from one
        // purchase to the next.
        int bought = Player.buy_arena_times;
        if (bought >= Player.max_buy_arena_times)
        {
            UIMgr.instance.ShowMessage("s_buy_times_used_up");
            return;
        }
        BuyResourceRow offer = MainActorController.GetBuyResourceCfg(bought) ?? new();
        string question = Localization.Get("s_buy_arena_prompt", offer.BuyArenaTimes, offer.BuyArenaTimesCount, bought);
        // Only OK asks the server. Its answer sends "UpdateUI" to the arena screen, which redraws
        // the tickets.
        UIMgr.instance.ShowOKCancelMessageBox(question, static () =>
            Server.Ask("/vip/buyArenaChallengeTimes", null, static () => UIMgr.instance.OnEvent(Screen, "UpdateUI", null)), null);
    }

    private void AskOpponents(string path, Action? cb) => Server.Ask(path, null, reply =>
    {
        UpdateMatchedOpponents(reply);
        cb?.Invoke();
    });

    private void OnNobilityChange()
    {
        // The old seat is saved before the field is overwritten. From 3 to 4 shows the rise, from
        // 4 to 3 the fall, and an unchanged value shows nothing.
        int before = m_nobilityLevel;
        m_nobilityLevel = Level;
        if (m_nobilityLevel > before) CallLater(NoticeDelay, UINobilityLevelup.ShowUp);
        else if (m_nobilityLevel < before) CallLater(NoticeDelay, UINobilityLevelup.ShowDown);
    }
}

public static partial class SceneObjectComponentEx
{
    public static NobilityArenaController? GetArenaController(this SceneObject o) => o.GetComponent<NobilityArenaController>();
}

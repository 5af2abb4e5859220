/*
 * Gives the player's state on the ladder and sends the requests that change it. The values aren't
 * kept here: the properties read them afresh from the PropController under "twm", so they follow
 * whatever was synced last. OnStart fetches that controller and must run before they are read.
 * Changes reach the ladder screen as an "UpdateUI" message, sent by Redraw after a slow sync or a
 * purchase. The battles are in the other half of the class.
 */
namespace Dravo.Client;

/// <summary>The ladder, which the server keeps: opponents, challenges, and battles with friends.</summary>
[ActorComponent(11)]
public sealed partial class TwmController : XActorBehaviour
{
    private const string Mode = "arena";
    /// <summary>
    /// Must be the name in the Screen attribute of UITwm, or Redraw reaches nobody.
    /// </summary>
    private const string Screen = "TwmUI";

    private readonly List<JsonTree> m_matched = [];
    private PropController m_psCtrl = null!;
    private JsonTree m_opponent = new();
    private JsonTree m_a = new();
    private JsonTree m_b = new();

    /// <summary>The team that attacks and defends; empty when none was saved.</summary>
    public JsonTree team => Formations?.GetHeroTeam(Mode, 0) ?? new JsonTree();

    /// <summary>From 1; 0 before the first placement.</summary>
    public int rank => m_psCtrl.GetInt("twm.rank") + 1;

    public float bonus_add_percent => m_psCtrl.GetFloat("twm.bonus_add_p");
    public int bonus_add_honor => m_psCtrl.GetInt("twm.bonus_honor");
    /// <summary>
    /// Computed from the attack team, as one team serves for both.
    /// </summary>
    public int defense_team_cp => HeroController.GetTeamCombatPower(GetAttackTeamHeros());
    public int max_challenge_times => ConfigManager.misc.TwmMaxChallengeTimes;
    /// <summary>
    /// Counts what is left, not what was used: StartCombat refuses below 1.
    /// </summary>
    public int challenge_times => m_psCtrl.GetInt("twm.challenge_times");
    public DateTime challenge_cd => m_psCtrl.GetTime("twm.challenge_cd");
    public string rank_desc => Localization.Get("s_twm_my_rank_desc", rank);

    /// <summary>
    /// May be null; the readers then give an empty team or list.
    /// </summary>
    private ModeFormationController? Formations => Object.GetModeFormationController();

    private MainActorController Player => Object.GetMainActorController()!;

    public override void OnStart()
    {
        base.OnStart();
        m_psCtrl = Object.GetPropController()!;
        // Any slow sync may have changed the values shown, so the screen is told to draw again.
        Object.GetSyncController()?.SetSlowSyncListener(this, static _ => Redraw());
    }

    public bool IsOpen() => Object.GetFeatureController()!.IsFeatureOpen("twm");

    public JsonTree? GetTwmInfo() => m_psCtrl.GetSubJsonTree("twm");

    public List<JsonTree> GetAttackTeamHeros() => Formations?.GetHeroList(Mode, 0) ?? [];

    /// <summary>Whole seconds until the next challenge.</summary>
    public int GetRemainingCD() => XDateEx.SecondsTo(challenge_cd);

    /// <summary>The best placed first. Always the same list, filled anew.</summary>
    public List<JsonTree> GetMatchedActorList()
    {
        // Callers should use the list at once, since the next call empties it.
        m_matched.Clear();
        m_matched.AddRange((m_psCtrl.GetSubJsonTree("twm.match.opponents") ?? JsonTree.Empty).Values.OfType<JsonTree>());
        // Compares the stored ranks, which start at 0, so the smallest comes first. No opponents
        // gives an empty list.
        m_matched.Sort(static (a, b) => a.GetInt("twm.rank").CompareTo(b.GetInt("twm.rank")));
        return m_matched;
    }

    /// <summary>
    /// Used for a player without a rank. The ladder opens once the server has answered, and the
    /// entry screen is redrawn so that its card shows the new rank and leads straight in from then
    /// on.
    /// </summary>
    public void AssessTw(Action? cb) => Server.Ask("/twm/assessTw", null, () =>
    {
        UITwm.Show();
        UIMgr.instance.OnEvent("ArenaEntryUI", "UpdateUI", null);
        cb?.Invoke();
    });

    public void MatchOpponents(Action? cb) => Server.Ask("/twm/matchOpponents", null, () => cb?.Invoke());

    public void ClearChallengeCD(Action? cb) => Server.Ask("/twm/clearChallengeCD", null, () => cb?.Invoke());

    /// <param name="cb">Not called when the team is empty.</param>
    public void UpdateTeamConfig(JsonTree team, Action? cb) =>
        Formations!.UpdateModeFormation(Mode, 0, team, new XUIEventCallback(this, _ => cb?.Invoke()));

    public void BuyChallengeTimes()
    {
        int bought = Player.buy_twm_times;
        // With a limit of 3, a player who has bought 3 gets the message, and one who has bought 2
        // is still asked.
        if (bought >= Player.max_buy_twm_times)
        {
            UIMgr.instance.ShowMessage("s_buy_times_used_up");
            return;
        }
        // The offer depends on how many were bought already. Without a row the question is built
        // from an empty one.
        BuyResourceRow offer = MainActorController.GetBuyResourceCfg(bought) ?? new();
        string question = Localization.Get("s_buy_twm_prompt", offer.BuyTwmTimes, offer.BuyTwmTimesCount, bought);
        // The request goes out only after OK; the redraw follows its answer.
        UIMgr.instance.ShowOKCancelMessageBox(question, static () => Server.Ask("/vip/buyTwmChallengeTimes", null, Redraw), null);
    }

    private static void Redraw() => UIMgr.instance.OnEvent(Screen, "UpdateUI", null);
}

public static partial class SceneObjectComponentEx
{
    public static TwmController? GetTwmController(this SceneObject o) => o.GetComponent<TwmController>();
}

namespace Dravo.Client;

/// <summary>
/// Battles one after the other between the numbered teams of two players. Heroes keep their health, rage and death from one to
/// the next. A mode derives its own and says what differs: requests, parameters, who comes next and when it is over.
/// </summary>
public abstract class BattleSeries
{
    /// <summary>Counts battles and reports, so that an answer that comes twice or too late moves nothing.</summary>
    private int m_step;

    private uint m_seed;

    /// <summary>Both players with their teams, as the server sent them.</summary>
    public JsonTree APlayer { get; private set; } = new();

    public JsonTree BPlayer { get; private set; } = new();

    /// <summary>What both sides bring into the current battle.</summary>
    public JsonTree A { get; private set; } = new();

    public JsonTree B { get; private set; } = new();

    /// <summary>The numbers of the teams that fight, from 0.</summary>
    public int ATeamIndex { get; protected set; }

    public int BTeamIndex { get; protected set; }

    public int BattleIndex { get; private set; }

    public int AWins { get; private set; }

    public int BWins { get; private set; }

    /// <summary>Everybody of a side is dead.</summary>
    public bool IsAllOver => HeroStateMgr.IsAllDead(APlayer) || HeroStateMgr.IsAllDead(BPlayer);

    /// <summary>The battle state in which the series is fought.</summary>
    protected virtual string StateName => "arena";

    /// <summary>Starts from team 0. What the heroes bring along stands in each player's "hero_state".</summary>
    /// <param name="begun">The server's answer to its begin, with the seed of the first battle.</param>
    public void Start(JsonTree a, JsonTree b, JsonTree begun)
    {
        m_seed = begun.GetUint("seed", 0);
        (APlayer, BPlayer) = (a, b);
        (ATeamIndex, BTeamIndex, BattleIndex, AWins, BWins) = (0, 0, 0, 0, 0);
        JsonTree states = new JsonTree();
        states.Replace(a.GetSubJsonTree("hero_state") ?? JsonTree.Empty);
        states.Replace(b.GetSubJsonTree("hero_state") ?? JsonTree.Empty);
        HeroStateMgr.InitHeroState(a, b, states);
        Next();
    }

    protected virtual JsonTree ReadyA() => BattleHelper.InitPkDataByServerFormation(APlayer, ATeamIndex);

    protected virtual JsonTree ReadyB() => BattleHelper.InitPkDataByServerFormation(BPlayer, BTeamIndex);

    /// <summary>Asks the server for the next battle where the mode has to; <paramref name="fight"/> begins it.</summary>
    protected virtual void Announce(Action fight) => fight();

    /// <summary>Adds what the mode wants of its battles: where it is fought, how long, and the like.</summary>
    protected abstract void Describe(BattleParameters ps);

    /// <summary>
    /// Tells the server how a battle ended; <paramref name="goOn"/> takes its reply. A server that refuses is handled by the
    /// battle state, whose box leads to the city.
    /// </summary>
    protected abstract void Report(BattleResult battle, JsonTree payload, Action<JsonTree> goOn);

    /// <summary>After a report: whether the last battle was the last of all.</summary>
    protected virtual bool IsOver => IsAllOver;

    /// <summary>Who is up next: a team of which nobody lives gives way to the one behind it.</summary>
    protected virtual void Advance()
    {
        if (HeroStateMgr.IsTeamAllDead(APlayer, ATeamIndex)) ATeamIndex++;
        if (HeroStateMgr.IsTeamAllDead(BPlayer, BTeamIndex)) BTeamIndex++;
    }

    /// <param name="result">Of the last battle, or "" when none was fought.</param>
    /// <param name="reply">The server's answer to the last report.</param>
    protected abstract void Finish(string result, JsonTree reply);

    /// <summary>Lets an answer in once, and only while the series still waits for it.</summary>
    protected Action<JsonTree> Once(Action<JsonTree> then)
    {
        int step = ++m_step;
        return reply =>
        {
            if (step != m_step) return;
            m_step++;
            then(reply ?? JsonTree.Empty);
        };
    }

    private void Next()
    {
        Action<JsonTree> fight = Once(_ => Fight());
        Announce(() => fight(JsonTree.Empty));
    }

    private void Fight()
    {
        (A, B) = (ReadyA(), ReadyB());
        if (JsonTree.IsNullOrEmpty(A) || JsonTree.IsNullOrEmpty(B))
        {
            Finish("", JsonTree.Empty);
            return;
        }
        Action<JsonTree> over = Once(OnBattleOver);
        BattleParameters ps = new()
        {
            APlayer = A,
            BPlayer = B,
            CanExitBattle = false,
            BattleIndex = BattleIndex,
            HeroState = HeroStateMgr.GetHeroState(),
            NeedRecord = true,
            OnOver = new XEventHandler(e => over(e.ps)),
        };
        if (m_seed > 0) ps.Seed = m_seed + (uint)BattleIndex;
        Describe(ps);
        GlobalManager.instance.StartBattle(StateName, ps);
    }

    private void OnBattleOver(JsonTree payload)
    {
        JsonTree states = payload.GetSubJsonTree("hero_state") ?? new JsonTree();
        HeroStateMgr.AddHeroState(states);
        string result = payload.GetString("result");
        JsonTree record = payload.GetSubJsonTree("playback_seq") ?? PlaybackRecorder.instance.GetPlaybackData();
        Report(new BattleResult(result, BattleIndex, record, states), payload, Once(reply => GoOn(BattleHelper.Verdict(reply, result), reply)));
    }

    private void GoOn(string result, JsonTree reply)
    {
        if (reply.GetString("error") is { Length: > 0 } error && error != "ok")
        {
            // Nobody may leave a battle of a series, so whoever can't go on is led out of it.
            GlobalManager.instance.currentState?.OnServerReturnError(error, reply);
            return;
        }
        if (reply.GetBool("repeat_request"))
        {
            CityMgr.instance.EnterCity();
            return;
        }
        if (result == "success") AWins++;
        else BWins++;
        if (IsOver)
        {
            Finish(result, reply);
            return;
        }
        Advance();
        BattleIndex++;
        Next();
    }
}

/// <param name="result">"success" or "fail", as side A sees it.</param>
/// <param name="battle_index">The battle's number, from 0.</param>
/// <param name="record">Its replay.</param>
/// <param name="hero_state">How its heroes came out of it, by uid.</param>
public sealed record BattleResult(string result, int battle_index, JsonTree record, JsonTree hero_state);

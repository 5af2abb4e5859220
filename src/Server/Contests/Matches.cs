using Dravo.Server.Storage;

namespace Dravo.Server.Contests;

/// <summary>
/// Matches that nobody plays. The teams fight aside while the rules go on; the result then comes back as work for the method marked
/// [Due(kind)]: the tree that was given, with "match" in it: {"winner" ("a" or "b"), "battles" (their records)}. Only to be used while
/// holding the world's lock. However long it takes, a match that was due ends at the moment at which it was due. A restart ends what runs:
/// whoever needs a match for certain begins it again, and it goes as before.
/// </summary>
internal sealed class Matches(GameWorld world)
{
    /// <summary>On a busy machine the program may give up.</summary>
    private const int Tries = 3;

    private static readonly TimeSpan s_afterFailure = TimeSpan.FromSeconds(5);

    private readonly HashSet<string> _running = [];

    /// <summary>One after the other: players who have fought themselves wait for the same program.</summary>
    private readonly SemaphoreSlim _turn = new(1);

    public bool AreRunning => _running.Count > 0;

    public bool IsRunning(string name) => _running.Contains(name);

    /// <param name="name">Names the match; one that runs already is not begun again.</param>
    /// <param name="a">A player's card with all his teams, as <see cref="PlayerCard"/> makes it.</param>
    /// <param name="isTeamByTeam">Each team fights once against the one of its number. Otherwise a team stays until all of it is beaten.</param>
    /// <param name="title">The text above its replays.</param>
    public void Begin(string name, JsonTree a, JsonTree b, bool isTeamByTeam, string kind, JsonTree what, string title = "")
    {
        if (!_running.Add(name)) return;
        uint seed = (uint)Neighbours.Lots.Mix(0, name) | 1;
        DateTime? due = ServerClock.Due;
        Series series = new Series(world.Fights, a, b, isTeamByTeam, seed, world.Tables.Misc.ArenaMaxBattleTime, title);
        _ = Task.Run(() => Play(name, series, due, kind, what));
    }

    private async Task Play(string name, Series series, DateTime? due, string kind, JsonTree what)
    {
        JsonTree outcome = what.CopyTrees();
        await _turn.WaitAsync();
        try
        {
            outcome["match"] = await Fight(name, series);
        }
        finally
        {
            _turn.Release();
        }
        while (!await await world.Errands.Run(() => Finish(name, due, kind, outcome)))
        {
            // Until its end is entered nobody may begin it again.
            lock (world.Gate) _running.Add(name);
            await Task.Delay(s_afterFailure);
        }
    }

    private async Task<JsonTree> Fight(string name, Series series)
    {
        for (int turn = 1; ; turn++)
        {
            try
            {
                return await series.Fight();
            }
            catch (IOException) when (turn < Tries && !world.IsEnding)
            {
            }
            catch (Exception failure)
            {
                if (failure is not IOException) world.Log.Error($"match {name}", failure);
                return series.DecideByPower();
            }
        }
    }

    /// <returns>False when the disk has failed: then it ends a little later.</returns>
    private Task<bool> Finish(string name, DateTime? due, string kind, JsonTree outcome)
    {
        _running.Remove(name);
        Task<bool> isStored = Task.FromResult(true);
        if (world.IsEnding) return isStored;
        try
        {
            world.Clock.At(due, () => isStored = world.Transactions.RunDue(call => world.Endpoints.Due[kind](call, outcome)));
            return isStored;
        }
        catch (NotAtHand)
        {
            _running.Add(name);
            throw;
        }
        catch (Exception failure)
        {
            world.Log.Error($"match {name}: {kind}", failure);
            return Task.FromResult(!SqliteCode.MayPass(failure));
        }
    }

    private sealed class Series(Fights fights, JsonTree a, JsonTree b, bool isTeamByTeam, uint seed, int longest, string title)
    {
        private readonly List<object?> _battles = [];
        private readonly Lineup _lineup = new(a, b, isTeamByTeam);
        private int _wins;

        /// <summary>Goes on with the battle that could not be fought the last time.</summary>
        public async Task<JsonTree> Fight()
        {
            bool hasWonLast = false;
            int most = SeriesLength.Most(a, b);
            while (_battles.Count < most && _lineup.HasNext)
            {
                JudgedBattleRecord next = new()
                {
                    SceneName = ArenaFight.Arena,
                    BgmName = "bgm_arena",
                    CombatName = title,
                    MaxBattleTime = longest,
                    BattleIndex = _battles.Count,
                    HeroState = _lineup.States.CopyTrees(),
                    ATeam = _lineup.TeamOfA,
                    BTeam = _lineup.TeamOfB,
                };
                if (await fights.Fight(a, b, next, seed + (uint)_battles.Count) is not { } battle) return DecideByPower();
                hasWonLast = battle.GetString("winner") == "a";
                if (hasWonLast) _wins++;
                _battles.Add(battle.GetSubJsonTree("record"));
                _lineup.Take(battle.GetSubJsonTree("hero_state")!);
            }
            return Result(_lineup.HasWon(_battles.Count, _wins, hasWonLast));
        }

        /// <summary>For what can't be fought. Where the teams have decided the match already, it stays so.</summary>
        public JsonTree DecideByPower()
        {
            int pairs = _lineup.Pairs, losses = _battles.Count - _wins;
            if (isTeamByTeam && _wins * 2 > pairs) return Result(hasAWon: true);
            if (isTeamByTeam && losses > 0 && losses * 2 >= pairs) return Result(hasAWon: false); // who can only draw level can't win any more
            return Result(PlayerCard.PowerOf(a) > PlayerCard.PowerOf(b));
        }

        private JsonTree Result(bool hasAWon) => Trees.Of(("winner", hasAWon ? "a" : "b"), ("battles", _battles));
    }
}

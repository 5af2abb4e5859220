/*
 * Keeps a count of deeds for each day a player plays and holds it against the targets in the
 * game's tables. The constructor hooks into the server's world, so deeds flow into the last Day of
 * the list without further calls. EndDay closes that day, notes which daily quests were missed and
 * opens the next one; it is called once after each day played. Print comes once at the end and
 * turns the closed days into figures: days missed, days needed for a lasting goal, and the share
 * of possible event rounds that reach their goal.
 */
using Dravo.Client;
using Dravo.Rules;
using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Players;

namespace Dravo.Bench.Balance;

/// <summary>What a player has done on each of his days, held against all that quests, achievements, titles and events ask for.</summary>
internal sealed class GoalBook
{
    private const int Daily = 2;
    private const int Recent = 21;

    /// <summary>
    /// The last entry is the day still running; those before it are closed.
    /// </summary>
    private readonly List<Day> _days = [new Day()];

    public GoalBook(GameWorld world)
    {
        world.Told = deed =>
        {
            // EndDay holds the same lock, so a deed counts either for the day being closed or for
            // the next, and never gets lost between them.
            lock (_days) _days[^1].Add(deed);
        };
    }

    /// <summary>The day is over.</summary>
    /// <returns>What it had asked for and he has not done.</returns>
    public List<string> EndDay(int level)
    {
        lock (_days)
        {
            // A quest counts as missed only if the level at the end of the day before already
            // opened it. The first day has none before it, so level 1 stands in.
            Day today = _days[^1], before = _days.Count > 1 ? _days[^2] : new Day { Level = 1 };
            today.Level = level;
            // Who opens a new road in the evening has the next day for it.
            foreach (QuestTypeRow kind in ConfigManager.tables.Rows<QuestTypeRow>().Where(static kind => kind.Category == Daily && kind.Deed.Length > 0))
                if (ConfigManager.tables.Need<QuestRow>(kind.FirstTask) is var quest
                    && QuestLimits.IsRightWeekDay(quest.OpenWeekDay, GlobalManager.serverLocalTime)
                    && before.Level >= quest.OpenLevel && today.Count(kind.Deed, kind.Of) < quest.TargetValue) today.Missed.Add(kind.Id);
            // From here on deeds go to the new day. The list returned is the one the closed day
            // keeps, and Print reads it again.
            _days.Add(new Day());
            return today.Missed;
        }
    }

    public void Print(Figures print)
    {
        // EndDay has opened a day that nobody played, and it would spoil the counts and the pace.
        // A second call would drop a day that was played.
        _days.RemoveAt(_days.Count - 1);
        GameTables tables = ConfigManager.tables;
        ILookup<bool, QuestTypeRow> kinds = tables.Rows<QuestTypeRow>().Where(static kind => kind.Deed.Length > 0)
            .ToLookup(static kind => kind.Category == Daily);
        foreach (QuestTypeRow kind in kinds[true])
            print.Print($"goals-day-{kind.Id}-missed", _days.Count(day => day.Missed.Contains(kind.Id)), $"days without {kind.Deed}");
        // Follows the chain of quests until no next row is found. The steps of a chain share one
        // count from the first day on, so targets of 5 and 10 are both reached by ten deeds in
        // all.
        foreach (QuestTypeRow kind in kinds[false])
            for (QuestRow? step = tables.Row<QuestRow>(kind.FirstTask); step is not null; step = tables.Row<QuestRow>(step.Next))
                Reach($"life-{step.Id}", kind.Deed, kind.Of, step.TargetValue);
        foreach (TitleRow title in tables.Rows<TitleRow>().Where(static title => title.Counts.Length == 0))
            Reach($"title-{title.Id}", title.Deed, "", title.TargetValue);
        foreach (ActivityRound round in tables.Rows<ActivityRow>().Select(static row => new ActivityRound(row, 0, 0)).Where(IsForOne))
            foreach ((int goal, _) in round.Steps) Try(round, goal);

        print.Print("goals-day-all", _days.Count(static day => day.Count("quests.all", "") > 0),
            $"of {_days.Count} days with all quests done, and a try at the Lucky Pot");

        void Reach(string name, string deed, string of, int goal)
        {
            if (deed.StartsWith('=')) return;
            // The search adds up as it goes and stops at the day that reaches the goal. If none
            // does, done holds the total that the reckoning below needs. With 3, 4 and 5 deeds, a
            // goal of 7 falls on day 2; for a goal of 20, 12 are done at a pace of 4, which gives
            // 3 + 8 / 4 = 5 days.
            int done = 0, day = _days.FindIndex(day => (done += day.Count(deed, of)) >= goal);
            double pace = _days.TakeLast(Recent).Average(day => day.Count(deed, of));
            if (day >= 0) print.Print($"goals-{name}", day + 1, $"days to {goal} {deed}");
            else print.Print($"goals-{name}", _days.Count + (goal - done) / pace, $"days to {goal} {deed}, reckoned");
        }

        // On whichever day of his road it begins.
        void Try(ActivityRound round, int goal)
        {
            int length = round.Row.Days;
            // Tries each first day that leaves room for a whole round and on which he ended with
            // the level required: 35 days hold 29 starts for a round of 7.
            int[] days = [.. Enumerable.Range(0, Math.Max(0, _days.Count - length + 1)).Where(first => _days[first].Level >= round.Row.Level).Select(first =>
            {
                int done = 0;
                // Gives the day within the round, counted from 1. A round that starts at index 4
                // and reaches the goal at index 6 gives 3. Not found is -1, which becomes -4 here
                // and at most 0 for any start, so above 0 means reached.
                return _days.FindIndex(first, length, day => (done += day.Count(round.Deed, round.Of)) >= goal) - first + 1;
            })];
            if (days.Length == 0) return;
            print.Print($"goals-event-{round.Id}-{goal}", Share(static day => day > 0),
                $"% of rounds of {length} days, {Share(static day => day == 1):0} on the first ({round.Deed})");

            double Share(Func<int, bool> isSo) => 100.0 * days.Count(isSo) / days.Length;
        }
    }

    /// <summary>Neither a guild's nor an exchange, and nothing that only money brings.</summary>
    private static bool IsForOne(ActivityRound round) =>
        !round.IsLasting && round.Deed.Length > 0 && round.Deed is not (Deeds.Recharged or "month_card") && !round.IsOfGuilds
        && round.Type is not (ACTIVITY_TYPE.EXCHANGE_GOODS or ACTIVITY_TYPE.SCORE_EXCHANGE_GOODS)
        && (!round.IsRanked || round.Type == ACTIVITY_TYPE.SCORE_RANK);

    private sealed class Day
    {
        private readonly Dictionary<(string Deed, string Of), int> _done = [];

        public int Level { get; set; }

        public List<string> Missed { get; } = [];

        public void Add(Deed deed)
        {
            // Counts a deed under its own kind and under "", which stands for any kind. The set
            // keeps a deed whose kind is already "" from counting twice.
            foreach (string of in new HashSet<string> { deed.Of, "" }) _done[(deed.Name, of)] = _done.GetValueOrDefault((deed.Name, of)) + deed.Count;
        }

        public int Count(string deed, string of) => _done.GetValueOrDefault((deed, of));
    }
}

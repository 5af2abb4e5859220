/*
 * Lets newcomers follow the guide through the first lands and counts their presses, their defeats
 * and what they had left unused. With DRAVO_SEED one newcomer plays in this process; otherwise
 * helpers share the twenty, and the process that started them averages their lines and adds one
 * day of the planned player. A Newcomer hands Note to the guided player as the listener for its
 * presses. Note sorts these by the name of the window, calls Enter when a fight begins and Lose
 * when one is lost, and Play prints the counts at the end.
 */
using System.Collections;
using System.Globalization;
using Dravo.Client;
using Dravo.Engine;
using Dravo.Rules;

namespace Dravo.Bench.Balance;

/// <summary>
/// Twenty newcomers press only what the guide's hand shows, from the first click until it leaves them, when the third land is won; the player of the plan
/// goes the same way. DRAVO_SEED=2 plays one of them. Whenever somebody loses, it is told what lay unused in his bag.
/// </summary>
[Figures("hand")]
internal sealed class HandFigures : IFigures
{
    private const int Newcomers = 20;
    private const int Grown = 10;
    private const string Goal = "1308", Meal = "5004";

    public async Task Measure(Figures print)
    {
        if (int.TryParse(Environment.GetEnvironmentVariable("DRAVO_SEED"), CultureInfo.InvariantCulture, out var seed)) new Newcomer(seed).Play(print);
        else if (Helpers.IsHelper) foreach (var number in Helpers.Own(Enumerable.Range(1, Newcomers))) new Newcomer(number).Play(print);
        else
        {
            // Each newcomer prints the same names, so the lines are grouped by name and averaged
            // instead of being relayed one by one.
            foreach (var figure in (await Helpers.Run(["hand"])).Select(static line => line.Split('\t')).Where(static parts => parts[0].StartsWith("hand-")).GroupBy(static parts => parts[0]))
                print.Print(figure.Key, figure.Average(static parts => double.Parse(parts[1], CultureInfo.InvariantCulture)), figure.First()[2]);
            using OwnWorld world = new OwnWorld();
            RoadPlayer planned = new RoadPlayer();
            planned.PlayDay();
            // Compares only the first four characters, in order of their codes: a defeat at 1207
            // or 1308 counts, one at 1402 does not.
            print.Print("hand-plan-lost", planned.Defeats.Count(static defeat => string.CompareOrdinal(defeat, 0, Goal, 0, Goal.Length) <= 0), "fights, by the player of the plan");
        }
    }

    private sealed class Newcomer(int seed)
    {
        private readonly HashSet<string> _lostAt = [];
        private int _defeats, _presses, _pressesToGrow, _inVain, _growth, _longestGrowth;
        /// <summary>
        /// True from a defeat until the next fight won, through repeated defeats as well.
        /// </summary>
        private bool _isBeaten;
        /// <summary>
        /// What lay unused when the latest fight began; empty if nothing did.
        /// </summary>
        private string _unused = "";

        private static MainlineController Campaign => GlobalManager.main_actor!.GetMainlineController()!;

        public void Play(Figures print)
        {
            using OwnWorld world = new OwnWorld(seed: (ulong)seed);
            RandomSource.Seed(seed);
            GuideManager.instance.isMuted = false;
            world.Finish(SampleScenes.City());
            GlobalManager.main_actor!.GetGuideController()!.OnMainUIShow();
            world.Finish(new GuidedPlayer(Note).Play(static () => Campaign.IsLevelPass(Campaign.GetLevel(Goal)!)));
            // Play can also end because the hand shows nothing more. The counts of such a half
            // road would pull the averages down, so it fails instead.
            if (!Campaign.IsLevelPass(Campaign.GetLevel(Goal)!)) throw new InvalidDataException($"the hand has left newcomer {seed} before {Campaign.GetLastActivateLevelID()}");
            print.Print("hand-lost", _defeats, "fights");
            print.Print("hand-lost-in-vain", _inVain, "fights, lost again while something lay unused");
            print.Print("hand-presses", _presses, "outside fights");
            print.Print("hand-presses-to-10", _pressesToGrow, "outside fights, to level 10");
            print.Print("hand-presses-in-a-row", _longestGrowth, "on heroes' pages before one fight, except after a defeat");
        }

        private IEnumerator Note(string what)
        {
            // Presses inside a battle count nowhere.
            if (what.StartsWith("CombatUI", StringComparison.Ordinal)) yield break;
            _presses++;
            if (Orders.Record.GetInt("level") < Grown) _pressesToGrow++;
            // Counts before Enter is reached below, so a press belongs to the fight that it leads
            // up to.
            if (UIMgr.instance.IsUIActive("HeroListUI")) _growth++;
            if (what == "LevelInfoUI-Combat") Enter();
            if (what.StartsWith("LevelCombatSuccessUI", StringComparison.Ordinal)) _isBeaten = false;
            if (what.StartsWith("LevelCombatFailUI", StringComparison.Ordinal)) Lose(Campaign.levelInfo.GetString("level_id"));
        }

        private void Enter()
        {
            // Presses after a defeat are left out of the longest row, but the count starts anew
            // either way.
            if (!_isBeaten) _longestGrowth = Math.Max(_longestGrowth, _growth);
            _growth = 0;
            // Must be taken before the battle, so that Lose tells what could still have helped in
            // it, not what came afterwards.
            _unused = Unused(Campaign.GetOwnTeamHeros());
        }

        private void Lose(string level)
        {
            _defeats++;
            _isBeaten = true;
            // Add comes first so that the level is remembered at any defeat. It gives false from
            // the second defeat at a level on, and only then can a fight be lost in vain.
            if (!_lostAt.Add(level) && _unused.Length > 0) _inVain++;
            Console.Error.WriteLine($"newcomer {seed}, level {Orders.Record.GetInt("level")}: lost {level} with power {Campaign.GetTeamCombatPower()}; unused: {(_unused.Length > 0 ? _unused : "nothing")}");
        }

        /// <summary>What would make the team stronger and lies in the bag.</summary>
        private static string Unused(List<JsonTree> team)
        {
            SceneObject player = GlobalManager.main_actor!;
            // Adds up how far skills that can be raised lag behind their heroes: a hero of level
            // 20 with skills at 17 and 19 gives 4. With 2 skill points in hand, only 2 are
            // reported.
            var practice = team.Sum(hero => player.GetSkillController()!.GetSkillList(hero).Where(skill => SkillController.IsSkillCanAddPoint(hero, skill, Orders.Record.GetInt("money")))
                .Sum(skill => hero.As<HeroRecord>().Level - skill.As<SkillRecord>().Level));
            (int Count, string What)[] things =
            [
                (Math.Min(practice, Orders.Record.GetInt("skill_points")), "levels of skills"),
                (team.Exists(static hero => hero.As<HeroRecord>().Level < Orders.Record.GetInt("level")) ? RoadHeroes.Count(Meal) : 0, "meals"),
                (team.Sum(hero => player.GetEquipController()!.FindBest(hero).Count), "pieces of equipment"),
                (team.Count(hero => player.GetGuideController()!.IsHeroMemorysNeedHandle(hero.As<HeroRecord>().Uid)), "heroes' memories"),
            ];
            // Things with a count of 0 drop out, so an empty text means that nothing lay unused;
            // Lose relies on this.
            return string.Join(", ", things.Where(static thing => thing.Count > 0).Select(static thing => $"{thing.Count} {thing.What}"));
        }
    }
}

using Dravo.Desktop;
using Dravo.Server.Contests;

namespace Dravo.Tests.Battle;

/// <summary>What a player fights on his screen, fought again by the server's fight program from seed, team and orders.</summary>
[Collection("client")]
[TakesLong]
public sealed class RefereeTests
{
    private const int Fights = 12;

    private static readonly int[] s_rates = [20, 60, 144];

    private readonly XRandom _chance = new(20_000);

    /// <summary>Presses, pauses, speeds and frame rates by chance: both end in the same step, with the same health and rage of everybody.</summary>
    [Fact]
    public void The_server_finds_what_the_player_saw()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete, FightProgram.CommandLine);
        Verdict? verdict = null;
        playing.Server.World.Referee.Judged += one => verdict = one;
        playing.Command("activateAllMainline");
        string[] levels = [.. ConfigManager.tables.Table<LevelsRow>().Keys];
        for (int fight = 0; fight < Fights; fight++)
        {
            // One landscape in a row is one that comes from the cache.
            string level = levels[Below(levels.Length / 10) + fight / 2 * 24 % levels.Length];
            playing.Command("setMainlineAllCondition");
            playing.Command("setHeroLevel", "level", Math.Max(1, ConfigManager.tables.Row<LevelsRow>(level)!.Level * (3 + Below(8)) / 10));
            LineUp(playing.Game);
            (string seen, uint seed, List<string> orders) = Play(playing.Game, level);
            playing.Game.Until(() => verdict is not null, what: "the verdict");
            string found = Outcome(verdict!.Result, verdict.Steps, verdict.States);
            Assert.True(seen == found, $"level {level}, seed {seed}, orders {string.Join(", ", orders)}\nseen:  {seen}\nfound: {found}");
            verdict = null;
            playing.Game.Root.GotoState(GlobalManager.SN_CITY, true, null);
            playing.Game.WaitForState(GlobalManager.SN_CITY);
            UIMgr.instance.ResetAllUI();
        }
    }

    private (string Outcome, uint Seed, List<string> Orders) Play(GameDriver game, string level)
    {
        float frame = 1f / s_rates[Below(s_rates.Length)];
        World.Current.Device.Store.SetFloat("battle_time_scale", Below(2) == 0 ? 1 : 2.5f);
        LevelsRow row = ConfigManager.tables.Row<LevelsRow>(level)!;
        GlobalManager.main_actor!.GetMainlineController()!.EnterMainlineLevel(JsonTree.Create(
            "area_id", row.AreaId, "dungeon_id", row.DungeonId, "level_id", level));
        game.Until(static () => GlobalManager.instance.currentBattleState is { name: "mainline", battleState: BATTLE_STATE.START }, what: "the fight");
        BattleState battle = GlobalManager.instance.currentBattleState!;
        while (battle.battleState == BATTLE_STATE.START)
        {
            game.World.Step(frame);
            if (battle.battleState != BATTLE_STATE.START || UIMgr.instance.FindUI("CombatUI") is not { ActiveInHierarchy: true } || _chance.value > frame * 2) continue;
            int what = Below(12);
            if (what == 0) Pause(game, frame);
            else Tap(game, frame, what == 1 ? PlayerHand.Find("CombatUI", "AutoBattle") : what == 2 ? PlayerHand.Find("CombatUI", "TimeScale") : AnyHero());
        }
        return (Outcome(battle.Result, battle.tickCount, battle.GetHeroState()), battle.combatSeed, [.. battle.OrderLog]);
    }

    private SceneObject AnyHero()
    {
        XActiveSkillButton[] heroes = [.. PlayerHand.Find("CombatUI", "SkillBtnList").GetComponentsInChildren<XActiveSkillButton>().Where(static one => one.Object.ActiveInHierarchy)];
        return (heroes.FirstOrDefault(static one => one.IsReady) ?? heroes[Below(heroes.Length)]).Object;
    }

    private static void Tap(GameDriver game, float frame, SceneObject widget)
    {
        Vector2 at = PlayerHand.PlaceOf(widget);
        foreach (InputKind kind in (InputKind[])[InputKind.PointerMove, InputKind.PointerDown, InputKind.PointerUp])
        {
            game.World.Input.Report(new InputEvent(kind, at));
            if (kind != InputKind.PointerMove) game.World.Step(frame);
        }
    }

    private static void Pause(GameDriver game, float frame)
    {
        UIBattlePause.Show();
        for (int frames = 0; frames < 30 || !UIMgr.instance.IsUIActive("BattlePauseUI"); frames++) game.World.Step(frame);
        UIMgr.instance.CloseUI("BattlePauseUI");
    }

    private static string Outcome(string result, int steps, JsonTree states) =>
        $"{result} after {steps} steps: {string.Join(' ', states.Values.OfType<JsonTree>().Select(static one => $"{one.GetInt("hp")}/{one.GetInt("rage")}"))}";

    private void LineUp(GameDriver game)
    {
        JsonTree team = new JsonTree();
        List<JsonTree> heroes = [.. GlobalManager.main_actor!.GetHeroController()!];
        for (int left = 2 + Below(5); left > 0; left--)
        {
            JsonTree hero = heroes[Below(heroes.Count)];
            heroes.Remove(hero);
            team[hero.GetString("uid")] = hero;
        }
        bool isSaved = false;
        GlobalManager.main_actor!.GetMainlineController()!.UpdateTeam(team, _ => isSaved = true);
        game.Until(() => isSaved, what: "the team");
    }

    private int Below(int n) => Math.Min((int)(_chance.value * n), n - 1);
}

namespace Dravo.Tests.Challenges;

/// <summary>What a day of the challenges brings to somebody who has come as far as most and plays with care.</summary>
[Collection("client")]
[TakesLong]
public sealed class DayOfChallengesTests
{
    /// <summary>Yawns of a day; the shop's prices are made for so many.</summary>
    private const int Planned = 300;

    /// <summary>A single battle more or less is a tenth, so that only many players together come so near.</summary>
    [Fact]
    public void A_march_ends_shortly_before_its_last_battles() =>
        Assert.InRange(new[] { "25", "42", "60", "85" }.Average(YawnsOfADay), 0.9 * Planned, 1.1 * Planned);

    private static int YawnsOfADay(string level)
    {
        using PlayingClient playing = new PlayingClient(level);
        playing.Ask("blood_battle/reset", JsonTree.Create("mode", 1));
        BloodBattleController march = playing.Actor.GetBloodBattleController()!;
        int before = playing.Record.GetInt("b_score");
        while (!march.IsAllLevelPass && Fittest(playing) is { Count: > 0 } team)
        {
            playing.Ask("blood_battle/enter", JsonTree.Create("team", team));
            playing.Ask("blood_battle/leave", BloodBattleController.Outcome(HeadlessBattle.Fight(march.NextBattle()).Result));
        }
        return playing.Record.GetInt("b_score") - before;
    }

    /// <summary>The six who can do most as hurt as they are.</summary>
    private static JsonTree Fittest(PlayingClient playing)
    {
        JsonTree states = playing.Actor.GetBloodBattleController()!.herosState;
        float Fitness(JsonTree hero) => HeroController.GetCombatPower(hero) * (states.GetSubJsonTree(hero.GetString("uid"))?.GetFloat("hp_percent") ?? 1);
        JsonTree team = new JsonTree();
        foreach (JsonTree hero in playing.Actor.GetHeroController()!.Where(hero => Fitness(hero) > 0).OrderByDescending(Fitness).Take(6)) team[hero.GetString("uid")] = new JsonTree();
        return team;
    }
}

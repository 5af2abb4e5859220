/*
 * Plays battles between fighters from the tables and compares the moment and place of damage with
 * the animation on show. The test puts a be_damage listener on the fighters of each battle, and
 * Judge runs from it while the game steps. Judge collects faults and the blows it has looked at in
 * shared sets, which the test checks only after the last battle, so one run reports them together.
 */
namespace Dravo.Tests.Battle;

/// <summary>
/// Rules and pictures know little of each other, so they part without a sound. Whoever brings a new skill, clip or foe hears here
/// whether its blows are seen when and where they hurt.
/// </summary>
[Collection("client")]
[TakesLong]
public sealed class SeenBlowTests : IDisposable
{
    /// <summary>Seconds, and half heroes between two bodies.</summary>
    private const float MostApart = 0.13f, LongestReach = 2;

    private const int PlainBlow = 1;

    private readonly IDisposable _eyes = RecordingAvatar.Use();
    private readonly SortedSet<string> _faults = [], _judged = [];
    /// <summary>
    /// Battle time of the last blow that was judged, by striker; it lets Judge tell a further hit
    /// of the same clip from a new clip.
    /// </summary>
    private readonly Dictionary<SceneObject, float> _last = [];

    [Fact]
    public void Blows_land_on_whom_and_when_they_hurt()
    {
        using GameDriver game = new GameDriver();
        HeadlessBattle.View = new BareBattleView();
        game.Step(); // the camera starts
        // Rows that share a ResPath are tried once, through the first of them.
        ObjectRow[] fighters = [.. ConfigManager.tables.Rows<ObjectRow>().Where(static row => row.Type is "hero" or "master" or "monster").DistinctBy(static row => row.ResPath)];
        foreach (ObjectRow[] dozen in fighters.Chunk(12))
        {
            JsonTree a = HeadlessBattle.Side("a", 40, dozen[..(dozen.Length / 2)].Select(static row => row.Id)), b = HeadlessBattle.Side("b", 40, dozen[(dozen.Length / 2)..].Select(static row => row.Id));
            FieldBattleState battle = HeadlessBattle.Start(HeadlessBattle.Between(a, b));
            // Listeners go on right after the start, so whoever joins the battle later isn't
            // judged as a victim.
            foreach (SceneObject fighter in battle.GetAllHeros())
                fighter.GetEventController()!.SetEventListener("be_damage", null, e => Judge(fighter, e.ps.GetSceneObject("attacker"), e.ps.GetString("skill_id")), false);
            // A battle gets 30 seconds at most and ends earlier when it is decided.
            for (float time = 0; time < 30 && battle.battleState == BATTLE_STATE.START; time += GameDriver.Frame) game.Step();
        }
        Assert.Empty(_faults);
        // Guards against a silent pass: on average more than one combination of striker, skill and
        // clip must have been judged per fighter.
        Assert.True(_judged.Count > fighters.Length, string.Join(' ', _judged));
    }

    public void Dispose() => _eyes.Dispose();

    private void Judge(SceneObject victim, SceneObject? striker, string skillId)
    {
        // Damage counts only while the striker is still executing the skill that caused it.
        if (striker.IsNullOrDead() || striker.GetBehaviorController()!.currentState is not XSkillExecuteGeneralState state || state.skillID != skillId) return;
        SkillRow skill = ConfigManager.tables.Need<SkillRow>(skillId);
        FighterBody body = striker.GetComponent<FighterBody>()!, other = victim.GetComponent<FighterBody>()!;
        // With the clip at 0.4 s and the last judged blow 0.2 s ago, that blow fell in this same
        // run of the clip and this one is dropped. The default of -9 lets a striker's first blow
        // through even at the start of a battle.
        ClipState clip = body.Body!.Animation!.Current!;
        // Of several blows in one clip the first counts. What flies and what burns comes later.
        if (skill is not { AttackType: "general", ExecuteDepth: > 0 } || clip.Strike is not { } strike || BattleTime.time - _last.GetValueOrDefault(striker, -9) < clip.Time) return;
        _last[striker] = BattleTime.time;
        string what = $"{striker.Name} {skill.Name} {clip.Name}";
        _judged.Add(what);
        if (MathF.Abs(clip.Time - strike) > MostApart) _faults.Add($"{what} hurts after {clip.Time:0.00} s and strikes after {strike:0.00} s");
        // From the third row on the distance isn't measured. A plain blow must have at least one
        // execute effect that travels instead.
        if (striker.GetPropController()!.As<HeroRecord>().FormationRow > 2)
        {
            if (skill.SkillType == PlainBlow && !skill.ExecuteFx!.Keys.Any(key => FxHelper.Travels(skill.ExecuteFx.GetSubJsonTree(key)!.GetString("id")))) _faults.Add($"{what} hurts from afar, and nothing comes from there");
            return;
        }
        // Reach is measured only for skills with a single target.
        if (skill.TargetCount != 1) return;
        // Free space between the bodies, not their centres: 3.5 apart with half lengths 0.6 and
        // 0.7 leaves 2.2, which is over the limit.
        float gap = Vector3.Distance(body.Place, other.Place) - body.HalfLength - other.HalfLength;
        if (gap > LongestReach) _faults.Add($"{what} strikes the air, {gap:0.0} from {victim.Name}");
    }
}

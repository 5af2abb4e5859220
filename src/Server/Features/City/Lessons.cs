/*
 * Points move between one purse and the levels of lessons: Learn spends one point for one level,
 * and Forget returns as many as the levels add up to. Each lesson lies under its branch, and
 * LevelOf, Percent and Points read those of the branch res. Learn and Forget end with
 * Training.Teach, so that the heroes follow the new levels. Prepare calls it too when the tables
 * have changed, and StartDay renews the reset once a week.
 */
namespace Dravo.Server.Features;

/// <summary>The Wits College: each of its levels gives a point to spend on lessons, and once a week all may be given back.</summary>
internal sealed class Lessons : Module
{
    private const string Point = "town.college.point";
    private const string Resets = "town.college.reset_times";

    /// <summary>The tables by which his heroes' strength was reckoned.</summary>
    private const string ReckonedBy = $"{PlayerWriter.Hidden}.tables";

    /// <summary>
    /// Forget looks only in these branches; points spent in one that isn't listed here would stay
    /// spent.
    /// </summary>
    private static readonly string[] s_branches = ["res", "war"];

    /// <summary>What a lesson of work gives at the player's level, in whole percent.</summary>
    public static int Percent(PlayerWriter player, string lesson) => player.Tables.Need<CollegeSkillRow>(lesson).PercentAt(LevelOf(player, lesson));

    /// <summary>The same for one that gives whole seconds or pieces.</summary>
    public static int Points(PlayerWriter player, string lesson) => (int)Gain(player, lesson);

    /// <summary>How far a lesson of work was learned.</summary>
    public static int LevelOf(PlayerWriter player, string lesson) => player.Int($"town.college.res.skill.{lesson}.level");

    private static float Gain(PlayerWriter player, string lesson) => player.Tables.Need<CollegeSkillRow>(lesson).GainAt(LevelOf(player, lesson));

    public override void Prepare(PlayerWriter player)
    {
        foreach (CollegeSkillRow row in player.Tables.Rows<CollegeSkillRow>())
            player.SetMissing($"{PathOf(row)}", Trees.Of(("id", row.Id), ("level", 0)));
        player.SetMissing(Point, 0);
        player.SetMissing(Resets, 1);
        // New tables may say something else of all that his heroes have.
        if (player.Text(ReckonedBy) == World.Content.Data.Mark) return;
        // With the mark remembered, the heroes are taught again once for each change of tables,
        // not at every Prepare.
        player.Set(ReckonedBy, World.Content.Data.Mark);
        Training.Teach(player);
    }

    public override void StartDay(PlayerWriter player)
    {
        const string Week = $"{TownTime.Root}.week";
        // Only the first StartDay of a new week gets past this. The count is then set to 1, not
        // added to, so an unused reset doesn't pile up.
        if (player.Int(Week) >= World.Clock.Week) return;
        player.Set(Week, World.Clock.Week);
        player.Set(Resets, 1);
    }

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        foreach (CollegeSkillRow row in player.Tables.Rows<CollegeSkillRow>())
        {
            // Two points stay unspent: with 7 points and a NeedPoint of 5 in each row, the first
            // lesson gets 3, the second 2, and the third comes to 0 and ends the loop.
            int level = Math.Min(Math.Min(3, row.NeedPoint), player.Int(Point) - 2);
            if (level <= 0) break;
            player.Add(Point, -level);
            player.Set($"{PathOf(row)}.level", level);
        }
        Training.Teach(player);
    }

    [Endpoint("/town/updateCollegeSkill")]
    private void Learn(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature(TownBuilding.Feature);
        CollegeSkillRow row = call.Tables.Row<CollegeSkillRow>(call.Body.GetString("skill_id")) ?? throw new Refusal("s_error_input");
        Refusal.When(player.Int(Point) < 1, "s_college_res_point_not_enough");
        Refusal.When(player.Int($"{PathOf(row)}.level") >= row.NeedPoint, "s_town_skill_max_desc");
        // One level in the lesson before is enough; a PreId without a row means that there is
        // nothing to learn first.
        Refusal.When(call.Tables.Row<CollegeSkillRow>(row.PreId) is { } before && player.Int($"{PathOf(before)}.level") < 1, "s_town_skill_last_level");
        player.Add(Point, -1);
        player.Add($"{PathOf(row)}.level", 1);
        player.Did("town.lesson", of: row.Id);
        Training.Teach(player);
    }

    [Endpoint("/town/resetCollegeSkill")]
    private void Forget(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        Refusal.When(player.Int(Resets) < 1, "s_buy_times_used_up");
        // The paths come from the player's record and not from the tables, so a lesson that has
        // left the tables still gives its points back.
        List<string> learned = s_branches.SelectMany(branch => player.Keys($"town.college.{branch}.skill").Select(lesson => $"town.college.{branch}.skill.{lesson}.level")).ToList();
        // Checked before the payment, so nobody spends diamonds to get nothing back.
        Refusal.When(learned.Sum(level => player.Int(level)) == 0, "s_college_nothing_learned");
        player.Pay("diamond", call.Tables.Misc.ResetCollegeSkillNeedDiamond);
        player.Add(Resets, -1);
        foreach (string level in learned)
        {
            player.Add(Point, player.Int(level));
            player.Set(level, 0);
        }
        Training.Teach(player);
    }

    private static string PathOf(CollegeSkillRow lesson) => $"town.college.{lesson.Branch}.skill.{lesson.Id}";
}

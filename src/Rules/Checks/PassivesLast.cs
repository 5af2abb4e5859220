/*
 * Finds passive skills whose TimerTrigger or Heal effects would end before the longest endless
 * fight does. The limit comes from the table of endless levels, not from a constant.
 */
namespace Dravo.Rules;

/// <summary>A passive skill that acts again and again goes on to the end, however long the fight.</summary>
[DataCheck(IsForTests = true)]
internal sealed class PassivesLast : IDataCheck
{
    private const int Passive = 4;

    public void Run(GameData data, Report report)
    {
        // Without endless levels this is 0, and nothing is reported.
        int longest = data.Tables.Rows<EndlessLevelRow>().Select(static watch => watch.MaxBattleTime).DefaultIfEmpty().Max();
        foreach (SkillRow skill in data.Tables.Rows<SkillRow>())
        {
            if (skill.SkillType != Passive) continue;
            // A keep_time of 0 isn't compared. With a longest fight of 90, 60 is reported and 90
            // passes.
            foreach (JsonTree one in (skill.TargetEffect ?? JsonTree.Empty).Values.OfType<JsonTree>())
                if (data.Tables.Row<EffectRow>(one.GetString("id")) is { EffectType: "TimerTrigger" or "Heal", KeepTime: > 0 } effect && effect.KeepTime < longest)
                    report.Error("effect", effect.Id, $"ends after {effect.KeepTime} s, but a fight may last {longest}");
        }
    }
}

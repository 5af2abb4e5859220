namespace Dravo.Rules;

/// <summary>
/// Forms that a hero puts on for a day. The server ends them in time, so the record tells who wears one without a clock.
/// </summary>
public sealed class HeroForms : IHeroSystem
{
    /// <summary>The time of a form adds up to this.</summary>
    public const int LongestSeconds = 3 * 86400;

    public void AddTo(HeroSums sums, JsonTree hero, GameTables tables)
    {
        if (hero.As<HeroRecord>().FormCurId is not { Length: > 0 } id || tables.Row<FormRow>(id) is not { } form) return;
        foreach (string effect in form.EffectIds) sums.AddEffect(effect, LevelOf(hero, id), tables);
    }

    public static int LevelOf(HeroRecord hero, string id) => hero.Tree.GetInt($"form.forms.{id}.level", 1);

    public static bool IsOpen(HeroRecord hero, FormRow form, GameTables tables) =>
        HeroNumbers.StarOf(hero, tables) >= form.NeedStar && QualitySteps.NumberOf(QualityStep.Of(hero), tables) >= form.NeedQuality;

    /// <summary>The hero in a form, at a level of it.</summary>
    public static JsonTree Changed(HeroRecord hero, string id, int level)
    {
        JsonTree changed = hero.Tree.CopyTrees();
        changed.SetString("form.cur_id", id);
        changed.SetInt($"form.forms.{id}.level", level);
        return changed;
    }
}

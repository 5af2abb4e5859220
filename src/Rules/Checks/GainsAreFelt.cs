/*
 * Checks that permanent gains name properties which count towards combat power. Items, rides,
 * skins and aureole stars carry their gains in the row, while the other sources point to an
 * effect. Such an effect is also refused when it gives a share of a property that no main actor
 * grows in.
 */
namespace Dravo.Rules;

/// <summary>Whatever makes heroes stronger for good is felt in a fight. Otherwise it would be paid for in vain.</summary>
[DataCheck]
internal sealed class GainsAreFelt : IDataCheck
{
    private const int Share = 2;

    public void Run(GameData data, Report report)
    {
        GameTables tables = data.Tables;
        foreach (ItemRow row in tables.Rows<ItemRow>()) CheckAll("item", row.Id, row.NCp);
        foreach (RideRow row in tables.Rows<RideRow>()) CheckAll("ride", row.Id, row.NCp);
        foreach (SkinRow row in tables.Rows<SkinRow>()) CheckAll("skin", row.Id, row.NCp);
        foreach (AureoleStarRow row in tables.Rows<AureoleStarRow>()) CheckAll("aureole_star", row.Id, row.NCp);

        // What heroes have from the first level on and never more of: a hundredth of it is nothing.
        HashSet<string> growing = [.. tables.Rows<ObjectRow>().Where(static row => row.MainActor).SelectMany(static row => row.NCpGrow?.Keys ?? [])];
        // Errors name the effect and not the row that points to it, and an effect used by several
        // rows is reported once for each.
        foreach (string id in tables.Rows<FetterRow>().Select(static row => row.EffectId)
            .Concat(tables.Rows<HeroCollectionRow>().Select(static row => row.EffectId))
            .Concat(tables.Rows<FormRow>().SelectMany(static row => row.EffectIds))
            .Concat(tables.Rows<TitleRow>().SelectMany(static row => row.EffectIds))
            .Concat(tables.Rows<CollegeSkillRow>().Select(static row => row.EffectId))
            .Concat(tables.Rows<WarTempleSkillRow>().Select(static row => row.EffectId)).Where(static id => id.Length > 0))
        {
            // An id without an effect row is passed over without an error here.
            if (tables.Row<EffectRow>(id) is not { } effect) continue;
            Check("effect", id, effect.NumericType);
            // With Unit 2, a numeric type found in no main actor's NCpGrow is reported; with
            // another unit it passes this line.
            if (effect.Unit == Share && !growing.Contains(effect.NumericType)) report.Error("effect", id, $"a share of {effect.NumericType} is nothing: give points");
        }

        void CheckAll(string table, string id, JsonTree? gains)
        {
            foreach (string property in gains?.Keys ?? []) Check(table, id, property);
        }

        void Check(string table, string id, string property)
        {
            // A property without a description row fails just like one whose conversion is 0 or
            // less.
            if (tables.Row<PropertyDescRow>(property) is not { CombatPowerConversion: > 0 }) report.Error(table, id, $"{property} changes nothing in a fight");
        }
    }
}

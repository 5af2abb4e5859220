namespace Dravo.Rules;

/// <summary>What a fighter bears stands in a list for the player: harm in red, and nothing that is over.</summary>
[DataCheck]
internal sealed class EffectsAreTrue : IDataCheck
{
    private const int Harmful = 2;

    public void Run(GameData data, Report report)
    {
        foreach (EffectRow effect in data.Tables.Rows<EffectRow>())
        {
            bool isNumber = effect.EffectType == "ObjectNumeric";
            if (!isNumber && effect.BuffType != Harmful && data.Tables.Row<EffectBufTypeRow>(effect.EffectType)?.BufType == "debuf")
                report.Error("effect", effect.Id, $"{effect.EffectType} does harm, so buff_type must be {Harmful}");
            // Nothing would ever end it: gifts would pile up on their bearer until he takes no more.
            if (isNumber && effect.NumericType is "hp" or "rage" && effect.KeepTime == 0)
                report.Error("effect", effect.Id, $"{effect.NumericType} is given once and needs a short keep_time");
        }
    }
}

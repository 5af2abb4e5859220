namespace Dravo.Rules;

/// <summary>What a fighter bears stands in a list for the player: harm in red.</summary>
[DataCheck(IsForTests = true)]
internal sealed class HarmIsRed : IDataCheck
{
    private const int Harmful = 2;

    public void Run(GameData data, Report report)
    {
        foreach (EffectRow effect in data.Tables.Rows<EffectRow>())
            if (effect.EffectType != "ObjectNumeric" && effect.BuffType != Harmful && data.Tables.Row<EffectBufTypeRow>(effect.EffectType)?.BufType == "debuf")
                report.Error("effect", effect.Id, $"{effect.EffectType} does harm, so buff_type must be {Harmful}");
    }
}

namespace Dravo.Rules;

/// <summary>What nothing would ever end piles up on its bearer, until he takes no more gifts.</summary>
[DataCheck]
internal sealed class GiftsEnd : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        foreach (EffectRow effect in data.Tables.Rows<EffectRow>())
            if (effect.EffectType == "ObjectNumeric" && effect.NumericType is "hp" or "rage" && effect.KeepTime == 0)
                report.Error("effect", effect.Id, $"{effect.NumericType} is given once and needs a short keep_time");
    }
}

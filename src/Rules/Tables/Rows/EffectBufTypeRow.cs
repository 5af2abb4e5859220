namespace Dravo.Rules;

/// <summary>Whether a kind of effect helps or harms.</summary>
[Table("effect_buf_type")]
public sealed class EffectBufTypeRow : TableRow
{
    public string BufType => Tree.GetString("buf_type");
    public bool BatiImmunity => Tree.GetBool("bati_immunity");
}

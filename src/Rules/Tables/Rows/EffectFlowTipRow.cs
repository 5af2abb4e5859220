namespace Dravo.Rules;

/// <summary>How a text that rises from a fighter looks.</summary>
[Table("effect_flow_tip")]
public sealed class EffectFlowTipRow : TableRow
{
    public string BufText => Tree.GetString("buf_text");
    public string DebufText => Tree.GetString("debuf_text");
    public string BufColor => Tree.GetString("buf_color");
    public string DebufColor => Tree.GetString("debuf_color");
    public int FontSize => Tree.GetInt("font_size");
    public int FlowType => Tree.GetInt("flow_type");
    public string Template => Tree.GetString("template");

    /// <summary>Heard with the text; "" for most.</summary>
    public string Sound => Tree.GetString("sound");
}

/*
 * Puts short rising texts on a fighter's HUD. The public methods hand their raw arguments to the
 * PlaybackRecorder before they look at the HUD, so a fighter without one is still recorded. Two of
 * them take template, colour and size from a config row, and without that row they neither record
 * nor show. Translation follows recording, so the recorder gets the untranslated keys.
 */
using System.Text;

namespace Dravo.Client;

/// <summary>The texts that rise over a fighter.</summary>
public sealed partial class AvatarController
{
    private const float MostShown = 1_000_000;

    /// <summary>
    /// One buffer for all fighters: FlowBuffText has to clear it first, and AppendNumber adds to
    /// what is there.
    /// </summary>
    private static readonly StringBuilder s_sb = new();

    /// <summary>Shows a text as a row of the table "effect_flow_tip" has it; without a row nothing.</summary>
    public void FlowTextByID(string flow_id, string text, float delay)
    {
        if (RowOf(flow_id) is not { } row) return;
        // Impact and sound come before the check for a HUD, so a fighter without one has them too.
        if (flow_id.Contains("critical_dmg", StringComparison.Ordinal)) Impact.Show();
        if (row.Sound.Length > 0) BattleView.instance.PlaySound(row.Sound);
        PlaybackRecorder.instance.RecordFlowTextByID(Object, flow_id, text, delay);
        if (m_hud is null) return;
        string buf = row.BufText;
        if (buf.Length > 0)
        {
            string own = Localization.Get(buf);
            text = row.FlowType != 0 ? Localization.Fill(own, text) : own + text;
        }
        Show(text, row.Template, row.BufColor, row.FontSize, delay);
    }

    public void FlowBuffText(string flow_id, bool positive, string prefix_text, float value, float delay)
    {
        if (RowOf(flow_id) is not { } row) return;
        PlaybackRecorder.instance.RecordFlowBuffText(Object, flow_id, positive, prefix_text, value, delay);
        if (m_hud is null) return;
        s_sb.Clear();
        // Of "(x)" only x is looked up and the brackets are put back; another prefix is looked up
        // whole.
        if (prefix_text is ['(', .. var name, ')']) s_sb.Append('(').Append(Localization.Get(name)).Append(") ");
        else if (!string.IsNullOrEmpty(prefix_text)) s_sb.Append(Localization.Get(prefix_text)).Append(' ');
        s_sb.Append(Localization.Get(positive ? row.BufText : row.DebufText));
        // Plus when direction and value agree: a buff of 5 and a debuff of -5 get '+', a debuff of
        // 5 gets '-'.
        AppendNumber(positive == value > 0 ? '+' : '-', MathF.Abs(value));
        Show(s_sb.ToString(), row.Template, positive ? row.BufColor : row.DebufColor, row.FontSize, delay);
    }

    public void FlowObjectEffectText(string name, string color, float delay)
    {
        PlaybackRecorder.instance.RecordFlowObjectEffectText(Object, name, color, delay);
        if (m_hud is not null) Show(Localization.Get(name), "flow_buf", color, 24, delay);
    }

    public void FlowText(string text, string template, string color, int font_size, float delay)
    {
        PlaybackRecorder.instance.RecordFlowText(Object, text, template, color, font_size, delay);
        Show(text, template, color, font_size, delay);
    }

    private void Show(string text, string template, string color, int font_size, float delay) =>
        m_hud?.flowCtrl.AddText(text, template, color, font_size, delay);

    private static EffectFlowTipRow? RowOf(string flow_id) => ConfigManager.tables.Row<EffectFlowTipRow>(flow_id);

    /// <summary>Shares are told as percentages.</summary>
    private static void AppendNumber(char sign, float value)
    {
        if (value == 0) return;
        // No sign is written from this limit on. Below it, 1 still counts as a share, while 12.7
        // is cut to 12.
        if (value >= MostShown) s_sb.Append(" MAX");
        else if (value <= 1) s_sb.Append(' ').Append(sign).Append(LocalizationMgr.Habits.Percent(value, "0.#"));
        else s_sb.Append(CultureInfo.InvariantCulture, $" {sign}{(int)value}");
    }
}

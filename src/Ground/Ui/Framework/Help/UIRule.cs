/*
 * Shows either a fixed rule text chosen by type or a title and text from the caller. Both Show
 * methods pack a message and open RuleUI; OnShow copies it into the fields, and UpdateUI writes
 * the labels from them.
 */
namespace Dravo.Client;

/// <summary>The rules of a feature, or any text.</summary>
[Screen("RuleUI")]
public sealed class UIRule : XUI
{
    public enum RULE_TYPE
    {
        CUSTOM = 0, ENDLESS = 1, JACKPORT = 2, ALCHEMY = 3, UNION_BOSS = 4, PLAYER_CASTLE = 5, AUREOLE = 6, BABEL = 7, FORM = 8, EQUIP = 9,
    }

    /// <summary>
    /// Indexed by the value of RULE_TYPE, so the order must match: ALCHEMY = 3 gives
    /// "s_alchemy_rule". A new type needs its text at the same index, or Show fails with an index
    /// out of range.
    /// </summary>
    private static readonly string[] s_texts =
    [
        "", "s_endless_rule", "s_jackpot_rule", "s_alchemy_rule", "s_union_boss_rule", "s_player_castle_rule", "s_aureole_rule",
        "s_babel_rule", "s_form_rule", "s_equip_rule",
    ];

    private RULE_TYPE m_type;
    private string m_title = "";
    private string m_text = "";

    /// <param name="numbers">Those that the text tells, as the game's tables have them.</param>
    public static void Show(RULE_TYPE type, params object[] numbers) =>
        UIMgr.instance.ShowUI("RuleUI", JsonTree.Create("type", type, "text", Localization.Get(s_texts[(int)type], numbers)));

    public static void Show(string title, string text) =>
        UIMgr.instance.ShowUI("RuleUI", JsonTree.Create("type", RULE_TYPE.CUSTOM, "title", title, "text", text));

    [Sample]
    private static void OpenSample() => Show(RULE_TYPE.ALCHEMY);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_title = e.ps.GetString("title");
        m_text = e.ps.GetString("text");
        m_type = e.ps.GetEnum<RULE_TYPE>("type");
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (m_type == RULE_TYPE.CUSTOM)
        {
            xLabel("rule_text")!.SetTextKey(m_text);
            xLabel("title")!.SetTextKey(m_title);
        }
        else if ((int)m_type > 0 && (int)m_type < s_texts.Length)
        {
            // Show has already put the numbers into m_text; the bare key serves when no text came
            // along.
            xLabel("rule_text")!.SetTextKey(m_text.Length > 0 ? m_text : s_texts[(int)m_type]);
            // The screen is kept: without this it would show the title of an earlier text.
            xLabel("title")!.SetTextKey("s_rules");
        }
        // Comes last, so that the frame is fitted to the label with its new text.
        FitFrame(xLabel("rule_text")!);
    }
}

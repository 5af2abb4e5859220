/*
 * Turns plain values into what small label widgets show: a rank into a medal or a number, a
 * monster's row into a coloured name, a title and a value into two texts. The rank and title
 * widgets look up their parts by name at each call, while the monster label keeps its row and can
 * be redrawn through UpdateUI.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>A place in a ranking: medals for the first three, numbers for the others.</summary>
public sealed class XRankNo : XUIBehaviour
{
    public void SetNo(int no)
    {
        bool hasMedal = no <= 3;
        SceneObject label = Object.FindSubObjectRecursive("rankLbl")!;
        SceneObject icon = Object.FindSubObjectRecursive("rankIcon")!;
        // Both are switched at each call, so a widget used again for another rank drops its old
        // medal or number.
        label.SetActive(!hasMedal);
        icon.SetActive(hasMedal);
        if (hasMedal) icon.GetComponent<SpriteWidget>()!.SetSpriteName("Rank_No" + no);
        else label.GetComponent<Label>()!.Text = WidgetEx.Place(no);
    }
}

/// <summary>A monster's name, with its level if wanted.</summary>
public sealed class XMonsterNameLabel : XUIBehaviour
{
    [Layout] public bool showLevel;

    /// <summary>0 shows the level of the monster's own row.</summary>
    [Layout] public int level;
    private JsonTree? m_monsterCfg;
    private Label? m_label;

    public JsonTree? monster
    {
        get => m_monsterCfg;
        set
        {
            // Draws at once; a later change of showLevel or level needs its own UpdateUI.
            m_monsterCfg = value;
            UpdateUI();
        }
    }

    public void UpdateUI()
    {
        m_label ??= Object.GetComponent<Label>();
        // Without a row the last text stays.
        if (m_monsterCfg is null || m_label is null) return;
        int shown = level == 0 ? m_monsterCfg.GetInt("level") : level;
        m_label.Text = Localization.Get(m_monsterCfg.GetString("name")) + (showLevel ? $" ({WidgetEx.Level(shown)})" : "");
        m_label.TextColour = XColorTable.MonsterQualityToColor(m_monsterCfg.GetInt("quality_level_show"));
    }
}

/// <summary>A title and its value.</summary>
public sealed class XTitleLable : XUIBehaviour
{
    public void SetTitle(string text) => xLabel("Title")?.SetTextKey(text);

    public void SetTextKey(string text) => xLabel("Value")?.SetTextKey(text);

    /// <summary>
    /// Writes the text as it is, where SetTextKey passes a key to the label.
    /// </summary>
    public void SetText(string text)
    {
        if (xLabel("Value") is { } label) label.Text = text;
    }

    public void SetTitleColor(SKColor colour)
    {
        if (xLabel("Title") is { } label) label.TextColour = colour;
    }

    public void SetValueColor(SKColor colour)
    {
        if (xLabel("Value") is { } label) label.TextColour = colour;
    }
}

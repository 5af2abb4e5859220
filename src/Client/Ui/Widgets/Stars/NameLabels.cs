/*
 * Fills labels for rankings, heroes, monsters and titled values. The hero labels look at their
 * hero each frame: XHeroLabel compares hero, quality and sub-quality with what it showed last, and
 * asks its subclass for the text only on a difference. XMonsterNameLabel instead redraws when its
 * monster is set or UpdateUI is called, and XRankNo and XTitleLable change when their setters are
 * called.
 */
using Dravo.Engine.Ui;
using SkiaSharp;

namespace Dravo.Client;

/// <summary>A place in a ranking: medals for the first three, numbers for the others.</summary>
public sealed class XRankNo : XUIBehaviour
{
    /// <summary>
    /// Place 3 shows the sprite "Rank_No3" and hides the text; place 4 hides the icon and shows
    /// "No.4".
    /// </summary>
    public void SetNo(int no)
    {
        bool hasMedal = no <= 3;
        SceneObject label = Object.FindSubObjectRecursive("rankLbl")!;
        SceneObject icon = Object.FindSubObjectRecursive("rankIcon")!;
        label.SetActive(!hasMedal);
        icon.SetActive(hasMedal);
        if (hasMedal) icon.GetComponent<SpriteWidget>()!.SetSpriteName("Rank_No" + no);
        else label.GetComponent<Label>()!.Text = "No." + no;
    }
}

/// <summary>Follows a hero, in the colour of the hero's quality. The text is made anew only when something changes.</summary>
public abstract class XHeroLabel : XUIBehaviour
{
    private Label? m_label;
    private (JsonTree, int, int)? m_shown;

    public JsonTree? hero { get; set; }

    public override void OnStart()
    {
        base.OnStart();
        m_label = Object.GetComponent<Label>();
    }

    public override void OnRenderFrameUpdate()
    {
        base.OnRenderFrameUpdate();
        // Returns before m_shown is set, so the text is made in the first frame that has both hero
        // and label.
        if (hero is null || m_label is null) return;
        int quality = QualityOf(hero), sub = hero.GetInt("sub_quality");
        // These three values alone decide whether the text is made anew; whatever else TextOf
        // reads counts from their next change on.
        if (m_shown == (hero, quality, sub)) return;
        m_shown = (hero, quality, sub);
        m_label.Text = TextOf(hero, HeroController.QualityToName(quality, sub));
        m_label.TextColour = XColorTable.QualityToColor(quality);
    }

    protected virtual int QualityOf(JsonTree hero) => hero.GetInt("quality");

    protected abstract string TextOf(JsonTree hero, string quality);
}

/// <summary>A hero's name, with the quality if wanted.</summary>
public sealed class XHeroNameLabel : XHeroLabel
{
    [Layout] public bool showQuality { get; set; } = true;

    protected override string TextOf(JsonTree hero, string quality)
    {
        string name = Localization.Get(hero.GetString("name2"));
        return showQuality ? $"{name}({quality})" : name;
    }
}

/// <summary>A hero's quality.</summary>
public sealed class XHeroQualityLabel : XHeroLabel
{
    /// <summary>
    /// A quality of 0 or less gives way to quality_level_show: quality 0 and quality_level_show 3
    /// give 3, which then decides both name and colour.
    /// </summary>
    protected override int QualityOf(JsonTree hero) =>
        base.QualityOf(hero) is > 0 and int quality ? quality : hero.GetInt("quality_level_show", 1);

    protected override string TextOf(JsonTree hero, string quality) => quality;
}

/// <summary>A monster's name, with its level if wanted.</summary>
public sealed class XMonsterNameLabel : XUIBehaviour
{
    /// <summary>
    /// Setting this or level does not redraw; set them before monster, or call UpdateUI afterwards.
    /// </summary>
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
            m_monsterCfg = value;
            UpdateUI();
        }
    }

    public void UpdateUI()
    {
        // The label is looked up at first use, so monster can be set without waiting for OnStart.
        m_label ??= Object.GetComponent<Label>();
        if (m_monsterCfg is null || m_label is null) return;
        int shown = level == 0 ? m_monsterCfg.GetInt("level") : level;
        m_label.Text = Localization.Get(m_monsterCfg.GetString("name")) + (showLevel ? $" (Lv.{shown})" : "");
        m_label.TextColour = XColorTable.MonsterQualityToColor(m_monsterCfg.GetInt("quality_level_show"));
    }
}

/// <summary>A title and its value.</summary>
public sealed class XTitleLable : XUIBehaviour
{
    public void SetTitle(string text) => xLabel("Title")?.SetTextKey(text);

    public void SetTextKey(string text) => xLabel("Value")?.SetTextKey(text);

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

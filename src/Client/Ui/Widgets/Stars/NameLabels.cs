using Dravo.Engine.Ui;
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
        label.SetActive(!hasMedal);
        icon.SetActive(hasMedal);
        if (hasMedal) icon.GetComponent<SpriteWidget>()!.SetSpriteName("Rank_No" + no);
        else label.GetComponent<Label>()!.Text = "No." + no;
    }
}

/// <summary>Follows a hero's name, in the colour of the hero's quality. The text is made anew only when one of them changes.</summary>
public sealed class XHeroNameLabel : XUIBehaviour
{
    private Label? m_label;
    private (JsonTree, int, int, bool)? m_shown;

    public JsonTree? hero { get; set; }

    [Layout] public bool showQuality { get; set; } = true;

    public override void OnStart()
    {
        base.OnStart();
        m_label = Object.GetComponent<Label>();
    }

    public override void OnRenderFrameUpdate()
    {
        base.OnRenderFrameUpdate();
        if (hero is null || m_label is null) return;
        int quality = hero.GetInt("quality"), sub = hero.GetInt("sub_quality");
        if (m_shown == (hero, quality, sub, showQuality)) return;
        m_shown = (hero, quality, sub, showQuality);
        string name = Localization.Get(hero.GetString("name2"));
        m_label.Text = showQuality ? $"{name}({HeroController.QualityToName(quality, sub)})" : name;
        m_label.TextColour = XColorTable.QualityToColor(quality);
    }
}

/// <summary>Follows a hero's quality.</summary>
public sealed class XHeroQualityLabel : XUIBehaviour
{
    private Label? m_label;
    private (int, int)? m_shown;

    public JsonTree? hero { get; set; }

    public override void OnStart()
    {
        base.OnStart();
        m_label = Object.GetComponent<Label>();
    }

    public override void OnRenderFrameUpdate()
    {
        base.OnRenderFrameUpdate();
        if (hero is null || m_label is null) return;
        int quality = hero.GetInt("quality"), sub = hero.GetInt("sub_quality");
        if (quality == 0) quality = hero.GetInt("quality_level_show", 1);
        if (m_shown == (quality, sub)) return;
        m_shown = (quality, sub);
        m_label.Text = HeroController.QualityToName(quality, sub);
        m_label.TextColour = XColorTable.QualityToColor(quality);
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
            m_monsterCfg = value;
            UpdateUI();
        }
    }

    public void UpdateUI()
    {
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

using Dravo.Engine.Ui;

namespace Dravo.Client;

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
        if (hero is null || m_label is null) return;
        int quality = QualityOf(hero), sub = hero.GetInt("sub_quality");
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
    /// <summary>Heroes of the tables have a quality to show in place of their own.</summary>
    public static int ShownQuality(JsonTree hero) => hero.GetInt("quality") is > 0 and int quality ? quality : hero.GetInt("quality_level_show", 1);

    /// <summary>Writes "Grand+2" in its colour, once.</summary>
    public static void Show(Label label, JsonTree hero)
    {
        int quality = ShownQuality(hero);
        label.Text = HeroController.QualityToName(quality, hero.GetInt("sub_quality"));
        label.TextColour = XColorTable.QualityToColor(quality);
    }

    protected override int QualityOf(JsonTree hero) => ShownQuality(hero);

    protected override string TextOf(JsonTree hero, string quality) => quality;
}

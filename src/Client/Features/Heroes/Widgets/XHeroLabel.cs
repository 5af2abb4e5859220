namespace Dravo.Client;

/// <summary>Follows a hero, in the colour of the hero's quality. The text is made anew only when something changes.</summary>
public abstract class XHeroLabel : XUIBehaviour
{
    private Label? m_label;
    private (JsonTree, string, int, int)? m_shown;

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
        HeroRecord record = hero.As<HeroRecord>();
        (string name, int quality, int sub) = (record.Name2, QualityOf(record), record.SubQuality);
        if (m_shown == (hero, name, quality, sub)) return;
        m_shown = (hero, name, quality, sub);
        m_label.Text = TextOf(hero, HeroController.QualityToName(quality, sub));
        m_label.TextColour = WidgetEx.ColourOf(new QualityStep(quality, sub));
    }

    protected virtual int QualityOf(HeroRecord hero) => hero.Quality;

    protected abstract string TextOf(HeroRecord hero, string quality);
}

/// <summary>A hero's name, with the quality if wanted.</summary>
public sealed class XHeroNameLabel : XHeroLabel
{
    [Layout] public bool showQuality { get; set; } = true;

    protected override string TextOf(HeroRecord hero, string quality)
    {
        string name = Localization.Get(hero.Name2);
        return showQuality ? $"{name} ({quality})" : name;
    }
}

/// <summary>A hero's quality.</summary>
public sealed class XHeroQualityLabel : XHeroLabel
{
    /// <summary>Heroes of the tables have a quality to show in place of their own.</summary>
    public static int ShownQuality(HeroRecord hero) => hero.Quality is > 0 and int quality ? quality : hero.QualityLevelShow;

    /// <summary>Writes "Grand+2" in its colour, once.</summary>
    public static void Show(Label label, HeroRecord hero)
    {
        int quality = ShownQuality(hero);
        label.Text = HeroController.QualityToName(quality, hero.SubQuality);
        label.TextColour = WidgetEx.ColourOf(new QualityStep(quality, hero.SubQuality));
    }

    protected override int QualityOf(HeroRecord hero) => ShownQuality(hero);

    protected override string TextOf(HeroRecord hero, string quality) => quality;
}

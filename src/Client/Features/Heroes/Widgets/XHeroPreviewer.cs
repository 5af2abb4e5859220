using SkiaSharp;

namespace Dravo.Client;

/// <summary>A large living model of a hero, with what the template has labels for.</summary>
public sealed class XHeroPreviewer : XUIBehaviour
{
    private const float ModelScale = 0.8f;

    private HeroRecord? m_hero;

    public bool show_level { get; set; } = true;

    /// <summary>The model of the mount on which a Host is shown; without one the preview takes his own. Other heroes walk.</summary>
    public string m_ride_res_path { get; private set; } = "";

    public JsonTree? hero
    {
        get => m_hero;
        set
        {
            m_hero = value;
            UpdateUI();
        }
    }

    public JsonTree? editTeamHero
    {
        get => hero;
        set => hero = value;
    }

    public void UpdateUI()
    {
        if (m_hero is not { } hero) return;
        XModelPreviewer model = xWidget<XModelPreviewer>("view")!;
        model.EnableCollider(false);
        // Another player's figure sits on that player's mount.
        if (m_ride_res_path.Length > 0 && hero.Type == "master") model.PreviewModel(hero.ResPath, ModelScale, m_ride_res_path);
        else model.PreviewHero(hero, ModelScale);
        XHeroQualityLabel.Show(xLabel("hero_quality")!, hero);
        xWidget<XList>("stars")!.Resize(HeroController.GetHeroStar(hero));
        SKColor colour = XColorTable.QualityToColor(XHeroQualityLabel.ShownQuality(hero));
        Write("hero_level", show_level ? WidgetEx.Level(hero.Level) : "", show_level ? colour : SKColors.White);
        Write("e_type", HeroController.GetElementName(hero.EType), colour);
        Write("class", HeroController.GetClassName(hero.Talent), colour);
    }

    public void SetPower(int power) => xLabel("hero_power")!.SetInt(power);

    public void SetMount(string mountId) =>
        m_ride_res_path = mountId.Length > 0 ? ConfigManager.tables.Row<RideRow>(mountId)?.ResPath ?? "" : "";

    private void Write(string name, string key, SKColor colour)
    {
        if (xLabel(name) is not { } label) return;
        label.SetTextKey(key);
        label.TextColour = colour;
    }
}

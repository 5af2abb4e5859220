/*
 * Shows one hero as a model with labels, stars and combat power on parts found by name in the
 * layout. Setting hero redraws at once, but null only empties the field and leaves the last
 * picture standing. Call SetGray after setting the hero, because its piece count is read from him.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>A hero as a living model with name, quality, stars and power.</summary>
public sealed class XHeroView : XUIBehaviour
{
    private const float ModelScale = 0.9f;

    private HeroRecord? m_hero;

    private XModelPreviewer Model => xWidget<XModelPreviewer>("View")!;

    public JsonTree? hero
    {
        get => m_hero;
        set
        {
            m_hero = value;
            UpdateUI();
        }
    }

    public void UpdateUI()
    {
        if (m_hero is not { } hero) return;
        xLabel("HeroName")!.SetHeroName(hero);
        xLabel("HeroTitle")!.SetTextKey(hero.Name);
        XHeroQualityLabel.Show(xLabel("HeroQuality")!, hero);
        Model.prefixAnimName = "Win";
        Model.PreviewHero(hero, ModelScale);
        xWidget<XList>("Star")!.Resize(HeroController.GetHeroStar(hero));
        xLabel("value")!.SetInt(HeroController.GetCombatPower(hero));
        SceneObject sacrifice = xSubObject("sacrifice")!;
        sacrifice.SetActive(true);
        // Set anew with each drawing, since the closure holds the hero that was drawn and would
        // otherwise open the previous one.
        sacrifice.SetListener(() => UISacrifice.Show(hero.Uid));
    }

    /// <summary>Only an outline of who could be here.</summary>
    public void SetGray(bool b)
    {
        Model.Colour = b ? SKColors.Black : SKColors.White;
        xSubObject("unknown")!.SetActive(b);
        xSubObject("power")!.SetActive(!b);
        xSubObject("invitations")!.SetActive(b);
        // Fragments owned against those needed to activate, such as 12 of 30. Without a hero the
        // old text stays.
        if (b && m_hero is { } hero) xLabel("pieces")!.Text = WidgetEx.Share(Goods.Owned(hero.FragmentId), hero.ActivateItemCount);
    }

    public void SetState(string textKey)
    {
        xSubObject("state")!.SetActive(true);
        xLabel("state")!.SetTextKey(textKey);
    }
}

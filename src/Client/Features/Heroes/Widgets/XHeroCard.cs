using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>An icon box for heroes alone: a high portrait on the colour of its quality, for lists of them.</summary>
public sealed class XHeroCard : XViewBox
{
    private const string Border = "hero_quality_";

    /// <summary>The colour is the ground, which the frame brings along.</summary>
    public override void SetBg(string spriteName) { }

    public override void SetIcon(string? spriteName)
    {
        if (string.IsNullOrEmpty(spriteName)) return;
        icon!.SetActive(true);
        XTextureWithMask portrait = icon!.GetComponent<XTextureWithMask>()!;
        portrait.SetMaskTexture("");
        portrait.SetTextureBySpriteName(spriteName + ".card");
    }

    public override void SetBorder(string spriteName)
    {
        border!.SetActive(true);
        Quality quality = QualityOf(spriteName);
        border!.GetComponent<SpriteWidget>()!.Sprite = $"picture.frame.{quality}";
        Object.Find("Ground")!.GetComponent<SpriteWidget>()!.Sprite = $"picture.{quality}";
    }

    /// <summary>The card in which the portrait lies lights up as a whole.</summary>
    public override void SetSelected(bool b)
    {
        base.SetSelected(b);
        SceneObject? around = Object.Parent;
        while (around is not null && around.GetComponent<Widget>()?.Style != "card") around = around.Parent;
        if (around?.GetComponent<Widget>() is { } card) card.IsSelected = b;
    }

    /// <summary>"hero_quality_purple_2" is purple; the last step of all is golden, and grey frames take white.</summary>
    private static Quality QualityOf(string border)
    {
        if (border == GetHeroQualityBorder(int.MaxValue)) return Quality.Gold;
        string colour = border[Border.Length..].Split('_')[0];
        return Enum.TryParse(CultureInfo.InvariantCulture.TextInfo.ToTitleCase(colour), out Quality quality) ? quality : Quality.White;
    }
}

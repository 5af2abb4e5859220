using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>The style kit's hues for the colour names that screens give their bars.</summary>
internal static class SliderHues
{
    public static BarHue Of(string colorName) => colorName.ToLowerInvariant() switch
    {
        "green" => BarHue.Health,
        "red" => BarHue.Enemy,
        "orange" => BarHue.LowHealth,
        "yellow" or "gold" => BarHue.Rage,
        _ => BarHue.Experience,
    };
}

using Dravo.Engine.Ui;

namespace Dravo.Client;

internal static class HeroQualityText
{
    /// <summary>"Grand+2" in its colour. Heroes of the tables have a quality to show in place of their own.</summary>
    public static void Show(Label label, JsonTree hero)
    {
        int quality = hero.GetInt("quality");
        label.Text = HeroController.QualityToName(quality == 0 ? hero.GetInt("quality_level_show", 1) : quality, hero.GetInt("sub_quality"));
        label.TextColour = XColorTable.QualityToColor(quality);
    }
}

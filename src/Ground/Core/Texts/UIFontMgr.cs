using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>Chooses how the language's letters look; some look different in languages that share them.</summary>
public static class UIFontMgr
{
    public static void SelectUIFont() => TextMeasure.ChooseLanguage(LocalizationMgr.languageShortCode);
}

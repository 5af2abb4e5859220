/*
 * Turns a property tree into readable gains, one piece of text for each property, joined by the
 * language's list habits or by a given separator.
 */
namespace Dravo.Client;

/// <summary>What gems and runes say of themselves.</summary>
internal static class GemTexts
{
    /// <summary>"Attack +12, Health +80".</summary>
    public static string GainOf(ItemRow item) => LocalizationMgr.Habits.List(GainsOf(item.NCp ?? JsonTree.Empty, "{0} +{1}"));

    public static string GainOf(JsonTree properties, string format, string between) => string.Join(between, GainsOf(properties, format));

    /// <summary>
    /// The format gets the property's translated name as {0} and its formatted amount as {1}.
    /// </summary>
    private static IEnumerable<string> GainsOf(JsonTree properties, string format) => properties.GetKeysArray()
        .Select(name => Localization.Fill(format, Localization.Get(name), PropertyFormatMgr.FormatPropValue(name, properties.GetFloat(name))));
}

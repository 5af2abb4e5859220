namespace Dravo.Client;

/// <summary>What gems and runes say of themselves.</summary>
internal static class GemTexts
{
    /// <summary>"Attack +12, Health +80".</summary>
    public static string GainOf(ItemRow item) => GainOf(item.NCp ?? JsonTree.Empty, "{0} +{1}", ", ");

    public static string GainOf(JsonTree properties, string format, string between) => string.Join(between, properties.GetKeysArray()
        .Select(name => Localization.Fill(format, Localization.Get(name), PropertyFormatMgr.FormatPropValue(name, properties.GetFloat(name)))));
}

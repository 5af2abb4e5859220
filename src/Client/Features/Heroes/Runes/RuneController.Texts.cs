/*
 * Builds the strings that the rune screens show: names, gains, level numerals, the price of taking
 * a rune out and the tip for a slot. Colour is written into the text as a code in brackets, which
 * [-] ends. The methods work from their arguments, the tables and the localized texts; only the
 * price also looks at the player's money.
 */
namespace Dravo.Client;

/// <summary>What runes and their slots are called.</summary>
public sealed partial class RuneController
{
    // Only the first five have a sign of their own in the letters of the game.
    private static readonly string[] s_numerals = ["", "Ⅰ", "Ⅱ", "Ⅲ", "Ⅳ", "Ⅴ", "ⅤI", "ⅤII", "ⅤIII", "IX"];

    /// <summary>Slots take turns: red, blue, purple.</summary>
    private static readonly (string Word, string Tag)[] s_colours = [("s_rune_red", "[ff0000]"), ("s_rune_blue", "[0DA7AF]"), ("s_rune_purple", "[5B236C]")];

    /// <summary>
    /// Numbers outside 0 to 9 give an empty text, as 0 itself does.
    /// </summary>
    public static string GetRome(int index) => index >= 0 && index < s_numerals.Length ? s_numerals[index] : "";

    public static string SelectRuneQuality(int quality) => XColorTable.ItemQualityToIBBCode(quality);

    public static string GetRuneName(ItemRow item) => Tint(item, Localization.Get(item.Name));

    public static string GetRuneUninstallName(ItemRow rune) => GetRuneName(rune);

    public static string GetRuneAddAttr(ItemRow item) => Tint(item, " " + GainOf(item, "{0} +{1}"));

    public static string GetRuneSubAttr(ItemRow item) => Tint(item, " " + GainOf(item, "{0} -{1}"));

    /// <summary>One line with the last property of a rune, as lists show it.</summary>
    public static string GetRuneLine(ItemRow item)
    {
        JsonTree own = item.NCp ?? JsonTree.Empty;
        // Of a rune with the properties max_hp and hit, in that order, only hit is shown. A rune
        // without properties gives a single space.
        return own.GetKeysArray().LastOrDefault() is { } name ? Tint(item, $"{Localization.Get(name)} +{PropertyFormatMgr.FormatPropValue(name, own.GetFloat(name))}") : " ";
    }

    public string GetRuneUninstallNeedMoney(ItemRow rune)
    {
        int price = rune.UninstallNeedMoney;
        string text = price.ToString(CultureInfo.InvariantCulture);
        // Red means that the money falls short; the exact sum is enough. At a price of 500, 499
        // coins give red and 500 plain text.
        return Money < price ? $"[ff0000]{text}[-]" : text;
    }

    /// <summary>What a slot waits for.</summary>
    public static string SelectRuneNextTip(int slotIndex, JsonTree? slotRune)
    {
        int level = Runes.NextLevel(slotRune);
        // Comes first because a finished slot has no next rune to name. The colour below needs a
        // slot number of 0 or more: slot 4 gives 4 % 3 = 1, blue, while -1 would miss the array.
        if (level > Runes.HighestLevel) return Localization.Get("s_rune_full_level_tip");
        (string word, string tag) = s_colours[slotIndex % s_colours.Length];
        if (slotRune is null) return Localization.Get("s_rune_level_tip", $"{tag}{level}{Localization.Get("s_rune_level")}{Localization.Get(word)}[-]");
        // The next rune is of the same sub type, one that the table has at that level; if there is
        // none, the fitted rune lends its name.
        JsonTree next = ItemController.GetItemByTypeSubTypeQualityInCfg(ITEM_TYPE.RUNE, slotRune.GetString("sub_type"), level) ?? slotRune;
        return Localization.Get("s_rune_same_prompt", $"{tag}{Localization.Get(next.GetString("name"))}[-]");
    }

    /// <summary>
    /// The colour ends with the text, so callers can add plain words behind it.
    /// </summary>
    private static string Tint(ItemRow item, string text) => $"{SelectRuneQuality(item.Quality)}{text}[-]";

    private static string GainOf(ItemRow item, string format) => GemTexts.GainOf(item.NCp ?? JsonTree.Empty, format, "  ") + "  ";
}

using System.Text;

namespace Dravo.Server.Content;

/// <summary>How a name looks on a screen. Two players whose names look alike could be taken for one another.</summary>
internal static class NameLook
{
    // Letters of different alphabets that share a shape, and the Latin one whose shape it is.
    private const string Twins = "I1|0АВЕКМНОРСТХУЅЈІаеорсхуѕјіΑΒΕΖΗΙΚΜΝΟΡΤΥΧο";
    private const string Shapes = "lllOABEKMHOPCTXYSJlaeopcxysjiABEZHlKMNOPTYXo";

    public static bool AreAlike(string a, string b) => a.Equals(b, StringComparison.OrdinalIgnoreCase) || Of(a) == Of(b);

    /// <summary>The same for all names that look alike, for whoever compares one with thousands.</summary>
    public static string Of(string name) => string.Concat(string.Concat(name.EnumerateRunes().Select(Undress))
        .Select(static letter => Twins.IndexOf(letter) is >= 0 and var twin ? Shapes[twin] : letter)).ToLowerInvariant();

    /// <summary>The letter that a wide, bold or otherwise dressed-up one stands for.</summary>
    public static Rune Undress(Rune letter) => letter.Value switch
    {
        >= 0xFF01 and <= 0xFF5E and var wide => new Rune(wide - 0xFF01 + '!'),
        >= 0x1D400 and <= 0x1D6A3 and var styled when (styled - 0x1D400) % 52 is var place => new Rune(place < 26 ? 'A' + place : 'a' + place - 26),
        >= 0x1D7CE and <= 0x1D7FF and var digit => new Rune('0' + (digit - 0x1D7CE) % 10),
        _ => letter,
    };
}

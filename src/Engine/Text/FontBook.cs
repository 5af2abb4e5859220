using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Text;

/// <summary>The fonts of the game, and whatever else can show a letter that they lack.</summary>
public sealed class FontBook : IDisposable
{
    /// <summary>In the order of <see cref="FontWeight"/>.</summary>
    private static readonly string[] Files =
    [
        "DravoTitling-Black.ttf",
        "DravoTitling-Bold.ttf",
        "OpenSans_SemiCondensed-ExtraBold.ttf",
        "OpenSans_SemiCondensed-Bold.ttf",
        "OpenSans_SemiCondensed-SemiBold.ttf",
    ];

    private readonly FontFace[] _faces;
    private readonly Dictionary<int, FontFace?> _systemFaces = [];

    public FontBook()
    {
        _faces = Array.ConvertAll(Files, file => new FontFace(Load(file)));
    }

    /// <summary>The wanted font, else the body font, else one of the system. A letter that nobody has becomes a box.</summary>
    public FontFace FindFor(int character, FontWeight weight)
    {
        FontFace wanted = _faces[(int)weight];
        if (wanted.Covers(character))
        {
            return wanted;
        }
        FontFace body = _faces[(int)FontWeight.Bold];
        return body.Covers(character) ? body : FindInSystem(character) ?? wanted;
    }

    public void Dispose()
    {
        foreach (FontFace face in _faces.Concat(_systemFaces.Values.OfType<FontFace>().Distinct()))
        {
            face.Dispose();
        }
    }

    private FontFace? FindInSystem(int character)
    {
        if (!_systemFaces.TryGetValue(character, out FontFace? face))
        {
            face = _systemFaces.Values.FirstOrDefault(known => known?.Covers(character) == true)
                ?? OpenSystemFace(character);
            _systemFaces.Add(character, face);
        }
        return face;
    }

    private static FontFace? OpenSystemFace(int character)
    {
        SKFontManager system = SKFontManager.Default;
        SKTypeface? typeface = system.MatchCharacter(null, SKFontStyle.Bold, [], character);

        // The Linux build without dependencies knows its fonts, but not their letters.
        typeface ??= system.FontFamilies
            .Select(family => system.MatchFamily(family, SKFontStyle.Bold))
            .FirstOrDefault(candidate => candidate.GetGlyph(character) != 0);
        return typeface == null ? null : new FontFace(typeface);
    }

    /// <summary>Our own fonts are content; those of packages lie beside the program.</summary>
    private static SKTypeface Load(string file)
    {
        string path = ContentFolder.At("fonts", file);
        if (!File.Exists(path))
        {
            path = Path.Combine(AppContext.BaseDirectory, "fonts", file);
        }
        return SKTypeface.FromFile(path) ?? throw new FileNotFoundException("A font is missing.", path);
    }
}

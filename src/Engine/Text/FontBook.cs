using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Text;

/// <summary>The fonts of the game, and whatever else can show a letter that they lack.</summary>
public sealed class FontBook : IDisposable
{
    /// <summary>In the order of <see cref="FontWeight"/>.</summary>
    private static readonly string[] s_files =
    [
        "DravoTitling-Black.ttf",
        "DravoTitling-Bold.ttf",
        "OpenSans_SemiCondensed-ExtraBold.ttf",
        "OpenSans_SemiCondensed-Bold.ttf",
        "OpenSans_SemiCondensed-SemiBold.ttf",
    ];

    private static readonly string[] s_goodFamilies =
        ["Noto Sans Thai", "Noto Sans Arabic", "Noto Sans Hebrew", "Noto Sans", "Leelawadee UI", "Thonburi", "Segoe UI", "DejaVu Sans"];

    /// <summary>Signs in colours of their own, such as 👍. Other fonts may have them, too, as plain drawings.</summary>
    private static readonly string[] s_pictureFamilies = ["Noto Color Emoji", "Segoe UI Emoji", "Apple Color Emoji"];

    private static readonly string s_shipped = Path.Combine(AppContext.BaseDirectory, "fonts");

    private readonly SKFontManager _system = SKFontManager.Default;
    private readonly FontFace[] _faces;
    private readonly Dictionary<int, FontFace?> _systemFaces = [];
    private readonly Lazy<FontFace?> _pictures;

    public FontBook()
    {
        _faces = Array.ConvertAll(s_files, file => new FontFace(Load(file)));
        _pictures = new Lazy<FontFace?>(OpenPictures);
    }

    /// <summary>Short code of the player's language, which decides between fonts of the same letters.</summary>
    public string Language { get; private set; } = "en";

    /// <summary>Letters that were shaped before must be shaped again.</summary>
    public void Choose(string language)
    {
        Language = language;
        _systemFaces.Clear(); // the old ones stay alive for glyphs that are still on the screen
    }

    /// <summary>The wanted font, else the body font, else one with pictures, else one of the system. A letter that nobody has becomes a box.</summary>
    public FontFace FindFor(int character, FontWeight weight)
    {
        FontFace wanted = _faces[(int)weight];
        if (wanted.Covers(character))
        {
            return wanted;
        }
        FontFace body = _faces[(int)FontWeight.Bold];
        return body.Covers(character) ? body : FindPicture(character) ?? FindInSystem(character) ?? _faces[(int)FontWeight.TitleBold]; // the body font shows nothing
    }

    public FontFace? FindPicture(int character) => _pictures.Value is { } pictures && pictures.Covers(character) ? pictures : null;

    public void Dispose()
    {
        foreach (FontFace face in _faces.Concat(_systemFaces.Values.OfType<FontFace>().Distinct()))
        {
            face.Dispose();
        }
        if (_pictures.IsValueCreated) _pictures.Value?.Dispose();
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

    private FontFace? OpenPictures()
    {
        const int thumb = 0x1F44D; // some systems answer with any font for one that they lack
        string shipped = Path.Combine(s_shipped, "NotoColorEmoji.ttf");
        SKTypeface? found = File.Exists(shipped) ? SKTypeface.FromFile(shipped) : null;
        found ??= s_pictureFamilies.Select(family => _system.MatchFamily(family)).FirstOrDefault(static known => known?.GetGlyph(thumb) > 0);
        return found is null ? null : new FontFace(found);
    }

    private FontFace? OpenSystemFace(int character)
    {
        if (OpenShippedFace(character) is { } shipped) return shipped;
        // Searching hundreds of fonts takes long, and the first that has a letter is seldom the best.
        foreach (string family in EastAsianFamilies().Concat(s_goodFamilies))
        {
            SKTypeface typeface = _system.MatchFamily(family, SKFontStyle.Bold);
            if (typeface?.GetGlyph(character) > 0)
            {
                return new FontFace(typeface);
            }
        }
        SKTypeface? any = _system.MatchCharacter(null, SKFontStyle.Bold, [], character);

        // The Linux build without dependencies knows its fonts, but not their letters.
        any ??= _system.FontFamilies
            .Select(family => _system.MatchFamily(family, SKFontStyle.Bold))
            .FirstOrDefault(candidate => candidate.GetGlyph(character) != 0);
        return any == null ? null : new FontFace(any);
    }

    /// <summary>A game to hand out brings letters that the player's system may lack.</summary>
    private FontFace? OpenShippedFace(int character)
    {
        foreach (string path in Directory.EnumerateFiles(s_shipped, "Noto*"))
        {
            SKTypeface typeface = SKTypeface.FromFile(path, path.EndsWith(".ttc", StringComparison.Ordinal) ? EastAsianFace() : 0);
            if (typeface.GetGlyph(character) != 0) return new FontFace(typeface);
            typeface.Dispose();
        }
        return null;
    }

    /// <summary>Which of the faces in Noto's collection.</summary>
    private int EastAsianFace() => Language switch { "ja" => 0, "ko" => 1, "zh-tw" => 3, _ => 2 };

    /// <summary>The same sign is drawn in other ways in China, Taiwan, Japan and Korea.</summary>
    private string[] EastAsianFamilies()
    {
        return Language switch
        {
            "ja" => ["Noto Sans CJK JP", "Yu Gothic UI", "Hiragino Sans"],
            "ko" => ["Noto Sans CJK KR", "Malgun Gothic", "Apple SD Gothic Neo"],
            "zh-tw" => ["Noto Sans CJK TC", "Microsoft JhengHei UI", "PingFang TC"],
            _ => ["Noto Sans CJK SC", "Microsoft YaHei UI", "PingFang SC"],
        };
    }

    /// <summary>Our own fonts are content; those of packages lie beside the program.</summary>
    internal static SKTypeface Load(string file)
    {
        string path = ContentFolder.At("fonts", file);
        if (!File.Exists(path))
        {
            path = Path.Combine(s_shipped, file);
        }
        return SKTypeface.FromFile(path) ?? throw new FileNotFoundException("A font is missing.", path);
    }
}

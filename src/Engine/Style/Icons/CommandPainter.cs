using Material.Icons;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>
/// Commands are shapes of the Material set. Outline and fill are separate white sprites,
/// so that any colour can be given while drawing.
/// </summary>
public static class CommandPainter
{
    public const int Small = 20;
    public const int Large = 40;

    private const float Grid = 24;

    /// <summary>Everything the game may ask for. Add a kind here to use it.</summary>
    public static readonly MaterialIconKind[] All =
    [
        MaterialIconKind.ArrowLeft, MaterialIconKind.Close, MaterialIconKind.CheckBold, MaterialIconKind.PlusThick,
        MaterialIconKind.MinusThick, MaterialIconKind.Cog, MaterialIconKind.Magnify, MaterialIconKind.Filter,
        MaterialIconKind.SortDescending, MaterialIconKind.Refresh, MaterialIconKind.Information, MaterialIconKind.Help,
        MaterialIconKind.Lock, MaterialIconKind.Home, MaterialIconKind.Pencil, MaterialIconKind.Delete,
        MaterialIconKind.Play, MaterialIconKind.Pause, MaterialIconKind.FastForward, MaterialIconKind.VolumeHigh,
        MaterialIconKind.MusicNote, MaterialIconKind.Chat, MaterialIconKind.Email, MaterialIconKind.AccountGroup,
        MaterialIconKind.TrophyVariant, MaterialIconKind.ScriptText, MaterialIconKind.Gift, MaterialIconKind.CalendarStar,
        MaterialIconKind.MapMarkerPath, MaterialIconKind.ChartBar, MaterialIconKind.ClockOutline, MaterialIconKind.TimerSand,
        MaterialIconKind.CheckDecagram, MaterialIconKind.SwordCross, MaterialIconKind.Sword, MaterialIconKind.Axe,
        MaterialIconKind.BowArrow, MaterialIconKind.Shield, MaterialIconKind.ShieldStar, MaterialIconKind.Heart,
        MaterialIconKind.LightningBolt, MaterialIconKind.Skull, MaterialIconKind.Fire, MaterialIconKind.Water,
        MaterialIconKind.Snowflake, MaterialIconKind.Bullhorn, MaterialIconKind.Star, MaterialIconKind.Crown,
        MaterialIconKind.ChevronLeft, MaterialIconKind.ChevronRight,
    ];

    /// <summary>Kept here, since the runtime forgets the names of an enumeration at collections, and reads thousands of them again.</summary>
    private static readonly Dictionary<string, MaterialIconKind> s_kinds = ReadKinds();

    public static bool TryFind(string name, out MaterialIconKind kind) => s_kinds.TryGetValue(name, out kind);

    private static Dictionary<string, MaterialIconKind> ReadKinds()
    {
        Dictionary<string, MaterialIconKind> kinds = new(StringComparer.OrdinalIgnoreCase);
        foreach ((string name, MaterialIconKind kind) in Enum.GetNames<MaterialIconKind>().Zip(Enum.GetValues<MaterialIconKind>())) kinds.TryAdd(name, kind);
        return kinds;
    }

    public static void Bake(RecipeBook book)
    {
        foreach (MaterialIconKind kind in All)
        {
            foreach (int size in new[] { Small, Large })
            {
                book.Add($"command.{kind}.{size}", size, size, 3, (pen, _) => pen.Fill(Shape(pen, kind, size), SKColors.White));
                book.Add($"command.{kind}.{size}.ink", size, size, 5, (pen, _) => PaintInk(pen, Shape(pen, kind, size), size));
            }
        }
    }

    /// <summary>Outline and fill in one picture, for sprites that have a name of their own.</summary>
    public static void Paint(Pen pen, MaterialIconKind kind, int size, SymbolStyle style)
    {
        SKPath shape = Shape(pen, kind, size);
        pen.Stroke(shape, style.Ink, 4);
        pen.Within(SKMatrix.CreateTranslation(0, 1.4f), () => pen.Stroke(shape, style.Ink, 4));
        pen.Fill(shape, style.High, style.Low);
    }

    private static SKPath Shape(Pen pen, MaterialIconKind kind, int size)
    {
        SKPath path = pen.Svg(MaterialIconDataProvider.GetData(kind));
        path.Transform(SKMatrix.CreateScale(size / Grid, size / Grid));
        return path;
    }

    /// <summary>Drawn twice, the second time lower: the sign seems to have a thickness.</summary>
    private static void PaintInk(Pen pen, SKPath shape, int size)
    {
        float width = size == Small ? 1.5f : 1.8f;
        pen.Stroke(shape, SKColors.White, width * 2);
        pen.Within(SKMatrix.CreateTranslation(0, width * 0.7f), () => pen.Stroke(shape, SKColors.White, width * 2));
    }
}

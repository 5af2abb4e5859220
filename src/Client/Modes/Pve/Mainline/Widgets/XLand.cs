using Dravo.Engine.Drawing;
using Dravo.Engine.Reading;
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>
/// A land seen from above with the places along its road; its children "0", "1" … stand there. Pictures and places come from
/// content/maps, which <c>tools/maps/make</c> writes. Larger windows see more of a land, and only very large ones stretch it.
/// </summary>
[Element("land")]
public sealed class XLand : XFilePicture
{
    private const int FullWidth = 2160;
    private const int FullHeight = 960;

    /// <summary>The middle part of a land, in which its places are counted. Every window shows most of it.</summary>
    private const int MiddleWidth = 1440;

    /// <summary>A window of this size shows all places.</summary>
    private static readonly Vector2 s_leastWindow = new(Screen.DesignWidth, Screen.DesignHeight);

    /// <summary>Whatever a file says, a place lies so far within the land that the player can touch it.</summary>
    private const int Border = 100;

    private sealed record Land
    {
        /// <summary>Across and down in turn.</summary>
        public List<int> Places { get; init; } = [];
    }

    private string m_picture = "";
    private List<int> m_places = [];

    /// <summary>The name of its files.</summary>
    [Layout]
    public string picture
    {
        get => m_picture;
        set
        {
            if (m_picture == value) return;
            Change(ref m_picture, value);
            m_places = JsonFile.Read<Land>(ContentFolder.At("maps", value + ".json"), Log.Error).Places;
            Hold(m_places.Count / 2);
            MovePlaces(this);
        }
    }

    /// <summary>Reads a land that the player will probably look at next.</summary>
    public static void Expect(string picture) => PictureLoader.Expect(FileOf(picture));

    /// <summary>The picture that shows the whole area of a part like "hush-2".</summary>
    public static string AreaOf(string part) => part[..part.LastIndexOf('-')] + "-area";

    /// <summary>Puts a widget where a place of the road is.</summary>
    public void PutAt(int place, Widget widget)
    {
        if (Hold(place + 1))
        {
            if (m_places.Count > 0) Log.Error($"maps/{m_picture}.json has no place {place}"); // else reading it has told
            MovePlaces(this);
        }
        widget.Object.Position = Object.Child(place).Position;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Resized += MovePlaces;
        MovePlaces(this);
    }

    protected override void OnDisabled()
    {
        Resized -= MovePlaces;
        base.OnDisabled();
    }

    protected override void DrawPicture(StyleKit kit, Box box, Texture picture)
    {
        Vector2 stretching = Stretching(box.Width, box.Height);
        (float width, float height) = (box.Width / FullWidth / stretching.X, box.Height / FullHeight / stretching.Y);
        kit.Canvas.Draw(picture, box, new Box((1 - width) / 2, (1 - height) / 2, width, height));
    }

    protected override string File => FileOf(m_picture);

    private static string FileOf(string picture) => ContentFolder.At("maps", picture + ".webp");

    /// <summary>Very long or high windows stretch a land more one way than the other, or places would lie outside.</summary>
    private static Vector2 Stretching(float width, float height)
    {
        Vector2 window = new Vector2(width, height);
        return Vector2.Min(new Vector2(MathF.Max(1, MathF.Max(width / FullWidth, height / FullHeight))), Vector2.Max(Vector2.One, window / s_leastWindow));
    }

    /// <returns>True if there were fewer places.</returns>
    private bool Hold(int places)
    {
        int before = Object.ChildCount;
        for (int i = before; i < places; i++) _ = new SceneObject(i.ToString(CultureInfo.InvariantCulture), Object) { Layer = Object.Layer };
        return places > before;
    }

    private void MovePlaces(Widget self)
    {
        Vector3 stretching = new Vector3(Stretching(Width, Height), 0);
        for (int i = 0; i < Object.ChildCount; i++)
        {
            (int across, int down) = PlaceOf(i);
            Object.Child(i).LocalPosition = new Vector3(across - MiddleWidth / 2, FullHeight / 2 - down, 0) * stretching;
        }
    }

    /// <summary>Those that a damaged file lacks stand in rows of three.</summary>
    private (int Across, int Down) PlaceOf(int i) => i * 2 + 1 < m_places.Count
        ? (Math.Clamp(m_places[i * 2], Border, MiddleWidth - Border), Math.Clamp(m_places[i * 2 + 1], Border, FullHeight - Border))
        : (330 + i % 3 * 390, 280 + i / 3 * 95);
}

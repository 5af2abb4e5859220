/*
 * Fills one tile of the land and can be used again for another place. UpdateUI hides all children,
 * then lets the MapPlace of the castle type switch on what it needs through ShowCastle, Show,
 * ShowHealth and Write. The press is set last, and UIWorldMap may replace it afterwards through
 * Lead.
 */
namespace Dravo.Client;

/// <summary>One place on a picture of the land: what stands there, how it is, and a press leads to its screen.</summary>
public sealed class XMapItem : Component
{
    public const int TILE_WIDTH = 254;
    public const int TILE_HEIGHT = 128;

    /// <summary>
    /// Half a tile widens the limits: 640 + 127 = 767 across and 400 + 64 = 464 upright.
    /// </summary>
    private const int HalfWidth = 640 + TILE_WIDTH / 2;
    private const int HalfHeight = 400 + TILE_HEIGHT / 2;

    private JsonTree m_castleView = JsonTree.Empty;

    public void UpdateUI(JsonTree data)
    {
        // Must come before Draw, or parts of the former place would stay on a tile that is used
        // again.
        foreach (SceneObject child in Object.Children) child.SetActive(false);
        if (data.GetString("status") == "empty")
        {
            Lead(static () => { });
            return;
        }
        m_castleView = data;
        // A type without a MapPlace draws nothing, yet the press is still set.
        MapPlace.Of((CASTLE_TYPE)data.GetInt("castle_type"))?.Draw(this, data);
        Lead(() => UISearch.ShowCastleUI(m_castleView));
    }

    /// <summary>The picture, the ring around it and the name below it lead to the same screen.</summary>
    internal void Lead(Action open)
    {
        foreach (string part in (ReadOnlySpan<string>)["ground", "castle", "title"]) Object.Find(part)?.SetListener(open);
    }

    public bool IsVisible()
    {
        // Adds the parent's offset, or zero without a parent; the limits count as inside, so 767
        // across is visible and 768 is not.
        Vector3 place = (Object.Parent?.LocalPosition ?? Vector3.Zero) + Object.LocalPosition;
        return MathF.Abs(place.X) <= HalfWidth && MathF.Abs(place.Y) <= HalfHeight;
    }

    /// <summary>How its defenders are.</summary>
    internal static List<JsonTree> States(JsonTree place) => place.GetSubJsonTree("hero_state")?.Values.OfType<JsonTree>().ToList() ?? [];

    internal void ShowCastle(string sprite)
    {
        SceneObject castle = Object.Find("castle")!;
        castle.SetActive(true);
        if (castle.GetComponent<UISpriteAnimationEx>() is { } motion) motion.Enabled = false;
        castle.GetComponent<SpriteWidget>()!.SetSpriteName(sprite);
    }

    /// <summary>
    /// Null shows the bar but leaves its value as it was.
    /// </summary>
    internal void ShowHealth(float? share)
    {
        SceneObject bar = Show("hp_progress")!;
        if (share is { } value) bar.FindSubObjectRecursive("progress")!.GetComponent<Slider>()!.Value = value;
    }

    /// <summary>
    /// On a tile without a "name" child nothing changes, not even the plate.
    /// </summary>
    internal void Write(string text, bool hasPlate = true)
    {
        if (Object.Find("name") is not { } name) return;
        Object.Find("title")?.SetActive(hasPlate);
        name.SetActive(true);
        name.GetComponent<Label>()!.Text = text;
    }

    /// <summary>
    /// Searches at any depth, and gives null when there is no such part.
    /// </summary>
    internal SceneObject? Show(string part)
    {
        SceneObject? found = Object.FindSubObjectRecursive(part);
        found?.SetActive(true);
        return found;
    }
}

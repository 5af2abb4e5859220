using Dravo.Engine.Drawing;
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>
/// A picture of content/story, which <c>tools/story/make</c> takes, in a frame of brass. It can't be seen until the story comes
/// to it; then the view draws slowly back.
/// </summary>
[Element("storypicture")]
public sealed class XStoryPicture : TextureWidget
{
    private const float FadeTime = 0.6f;
    private const float DrawBackTime = 8;

    /// <summary>The share of each side that lies outside of the frame at first.</summary>
    private const float Nearness = 0.06f;

    private const float Frame = 4;

    [Layout] private string m_picture = "";

    private float m_seen;

    private string File => ContentFolder.At("story", m_picture + ".webp");

    public bool IsRevealed { get; private set; }

    public void Hide()
    {
        (IsRevealed, m_seen, Alpha) = (false, 0, 0);
        PictureLoader.Expect(File);
    }

    public void Reveal()
    {
        if (IsRevealed) return;
        IsRevealed = true;
        TweenAlpha.Begin(Object, FadeTime, 1);
    }

    protected override void OnFrame()
    {
        if (!IsRevealed) return;
        if (Texture is null && !PictureLoader.IsReading(File)) Texture = PictureLoader.Find(File);
        if (m_seen >= DrawBackTime) return;
        m_seen = MathF.Min(m_seen + World.Current.Clock.UnscaledDeltaTime, DrawBackTime);
        float outside = Nearness * (1 - Easing.At(Ease.OutQuad, m_seen / DrawBackTime));
        Part = new Box(outside, outside, 1 - outside * 2, 1 - outside * 2);
    }

    protected override void Draw(StyleKit kit, Box box) => base.Draw(kit, kit.Panels.Frame(box, Frame));
}

using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>Shows one sprite as a texture. One that is much smaller than the widget keeps its size in the middle.</summary>
[Element("spritetexture")]
public class XSpriteTexture : TextureWidget
{
    private const float LargestStretch = 1.4f;

    [Layout] protected string m_spriteName = "";

    public string SpriteName => m_spriteName;

    public void SetTextureBySpriteName(string name) => SetTextureBySpriteName(XStyleMgr.GetAtlas(name), name);

    public void SetTextureBySpriteName(string? atlas, string name)
    {
        if (atlas is null)
        {
            Log.Error("sprite name is not in any atlas, name:" + name);
            return;
        }
        Change(ref m_spriteName, name);
    }

    protected override void Draw(StyleKit kit, Box box)
    {
        if (m_spriteName.Length == 0) base.Draw(kit, box);
        else if (FindSprite(kit) is { } sprite) kit.Canvas.Draw(sprite, Fit(sprite, box));
    }

    protected virtual Sprite? FindSprite(StyleKit kit) => kit.Sprites.Find(m_spriteName);

    private static Box Fit(Sprite sprite, Box box)
    {
        float margin = sprite.Width * LargestStretch < box.Width ? (box.Width - sprite.Width) / 2 / box.Width
            : sprite.Height * LargestStretch < box.Height ? (box.Height - sprite.Height) / 2 / box.Height : 0;
        return new Box(box.X + box.Width * margin, box.Y + box.Height * margin, box.Width * (1 - margin * 2), box.Height * (1 - margin * 2));
    }
}

/// <summary>A sprite that is cut to the inside of a frame, and can lose its colours.</summary>
[Element("masked")]
public sealed class XTextureWithMask : XSpriteTexture
{
    [Layout] private string m_mask = "";
    private bool m_hasFoot;

    public void SetMaskTexture(string name) => Change(ref m_mask, name);

    /// <summary>A dark strip below the picture, on which numbers stand.</summary>
    public void SetFoot(bool b) => Change(ref m_hasFoot, b);

    public void SetGray(bool b) => IsGrey = b;

    protected override Sprite? FindSprite(StyleKit kit) => kit.Sprites.Find(m_spriteName, ShapeOf(m_mask), m_hasFoot);

    private static FrameShape? ShapeOf(string mask) => mask[(mask.LastIndexOf('/') + 1)..] switch
    {
        "item_frame_mask" => FrameShape.Item,
        "fragment_mask" => FrameShape.Fragment,
        "hero_mask" => FrameShape.Hero,
        "skill_mask" => FrameShape.Skill,
        "hero_circle_mask" or "head_circle_mask" => FrameShape.Circle,
        _ => null,
    };
}

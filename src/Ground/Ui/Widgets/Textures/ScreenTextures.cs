/*
 * Two texture widgets that work out their own size, one from the screen and one from its picture.
 * Both do so at the start and again on each late frame, so a new texture or screen size takes
 * effect without a further call.
 */
using Dravo.Engine.Drawing;

namespace Dravo.Client;

/// <summary>A picture that covers the whole screen, whatever its shape.</summary>
[Element("screentexture")]
public sealed class AutoFillScreenTexture : TextureWidget
{
    /// <summary>Screens narrower than this may have a picture of their own.</summary>
    private const float PadAspect = 1.4f;

    [Layout] public string picture = "";

    public void SetTexture(Texture t)
    {
        Texture = t;
        Adjust();
    }

    public void Adjust()
    {
        if (Texture is null || UiRoot.Current is null) return;
        Vector2 screen = UIMgr.desktopFullSize;
        (int a, int b) = ((int)screen.X, (int)screen.Y);
        float aspect = Texture.Width / (float)Texture.Height;
        // The screen is wider than the picture, so the width fits and the height runs over: 2000 x
        // 1000 with an aspect of 1.5 gives 2000 x 1333.
        if (a / (float)b > aspect)
        {
            SetSize(a, (int)MathF.Round(a / aspect));
        }
        else if (a / (float)b < PadAspect && picture.Length > 0 && Assets.Load<Texture>($"prefab/{picture}_pad") is { } pad)
        {
            // The swap stays, and later calls take the aspect from this picture.
            Texture = pad;
            SetSize(a, b);
        }
        else
        {
            SetSize((int)MathF.Round(aspect * b), b);
        }
    }

    protected override void OnStarted() => Adjust();

    protected override void OnLateFrame() => Adjust();

    private void SetSize(int width, int height) => (Width, Height) = (width, height);
}

/// <summary>A picture at its own size.</summary>
public sealed class AutoSizeTexture : TextureWidget
{
    protected override void OnStarted() => Adjust();

    protected override void OnLateFrame() => Adjust();

    private void Adjust()
    {
        if (Texture is { } shown && (Width, Height) != (shown.Width, shown.Height)) (Width, Height) = (shown.Width, shown.Height);
    }
}

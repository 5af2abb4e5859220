using Dravo.Engine.Style;
using Raylib_cs;

namespace Dravo.Desktop.Drawing;

/// <summary>A page of the atlas on the graphics card.</summary>
public sealed unsafe class PageTexture : IDisposable
{
    private Texture2D _texture;

    public PageTexture(Page page)
    {
        Page = page;
        Image image = new Image
        {
            Data = (void*)page.Pixels,
            Width = page.Width,
            Height = page.Height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        _texture = Raylib.LoadTextureFromImage(image);
        Raylib.GenTextureMipmaps(ref _texture);
        Raylib.SetTextureFilter(_texture, TextureFilter.Trilinear);
        Raylib.SetTextureWrap(_texture, TextureWrap.Clamp);
        page.MarkUploaded();
    }

    public Page Page { get; }

    public uint Id => _texture.Id;

    /// <summary>Sends the rows that changed.</summary>
    public void Upload()
    {
        (int top, int bottom) = Page.Changed;
        if (top == bottom)
        {
            return;
        }
        void* rows = (void*)(Page.Pixels + (nint)top * Page.Width * 4);
        Raylib.UpdateTextureRec(_texture, new Rectangle(0, top, Page.Width, bottom - top), rows);
        if (Page.NeedsMipmaps)
        {
            Raylib.GenTextureMipmaps(ref _texture);
        }
        Page.MarkUploaded();
    }

    public void Dispose() => Raylib.UnloadTexture(_texture);
}

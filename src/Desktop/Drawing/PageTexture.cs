/*
 * Copies an atlas page into a card texture when created, and later sends only the rows that
 * changed since; each copy ends with MarkUploaded, so that the same rows don't count as changed
 * again.
 */
using Dravo.Desktop.Graphics;
using Dravo.Engine.Style;

namespace Dravo.Desktop.Drawing;

/// <summary>A page of the atlas on the graphics card.</summary>
public sealed class PageTexture : IDisposable
{
    public PageTexture(Page page)
    {
        Page = page;
        Texture = new CardTexture(page.Width, page.Height, page.Rows(0, page.Height), Smoothness.AtAnySize);
        page.MarkUploaded();
    }

    public Page Page { get; }

    public CardTexture Texture { get; }

    /// <summary>Sends the rows that changed.</summary>
    public void Upload()
    {
        (int top, int bottom) = Page.Changed;
        if (top == bottom) return;
        // The bottom row is not included: 40 to 48 sends 8 rows.
        Texture.Update(top, bottom - top, Page.Rows(top, bottom));
        if (Page.NeedsMipmaps) Texture.Shrink();
        Page.MarkUploaded();
    }

    public void Dispose() => Texture.Dispose();
}

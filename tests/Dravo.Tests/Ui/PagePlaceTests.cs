/*
 * Asks for many backdrops in a row without waiting, then for one more, and checks that the shared
 * picture ends up as the last one, whichever read finishes when.
 */
using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Tests.Ui;

/// <summary>Full pages stand in places of their own, which share one picture.</summary>
public class PagePlaceTests
{
    [Fact]
    public async Task After_many_quick_pages_the_last_place_is_there()
    {
        string[] places = [.. Directory.GetFiles(ContentFolder.At("backdrops")).Where(static file => !file.EndsWith("dusk.webp", StringComparison.Ordinal))];
        foreach (string place in places)
        {
            // Kept to prove that the picture was replaced, and didn't merely stay.
            int before = PageBackdrop.Shared.Edition;
            foreach (string other in places) PageBackdrop.Show(other);
            PageBackdrop.Show(place);
            await Soon.Until(static () => !PageBackdrop.IsReading, place);
            Assert.NotEqual(before, PageBackdrop.Shared.Edition);

            using SKBitmap picture = SKBitmap.Decode(place);
            // Index of the first byte of the leftmost pixel in the middle row, at four bytes a
            // pixel: in a picture of 4 by 2 it is 4 * 1 * 4 = 16.
            int middle = PageBackdrop.Shared.Width * (PageBackdrop.Shared.Height / 2) * 4;
            Assert.Equal((PageBackdrop.Shared.Width, PageBackdrop.Shared.Height), (picture.Width, picture.Height));
            SKColor seen = picture.GetPixel(0, picture.Height / 2);
            Assert.Equal((seen.Red, seen.Green, seen.Blue), (PageBackdrop.Shared.Pixels![middle], PageBackdrop.Shared.Pixels[middle + 1], PageBackdrop.Shared.Pixels[middle + 2]));
        }
    }
}

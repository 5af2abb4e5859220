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
            int before = PlacePicture.Shared.Edition;
            foreach (string other in places) PlacePicture.Show(other);
            PlacePicture.Show(place);
            await Soon.Until(static () => !PlacePicture.IsReading, place);
            Assert.NotEqual(before, PlacePicture.Shared.Edition);

            using SKBitmap picture = SKBitmap.Decode(place);
            int middle = PlacePicture.Shared.Width * (PlacePicture.Shared.Height / 2) * 4;
            Assert.Equal((PlacePicture.Shared.Width, PlacePicture.Shared.Height), (picture.Width, picture.Height));
            SKColor seen = picture.GetPixel(0, picture.Height / 2);
            Assert.Equal((seen.Red, seen.Green, seen.Blue), (PlacePicture.Shared.Pixels![middle], PlacePicture.Shared.Pixels[middle + 1], PlacePicture.Shared.Pixels[middle + 2]));
        }
    }
}

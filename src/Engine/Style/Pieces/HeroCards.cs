/*
 * Draws heroes in two ways: as a card in a list and as a large figure on a lit stage. Bake
 * registers the grounds, frames and stage parts, and the fields find them again by name; the
 * portraits are looked up by the hero's id at each drawing, since they depend on the hero. Both
 * methods paint from back to front, with panels and badges supplying the parts that cards share
 * with other screens.
 */
using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>What a card tells about a hero.</summary>
/// <param name="Id">Name of the square portrait.</param>
public sealed record HeroSummary(string Id, string Name, string Calling, Quality Quality, int Level, int Stars)
{
    /// <summary>The higher portrait for cards. Named once, because cards are drawn in every frame.</summary>
    public string Portrait { get; } = $"{Id}.card";
}

/// <summary>Large pictures of heroes for lists, and the lit stage on which one of them stands.</summary>
public sealed class HeroCards(Canvas canvas, Panels panels, Badges badges)
{
    private const int StarPlaces = 5;
    private const float Radius = 7;

    /// <summary>
    /// Indexed by the number of the quality, as _frames is, so the sprites have to come in the
    /// order of the enum's values.
    /// </summary>
    private readonly Sprite[] _grounds = canvas.FindAll<Quality>("picture");
    private readonly Sprite[] _frames = canvas.FindAll<Quality>("picture.frame");
    private readonly Sprite _stage = canvas.Find("stage");
    private readonly Sprite _rays = canvas.Find("stage.rays");
    private readonly Sprite _pedestal = canvas.Find("stage.pedestal");
    private readonly Sprite _light = canvas.Find("light");
    private readonly Sprite _fill = canvas.Find("fill");

    public static void Bake(RecipeBook book)
    {
        foreach (Quality quality in Enum.GetValues<Quality>())
        {
            QualityColours colours = QualityColours.Of(quality);
            book.AddStretchable($"picture.{quality}", 32, 96, 0, 10, (pen, box) =>
                pen.Fill(pen.Round(box, Radius), colours.Mid.Lighter(0.1f), colours.Dark.Darker(0.35f)));
            book.AddFrame($"picture.frame.{quality}", 32, 32, 2, 10, (pen, box) =>
            {
                pen.Stroke(pen.Round(box, Radius), colours.Mid, 2.4f);
                pen.Stroke(pen.Round(box.Inset(-1.2f), Radius + 1), colours.Light.Fade(150), 0.8f);
            });
        }
        SKColor shade = Colours.Hex(0x0A0E22);
        book.AddStretchable("picture.shade", 32, 36, 0, 10, (pen, box) => pen.Fill(pen.Round(box, Radius), shade.Fade(0), shade.Fade(200)));
        book.AddStretchable("stage", 40, 160, 1, 14, PaintStage);
        book.Add("stage.rays", 330, 330, 0, PaintRays);
        book.Add("stage.pedestal", 200, 56, 24, PaintPedestal);
    }

    public void Card(Box box, HeroSummary hero, bool isSelected = false, bool isInTeam = false, bool isNew = false)
    {
        panels.Card(box, isSelected);
        // Five pixels remain free at the top and the sides and 41 at the bottom, where name and
        // calling are written.
        var picture = new Box(box.X + 5, box.Y + 5, box.Width - 10, box.Height - 46);
        canvas.Stretch(_grounds[(int)hero.Quality], picture);
        canvas.Draw(canvas.Find(hero.Portrait), picture);
        // Darkens the lowest 36 pixels, from clear to dark, so that the stars stand out against
        // any portrait.
        var shade = new Box(picture.X, picture.Bottom - 36, picture.Width, 36);
        canvas.Stretch(_fill, shade, new Tint(Colours.Hex(0x0A0E22).Fade(0), Colours.Hex(0x0A0E22).Fade(200)));
        // The frame follows the portrait and the shade, which would otherwise cover the inner half
        // of its line.
        canvas.Stretch(_frames[(int)hero.Quality], picture);

        badges.Stars(box.MidX, picture.Bottom - 9, 6.5f, hero.Stars, StarPlaces);
        badges.Level(box.X + 17, box.Y + 18, 14, hero.Level);
        canvas.Write(hero.Name, box.MidX, box.Bottom - 22, TextRole.Name, 0.5f, box.Width - 12);
        // The calling takes the light colour of the quality, so the text repeats what the frame
        // shows.
        SKColor hue = QualityColours.Of(hero.Quality).Light;
        canvas.Write(hero.Calling, box.MidX, box.Bottom - 8, TextRole.Small with { Size = 11.5f, Colour = hue }, 0.5f);
        if (isInTeam)
        {
            badges.Tick(box.Right - 17, box.Y + 18);
        }
        if (isNew)
        {
            badges.Dot(box.Right - 2, box.Y + 2);
        }
    }

    /// <summary>A hero on a pedestal. Below it 230 pixels are free for figures and buttons.</summary>
    public void Stage(Box box, string id)
    {
        canvas.Stretch(_stage, box);
        // The light is 460 wide and its upper edge lies 24 above the box, so it has to be cut. The
        // inset of 1 spares the border of the stage.
        canvas.PushClip(box.Inset(1));
        Tint glow = Colours.Hex(0x9AB4FF).Fade(110);
        canvas.Draw(_light, Box.Around(box.MidX, box.Y + 206, 460, 460), glow with { IsLight = true });
        // Width is used for the height as well, because the rays were baked as a square.
        canvas.Draw(_rays, new Box(box.X, box.Y, box.Width, box.Width));
        canvas.PopClip();
        // The pedestal is baked 56 high, so a centre 258 above the bottom puts its lower edge at
        // 230, where the free room begins.
        canvas.Draw(_pedestal, Box.Around(box.MidX, box.Bottom - 258, _pedestal.Width, _pedestal.Height));
        Sprite person = canvas.Find(id);
        const float size = 0.95f;
        // Three pixels above the pedestal's centre, near the middle of its upper plate, because
        // the side below takes up some of the height.
        float feet = box.Bottom - 261;
        // StandingFloor counts from the lower edge of the portrait to the feet. With a height of
        // 400 and a floor of 20 the top lies 380 * 0.95 = 361 above the feet, and the rest hangs
        // below them.
        float top = feet - (person.Height - PersonPainter.StandingFloor) * size;
        canvas.Draw(person, new Box(box.MidX - person.Width * size / 2, top, person.Width * size, person.Height * size));
    }

    private static void PaintStage(Pen pen, Box box)
    {
        pen.Fill(pen.Round(box, 10), Colours.Hex(0x3E52A8), Colours.Hex(0x141A3C));
        pen.Stroke(pen.Round(box, 10), Palette.BrassLight.Fade(90), 1.2f);
    }

    private static void PaintRays(Pen pen, Box box)
    {
        (float x, float y) = (box.MidX, box.Height * 0.88f);
        // Nine rays fan out upwards, as negative angles point up where y grows downwards. They
        // start 18.9 degrees apart, from about 14 to 166, and each is about 9 wide, so dark gaps
        // remain.
        for (int i = 0; i < 9; i++)
        {
            float angle = -MathF.PI * (0.08f + i * 0.105f);
            (float sin, float cos) = MathF.SinCos(angle);
            (float nextSin, float nextCos) = MathF.SinCos(angle - 0.16f);
            // A length of 600 takes the ends beyond the picture of 330, so no blunt edge is seen.
            SKPath ray = pen.Polygon(x, y, x + 600 * cos, y + 600 * sin, x + 600 * nextCos, y + 600 * nextSin);
            pen.Light(ray, x, y, 360, SKColors.White.Fade(44));
        }
    }

    private static void PaintPedestal(Pen pen, Box box)
    {
        // The plate is 46 high and its darker copy lies 10 lower, which together fill the 56 of
        // the sprite. The strip of the copy that stays visible is the side.
        var top = new Box(0, 0, box.Width, 46);
        pen.Shadow(pen.Oval(top), 8, 8, 160);
        pen.Fill(pen.Oval(top.Move(0, 10)), Colours.Hex(0x6A4020), Colours.Hex(0x3A2010));
        pen.Brass(pen.Oval(top));
        // Leaves a brass rim, 8 pixels wide at the sides and 4 above and below, as fits a circle
        // seen at a slant.
        pen.Fill(pen.Oval(new Box(8, 4, box.Width - 16, 38)), Colours.Hex(0x2A3670), Colours.Hex(0x5A70C0));
    }
}

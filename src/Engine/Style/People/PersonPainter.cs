using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>Makes the sprites of people: portraits (square, for cards, round) and the whole standing figure.</summary>
public sealed class PersonPainter(IReadOnlyDictionary<string, PartLayer[]> parts)
{
    /// <summary>Below the feet, for the shadow.</summary>
    public const int StandingFloor = 21;

    /// <summary>Larger than any thing.</summary>
    public const int SquareSize = 100;

    /// <summary>Exactly as large as the picture on a hero card, so that it is drawn pixel by pixel.</summary>
    private const int CardWidth = 138;

    private const int CardHeight = 158;
    private const int RoundSize = 90;

    /// <summary>How much of the grid a portrait shows across. It begins at 0, or higher for tall hats.</summary>
    private const float PortraitGrid = 92;

    private const int StandingWidth = 340;
    private const int StandingHeight = 358;

    public void Bake(RecipeBook book, IEnumerable<PersonDescription> people)
    {
        foreach (PersonDescription person in people)
        {
            void Add(string name, int width, int height, Action<Pen, Box, PersonDescription> paint)
            {
                book.Add(name, width, height, 0, (pen, box) => paint(pen, box, person));
            }
            Add(person.Id, SquareSize, SquareSize, PaintPortrait);
            Add($"{person.Id}.card", CardWidth, CardHeight, PaintPortrait);
            Add($"{person.Id}.large", CardWidth * 3, CardHeight * 3, PaintPortrait);
            Add($"{person.Id}.round", RoundSize, RoundSize, PaintRound);
            Add($"{person.Id}.standing", StandingWidth, StandingHeight, PaintStanding);
        }
    }

    /// <summary>Head and shoulders on a clear ground, with round corners that fit into every frame.</summary>
    private void PaintPortrait(Pen pen, Box box, PersonDescription person)
    {
        PartLayer[] layers = CollectLayers(person);
        float room = RoomForHat(pen, layers);
        float scale = box.Width / (PortraitGrid + room);
        SKMatrix place = SKMatrix.CreateScaleTranslation(scale, scale, box.MidX - 50 * scale, box.Y + room * scale);
        PartPainter painter = new PartPainter(pen, person, BodyPlan.Find(person.Plan, isPortrait: true));
        SKPath frame = pen.Round(box, box.Width * 0.07f);
        pen.Within(frame, () => pen.Within(place, () => painter.PaintPerson(layers)));
    }

    /// <summary>The whole person with everything in its hands.</summary>
    private void PaintStanding(Pen pen, Box box, PersonDescription person)
    {
        const float scale = 1.66f;
        float top = box.Bottom - StandingFloor - BodyPlan.Ground * scale;
        SKMatrix place = SKMatrix.CreateScaleTranslation(scale, scale, box.MidX - 50 * scale, top);
        PartPainter painter = new PartPainter(pen, person, BodyPlan.Find(person.Plan, isPortrait: false));
        pen.Within(place, () =>
        {
            pen.Glow(pen.Oval(Box.Around(50, BodyPlan.Ground, 88, 15)), Palette.Shadow.Fade(150), 4);
            PartLayer[] layers = CollectLayers(person);
            painter.PaintPerson(layers);
            painter.PaintGear(FindPart(person.MainHand, person), Side.Main);
            painter.PaintLevels(layers, Level.Hand, Level.Hand);
            painter.PaintGear(FindPart(person.SecondHand, person), Side.Second);
        });
    }

    private void PaintRound(Pen pen, Box box, PersonDescription person)
    {
        SKPath circle = pen.Circle(box.MidX, box.MidY, box.Width / 2);
        pen.Fill(circle, Colours.Hex(0x6A86D0), Colours.Hex(0x1E2A5C));
        pen.Within(circle, () => PaintPortrait(pen, box, person));
    }

    private PartLayer[] CollectLayers(PersonDescription person)
    {
        string?[] names = [person.Body, person.Outfit, person.Head, .. person.Parts];
        return names.SelectMany(name => FindPart(name, person)).OrderBy(layer => layer.On).ToArray();
    }

    private PartLayer[] FindPart(string? name, PersonDescription person)
    {
        if (name == null)
        {
            return [];
        }
        return parts.TryGetValue(name, out PartLayer[]? part)
            ? part
            : throw new ContentException($"{person.Id}: there is no part '{name}'.");
    }

    /// <summary>Tall hats make the whole portrait a little smaller; the rest of them is cut off.</summary>
    private static float RoomForHat(Pen pen, PartLayer[] layers)
    {
        float top = layers.Where(layer => layer.On is Level.Behind or Level.Hair or Level.Hat)
            .Select(layer => pen.Svg(layer.Path).Bounds.Top)
            .DefaultIfEmpty(0)
            .Min();
        return Math.Clamp(-top - 4, 0, 16);
    }
}

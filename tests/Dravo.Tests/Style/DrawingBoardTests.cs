/*
 * Draws on a DrawingBoard without a window and inspects what comes out: vertices, runs and the
 * pixels of its pages. A test adds recipes, lets Arrange run a drawing callback, then follows U
 * and V of the vertices to the pixels, which AlphaAt reads. Most recipes are plain white and sized
 * to crowd the pages, so alpha 255 means painted and 0 means empty. Tests that add recipes or
 * rescale make a board of their own; the others share that of the fixture.
 */
using Dravo.Engine;
using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Tests.Style;

public sealed class DrawingBoardTests(BoardFixture fixture) : IClassFixture<BoardFixture>
{
    private readonly DrawingBoard _board = fixture.Board;

    [Fact]
    public void APictureOfPiecesPeopleAndTextIsOneDrawCallAndMakesNoGarbageWhenRepeated()
    {
        void Draw()
        {
            _board.Kit.Buttons.Ground(new Box(10, 10, 160, 48), ButtonKind.Primary, ButtonState.Normal);
            _board.Canvas.Write("Battle", 40, 40, TextRole.Button);
            _board.Canvas.Draw(_board.Canvas.Find("knight_m"), new Box(10, 80, 72, 72));
            _board.Kit.Symbols.Draw("sword", 130, 110, 50);
        }
        // Made once and kept: passing Draw itself in the loop could create a delegate each time,
        // and the count below has to be zero.
        Action draw = Draw;
        // The first rounds may still paint and let buffers grow, so they stay outside the
        // measurement.
        _board.Arrange(draw);
        _board.Arrange(draw);

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 50; i++)
        {
            _board.Arrange(draw);
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // A single run means that pieces, text, figure and symbol all go out in one draw call.
        Assert.Single(_board.List.Runs);
    }

    [Fact]
    public void ASpriteSurvivesAnotherScale()
    {
        using DrawingBoard board = new DrawingBoard(1);
        Sprite knight = board.Canvas.Find("knight_m");
        board.Arrange(() => board.Canvas.Draw(knight, 0, 0));
        board.Rescale(2);

        board.Arrange(() => board.Canvas.Draw(knight, 10, 0));

        // Vertex 2 is the corner opposite to vertex 0. The knight measures 100 by 100, so at scale
        // 2 its right edge is (10 + 100) * 2 = 220 and its lower edge 200.
        Vertex lowerRight = board.List.Vertices[2];
        Assert.Equal((220, 200), (lowerRight.X, lowerRight.Y));
        // Goes back 100 pixels both ways, to the middle of the 200 pixels, where the knight can't
        // be empty.
        Assert.NotEqual(0, AlphaAt(board.Pages[0], lowerRight.U - 100f / board.Pages[0].Width, lowerRight.V - 100f / board.Pages[0].Height));
    }

    [Fact]
    public void NothingIsMissingAfterAnotherSizeEvenInAHurryAndWithoutRoom()
    {
        using DrawingBoard board = new DrawingBoard(1) { IsHurried = true };
        RecipeBook book = new RecipeBook();
        for (int i = 0; i < 60; i++)
        {
            book.Add($"slow{i}", 20, 20, 0, (pen, box) =>
            {
                // Makes the sixty pieces cost at least 120 ms together, so that a board in a hurry
                // has a reason to put some off.
                Task.Delay(2).Wait();
                pen.Fill(pen.Rectangle(box), SKColors.White);
            });
        }
        for (int i = 0; i < 20; i++)
        {
            // At scale 1.5 each is 1,050 pixels wide and high, so the twenty want some 22 million
            // pixels.
            book.Add($"large{i}", 700, 700, 0, (pen, box) => pen.Fill(pen.Rectangle(box), SKColors.White));
        }
        board.Add(book);
        // Baked only to learn the names of the kit's pieces; this book isn't added to the board.
        RecipeBook pieces = new RecipeBook();
        StyleKit.Bake(pieces);

        board.Rescale(1.5f);

        Assert.Empty(MissingOf(board, [.. Enumerable.Range(0, 60).Select(static i => $"slow{i}")]));
        // Crowds the pages one picture at a time before the kit's pieces are looked for.
        for (int i = 0; i < 20; i++)
        {
            board.Arrange(() => board.Canvas.Draw(board.Canvas.Find($"large{i}"), 0, 0));
        }
        Assert.Empty(MissingOf(board, [.. pieces.Recipes.Select(static piece => piece.Name)]));
    }

    [Fact]
    public void APageThatIsShownAgainStaysWhateverElseIsLeftMeanwhile()
    {
        using DrawingBoard board = new DrawingBoard(1);
        RecipeBook book = new RecipeBook();
        for (int i = 0; i < 8; i++) book.Add($"large{i}", 900, 900, 0, (pen, box) => pen.Fill(pen.Rectangle(box), SKColors.White));
        board.Add(book);
        Show(() => DrawLarge(8));
        // With a single page the test would prove little.
        Assert.True(board.Pages.Count > 1);
        // A picture without the sprites, so that their pages are out of use for a while.
        Show(() => { });
        Show(() =>
        {
            // The sprites come before the maps: their pages are in use again when the maps arrive,
            // and dropping one now would leave a run without its page.
            DrawLarge(8);
            Leftovers.Shared.Add(new LargeMap()); // a map whose file is read
            Leftovers.Shared.Add(new LargeMap());
        });
        Assert.All(board.List.Runs, run => Assert.InRange(run.Page, 0, board.Pages.Count - 1));

        void Show(Action draw)
        {
            // Arrange only prepares a picture; TellShown then reports it as shown, and the order
            // has to be kept.
            board.Arrange(draw);
            board.TellShown();
        }

        void DrawLarge(int count)
        {
            for (int i = 0; i < count; i++) board.Canvas.Draw(board.Canvas.Find($"large{i}"), 0, 0);
        }
    }

    /// <summary>
    /// Claims half a gigabyte without holding it, so two of them put weight on the shared leftovers
    /// at no cost.
    /// </summary>
    private sealed class LargeMap : ILeftover
    {
        public long Bytes => 500_000_000;

        public void Drop() { }
    }

    [Fact]
    public void MoreSpritesThanPagesHoldStillAppear()
    {
        using DrawingBoard board = new DrawingBoard(2);
        RecipeBook book = new RecipeBook();
        for (int i = 0; i < 20; i++)
        {
            // At scale 2 each takes 2,000 by 2,000 pixels, 80 million for all twenty.
            book.Add($"large{i}", 1000, 1000, 0, (pen, box) => pen.Fill(pen.Rectangle(box), SKColors.White));
        }
        board.Add(book);

        for (int i = 0; i < 20; i++)
        {
            board.Arrange(() => board.Canvas.Draw(board.Canvas.Find($"large{i}"), 0, 0));
            Vertex corner = board.List.Vertices[0];
            // Reads a little inwards from the corner, since having a place on a page doesn't prove
            // that the sprite was painted there.
            Assert.Equal(255, AlphaAt(board.Pages[board.List.Runs[0].Page], corner.U + 0.01f, corner.V + 0.01f));
        }
    }

    [Fact]
    public void WhatStaysOnTheScreenMovesWhenOthersNeedRoomAndIsNotPaintedAgain()
    {
        using DrawingBoard board = new DrawingBoard(1);
        int paintings = 0;
        RecipeBook book = new RecipeBook();
        book.Add("stays", 100, 100, 0, (pen, box) =>
        {
            paintings++;
            pen.Fill(pen.Rectangle(box), SKColors.White);
        });
        for (int i = 0; i < 12; i++)
        {
            // Widths from 600 to 820 make each passing sprite need a different amount of room.
            book.Add($"passes{i}", 600 + i * 20, 900, 0, (pen, box) => pen.Fill(pen.Rectangle(box), SKColors.White));
        }
        board.Add(book);
        HashSet<(float, float)> places = [];

        for (int i = 0; i < 12; i++)
        {
            board.Arrange(() =>
            {
                // The order counts: this sprite gets vertices 0 to 3 and "stays" gets 4 to 7, of
                // which 4 and 6 are opposite corners.
                board.Canvas.Draw(board.Canvas.Find($"passes{i}"), 0, 0);
                board.Canvas.Draw(board.Canvas.Find("stays"), 0, 0);
            });

            (Vertex first, Vertex last) = (board.List.Vertices[4], board.List.Vertices[6]);
            // "stays" is drawn last, so the last run names its page whether or not both sprites
            // share one.
            Page page = board.Pages[board.List.Runs[^1].Page];
            float pixel = 1f / page.Width;
            // Half a pixel inwards is the centre of the corner pixel. Testing both ends shows that
            // the sprite moved as a whole.
            Assert.Equal(255, AlphaAt(page, first.U + pixel / 2, first.V + pixel / 2));
            Assert.Equal(255, AlphaAt(page, last.U - pixel / 2, last.V - pixel / 2));
            places.Add((first.U, first.V));
        }

        // If it had never moved, a single painting would prove nothing.
        Assert.True(places.Count > 1, "there was room for everybody");
        Assert.Equal(1, paintings);
    }

    [Fact]
    public void NothingOfOldSpritesIsLeftBesideNewOnes()
    {
        const int Each = 30, Pictures = 24; // more than a page holds
        using DrawingBoard board = new DrawingBoard(1);
        // A fixed seed gives the same sizes in each run, so a failure can be repeated.
        XRandom random = new XRandom(7);
        RecipeBook book = new RecipeBook();
        for (int i = 0; i < Each * Pictures; i++)
        {
            book.Add($"white{i}", random.GetRangedInt(60, 160), random.GetRangedInt(60, 160), 0, (pen, box) => pen.Fill(pen.Rectangle(box), SKColors.White));
        }
        board.Add(book);

        for (int picture = 0; picture < Pictures; picture++)
        {
            int first = picture * Each;
            board.Arrange(() =>
            {
                for (int i = 0; i < Each; i++) board.Canvas.Draw(board.Canvas.Find($"white{first + i}"), 0, 0);
            });
            Page page = board.Pages[0];
            float pixel = 1f / page.Width, row = 1f / page.Height;
            for (int i = 0; i < board.List.Count; i += 4)
            {
                (float u, float v) = (board.List.Vertices[i].U + pixel / 2, board.List.Vertices[i].V + row / 2);
                // The corner pixel has to be full, its neighbours to the left and above empty; a
                // remnant of an older sprite there could bleed into the edge. At the border of the
                // page there is no neighbour to read.
                Assert.Equal(255, AlphaAt(page, u, v));
                if (u > pixel) Assert.Equal(0, AlphaAt(page, u - pixel, v));
                if (v > row) Assert.Equal(0, AlphaAt(page, u, v - row));
            }
        }
    }

    [Fact]
    public void APictureThatFindsNoRoomForSpritesNorLettersIsWholeAfterwards()
    {
        using DrawingBoard board = new DrawingBoard(2);
        RecipeBook book = new RecipeBook();
        for (int i = 0; i < 20; i++)
        {
            book.Add($"old{i}", 1000, 1000, 0, (pen, box) => pen.Fill(pen.Rectangle(box), SKColors.White));
        }
        board.Add(book);
        void Word() => board.Canvas.Write("Mortimer", 0, 50, TextRole.Body with { Size = 61 });
        board.Arrange(Word);
        // A letter without room would be missing from the list, so the number of vertices tells
        // whether the word is whole.
        int whole = board.List.Count;

        // Arrange may run the callback again when room runs out. The flag lets only the first run
        // overfill the pages, so that the repeated one draws just the word.
        bool isFirst = true;
        board.Arrange(() =>
        {
            for (int i = 0; isFirst && i < 200; i++)
            {
                board.Canvas.Draw(board.Canvas.Find($"old{i % 20}"), 0, 0);
                // Sizes from 20 to 69.75 in quarter steps need new letters for each line.
                board.Canvas.Write("The quick brown fox jumps over the lazy dog", 0, 50, TextRole.Body with { Size = 20 + i * 0.25f });
            }
            isFirst = false;
            Word();
        });

        Assert.Equal(whole, board.List.Count);
    }

    [Fact]
    public void ClipsCutFramesMoveAndLooksFade()
    {
        _board.Arrange(() =>
        {
            _board.Canvas.PushClip(new Box(0, 0, 50, 50));
            // Scales first and shifts then: x from 0 to 100 becomes 20 to 220, y from 10 to 20
            // becomes 20 to 40. The clip was set before the frame and isn't scaled, so it cuts the
            // right edge at 50.
            _board.Canvas.PushFrame(Matrix3x2.CreateScale(2) * Matrix3x2.CreateTranslation(20, 0));
            _board.Canvas.PushOpacity(0.5f);
            _board.Canvas.Fill(new Box(0, 10, 100, 10), SKColors.White);
            _board.Canvas.PopLook();
            _board.Canvas.PopFrame();
            _board.Canvas.Fill(new Box(60, 0, 10, 10), SKColors.White); // outside
            _board.Canvas.PopClip();
        });

        // One quad: the second box starts at x = 60, beyond the clip, and adds no vertices.
        Assert.Equal(4, _board.List.Count);
        Vertex first = _board.List.Vertices[0];
        Vertex last = _board.List.Vertices[2];
        Assert.Equal((20, 20, 50, 40), (first.X, first.Y, last.X, last.Y));
        // White at half opacity has 127 in all four bytes, because the colours are multiplied by
        // their alpha.
        Assert.Equal(0x7F7F7F7Fu, first.Colour);
    }

    [Fact]
    public void SoftEdgesFadeTowardsTheClip()
    {
        _board.Arrange(() =>
        {
            _board.Canvas.PushClip(new Box(0, 0, 100, 100), softnessY: 20);
            _board.Canvas.Fill(new Box(0, -50, 100, 200), SKColors.White);
            _board.Canvas.PopClip();
        });

        // Corners at the same height share an entry, so only the heights where the box was split
        // remain.
        Dictionary<float, uint> alphas = new Dictionary<float, uint>();
        foreach (Vertex corner in _board.List.Vertices)
        {
            alphas[corner.Y] = corner.Colour >> 24;
        }
        // The fade takes 20 units inside each end of the clip, and the box, which reaches beyond
        // both, is cut at 0 and 100.
        Assert.Equal(new Dictionary<float, uint> { [0] = 0, [20] = 255, [80] = 255, [100] = 0 }, alphas);
    }

    /// <summary>
    /// The area is out of 10,000: a quarter turn covers one quadrant of 50 by 50, and 0.4 of a turn
    /// gives 4,000.
    /// </summary>
    [Theory]
    [InlineData(FillFrom.Left, 0.25f, 25 * 100)]
    [InlineData(FillFrom.Top, 0.5f, 50 * 100)]
    [InlineData(FillFrom.Clockwise, 0.25f, 50 * 50)]
    [InlineData(FillFrom.Clockwise, 0.4f, 4000)]
    [InlineData(FillFrom.CounterClockwise, 1f, 100 * 100)]
    public void FillsCoverTheirShareOfTheBox(FillFrom from, float amount, float area)
    {
        Sprite sprite = _board.Canvas.Find("sword");

        _board.Arrange(() => _board.Canvas.Draw(sprite, new Box(0, 0, 100, 100), new SpriteFill(from, amount)));

        Assert.InRange(CoveredArea(_board.List.Vertices), area * 0.94f, area * 1.06f);
    }

    /// <summary>
    /// Adds up the signed areas of the quads by the cross products of their edges; each fourth
    /// corner leads back to its first. A box of 100 by 100 gives (10,000 + 10,000) / 2. Quads that
    /// turn opposite ways would cancel out, as the sign is dropped only at the end.
    /// </summary>
    private static float CoveredArea(ReadOnlySpan<Vertex> vertices)
    {
        float area = 0;
        for (int i = 0; i < vertices.Length; i++)
        {
            Vertex from = vertices[i];
            Vertex to = vertices[i % 4 == 3 ? i - 3 : i + 1];
            area += (from.X * to.Y - to.X * from.Y) / 2;
        }
        return MathF.Abs(area);
    }

    /// <summary>Draws them once and tells which have no pixels.</summary>
    private static List<string> MissingOf(DrawingBoard board, string[] names)
    {
        // The number of vertices after each name, so name i owns those from ends[i - 1] up to
        // ends[i].
        List<int> ends = [];
        board.Arrange(() =>
        {
            // The callback may run more than once in one Arrange, and old entries would shift the
            // ranges.
            ends.Clear();
            foreach (string name in names)
            {
                board.Canvas.Draw(board.Canvas.Find(name), 0, 0);
                ends.Add(board.List.Count);
            }
        });
        return [.. names.Where((_, i) => !IsThere(i == 0 ? 0 : ends[i - 1], ends[i]))];

        bool IsThere(int start, int end)
        {
            Page page = board.Pages[0];
            // Visits the pixel centres of each quad until one isn't empty. A name that drew no
            // quad has an empty range and counts as missing.
            for (int quad = start; quad < end; quad += 4)
            {
                (Vertex first, Vertex last) = (board.List.Vertices[quad], board.List.Vertices[quad + 2]);
                for (float v = first.V + 0.5f / page.Height; v < last.V; v += 1f / page.Height)
                    for (float u = first.U + 0.5f / page.Width; u < last.U; u += 1f / page.Width)
                        if (AlphaAt(page, u, v) > 0) return true;
            }
            return false;
        }
    }

    private static unsafe byte AlphaAt(Page page, float u, float v)
    {
        // Rows follow each other without padding, four bytes a pixel with alpha last. U and V must
        // stay below 1: a U of 1 would already read from the next row.
        int pixel = (int)(v * page.Height) * page.Width + (int)(u * page.Width);
        return ((byte*)page.Pixels)[pixel * 4 + 3];
    }
}

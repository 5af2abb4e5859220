/*
 * Keeps one table from the name of a skin to its painter, its least size and its padding. By the
 * first use it holds a page skin for each backdrop file except the one named by Start, with the
 * kit's own entries laid over them. Looks.Add then puts in the skins of the features through Add,
 * so Find and Names know those only after it has run. The painters keep nothing between two draws:
 * each gets the kit, the box and the widget's state anew and lays its pictures from back to front,
 * so the order of their calls decides what covers what.
 */
using Dravo.Engine.Style;
using Material.Icons;
using SkiaSharp;

namespace Dravo.Engine.Ui;

/// <summary>All skins by name. Here are those of the kit; what only one feature shows comes from its own <see cref="Looks"/>.</summary>
public static class Skins
{
    /// <summary>The other pictures of content/backdrops are grounds for full pages: "page.kitchen".</summary>
    private const string Start = "dusk";

    /// <summary>
    /// The key is the file name without folder and extension, so kitchen.png gives "page.kitchen".
    /// Two files that differ only in their extension would give the same key, and ToDictionary
    /// throws on that while the class is being set up. Each painter holds on to its file's path,
    /// which is why the inner lambda can't be static.
    /// </summary>
    private static readonly Dictionary<string, Skin> s_places = Directory.EnumerateFiles(ContentFolder.At("backdrops"))
        .Where(static file => Path.GetFileNameWithoutExtension(file) != Start)
        .ToDictionary(static file => "page." + Path.GetFileNameWithoutExtension(file), static file => new Skin((kit, box, _) => kit.Backdrops.Place(file, box)));

    /// <summary>
    /// Must stay below s_places: static fields are set in the order of the text, and this one
    /// copies the other. The entries use the indexer, so a kit skin replaces a backdrop skin of the
    /// same name without an error, and so does a later entry an earlier one. A value given for Text
    /// has to be a key of TextSkins. "page.dusk" is written here by hand because s_places leaves it
    /// out, so IsPlace says no to it.
    /// </summary>
    private static readonly Dictionary<string, Skin> s_all = new(s_places)
    {
        ["window"] = new(static (kit, box, _) => kit.Windows.Draw(box)) { Padding = new(30, 44, 30, 30) },
        ["card"] = new(static (kit, box, s) => kit.Panels.Card(box, s.IsSelected)) { Padding = 14 },
        ["well"] = new(static (kit, box, _) => kit.Panels.Well(box)) { Padding = 14 },
        ["pill"] = new(static (kit, box, _) => kit.Panels.Pill(box)) { Padding = new(16, 4, 16, 4), Least = new(34, 34) },
        ["row.light"] = new(static (kit, box, _) => kit.Panels.RowLight(box)) { Padding = new(10, 4, 10, 4), Least = new(0, 29) },
        ["tip"] = new(static (kit, box, _) => kit.Messages.Tip(box)) { Padding = 14 },
        ["tooltip"] = new(static (kit, box, _) => kit.Messages.Tooltip(box, box.MidX)) { Padding = 14 },
        ["line"] = new(static (kit, box, _) => kit.Panels.Line(box.X, box.MidY, box.Width)) { Least = new(40, 4) },
        ["shade"] = new(static (kit, box, _) => kit.Canvas.Fill(box.Inset(-2), Colours.Hex(0x050711))),
        ["veil"] = new(static (kit, box, _) => kit.Canvas.Fill(box.Inset(-2), Colours.Hex(0x0C0A20).Fade(205))),
        ["rays"] = new(static (kit, box, _) => kit.Backdrops.Rays(box)),
        ["page"] = new(PaintPage),
        ["page.dusk"] = new(static (kit, box, _) => kit.Backdrops.Draw(Backdrop.Dusk, box)),
        ["topbar"] = new(PaintTopBar) { Padding = new(18, 0, 24, 0), Least = new(0, 64) },
        ["bottombar"] = new(PaintBottomBar) { Padding = new(12, 0, 12, 0), Least = new(0, 86) },
        ["ribbon"] = Ribbon(RibbonHue.Crimson),
        ["ribbon.azure"] = Ribbon(RibbonHue.Azure),
        ["ribbon.verdant"] = Ribbon(RibbonHue.Verdant),
        ["button.primary"] = Push(ButtonKind.Primary, 46, "button"),
        ["button.secondary"] = Push(ButtonKind.Secondary, 46, "button"),
        ["button.danger"] = Push(ButtonKind.Danger, 46, "button"),
        ["button.ghost"] = Push(ButtonKind.Ghost, 46, "button"),
        ["button.primary.large"] = Push(ButtonKind.Primary, 72, "button.large"),
        ["button.secondary.large"] = Push(ButtonKind.Secondary, 58, "button.large"),
        ["button.primary.small"] = Push(ButtonKind.Primary, 32, "button.small"),
        ["button.secondary.small"] = Push(ButtonKind.Secondary, 32, "button.small"),
        ["button.danger.small"] = Push(ButtonKind.Danger, 32, "button.small"),
        ["button.ghost.small"] = Push(ButtonKind.Ghost, 32, "button.small"),
        ["round"] = Round(ButtonKind.Ghost, null, 44),
        ["round.primary"] = Round(ButtonKind.Primary, null, 44),
        ["round.back"] = Round(ButtonKind.Ghost, MaterialIconKind.ArrowLeft, 44),
        ["round.close"] = Round(ButtonKind.Danger, MaterialIconKind.Close, 40),
        ["round.add"] = new(static (kit, box, _) => kit.Medals.Plus(box)) { Least = new(24, 24) },
        ["round.plus"] = Round(ButtonKind.Primary, MaterialIconKind.PlusThick, 34),
        ["tab"] = new(static (kit, box, s) => kit.Tabs.Ground(box, IsOn(s))) { Least = new(92, 40), Padding = new(16, 0, 16, 0), Text = "tab", IsTab = true },
        ["tab.narrow"] = new(static (kit, box, s) => kit.Tabs.Ground(box, IsOn(s))) { Least = new(0, 40), Padding = new(3, 0, 3, 0), Text = "tab", IsTab = true },
        ["chip"] = new(static (kit, box, s) => kit.Tabs.ChipGround(box, IsOn(s))) { Least = new(74, 34), Padding = new(16, 0, 16, 0), Text = "chip", IsTab = true },
        ["plate"] = new(static (kit, box, _) => kit.Badges.PlateGround(box)) { Least = new(60, 26), Padding = new(17, 0, 17, 0), Text = "plate" },
        ["toast"] = new(static (kit, box, _) => kit.Messages.ToastGround(box)) { Least = new(320, 44), Padding = new(80, 0, 80, 0), Text = "toast" },
        ["tab.edge"] = new(static (kit, box, _) => kit.Tabs.Edge(box)) { Least = new(0, 3) },
        ["line.left"] = new(static (kit, box, _) => kit.Panels.Wing(box, fadesRight: false)) { Least = new(30, 20) },
        ["line.right"] = new(static (kit, box, _) => kit.Panels.Wing(box, fadesRight: true)) { Least = new(30, 20) },
        ["dot"] = new(static (kit, box, _) => kit.Badges.DotGround(box)) { Least = new(14, 14), Padding = new(5, 0, 5, 0), Text = "badge" },
        ["label.ground"] = new(static (kit, box, _) => kit.Canvas.Stretch(kit.Canvas.Find("fill"), box, Palette.Ink.Fade(190))) { Least = new(24, 17) },
        ["price"] = new(static (kit, box, _) => kit.Canvas.Stretch(kit.Canvas.Find("fill"), box, Palette.Ink.Fade(190))) { Least = new(52, 27), Padding = new(7, 0, 9, 0), Text = "number" },
        ["page.dot"] = new(static (kit, box, _) => PaintLozenge(kit, box, 0x2A3566, 0x1A2348)) { Least = new(12, 12) },
        ["page.dot.on"] = new(static (kit, box, _) => PaintLozenge(kit, box, 0xFFEDBE, 0xC9923F)) { Least = new(12, 12) },
        ["label.red"] = new(static (kit, box, _) => PaintLozenge(kit, box, 0xE8554C, 0xA01C2C)) { Least = new(46, 18) },
        ["label.green"] = new(static (kit, box, _) => PaintLozenge(kit, box, 0x37803A, 0x1F6A30)) { Least = new(46, 18), Padding = new(8, 0, 8, 0), Text = "badge" },
        ["selection"] = new(PaintSelection),
        ["stage"] = new(PaintStage) { Padding = 6 },
        ["pedestal"] = new(static (kit, box, _) => kit.Canvas.Draw(kit.Canvas.Find("stage.pedestal"), box)),
        ["portrait.ground"] = new(static (kit, box, _) => kit.Canvas.Draw(kit.Canvas.Find("ground.Circle.Blue"), box.Inset(2))),
        ["portrait.ring"] = new(static (kit, box, _) => kit.Canvas.Draw(kit.Canvas.Find("portrait.ring"), box)),
        ["level"] = new(static (kit, box, _) => kit.Canvas.Draw(kit.Canvas.Find("level"), box)) { Least = new(36, 36), Text = "number.outline" },
        ["switch"] = new(static (kit, box, s) => kit.Controls.Switch(box.X, box.Y, s.IsSelected)) { Least = new(54, 26) },
        ["check"] = new(static (kit, box, s) => kit.Controls.Check(box.X, box.Y, s.IsSelected)) { Least = new(24, 24) },
    };

    /// <summary>None for "" and for a name that there isn't.</summary>
    public static Skin? Find(string name) => name.Length == 0 ? null : s_all.GetValueOrDefault(name);

    /// <summary>
    /// A live view of the keys, not a copy: names that Add brings in later show up in it, and
    /// adding while somebody loops over it breaks that loop.
    /// </summary>
    public static IReadOnlyCollection<string> Names => s_all.Keys;

    /// <summary>
    /// Called by Looks.Add for each skin of a feature. The skin goes into s_all only, so IsPlace
    /// stays false for it even if its name begins with "page.".
    /// </summary>
    internal static void Add(string name, Skin skin)
    {
        // TryAdd leaves the present entry as it is and returns false, so a feature can't replace a
        // skin of the kit or of another feature. Names are compared with case.
        if (!s_all.TryAdd(name, skin)) throw new InvalidOperationException($"there is a look '{name}' already");
    }

    /// <summary>Whether a full page of this look stands in a place of its own.</summary>
    public static bool IsPlace(string name) => s_places.ContainsKey(name);

    /// <summary>Tabs and chips show as pressed while theirs is the page in view.</summary>
    private static bool IsOn(SkinState state) => state.IsSelected || state.Button == ButtonState.Pressed;

    /// <summary>
    /// The lambda holds on to the hue, so all ribbons share one size and padding. The 6 at the
    /// bottom is room that only the lower side gets.
    /// </summary>
    private static Skin Ribbon(RibbonHue hue) =>
        new((kit, box, _) => kit.Ribbons.Ground(box, hue)) { Least = new(300, 54), Padding = new(46, 0, 46, 6), Text = "ribbon" };

    /// <summary>
    /// The height alone picks the measures. 32 gives a least size of 64 by 32 with 12 at the sides
    /// and 3 below; 46 gives 120 by 46 with 22 and 4; 58 and 72 both give a width of 150. Grey wins
    /// over whatever state the button is in. Setting Button as well as the painter is what lets the
    /// content follow the button's state.
    /// </summary>
    private static Skin Push(ButtonKind kind, float height, string text) =>
        new((kit, box, s) => kit.Buttons.Ground(box, kind, s.IsGrey ? ButtonState.Disabled : s.Button))
        {
            Least = new(height < 40 ? 64 : height < 56 ? 120 : 150, height),
            Padding = new(height < 40 ? 12 : 22, 0, height < 40 ? 12 : 22, height < 40 ? 3 : 4),
            Text = text,
            Button = kind,
        };

    /// <summary>
    /// Least is a square because the shape is round. Unlike Push it leaves Button null, so the skin
    /// doesn't count as a push button for what stands on it. Without a symbol only the ground is
    /// drawn, and the content comes from the widget.
    /// </summary>
    private static Skin Round(ButtonKind kind, MaterialIconKind? symbol, float size) =>
        new((kit, box, s) => PaintRound(kit, box, kind, s.IsGrey ? ButtonState.Disabled : s.Button, symbol))
        {
            Least = new Vector2(size, size),
            Text = "badge",
        };

    private static void PaintRound(StyleKit kit, Box box, ButtonKind kind, ButtonState state, MaterialIconKind? symbol)
    {
        // The symbol's variant takes a centre and a radius, here half the width, so the height of
        // the box has no say in it; the plain ground takes the box itself.
        if (symbol is { } shown) kit.Buttons.Round(box.MidX, box.MidY, box.Width / 2, shown, kind, state);
        else kit.Buttons.RoundGround(box, kind, state);
    }

    /// <summary>The ground of a full-screen page: night blue with the weave, lit from the top.</summary>
    private static void PaintPage(StyleKit kit, Box box, SkinState state)
    {
        // Reaches 2 beyond the box on each side, so that no gap shows at the rim of the page.
        Box whole = box.Inset(-2);
        kit.Canvas.Fill(whole, new Drawing.Tint(Colours.Hex(0x262F62), Colours.Hex(0x0E1228)));
        kit.Canvas.Repeat(kit.Canvas.Find("weave"), whole);
        // Same size as the page but moved up by a fifth of its height: on a page 1000 high it runs
        // from -200 to 800, which puts the middle of the light at 300 instead of 500.
        Box lit = new Box(box.X, box.Y - box.Height * 0.2f, box.Width, box.Height);
        kit.Canvas.Draw(kit.Canvas.Find("light"), lit, Palette.WindowGlow.Fade(46));
    }

    /// <summary>
    /// A capsule in two colours with a dark rim, shared by the page dots and the labels. Both
    /// colours are plain hex values without alpha, as Colours.Hex takes them.
    /// </summary>
    private static void PaintLozenge(StyleKit kit, Box box, uint high, uint low)
    {
        Sprite capsule = kit.Canvas.Find("fill.capsule");
        // The ink goes first and 1.5 larger on each side; the coloured capsule then covers all but
        // that rim. The other way round the ink would hide the colours.
        kit.Canvas.StretchAcross(capsule, box.Inset(-1.5f), Palette.Ink);
        kit.Canvas.StretchAcross(capsule, box, new Drawing.Tint(Colours.Hex(high), Colours.Hex(low)));
    }

    /// <summary>A golden frame with a light around it, over a box that is chosen.</summary>
    private static void PaintSelection(StyleKit kit, Box box, SkinState state)
    {
        Drawing.Canvas canvas = kit.Canvas;
        // The faded glow lies outermost and first. The two frames after it, one 1 outside the box
        // and one 1 inside, overlap into a single thicker frame along the edge.
        canvas.Stretch(canvas.Find("picture.frame.Gold"), box.Inset(-3), Palette.SelectionGlow.Fade(120));
        canvas.Stretch(canvas.Find("picture.frame.Gold"), box.Inset(-1));
        canvas.Stretch(canvas.Find("picture.frame.Gold"), box.Inset(1));
    }

    /// <summary>A lit ground for somebody who is introduced.</summary>
    private static void PaintStage(StyleKit kit, Box box, SkinState state)
    {
        Drawing.Canvas canvas = kit.Canvas;
        canvas.Stretch(canvas.Find("stage"), box);
        // The glow is larger than the box in height, so it is cut off 2 inside the edge, which
        // leaves the rim of the stage picture free. Each PushClip needs its PopClip, or what is
        // drawn afterwards would be cut too.
        canvas.PushClip(box.Inset(2));
        Drawing.Tint glow = Colours.Hex(0x9AB4FF).Fade(110);
        // A square of 1.3 times the height around the centre: in a box 200 high it measures 260
        // and runs 30 past the top and the bottom, where the clip ends it.
        canvas.Draw(canvas.Find("light"), Box.Around(box.MidX, box.MidY, box.Height * 1.3f, box.Height * 1.3f), glow with { IsLight = true });
        canvas.Draw(canvas.Find("stage.rays"), new Box(box.X, box.Y, box.Width, box.Height));
        canvas.PopClip();
    }

    private static void PaintTopBar(StyleKit kit, Box box, SkinState state)
    {
        SKColor dark = Colours.Hex(0x0B0F24);
        // Starts 2 above the box and is 2 higher than it, so it ends exactly at the lower edge: a
        // bar 64 high at 0 is filled from -2 to 64. The sides reach out by 2 as well.
        kit.Canvas.Fill(new Box(box.X - 2, box.Y - 2, box.Width + 4, box.Height + 2), new Drawing.Tint(dark.Fade(225), dark.Fade(150)));
        // The brass line takes the last 1.5 inside the box, from 62.5 to 64 in a bar 64 high, and
        // comes second so that the ground doesn't cover it.
        kit.Canvas.Fill(new Box(box.X - 2, box.Bottom - 1.5f, box.Width + 4, 1.5f), new Drawing.Tint(Palette.BrassLight.Fade(190), Palette.Brass.Fade(190)));
    }

    /// <summary>
    /// The mirror of the top bar: the ground reaches 2 past the sides and the lower edge, while the
    /// upper edge is exact and carries the brass line.
    /// </summary>
    private static void PaintBottomBar(StyleKit kit, Box box, SkinState state)
    {
        kit.Canvas.Fill(new Box(box.X - 2, box.Y, box.Width + 4, box.Height + 2), new Drawing.Tint(Colours.Hex(0x1E2750).Fade(245), Colours.Hex(0x0B0F24)));
        kit.Canvas.Repeat(kit.Canvas.Find("weave"), box);
        // Drawn last, or the weave would run over the brass.
        kit.Canvas.Fill(new Box(box.X - 2, box.Y, box.Width + 4, 2.5f), new Drawing.Tint(Palette.BrassLight, Palette.Brass));
    }
}

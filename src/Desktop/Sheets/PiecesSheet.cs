/*
 * Draws the style kit's parts side by side on one sheet of fixed size. Draw writes the title and
 * then calls one method per section, and these share nothing but the kit and the coordinates they
 * keep clear of each other. Some sections have no heading of their own: the badges stand under the
 * heading of DrawBars, and the messages and hero rows under that of DrawControls. Several loops
 * run over whole enums, so a new enum value changes the picture, and may need more room or another
 * label, without a change here.
 */
using Dravo.Engine.Drawing;
using Dravo.Engine.Shots;
using Dravo.Engine.Style;
using Material.Icons;
using SkiaSharp;

namespace Dravo.Desktop.Sheets;

/// <summary>Every piece with all its states. Look here first when something in <c>Pieces</c> was changed.</summary>
public static class PiecesSheet
{
    private const int Left = 32;
    private const int Width = 1216;

    /// <summary>
    /// The height is fixed and not derived from the content: the lowest section ends at 1292, which
    /// leaves 48 pixels. A section added below needs a larger number here.
    /// </summary>
    [Shot("kit")]
    public static Sheet Take() => new(1280, 1340, Draw);

    private static void Draw(StyleKit kit)
    {
        kit.Canvas.Write("STYLE KIT", Left, 52, TextRole.Title with { Size = 32 });
        TextStyle motto = TextRole.Body with { Size = 15, Colour = Palette.Muted };
        kit.Canvas.Write("Brass, velvet and night glass, drawn from the atlas", 262, 51, motto);
        DrawButtons(kit);
        DrawWindows(kit);
        DrawItems(kit);
        DrawBars(kit);
        DrawBadges(kit);
        DrawType(kit);
        DrawControls(kit);
        DrawMessages(kit);
        DrawCards(kit);
        DrawLanguages(kit);
    }

    private static void DrawButtons(StyleKit kit)
    {
        kit.Panels.Heading(Left, 84, 590, "Buttons");
        // Indexed by the number of the ButtonKind, so the kinds must stay within 0 to 3. A further
        // kind needs a label here, or the lookup throws.
        string[] labels = ["Battle", "Sweep", "Dismiss", "Cancel"];
        foreach (ButtonState state in Enum.GetValues<ButtonState>())
        {
            // States are columns and kinds are rows. A fifth state would start at 142 + 4 * 122 =
            // 630, past the heading's end at 622, and a fifth kind at 126 + 4 * 58 = 358, on top
            // of the large button at 354.
            float x = 142 + (int)state * 122;
            kit.Canvas.Write(state.ToString(), x + 56, 116, TextRole.Small with { Colour = Palette.Muted }, 0.5f);
            foreach (ButtonKind kind in Enum.GetValues<ButtonKind>())
            {
                kit.Buttons.Push(new Box(x, 126 + (int)kind * 58, 112, 44), labels[(int)kind], kind, state);
            }
        }
        // A loop of its own, so each kind is named once and not once per state. It repeats the row
        // step of 58 used above; change both together.
        foreach (ButtonKind kind in Enum.GetValues<ButtonKind>())
        {
            Label(kit, kind.ToString(), Left, 154 + (int)kind * 58);
        }

        Label(kit, "Large, small", Left, 386);
        kit.Buttons.Push(new Box(142, 354, 200, 56), new ButtonLabel("Battle", MaterialIconKind.SwordCross));
        kit.Buttons.Push(new Box(356, 366, 80, 32), "Go", ButtonKind.Secondary);
        kit.Buttons.Push(new Box(446, 366, 80, 32), "Claim");
        ButtonState[] states = Enum.GetValues<ButtonState>();
        Label(kit, "Round", Left, 444);
        // Ghost buttons start at 164 and primary ones at 380, both 50 apart. Four states fit; a
        // fifth ghost at 364 would touch the first primary button.
        for (int i = 0; i < states.Length; i++)
        {
            kit.Buttons.Round(164 + i * 50, 440, 20, MaterialIconKind.ArrowLeft, ButtonKind.Ghost, states[i]);
            kit.Buttons.Round(380 + i * 50, 440, 20, MaterialIconKind.PlusThick, ButtonKind.Primary, states[i]);
        }
        kit.Buttons.Round(584, 440, 20, MaterialIconKind.Close, ButtonKind.Danger);
    }

    private static void DrawWindows(StyleKit kit)
    {
        // The parts inside are placed by hand against this box: they run from 690 to 928, 26
        // pixels in from either side, and only the centred ones follow MidX. Moving the window
        // means moving the others too.
        var window = new Box(664, 110, 290, 336);
        kit.Windows.Draw(window);
        kit.Ribbons.Draw(window.MidX, 88, 200, 42, "Window");
        kit.Canvas.WriteParagraph("Brass rim, scooped corners, jewel studs", window.MidX, 168, 180, TextRole.Body, 0.5f);
        kit.Panels.Well(new Box(690, 212, 238, 64));
        kit.Canvas.Write("Well", window.MidX, 249, TextRole.Body, 0.5f);
        kit.Panels.Card(new Box(690, 292, 112, 74));
        kit.Canvas.Write("Card", 746, 334, TextRole.Name, 0.5f);
        kit.Panels.Card(new Box(816, 292, 112, 74), isSelected: true);
        kit.Canvas.Write("Selected", 872, 334, TextRole.Name, 0.5f);
        kit.Panels.Pill(new Box(690, 386, 238, 34));
        kit.Canvas.Write("Pill", window.MidX, 408, TextRole.Body, 0.5f);

        RibbonHue[] hues = Enum.GetValues<RibbonHue>();
        for (int i = 0; i < hues.Length; i++)
        {
            // Three hues fit, at 90, 152 and 214. A fourth at 276 would run into the tabs, which
            // begin at 290.
            kit.Ribbons.Draw(1115, 90 + i * 62, 200, 42, hues[i].ToString(), hues[i]);
        }
        kit.Tabs.Draw(new Box(990, 290, 258, 38), ["Gear", "Skills", "Rise"], 1, news: 2);
        kit.Tabs.Chip(new Box(990, 350, 80, 32), "All", true);
        kit.Tabs.Chip(new Box(1078, 350, 80, 32), "Guard", false);
        kit.Tabs.Chip(new Box(1166, 350, 80, 32), "Magic", false);
        kit.Medals.Currency(986, 422, 130, "coin", "84,210");
        kit.Medals.Currency(1124, 422, 124, "diamond", "1,965");
    }

    private static void DrawItems(StyleKit kit)
    {
        const int top = 506;
        kit.Panels.Heading(Left, 482, Width, "Item boxes");
        // Indexed by the number of the Quality, which must therefore stay within 0 to 6. The
        // seventh box ends at 664, just before the states at 690, so another quality needs both a
        // name here and more room.
        string[] things = ["boots", "potion_green", "shield", "book", "sword", "armour", "ring"];
        foreach (Quality quality in Enum.GetValues<Quality>())
        {
            int i = (int)quality;
            // The marks vary along the row: only number 1 has a count, and numbers above 2 have a
            // rank, from "+3" to "+6".
            var marks = new ItemMarks(Count: i == 1 ? "24" : null, Rank: i > 2 ? $"+{i}" : null);
            kit.Items.Item(new Box(Left + i * 92, top, 80, 80), quality, things[i], marks);
            TextStyle style = TextRole.Small with { Colour = QualityColours.Of(quality).Light };
            kit.Canvas.Write(quality.ToString(), Left + 40 + i * 92, top + 100, style, 0.5f);
        }
        (string Name, ItemMarks Marks, string Thing, Quality Quality)[] states =
        [
            ("Selected", new ItemMarks(Count: "3", IsSelected: true), "elixir", Quality.Blue),
            ("Locked", new ItemMarks(IsLocked: true), "helm", Quality.White),
            ("New", new ItemMarks(Count: "8/20", IsNew: true), "shard", Quality.Purple),
        ];
        for (int i = 0; i < states.Length; i++)
        {
            var box = new Box(690 + i * 92, top, 80, 80);
            kit.Items.Item(box, states[i].Quality, states[i].Thing, states[i].Marks);
            kit.Canvas.Write(states[i].Name, box.MidX, top + 100, TextRole.Small, 0.5f);
        }
        float x = 966;
        foreach (int size in new[] { 98, 72, 52, 42 })
        {
            // Subtracting the size from top + 80 sets the portraits on one base line at 586: the
            // largest begins at 488, the smallest at 544. The x position moves on by each size
            // plus 8, since the widths differ.
            kit.Items.Person(new Box(x, top + 80 - size, size, size), Quality.Orange, SampleHeroes.Torvald.Id);
            x += size + 8;
        }
        kit.Canvas.Write("People, 98 to 42", 1110, top + 100, TextRole.Small, 0.5f);
    }

    private static void DrawBars(StyleKit kit)
    {
        kit.Panels.Heading(Left, 640, 590, "Bars, stars, badges");
        Label(kit, "Health", Left, 676);
        // The lost part reaches from 0.72 to 0.84, which is 24 of the bar's 200 pixels.
        kit.Bars.Draw(new Box(110, 664, 200, 14), 0.72f, BarHue.Health, lost: 0.84f);
        Label(kit, "Low", Left, 700);
        kit.Bars.Draw(new Box(110, 688, 200, 14), 0.3f, BarHue.LowHealth);
        Label(kit, "Enemy", Left, 724);
        kit.Bars.Draw(new Box(110, 712, 200, 14), 0.45f, BarHue.Enemy);
        Label(kit, "Rage", Left, 746);
        kit.Bars.Draw(new Box(110, 737, 200, 9), 1, BarHue.Rage);
        Label(kit, "Experience", Left, 772);
        // The fill and the text are given separately and must be kept in step by hand: 1,260 /
        // 2,000 = 0.63.
        kit.Bars.Draw(new Box(110, 758, 200, 18), 0.63f, BarHue.Experience, "1,260 / 2,000");
    }

    private static void DrawBadges(StyleKit kit)
    {
        kit.Badges.Star(352, 680, 16);
        kit.Badges.Star(392, 680, 16);
        kit.Badges.Star(432, 680, 16, isFull: false);
        kit.Badges.Stars(392, 716, 8, 3, 5);
        kit.Badges.Level(350, 758, 17, 42);
        kit.Badges.Level(392, 758, 17, 100);
        kit.Badges.Dot(428, 758);
        kit.Badges.Dot(454, 758, "3");
        kit.Badges.Dot(490, 758, "99+");
        // Needs a sprite named after the hero with ".round" at the end. The level badge follows so
        // that it lies over the portrait's lower rim.
        kit.Medals.Portrait(576, 704, 46, $"{SampleHeroes.Isolde.Id}.round");
        kit.Badges.Level(576, 752, 15, 42);
        SkillHue[] hues = Enum.GetValues<SkillHue>();
        for (int i = 0; i < hues.Length; i++)
        {
            // Two columns, filled row by row: number 3 lands at 514, 700. Six hues fit; a seventh
            // at 478, 764 would cover the "99+" badge.
            kit.Medals.Skill(478 + i % 2 * 36, 668 + i / 2 * 32, 15, MaterialIconKind.Fire, hues[i]);
        }
    }

    private static void DrawType(StyleKit kit)
    {
        const float x = 664;
        kit.Panels.Heading(x, 640, 584, "Type");
        kit.Canvas.Write("VICTORY", x, 698, TextRole.Display with { Size = 48 });
        kit.Canvas.Write("Window title 25", x, 734, TextRole.Title);
        kit.Canvas.Write("Section heading 16", x, 760, TextRole.Heading);
        kit.Canvas.Write("Name 14, bold", x, 782, TextRole.Name);
        kit.Canvas.Write("Body text 14, semibold, soft on night blue.", 940, 676, TextRole.Body);
        kit.Canvas.Write("Small text 12 for hints and units.", 940, 698, TextRole.Small);
        kit.Canvas.Write("184,320", 940, 728, TextRole.Number with { Size = 20 });
        kit.Canvas.Write("+12%", 1030, 728, TextRole.Number with { Size = 16, Colour = Palette.Good });
        kit.Canvas.Write("-340", 1084, 728, TextRole.Number with { Size = 16, Colour = Palette.Bad });
        // Overrides the number style with two colours and a thick outline for this one text; the
        // shared role stays as it is, because "with" makes a copy.
        kit.Canvas.Write("CRIT 3,906", 940, 772, TextRole.Number with
        {
            Size = 34,
            Colour = Colours.Hex(0xFFF0A0),
            LowColour = Colours.Hex(0xFF7A28),
            Outline = 3,
            OutlineColour = Colours.Hex(0x6A1408),
        });
    }

    private static void DrawControls(StyleKit kit)
    {
        // The controls keep to the strip from 32 to 412: the slider, the second field and the pill
        // all end there. The messages begin at 440.
        kit.Panels.Heading(Left, 816, Width, "Controls and messages");
        kit.Controls.Switch(Left, 842, true);
        kit.Controls.Switch(100, 842, false);
        kit.Controls.Check(176, 843, true);
        kit.Controls.Check(212, 843, false);
        kit.Controls.Slider(262, 855, 150, 0.6f);
        kit.Controls.Field(new Box(Left, 886, 184, 36), "Rowan", isActive: true);
        kit.Controls.Field(new Box(228, 886, 184, 36), "Search name", isActive: false);
        kit.Badges.Tag(Left, 938, "NEW", TagHue.Red);
        kit.Badges.Tag(92, 938, "-30%", TagHue.Green);
        kit.Badges.Tag(160, 938, "HOT", TagHue.Orange);
        kit.Badges.Tag(222, 938, "EVENT", TagHue.Purple);
        kit.Panels.Pill(new Box(300, 934, 112, 26));
        kit.Symbols.Draw(MaterialIconKind.ClockOutline, 316, 947, 16);
        kit.Canvas.Write("02:14:09", 330, 952, TextRole.Number with { Size = 14, Colour = Palette.Gold });
    }

    private static void DrawMessages(StyleKit kit)
    {
        // Centred at 222, the middle of the strip from 32 to 412 that the controls above it use.
        kit.Messages.Toast(222, 998, "Gear upgraded to +12", MaterialIconKind.CheckDecagram);

        var tip = new Box(440, 844, 236, 112);
        // The tooltip comes first because its text is written on top by the calls that follow.
        // Names start at 456 and values end at 660 through the alignment of 1, which leaves 16
        // pixels on both sides.
        kit.Messages.Tooltip(tip, 480);
        TextStyle title = TextRole.Heading with { Size = 15, Colour = QualityColours.Of(Quality.Orange).Light };
        kit.Canvas.Write("Fordkeeper Blade", 456, 868, title);
        kit.Canvas.Write("Attack", 456, 890, TextRole.Body with { Size = 13 });
        kit.Canvas.Write("+312", 660, 890, TextRole.Number with { Size = 13 }, 1);
        kit.Canvas.Write("Crit chance", 456, 910, TextRole.Body with { Size = 13 });
        kit.Canvas.Write("+4.5%", 660, 910, TextRole.Number with { Size = 13, Colour = Palette.Good }, 1);
        kit.Canvas.Write("Drops at 3-7 Thornwater Ford", 456, 940, TextRole.Small with { Colour = Palette.Muted });
        kit.Items.Item(new Box(454, 972, 50, 50), Quality.Orange, "sword");
        kit.Badges.NamePlate(590, 997, "Name plate");

        var box = new Box(700, 846, 312, 180);
        kit.Windows.Draw(box);
        kit.Canvas.Write("Leave the battle?", box.MidX, 888, TextRole.Title with { Size = 20 }, 0.5f);
        const string warning = "Stamina is returned, progress in this level is lost.";
        // Wrapped at 220 pixels inside a window 312 wide. The buttons below stand at a fixed
        // height and don't move, so a longer warning could run into them.
        kit.Canvas.WriteParagraph(warning, box.MidX, 916, 220, TextRole.Body with { Size = 15 }, 0.5f);
        kit.Buttons.Push(new Box(724, 960, 126, 44), "Stay", ButtonKind.Secondary);
        kit.Buttons.Push(new Box(862, 960, 126, 44), "Leave", ButtonKind.Danger);
    }

    private static void DrawCards(StyleKit kit)
    {
        for (int i = 0; i < 3; i++)
        {
            // Takes heroes 4 to 6, so SampleHeroes.Owned must hold at least seven. The rank
            // written below is just the row's number and not a property of the hero.
            HeroSummary hero = SampleHeroes.Owned[i + 4];
            var row = new Box(1036, 844 + i * 62, 198, 56);
            kit.Panels.Card(row, i == 0);
            kit.Items.Person(new Box(row.X + 7, row.Y + 7, 42, 42), hero.Quality, hero.Id);
            kit.Canvas.Write(hero.Name, row.X + 58, row.Y + 24, TextRole.Name);
            kit.Canvas.Write($"Rank {i + 1}", row.X + 58, row.Y + 42, TextRole.Small);
        }
        // As tall as the three rows beside it: 2 * 62 + 56 = 180.
        kit.Controls.ScrollBar(new Box(1242, 844, 8, 180), 0, 0.4f);
    }

    private static void DrawLanguages(StyleKit kit)
    {
        kit.Panels.Heading(Left, 1060, Width, "Hero cards and languages");
        for (int i = 0; i < 5; i++)
        {
            // Needs five heroes in SampleHeroes.Team. The three conditions give different mixes of
            // flags: the first card has two set, the second and the fourth one each, the third and
            // the fifth none.
            kit.Heroes.Card(new Box(Left + i * 158, 1088, 148, 204), SampleHeroes.Team[i], i == 0, i < 2, i == 3);
        }
        (string Language, string Text)[] lines =
        [
            ("Kerning", "AVATAR To Ly 11:47"),
            ("Polish", "Zażółć gęślą jaźń"),
            ("Greek", "Μάχη για το κάστρο"),
            ("Russian", "Битва за крепость"),
            ("Hebrew", "קרב על המצודה 3-7 (חדש)"),
            ("Arabic", "معركة القلعة 42"),
            ("Mixed", "Level 42: מצודה של Maren"),
        ];
        var box = new Box(838, 1088, 410, 204);
        kit.Panels.Well(box);
        for (int i = 0; i < lines.Length; i++)
        {
            float y = box.Y + 28 + i * 27;
            Label(kit, lines[i].Language, box.X + 16, y);
            // Even lines get an outline and odd ones none, so both ways of drawing are tried on
            // left-to-right and right-to-left text.
            TextStyle style = TextRole.Name with { Size = 17, Outline = i % 2 == 0 ? 1.5f : 0 };
            kit.Canvas.Write(lines[i].Text, box.Right - 16, y, style, 1);
        }
    }

    private static void Label(StyleKit kit, string text, float x, float y) => kit.Canvas.Write(text, x, y, TextRole.Small);
}

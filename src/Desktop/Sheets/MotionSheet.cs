/*
 * Freezes animations and layered effects into still pictures by asking for them at fixed times, so
 * the same sheet comes out on each run as far as this code decides. Draw splits its sheet into
 * four bands, one method each, placed by fixed coordinates. The bands share the canvas and its
 * stacks of frames, looks and clips, so each method must pop what it pushes before the next one
 * draws. TakeBackdrops is a separate sheet with its own callback.
 */
using System.Numerics;
using Dravo.Engine.Drawing;
using Dravo.Engine.Shots;
using Dravo.Engine.Style;
using Dravo.Engine.Text;
using Material.Icons;
using SkiaSharp;

namespace Dravo.Desktop.Sheets;

/// <summary>What moves, fades, waits or speaks, each at several moments.</summary>
public static class MotionSheet
{
    private const int Left = 32;
    private const int Width = 1216;

    [Shot("motion")]
    public static Sheet Take() => new(1280, 860, Draw);

    [Shot("backdrops")]
    public static Sheet TakeBackdrops() => new(1280, 800, kit =>
    {
        kit.Backdrops.Draw(Backdrop.Dusk, new Box(0, 0, 1280, 800));
        kit.Backdrops.Logo(640, 190, 120);
        kit.Overlays.Spinner(640, 600, 34, 0.4f);
        kit.Bars.Draw(new Box(440, 690, 400, 14), 0.4f, BarHue.Rage);
    });

    private static void Draw(StyleKit kit)
    {
        DrawOpening(kit);
        DrawStates(kit);
        DrawFills(kit);
        DrawTalk(kit);
    }

    private static void DrawOpening(StyleKit kit)
    {
        kit.Panels.Heading(Left, 30, Width, "Opening, closing");
        for (int i = 0; i < 6; i++)
        {
            var box = new Box(Left + 14 + i * 204, 84, 170, 120);
            // The first four windows are opening, at 0.03, 0.09, 0.15 and 0.21; the last two are
            // closing, at 0.05 and 0.10.
            Pose2D pose = i < 4 ? Motion.Open(i * 0.06f + 0.03f) : Motion.Close((i - 4) * 0.05f + 0.05f);
            kit.Canvas.PushZoom(box.MidX, box.MidY, pose.Zoom);
            kit.Canvas.PushOpacity(pose.Opacity);
            kit.Windows.Draw(box);
            // The window's opacity is popped before the ribbon's is pushed, so the ribbon fades by
            // its own value and not by the product of both. The zoom stays on until PopFrame, so
            // the ribbon still scales about the window's centre.
            kit.Canvas.PopLook();
            // While opening, the ribbon follows its own curve and drop; while closing, it takes
            // the window's pose, so both leave together.
            Pose2D ribbon = i < 4 ? Motion.Ribbon(i * 0.06f + 0.03f) : pose;
            kit.Canvas.PushOpacity(ribbon.Opacity);
            kit.Ribbons.Draw(box.MidX, box.Y - 22 + ribbon.Drop, 120, 42, "Open");
            kit.Canvas.PopLook();
            kit.Canvas.PopFrame();
        }
    }

    private static void DrawStates(StyleKit kit)
    {
        kit.Panels.Heading(Left, 250, Width, "Focus, grey, turned, pulsing");
        var box = new Box(Left + 10, 280, 130, 46);
        kit.Buttons.Push(box, "Focus", ButtonKind.Secondary);
        kit.Overlays.Focus(box);
        kit.Canvas.PushLook(SKColors.White, grey: 1);
        kit.Items.Person(new Box(200, 270, 72, 72), Quality.Orange, "shield_maiden_f");
        kit.Canvas.PopLook();
        // The pivot (350, 306) is the centre of the box drawn next, so the item turns in place by
        // about 14 degrees. Move both together.
        kit.Canvas.PushFrame(Matrix3x2.CreateRotation(-0.25f, new Vector2(350, 306)));
        kit.Items.Item(new Box(314, 270, 72, 72), Quality.Purple, "sword", new ItemMarks(Count: "3"));
        kit.Canvas.PopFrame();
        for (int i = 0; i < 5; i++)
        {
            float beat = Motion.Pulse(i * 0.3f);
            kit.Canvas.PushZoom(440 + i * 34, 306, 1 + beat * 0.3f);
            kit.Badges.Dot(440 + i * 34, 306, "3");
            kit.Canvas.PopFrame();
            kit.Overlays.Spinner(670 + i * 76, 306, 28, i * 0.2f);
        }
        for (int i = 0; i < 3; i++)
        {
            // The three stars share the moment 0.42 and differ only in their index, so whatever
            // sets them apart comes from that index.
            Pose2D star = Motion.Star(0.42f, i);
            kit.Canvas.PushZoom(1080 + i * 52, 306, star.Zoom);
            kit.Canvas.PushOpacity(star.Opacity);
            kit.Badges.Star(1080 + i * 52, 306, 22);
            kit.Canvas.PopLook();
            kit.Canvas.PopFrame();
        }
    }

    private static void DrawFills(StyleKit kit)
    {
        kit.Panels.Heading(Left, 376, Width, "Fills, layers, soft edges");
        for (int i = 0; i < 4; i++)
        {
            var box = new Box(Left + 10 + i * 82, 402, 68, 68);
            kit.Items.Item(box, Quality.Blue, "potion_blue");
            kit.Overlays.Cooldown(box.Inset(4), 0.2f + i * 0.22f, $"{(i + 1) * 3}");
            kit.Canvas.Draw(kit.Canvas.Find("star.20"), new Box(390 + i * 50, 416, 40, 40), new SpriteFill((FillFrom)i, 0.5f));
            // The two values fall by one per row and stay 0.3 apart: 3.4 and 3.7 at the top, 0.4
            // and 0.7 at the bottom.
            kit.Bars.DrawLayers(new Box(620, 400 + i * 20, 230, 12), 3.4f - i, 3.7f - i);
        }
        var clip = new Box(890, 398, 350, 80);
        kit.Panels.Well(clip);
        // The row of rings runs from 870 to 1294 while the clip spans 890 to 1240, so items are
        // cut at both ends and the soft edge has something to fade.
        kit.Canvas.PushClip(clip, softnessX: 60);
        for (int i = 0; i < 6; i++)
        {
            kit.Items.Item(new Box(870 + i * 72, 406, 64, 64), (Quality)i, "ring");
        }
        kit.Canvas.PopClip();
    }

    private static void DrawTalk(StyleKit kit)
    {
        kit.Panels.Heading(Left, 520, Width, "Speech, shade, message box");
        // The balloon's x of 150 is the middle of the portrait below it, and the 300 given to
        // Ground is the middle of the one above that balloon.
        TextBlock words = kit.Canvas.Lay("I am awake, but only the left half.", Balloons.Words, new TextRoom(180, Align: 0.5f));
        kit.Balloons.Say(words, 150, 640);
        kit.Items.Person(new Box(114, 650, 72, 72), Quality.Green, "dwarf_axeman");
        var below = new Box(250, 690, 190, 44);
        kit.Balloons.Ground(below, 300, isBelow: true);
        kit.Canvas.Write("Thank you, it worked!", below.MidX, below.MidY + 5, Balloons.Words, 0.5f);
        kit.Items.Person(new Box(264, 600, 72, 72), Quality.Green, "fox_scout_f");

        var screen = new Box(520, 548, 728, 290);
        kit.Canvas.PushClip(screen);
        kit.Backdrops.Draw(Backdrop.Hall, screen);
        kit.Heroes.Card(new Box(540, 590, 148, 204), SampleHeroes.Sela);
        kit.Buttons.Push(new Box(1090, 760, 130, 46), "Below");
        // The shade must come after the hall, card and button it darkens and before the message
        // box, which is drawn once the clip is gone and so stays bright.
        kit.Overlays.Shade(screen);
        kit.Canvas.PopClip();
        var window = new Box(724, 590, 320, 196);
        kit.Windows.Draw(window);
        kit.Canvas.Write("Quit the game?", window.MidX, 636, TextRole.Title with { Size = 20 }, 0.5f);
        kit.Canvas.Write("The Long Table stays laid.", window.MidX, 668, TextRole.Body with { Size = 15 }, 0.5f);
        kit.Buttons.Push(new Box(748, 712, 130, 44), "Stay", ButtonKind.Secondary);
        kit.Buttons.Push(new Box(890, 712, 130, 44), new ButtonLabel("Quit", MaterialIconKind.Home), ButtonKind.Danger);
    }
}

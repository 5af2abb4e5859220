using Dravo.Engine.Shots;
using Dravo.Engine.Style;
using Dravo.Engine.Ui;

namespace Dravo.Desktop.Sheets;

/// <summary>Every look that templates can name, at rest, pressed and chosen. Look here first after a change to the style kit.</summary>
public static class SkinSheet
{
    private const int Columns = 4;
    private const int CellWidth = 310;
    private const int CellHeight = 92;

    private static readonly SkinState[] s_states = [new(ButtonState.Normal), new(ButtonState.Pressed), new(ButtonState.Normal, IsSelected: true)];

    [Shot("kit")]
    public static Sheet Take()
    {
        string[] names = [.. Skins.Names.Order()];
        return new Sheet(Columns * CellWidth + 40, (names.Length + Columns - 1) / Columns * CellHeight + 40, kit =>
        {
            for (int i = 0; i < names.Length; i++) Draw(kit, names[i], 30 + i % Columns * CellWidth, 34 + i / Columns * CellHeight);
        });
    }

    private static void Draw(StyleKit kit, string name, float x, float y)
    {
        kit.Canvas.Write(name, x, y, TextRole.Small);
        Skin skin = Skins.Find(name)!;
        for (int i = 0; i < s_states.Length; i++)
        {
            Box room = new Box(x + i * 96, y + 6, 92, 72);
            kit.Canvas.PushClip(room);
            skin.Paint?.Invoke(kit, Box.Around(room.MidX, room.MidY, Size(skin.Least.X, 76), Size(skin.Least.Y, 56)), s_states[i]);
            kit.Canvas.PopClip();
        }
    }

    /// <summary>What has no least size of its own shows as large as there is room.</summary>
    private static float Size(float least, float room) => least > 0 ? MathF.Min(least, room) : room;
}

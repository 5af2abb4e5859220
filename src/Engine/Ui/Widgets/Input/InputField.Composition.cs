/*
 * Shows a word that an input method is still composing without putting it into the edited text.
 * OnFrame calls FollowComposition, which notices a change; Map lays the word out at the cursor,
 * and Draw calls Underline to mark it. At the end of the frame TellCaret reports the cursor's
 * place to Keys.
 */
using Dravo.Engine.Drawing;
using Dravo.Engine.Style;

namespace Dravo.Engine.Ui;

/// <summary>What an input method is still working on stands underlined at the cursor, until it hands over the finished word.</summary>
public sealed partial class InputField
{
    private string _shownComposition = "";

    private string Composition => IsFocused ? Keys.Composition : "";

    private int ShownCaret => _edited.Caret + Composition.Length;

    private void FollowComposition()
    {
        if (_shownComposition == Composition) return;
        _shownComposition = Composition;
        // What is selected goes as soon as there is something composed; Delete ignores its place
        // while there is a selection.
        if (_edited.HasSelection && Composition.Length > 0) Edit(static (edited, _) => edited.Delete(edited.Caret), 0);
        ShowCaret();
    }

    /// <summary>The system lays its list of words under the cursor.</summary>
    private void TellCaret()
    {
        if (!IsFocused || UiRoot.Current is not { } root) return;
        Vector2 corner = LocalBottomLeft + new Vector2(Padding.Left, ActualSize.Y - Padding.Top);
        // Offset and the map count y down, local space counts it up, hence the minus signs.
        Vector2 top = corner + new Vector2(Offset.X + Map.XOf(ShownCaret), -Offset.Y - Map.LineOf(ShownCaret) * Map.LineHeight);
        Vector2 foot = root.ToPixels(Object.TransformPoint(new Vector3(top - new Vector2(0, Map.LineHeight), 0)));
        Keys.Caret = new CaretPlace(foot, root.ToPixels(Object.TransformPoint(new Vector3(top, 0))).Y - foot.Y);
    }

    private void Underline(Canvas canvas, float x, float y)
    {
        for (int line = Map.LineOf(_edited.Caret); line <= Map.LineOf(ShownCaret); line++)
            foreach ((float left, float right) in Map.PartsOf(line, _edited.Caret, ShownCaret))
                canvas.Fill(new Box(x + left, y + (line + 1) * Map.LineHeight - 2, right - left, 1), TextStyle.Colour);
    }
}

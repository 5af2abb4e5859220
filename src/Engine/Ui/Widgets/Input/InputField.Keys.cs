namespace Dravo.Engine.Ui;

/// <summary>Typing, and the keys that everybody knows from other programs.</summary>
public sealed partial class InputField
{
    /// <summary>Escape was pressed. The focus goes only at the end of the frame: until then all see that the key was the field's.</summary>
    private bool _isLeaving;

    private static PlayerInput Keys => World.Current.Input;

    protected internal override void OnLateFrame()
    {
        if (_isLeaving) IsFocused = _isLeaving = false;
        TellCaret();
    }

    [Message]
    private void OnInput(string typed)
    {
        if (IsFocused) Edit(static (edited, letters) => edited.Insert(letters, isTyping: true), typed);
    }

    [Message]
    private void OnKey(Key key)
    {
        bool selects = Keys.IsDown(Key.LeftShift);
        // With Alt it is the key for a third letter on many keyboards.
        bool isCommand = Keys.IsDown(Key.LeftControl) && !Keys.IsDown(Key.LeftAlt);
        if (isCommand && Command(key, selects)) return;
        switch (key)
        {
            case Key.Backspace: Edit(static (edited, words) => edited.Delete(words ? edited.WordBefore(edited.Caret) : edited.BackFrom(edited.Caret)), isCommand); break;
            case Key.Delete: Edit(static (edited, words) => edited.Delete(words ? edited.WordAfter(edited.Caret) : edited.After(edited.Caret)), isCommand); break;
            case Key.Left or Key.Right: Step(key == Key.Right, selects, isCommand); break;
            case Key.Up or Key.Down when Lines > 1: StepLine(key == Key.Down ? 1 : -1, selects); break;
            case Key.Home: Move(isCommand ? 0 : Map.StartOf(Map.LineOf(_edited.Caret)), selects); break;
            case Key.End: Move(isCommand ? _edited.Text.Length : Map.EndOf(Map.LineOf(_edited.Caret)), selects); break;
            case Key.Enter when Submitted is { } submitted && !(selects && Lines > 1): Guard.Run(submitted, s => s(_edited.Text)); break;
            case Key.Enter when Lines > 1: Edit(static (edited, line) => edited.Insert(line), "\n"); break;
            case Key.Tab: FocusNext(); break;
            case Key.Escape when TakesKeys && _edited.Text.Length == 0: IsFocused = false; break; // it closes the screen
            case Key.Escape: _isLeaving = true; break;
        }
    }

    private bool Command(Key key, bool isShifted)
    {
        switch (key)
        {
            case Key.A: SelectAll(); break;
            case Key.C: Copy(); break;
            case Key.X when Copy(): Edit(static (edited, _) => edited.Delete(edited.Caret), 0); break;
            case Key.V: Edit(static (edited, text) => edited.Insert(text), World.Current.Device.Clipboard.Text); break;
            case Key.Z: Edit(static (edited, forth) => { if (forth) edited.Redo(); else edited.Undo(); }, isShifted); break;
            case Key.Y: Edit(static (edited, _) => edited.Redo(), 0); break;
            default: return false;
        }
        return true;
    }

    /// <summary>A password is never given away.</summary>
    private bool Copy()
    {
        if (IsPassword || !_edited.HasSelection) return false;
        World.Current.Device.Clipboard.Text = _edited.Selected;
        return true;
    }

    private void Move(int place, bool selects) => Edit((edited, at) => edited.MoveTo(at, selects), place);

    /// <summary>The arrows go where they point, also in what is read from the right.</summary>
    private void Step(bool toRight, bool selects, bool words)
    {
        bool isForward = toRight != Map.IsRightToLeft(_edited.Caret);
        if (_edited.HasSelection && !selects && !words) Move(isForward ? _edited.End : _edited.Start, selects);
        else if (isForward) Move(words ? _edited.WordAfter(_edited.Caret) : _edited.After(_edited.Caret), selects);
        else Move(words ? _edited.WordBefore(_edited.Caret) : _edited.Before(_edited.Caret), selects);
    }

    /// <summary>Above the first line lies the beginning, below the last one the end.</summary>
    private void StepLine(int by, bool selects)
    {
        int line = Map.LineOf(_edited.Caret) + by;
        float x = _wantedX ?? Map.XOf(_edited.Caret);
        if (line < 0) Move(0, selects);
        else if (line >= Block.Lines.Count) Move(_edited.Text.Length, selects);
        else Move(Whole(Map.PlaceIn(line, x)), selects);
        _wantedX = x;
    }

    /// <summary>The beginning of the sign that a place lies in.</summary>
    private int Whole(int place) => place < _edited.Text.Length ? _edited.Before(_edited.After(place)) : place;
}

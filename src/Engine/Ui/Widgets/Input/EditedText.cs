using System.Globalization;
using Dravo.Engine.Text;

namespace Dravo.Engine.Ui;

/// <summary>
/// A text that is being written: the cursor, what is selected, and the way back. Places count UTF-16 units, but the cursor
/// stands only between whole signs, and limits count the signs that one sees. It knows nothing of how the text looks.
/// </summary>
public sealed class EditedText
{
    private const int MostSteps = 200;

    private readonly List<Step> _undo = [];
    private readonly List<Step> _redo = [];
    private bool _isTyping;

    /// <summary>The last letter found no room. Its vowel or accent, typed after it, has no business on the letter before.</summary>
    private bool _isFull;

    private readonly record struct Step(string Text, int Caret, int Anchor);

    public string Text { get; private set; } = "";

    /// <summary>Where the next letter goes.</summary>
    public int Caret { get; private set; }

    /// <summary>The other end of what is selected; the same place when nothing is.</summary>
    public int Anchor { get; private set; }

    /// <summary>Visible signs; 0 for any number.</summary>
    public int Limit { get; set; }

    public bool HasLines { get; set; }

    /// <summary>Every sign stays as the keyboard wrote it: a password is compared as it was chosen.</summary>
    public bool IsExact { get; set; }

    public int Start => Math.Min(Caret, Anchor);

    public int End => Math.Max(Caret, Anchor);

    public bool HasSelection => Caret != Anchor;

    public string Selected => Text[Start..End];

    /// <summary>Another text altogether: the cursor goes behind it, and there is no way back to the old one.</summary>
    public void Replace(string text)
    {
        text = Clean(text);
        if (text == Text) return;
        Text = Limit > 0 ? text[..PlaceAfter(text, Limit)] : text;
        Caret = Anchor = Text.Length;
        _undo.Clear();
        _redo.Clear();
        _isTyping = _isFull = false;
    }

    /// <summary>Puts letters in place of what is selected; as many whole signs as the limit allows.</summary>
    /// <param name="isTyping">Letters typed in one go are taken back in one go.</param>
    public void Insert(string letters, bool isTyping = false)
    {
        letters = Clean(letters);
        if (letters.Length == 0) return;
        (string before, string after) = (Text[..Start], Text[End..]);
        if (isTyping && _isFull && CountSigns(before + letters) == CountSigns(before)) return;
        // A whole book may come from the clipboard; only what could fit at all is tried.
        if (Limit > 0) letters = letters[..PlaceAfter(letters, Limit)];
        while (Limit > 0 && letters.Length > 0 && CountSigns(before + letters + after) > Limit) letters = letters[..SignBefore(letters, letters.Length)];
        _isFull = letters.Length == 0;
        if (_isFull) return;
        Remember(isTyping && !char.IsWhiteSpace(letters[0]));
        before = IsExact ? before + letters : Accents.Join(before, letters);
        Text = before + after;
        Caret = Anchor = before.Length;
    }

    /// <summary>Takes away what is selected, else everything from the cursor to a place.</summary>
    public void Delete(int place)
    {
        (int start, int end) = HasSelection ? (Start, End) : (Math.Min(Caret, place), Math.Max(Caret, place));
        if (start == end) return;
        Remember(goesOn: false);
        Text = Text.Remove(start, end - start);
        Caret = Anchor = start;
        _isFull = false;
    }

    public void MoveTo(int place, bool selects)
    {
        Caret = Math.Clamp(place, 0, Text.Length);
        if (!selects) Anchor = Caret;
        _isTyping = _isFull = false;
    }

    public void Select(int from, int to)
    {
        MoveTo(from, selects: false);
        MoveTo(to, selects: true);
    }

    /// <summary>The word or the gap at a place.</summary>
    public void SelectWord(int place)
    {
        if (Text.Length == 0) return;
        int at = Math.Min(place, Text.Length - 1);
        bool isWord = IsWord(Text[at]);
        (int from, int to) = (at, at + 1);
        while (from > 0 && IsWord(Text[from - 1]) == isWord && Text[from - 1] != '\n') from--;
        while (to < Text.Length && IsWord(Text[to]) == isWord && Text[to] != '\n') to++;
        Select(from, to);
    }

    public int Before(int place) => SignBefore(Text, place);

    /// <summary>What the backspace key takes: a whole sign, but of a Thai one only what was typed last.</summary>
    public int BackFrom(int place) => place > 0 && Text[place - 1] is '\u0E31' or (>= '\u0E33' and <= '\u0E3A') or (>= '\u0E47' and <= '\u0E4E') ? place - 1 : Before(place);

    public int After(int place) => place >= Text.Length ? Text.Length : place + StringInfo.GetNextTextElementLength(Text, place);

    /// <summary>The beginning of the word before a place.</summary>
    public int WordBefore(int place)
    {
        while (place > 0 && !IsWord(Text[place - 1])) place--;
        while (place > 0 && IsWord(Text[place - 1])) place--;
        return place;
    }

    /// <summary>The beginning of the next word.</summary>
    public int WordAfter(int place)
    {
        while (place < Text.Length && IsWord(Text[place])) place++;
        while (place < Text.Length && !IsWord(Text[place])) place++;
        return place;
    }

    public void Undo() => Return(_undo, _redo);

    public void Redo() => Return(_redo, _undo);

    private void Return(List<Step> from, List<Step> to)
    {
        if (from.Count == 0) return;
        to.Add(new Step(Text, Caret, Anchor));
        (Text, Caret, Anchor) = from[^1];
        from.RemoveAt(from.Count - 1);
        _isTyping = false;
    }

    private void Remember(bool goesOn)
    {
        _redo.Clear();
        if (!goesOn || !_isTyping) _undo.Add(new Step(Text, Caret, Anchor));
        if (_undo.Count > MostSteps) _undo.RemoveAt(0);
        _isTyping = goesOn;
    }

    /// <summary>Control signs have no picture. Where there is one line, breaks become spaces.</summary>
    private string Clean(string text)
    {
        if (!text.Any(char.IsControl)) return text;
        text = text.ReplaceLineEndings("\n").Replace('\t', ' ');
        if (!HasLines) text = text.Trim('\n').Replace('\n', ' ');
        return string.Concat(text.Where(static c => c == '\n' || !char.IsControl(c)));
    }

    /// <summary>Marks and the second halves of signs belong to their words.</summary>
    private static bool IsWord(char c) => char.IsLetterOrDigit(c) || char.IsSurrogate(c) || c is '_' or '\'' or '’'
        || char.GetUnicodeCategory(c) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;

    private static int CountSigns(string text)
    {
        int count = 0;
        for (int at = 0; at < text.Length; count++) at += StringInfo.GetNextTextElementLength(text, at);
        return count;
    }

    private static int PlaceAfter(string text, int signs)
    {
        int place = 0;
        for (int i = 0; i < signs && place < text.Length; i++) place += StringInfo.GetNextTextElementLength(text, place);
        return place;
    }

    /// <summary>Signs can only be told apart from the front.</summary>
    private static int SignBefore(string text, int place)
    {
        int before = 0;
        for (int next = 0; next < place; next += StringInfo.GetNextTextElementLength(text, next)) before = next;
        return before;
    }
}

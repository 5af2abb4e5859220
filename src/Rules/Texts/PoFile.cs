using System.Buffers;
using System.Text;

namespace Dravo.Rules;

/// <summary>A text in another language.</summary>
/// <param name="English">What was translated. Once the English text is another one, the translation no longer holds.</param>
/// <param name="Place">The file in which the English text stands.</param>
/// <param name="IsDoubtful">The English text has changed: somebody has to look at it again.</param>
public sealed record Translation(string Key, string English, string Text, string Place = "", bool IsDoubtful = false);

/// <summary>Translations as translators keep them: gettext's PO files, which all of their programs open.</summary>
/// <param name="Head">Remarks about the whole language: names and terms, and how the game speaks to the player.</param>
public sealed record PoFile(IReadOnlyList<string> Head, IReadOnlyList<Translation> Texts)
{
    private const string Doubtful = "#, fuzzy";

    /// <summary>Who has saved a whole file in a wrong way needn't hear of each line. What follows isn't read.</summary>
    private const int MostSlips = 20;

    /// <summary>What is read in place of a letter that isn't written in UTF-8.</summary>
    private const char OtherEncoding = '\uFFFD';

    /// <param name="told">Hears of each slip, and the text that has it is doubtful. Without somebody to hear of them the first one ends it.</param>
    public static PoFile Read(string path, Action<string>? told = null)
    {
        List<string> head = [];
        List<Translation> texts = [];
        Read(path, told, remark => { if (texts.Count == 0) head.Add(remark); }, entry => texts.Add(entry.Finish()));
        return new PoFile(head, texts);
    }

    /// <summary>Only tells of slips. Keeping the texts of all languages would take several times as long.</summary>
    public static void LookThrough(string path, Action<string> told) => Read(path, told, static _ => { }, static _ => { });

    private static void Read(string path, Action<string>? told, Action<string> remark, Action<Entry> found)
    {
        using StreamReader file = new StreamReader(path);
        char[] text = ArrayPool<char>.Shared.Rent((int)file.BaseStream.Length + 1);
        int length = file.ReadBlock(text), number = 0;
        Entry entry = new();
        (bool isEmpty, int slips) = (true, 0);
        foreach (Range part in text.AsSpan(0, length).Split('\n'))
        {
            number++;
            ReadOnlySpan<char> line = text.AsSpan(0, length)[part].TrimEnd('\r');
            if (line.Length == 0) Finish();
            else if (line is Doubtful) entry.IsDoubtful = true;
            else if (line[0] != '#')
            {
                bool isReadable = !line.Contains(OtherEncoding);
                if (isReadable && entry.Take(line)) continue;
                Tell($"{Path.GetFileName(path)} line {number}: '{line}' {(isReadable ? "belongs to no text" : "has letters in another encoding than UTF-8")}");
                entry.IsDoubtful = true;
                if (++slips == MostSlips) break;
            }
            else if (line is "#" or ['#', ' ', ..]) remark(line[1..].Trim().ToString());
        }
        Finish();
        ArrayPool<char>.Shared.Return(text);
        if (isEmpty) Tell($"{Path.GetFileName(path)} line {number}: the file ends without any text");

        void Finish()
        {
            if (entry.Key.Length > 0) found(entry);
            isEmpty &= entry.Key.Length == 0;
            entry.Clear();
        }

        void Tell(string slip)
        {
            if (told is null) throw new GameDataException(slip);
            told(slip);
        }
    }

    public void Write(string path, string code)
    {
        StringBuilder file = new StringBuilder();
        foreach (string line in Head) file.Append($"# {line}".TrimEnd()).Append('\n');
        file.Append($"""
            msgid ""
            msgstr ""
            "Language: {code}\n"
            "MIME-Version: 1.0\n"
            "Content-Type: text/plain; charset=UTF-8\n"
            "Content-Transfer-Encoding: 8bit\n"

            """.ReplaceLineEndings("\n"));
        foreach (Translation text in Texts)
        {
            file.Append('\n');
            if (text.Place.Length > 0) file.Append("#: ").Append(text.Place).Append('\n');
            if (text.IsDoubtful) file.Append(Doubtful).Append('\n');
            file.Append($"msgctxt {Quote(text.Key)}\nmsgid {Quote(text.English)}\nmsgstr {Quote(text.Text)}\n");
        }
        File.WriteAllText(path, file.ToString());
    }

    private static string Quote(string text) => $"\"{text.Replace("\\", "\\\\").Replace("\"", "\\\"").Replace("\n", "\\n")}\"";

    private sealed class Entry
    {
        private readonly StringBuilder _english = new();
        private readonly StringBuilder _text = new();
        private StringBuilder? _last;

        public StringBuilder Key { get; } = new();
        public bool IsDoubtful { get; set; }

        public void Clear()
        {
            Key.Clear();
            _english.Clear();
            _text.Clear();
            (_last, IsDoubtful) = (null, false);
        }

        public Translation Finish() => new(Key.ToString(), _english.ToString(), _text.ToString(), IsDoubtful: IsDoubtful);

        /// <summary>A member with its text, or the next piece of the text before.</summary>
        public bool Take(ReadOnlySpan<char> line)
        {
            int quote = line.IndexOf('"');
            if (quote < 0 || line.Length < quote + 2 || line[^1] != '"') return false;
            ReadOnlySpan<char> name = line[..quote].TrimEnd();
            _last = name switch { "msgctxt" => Key, "msgid" => _english, "msgstr" => _text, "" => _last, _ => null };
            if (_last is null || name.Length > 0 && _last.Length > 0) return false; // no member, or the same once more
            Unquote(line[(quote + 1)..^1], _last);
            return true;
        }

        private static void Unquote(ReadOnlySpan<char> text, StringBuilder into)
        {
            for (int escape; (escape = text.IndexOf('\\')) >= 0 && escape + 1 < text.Length; text = text[(escape + 2)..])
                into.Append(text[..escape]).Append(text[escape + 1] switch { 'n' => '\n', 't' => '\t', char other => other });
            into.Append(text);
        }
    }
}

/*
 * Holds a panel's own copy of painted vertices, runs and textures, because the board's list is
 * cleared for each painting, and adds them to a draw list on demand.
 */
using Dravo.Engine.Drawing;

namespace Dravo.Engine.Ui;

/// <summary>What a panel painted, kept until it paints again.</summary>
internal sealed class Picture
{
    private readonly List<Run> _runs = [];
    private readonly List<Texture> _textures = [];
    private Vertex[] _vertices = [];
    private int _count;

    public void Take(DrawList list)
    {
        _count = list.Count;
        // The buffer grows at least twofold and never shrinks, so _count, not its length, tells
        // what is valid.
        if (_vertices.Length < _count) _vertices = new Vertex[Math.Max(_count, _vertices.Length * 2)];
        list.Vertices.CopyTo(_vertices);
        _runs.Clear();
        _textures.Clear();
        for (int i = 0; i < list.Runs.Count; i++) _runs.Add(list.Runs[i]);
        for (int i = 0; i < list.Textures.Count; i++) _textures.Add(list.Textures[i]);
    }

    public void AddTo(DrawList list)
    {
        for (int i = 0; i < _runs.Count; i++)
        {
            (int page, int start) = _runs[i];
            // A run ends where the next starts. Negative pages index the textures by complement:
            // -1 is texture 0, -2 is texture 1.
            int end = i + 1 < _runs.Count ? _runs[i + 1].Start : _count;
            // Textures are numbered anew in each list.
            list.Add(page < 0 ? list.PageOf(_textures[~page]) : page, _vertices.AsSpan(start, end - start));
        }
    }
}

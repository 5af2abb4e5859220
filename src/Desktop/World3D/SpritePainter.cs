using System.Numerics;
using Dravo.Desktop.Graphics;
using Dravo.Engine.Effects;

namespace Dravo.Desktop.World3D;

/// <summary>Draws the flat pieces of effects: first everything that covers, then everything that shines.</summary>
public sealed class SpritePainter(Shader shader) : IDisposable
{
    private readonly record struct Corner(Vector3 Place, Vector2 OnShape, uint Colour);

    /// <summary>Neighbours in the list with the same texture.</summary>
    private readonly record struct Run(CardTexture Texture, bool IsLight, int Start);

    private readonly Dictionary<(SpriteShape, bool), CardTexture> _textures = [];
    private readonly Rectangles<Corner> _corners = new(new CornerPart(0, 3), new CornerPart(1, 2), new CornerPart(2, 4, IsBytes: true));

    /// <summary>The shape, and the place in the list.</summary>
    private readonly List<long> _shining = [];
    private readonly List<Run> _runs = [];
    private Corner[] _made = new Corner[1024];
    private int _count;

    public int DrawCalls { get; set; }

    /// <param name="writeCover">Covering sprites write alpha: for pictures on nothing.</param>
    public void Draw(Canvas target, List<Sprite> sprites, bool writeCover = false)
    {
        if (sprites.Count == 0) return;
        _count = 0;
        _runs.Clear();
        _shining.Clear();
        for (int i = 0; i < sprites.Count; i++)
        {
            if (sprites[i].IsLight) _shining.Add(((long)sprites[i].Shape << 32) + i);
            else Add(sprites[i]);
        }
        _shining.Sort(); // light adds up in any order, and neighbours of one shape are drawn at once
        for (int i = 0; i < _shining.Count; i++) Add(sprites[(int)_shining[i]]);
        _corners.Send(_made.AsSpan(0, _count));
        // Covering sprites must not write the glow mask in alpha, or dark smoke would shine.
        DrawMode covering = new DrawMode(writeCover ? Mixing.CoverCounted : Mixing.CoverColours, Depth.Tested), shining = new DrawMode(Mixing.Shine, Depth.Tested);
        for (int i = 0; i < _runs.Count; i++)
        {
            shader.Set("shape", _runs[i].Texture);
            _corners.Draw(_runs[i].Start, i + 1 < _runs.Count ? _runs[i + 1].Start : _count, target, _runs[i].IsLight ? shining : covering, shader);
            DrawCalls++;
        }
    }

    public void Dispose()
    {
        _corners.Dispose();
        foreach (CardTexture texture in _textures.Values) texture.Dispose();
    }

    private void Add(in Sprite sprite)
    {
        CardTexture texture = Find(sprite.Shape, isEndless: sprite.Scroll != Vector2.Zero);
        if (_runs.Count == 0 || _runs[^1].Texture != texture || _runs[^1].IsLight != sprite.IsLight) _runs.Add(new Run(texture, sprite.IsLight, _count));
        if (_count + 4 > _made.Length) Array.Resize(ref _made, _made.Length * 2);
        (float u, float v) = (sprite.Scroll.X % 1, sprite.Scroll.Y % 1);
        (uint start, uint end) = (Pack(sprite.StartColour), Pack(sprite.EndColour));
        _made[_count++] = new Corner(sprite.StartLeft, new Vector2(u, v), start);
        _made[_count++] = new Corner(sprite.StartRight, new Vector2(u, 1 + v), start);
        _made[_count++] = new Corner(sprite.EndRight, new Vector2(1 + u, 1 + v), end);
        _made[_count++] = new Corner(sprite.EndLeft, new Vector2(1 + u, v), end);
    }

    /// <summary>Each is painted when it is first shown: most scenes need few, and the first scene is waited for.</summary>
    private CardTexture Find(SpriteShape shape, bool isEndless)
    {
        if (!_textures.TryGetValue((shape, isEndless), out CardTexture? texture)) _textures.Add((shape, isEndless), texture = SpriteTextures.Paint(shape, isEndless));
        return texture;
    }

    private static uint Pack(Vector4 colour)
    {
        Vector4 bytes = Vector4.Clamp(colour, Vector4.Zero, Vector4.One) * 255;
        return (uint)bytes.X | (uint)bytes.Y << 8 | (uint)bytes.Z << 16 | (uint)bytes.W << 24;
    }
}

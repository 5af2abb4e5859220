using System.Numerics;
using Dravo.Engine.Effects;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>Draws the flat pieces of effects: first everything that covers, then everything that shines.</summary>
public sealed class SpritePainter : IDisposable
{
    // The numbers OpenGL gives to its ways of blending.
    private const int SourceAlpha = 0x0302;
    private const int OneMinusSourceAlpha = 0x0303;
    private const int AddEquation = 0x8006;

    private readonly Dictionary<SpriteShape, Texture2D> _textures = [];

    public int DrawCalls { get; set; }

    /// <summary>Call between BeginMode3D and EndMode3D.</summary>
    /// <param name="writeCover">Covering sprites write alpha: for pictures on nothing.</param>
    public void Draw(List<Sprite> sprites, bool writeCover = false)
    {
        if (sprites.Count == 0) return;
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableColorBlend();
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();

        // Covering sprites must not write the glow mask in alpha, or dark smoke would shine.
        Rlgl.SetBlendFactorsSeparate(
            SourceAlpha, OneMinusSourceAlpha, writeCover ? 1 : 0, writeCover ? OneMinusSourceAlpha : 1, AddEquation, AddEquation);
        Raylib.BeginBlendMode(BlendMode.CustomSeparate);
        DrawAll(sprites, false);
        Raylib.EndBlendMode();

        Raylib.BeginBlendMode(BlendMode.Additive);
        DrawAll(sprites, true);
        Raylib.EndBlendMode();

        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableDepthMask();
    }

    public void Dispose()
    {
        foreach (Texture2D texture in _textures.Values)
        {
            Raylib.UnloadTexture(texture);
        }
    }

    private void DrawAll(List<Sprite> sprites, bool areLight)
    {
        for (int i = 0; i < sprites.Count; i++)
        {
            if (sprites[i].IsLight == areLight)
            {
                Draw(sprites[i]);
            }
        }
        Rlgl.SetTexture(0);
        Rlgl.DrawRenderBatchActive();
        DrawCalls++;
    }

    private void Draw(in Sprite sprite)
    {
        (float u, float v) = (sprite.Scroll.X % 1, sprite.Scroll.Y % 1);
        if (sprite.Scroll != Vector2.Zero) Wrap(sprite.Shape, TextureWrap.Repeat);
        Rlgl.SetTexture(Find(sprite.Shape).Id);
        Rlgl.Begin(DrawMode.Quads);
        SetColour(sprite.StartColour);
        AddCorner(sprite.StartLeft, u, v);
        AddCorner(sprite.StartRight, u, 1 + v);
        SetColour(sprite.EndColour);
        AddCorner(sprite.EndRight, 1 + u, 1 + v);
        AddCorner(sprite.EndLeft, 1 + u, v);
        Rlgl.End();
        if (sprite.Scroll != Vector2.Zero) Wrap(sprite.Shape, TextureWrap.Clamp);
    }

    /// <summary>Scrolling pictures go on at their edge; they are few, so that each may have a call of its own.</summary>
    private void Wrap(SpriteShape shape, TextureWrap wrap)
    {
        Rlgl.DrawRenderBatchActive();
        Raylib.SetTextureWrap(Find(shape), wrap);
        DrawCalls++;
    }

    /// <summary>Each is painted when it is first shown: most scenes need few, and the first scene is waited for.</summary>
    private Texture2D Find(SpriteShape shape)
    {
        if (!_textures.TryGetValue(shape, out Texture2D texture)) _textures[shape] = texture = TextureUploader.Upload(shape);
        return texture;
    }

    private static void SetColour(Vector4 colour)
    {
        Vector4 bytes = Vector4.Clamp(colour, Vector4.Zero, Vector4.One) * 255;
        Rlgl.Color4ub((byte)bytes.X, (byte)bytes.Y, (byte)bytes.Z, (byte)bytes.W);
    }

    private static void AddCorner(Vector3 place, float u, float v)
    {
        Rlgl.TexCoord2f(u, v);
        Rlgl.Vertex3f(place.X, place.Y, place.Z);
    }
}

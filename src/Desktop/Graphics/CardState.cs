/*
 * Remembers the OpenGL state that was set last and skips calls that would set it again. Begin
 * brings this memory and the card to a common start; after that, canvases, programs, vertex
 * arrays, textures and draw modes must be set through these methods, since a direct call would
 * leave the memory wrong. The Forget methods belong with deletion, because OpenGL may hand out a
 * deleted number again and the new object would be taken for the bound one.
 */
using Silk.NET.OpenGL;

namespace Dravo.Desktop.Graphics;

/// <summary>What the graphics card was told last, so that it is told only what changes.</summary>
internal static class CardState
{
    /// <summary>No shader has so many pictures.</summary>
    public const int NumbersSlot = TextureSlots - 1;

    private const int TextureSlots = 16;

    private static readonly uint[] s_textures = new uint[TextureSlots];
    private static uint s_canvas;
    private static PictureArea s_place;
    private static uint s_program;
    private static uint s_corners;
    private static int s_slot;
    private static DrawMode s_mode;

    private static GL Gl => GraphicsCard.Api;

    public static void Begin()
    {
        // Zeros are what a new OpenGL context has bound; the empty place makes the first Open with
        // a real one set the viewport.
        Array.Clear(s_textures);
        (s_canvas, s_place, s_program, s_corners, s_slot, s_mode) = (0, default, 0, 0, 0, default);
        // By default rows are padded to multiples of 4 bytes; with 1, a row of 5 bytes takes 5 and
        // not 8.
        Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        Gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        Gl.DepthFunc(DepthFunction.Lequal);
        Gl.DepthMask(false);
    }

    public static void Open(Canvas canvas)
    {
        OpenFramebuffer(canvas.Framebuffer);
        // Compared apart from the framebuffer, because a canvas can get a new place while it stays
        // bound.
        if (s_place == canvas.Place) return;
        s_place = canvas.Place;
        Gl.Viewport(s_place.X, s_place.Y, (uint)s_place.Width, (uint)s_place.Height);
    }

    public static void OpenFramebuffer(uint number)
    {
        if (s_canvas == number) return;
        s_canvas = number;
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, number);
        FinishedPictures.KeepLast();
    }

    /// <summary>For copies from one canvas to another.</summary>
    public static void OpenBoth(uint source, uint target)
    {
        OpenFramebuffer(target);
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source);
        // Reading and drawing now have separate bindings, so a number that stands for no
        // framebuffer makes the next OpenFramebuffer bind both.
        s_canvas = uint.MaxValue;
    }

    public static void Use(in DrawMode mode)
    {
        if (mode == s_mode) return;
        if (mode.Mixing != s_mode.Mixing) Mix(mode.Mixing);
        if (mode.Depth != s_mode.Depth) Order(mode.Depth);
        if (mode.Hidden != s_mode.Hidden) Hide(mode.Hidden);
        if (mode.Within != s_mode.Within) Limit(mode.Within);
        // Stored last, because Mix, Order, Hide and Limit compare with the old mode to decide what
        // to switch on.
        s_mode = mode;
    }

    public static void UseProgram(uint number)
    {
        if (s_program == number) return;
        s_program = number;
        Gl.UseProgram(number);
    }

    public static void UseCorners(uint vertexArray)
    {
        if (s_corners == vertexArray) return;
        s_corners = vertexArray;
        Gl.BindVertexArray(vertexArray);
    }

    public static void UseTexture(int slot, uint number)
    {
        if (s_textures[slot] == number) return;
        ChooseSlot(slot);
        s_textures[slot] = number;
        Gl.BindTexture(TextureTarget.Texture2D, number);
    }

    /// <summary>Lets shaders read a buffer that this texture stands for.</summary>
    public static void UseNumbers(uint number)
    {
        ChooseSlot(NumbersSlot);
        Gl.BindTexture(TextureTarget.TextureBuffer, number);
    }

    /// <summary>For changing it.</summary>
    public static void ChooseTexture(uint number)
    {
        UseTexture(0, number);
        // UseTexture returns early if slot 0 already has the texture, and another slot may then be
        // active.
        ChooseSlot(0);
    }

    /// <summary>Its number may be given to another one.</summary>
    public static void ForgetTexture(uint number)
    {
        for (int slot = 0; slot < TextureSlots; slot++)
            if (s_textures[slot] == number) s_textures[slot] = 0;
    }

    public static void ForgetFramebuffer(uint number)
    {
        // Not 0, which stands for the window: the next open must bind whatever it asks for.
        if (s_canvas == number) s_canvas = uint.MaxValue;
    }

    public static void ForgetProgram(uint number)
    {
        // OpenGL keeps a deleted program alive while it is in use, so it is put out of use here.
        if (s_program == number) UseProgram(0);
    }

    public static void ForgetCorners(uint vertexArray)
    {
        if (s_corners == vertexArray) UseCorners(0);
    }

    private static void ChooseSlot(int slot)
    {
        if (s_slot == slot) return;
        s_slot = slot;
        Gl.ActiveTexture(TextureUnit.Texture0 + slot);
    }

    private static void Mix(Mixing mixing)
    {
        if (mixing == Mixing.None)
        {
            Gl.Disable(EnableCap.Blend);
            return;
        }
        if (s_mode.Mixing == Mixing.None) Gl.Enable(EnableCap.Blend);
        switch (mixing)
        {
            case Mixing.Cover:
                Gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
                break;
            case Mixing.CoverMultiplied:
                // The colour already contains its alpha, so it is added in full.
                Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
                break;
            case Mixing.CoverColours:
                Gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.One);
                break;
            case Mixing.CoverCounted:
                // Alpha adds up here: 0.5 over 0.5 gives 0.5 + 0.5 × 0.5 = 0.75.
                Gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
                break;
            case Mixing.Shine:
                Gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.One);
                break;
        }
    }

    private static void Order(Depth depth)
    {
        if (depth == Depth.Ignored) Gl.Disable(EnableCap.DepthTest);
        else if (s_mode.Depth == Depth.Ignored) Gl.Enable(EnableCap.DepthTest);
        // Clearing obeys this mask too, which is why Canvas.Clear asks for Depth.Kept first.
        Gl.DepthMask(depth == Depth.Kept);
    }

    private static void Hide(Face side)
    {
        if (side == Face.None)
        {
            Gl.Disable(EnableCap.CullFace);
            return;
        }
        if (s_mode.Hidden == Face.None) Gl.Enable(EnableCap.CullFace);
        Gl.CullFace(side == Face.Front ? TriangleFace.Front : TriangleFace.Back);
    }

    private static void Limit(PictureArea? area)
    {
        if (area is not { } part)
        {
            Gl.Disable(EnableCap.ScissorTest);
            return;
        }
        // Going from one area to another needs only the new rectangle, as the test is already on.
        if (s_mode.Within is null) Gl.Enable(EnableCap.ScissorTest);
        Gl.Scissor(part.X, part.Y, (uint)part.Width, (uint)part.Height);
    }
}

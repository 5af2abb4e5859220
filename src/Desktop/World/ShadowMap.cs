/*
 * Draws depth alone into a square texture and hands it to shaders that look up shadows. Centre and
 * Extent are to be set before Describe, which sends the sun's axes and the covered area to a
 * shader. Render fills the texture, and Bind then makes it readable for a shader.
 */
using System.Numerics;
using Raylib_cs;

namespace Dravo.Engine.Figures;

/// <summary>A depth picture from the sun's point of view.</summary>
public sealed class ShadowMap : IDisposable
{
    /// <summary>A texture slot that Raylib's DrawMesh leaves alone.</summary>
    private const int TextureSlot = 10;

    private readonly uint framebuffer;
    private readonly uint depthTexture;

    public ShadowMap(int size)
    {
        Size = size;
        framebuffer = Rlgl.LoadFramebuffer();
        // False asks for a texture instead of a renderbuffer, since shaders have to read the depth
        // later.
        depthTexture = Rlgl.LoadTextureDepth(size, size, false);
        Rlgl.FramebufferAttach(
            framebuffer, depthTexture, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
    }

    public int Size { get; }

    /// <summary>Middle of the area that has shadows.</summary>
    public Vector3 Centre { get; set; }

    /// <summary>Half the width and half the depth of that area.</summary>
    public Vector2 Extent { get; set; } = new(3, 6);

    public void Render(Action draw)
    {
        // Flat pictures still waiting in the batch would otherwise land in this framebuffer.
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableFramebuffer(framebuffer);
        Rlgl.Viewport(0, 0, Size, Size);
        Rlgl.ClearScreenBuffers();
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableBackfaceCulling();
        draw();
        Rlgl.EnableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.DisableFramebuffer();
        // The window is the target again after this, so Render belongs before a canvas is opened,
        // not inside its drawing.
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    public void Describe(ShaderProgram program, Vector3 toSun)
    {
        // The direction must have length 1 and must not be vertical, or the cross product has no
        // length to normalise. For (1, 0, 0), right is (0, 0, -1) and up is (0, 1, 0).
        Vector3 right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, toSun));
        program.Set("toSun", toSun);
        program.Set("shadowCentre", Centre);
        program.Set("shadowRight", right);
        program.Set("shadowUp", Vector3.Cross(toSun, right));
        program.Set("shadowExtent", Extent);
    }

    public void Bind(ShaderProgram program)
    {
        Rlgl.ActiveTextureSlot(TextureSlot);
        Rlgl.EnableTexture(depthTexture);
        // Later texture calls expect slot 0 to be active and would otherwise replace the shadow
        // map.
        Rlgl.ActiveTextureSlot(0);
        program.Set("shadowMap", TextureSlot);
        program.Set("shadowMapSize", (float)Size);
    }

    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(framebuffer);
        Rlgl.UnloadTexture(depthTexture);
    }
}

using System.Numerics;
using Dravo.Desktop.Window;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>A depth picture from the sun's point of view.</summary>
public sealed class ShadowMap : IDisposable
{
    /// <summary>A texture slot that Raylib's DrawMesh leaves alone.</summary>
    private const int TextureSlot = 10;

    private readonly uint _framebuffer;
    private readonly uint _depthTexture;

    public ShadowMap(int size)
    {
        Size = size;
        _framebuffer = Rlgl.LoadFramebuffer();
        _depthTexture = Rlgl.LoadTextureDepth(size, size, false);
        Rlgl.FramebufferAttach(
            _framebuffer, _depthTexture, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
    }

    public int Size { get; }

    /// <summary>Middle of the area that has shadows.</summary>
    public Vector3 Centre { get; set; }

    /// <summary>Half the width and half the depth of that area.</summary>
    public Vector2 Extent { get; set; } = new(3, 6);

    /// <summary>What is drawn until <see cref="Close"/> throws shadows.</summary>
    /// <param name="under">Shadows that are there already.</param>
    public void Open(ShadowMap? under = null)
    {
        Rlgl.DrawRenderBatchActive();
        if (under is not null) Framebuffers.Copy(under._framebuffer, _framebuffer, Size, Size, Framebuffers.Depth);
        Rlgl.EnableFramebuffer(_framebuffer);
        Rlgl.Viewport(0, 0, Size, Size);
        if (under is null) Rlgl.ClearScreenBuffers();
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableBackfaceCulling();
    }

    public static void Close()
    {
        Rlgl.EnableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.DisableFramebuffer();
        (int width, int height) = GameWindow.PixelSize;
        Rlgl.Viewport(0, 0, width, height);
        FinishedPictures.KeepLast();
    }

    public void Describe(ShaderProgram program, Vector3 toSun)
    {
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
        Rlgl.EnableTexture(_depthTexture);
        Rlgl.ActiveTextureSlot(0);
        program.Set("shadowMap", TextureSlot);
        program.Set("shadowMapSize", (float)Size);
    }

    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(_framebuffer);
        Rlgl.UnloadTexture(_depthTexture);
    }
}

using Silk.NET.OpenGL;

namespace Dravo.Desktop.Graphics;

/// <summary>What a corner tells the shader under one number (its layout's location).</summary>
/// <param name="Count">Of the values, which are whole numbers of a byte, as shares of 255, or fractions.</param>
internal readonly record struct CornerPart(uint Place, int Count, bool IsBytes = false)
{
    public int Size => IsBytes ? Count : Count * sizeof(float);

    /// <param name="step">From one corner to the next.</param>
    /// <param name="start">Of the first one in the buffer that is bound.</param>
    public unsafe void Describe(int step, nint start)
    {
        GL gl = GraphicsCard.Api;
        gl.EnableVertexAttribArray(Place);
        gl.VertexAttribPointer(Place, Count, IsBytes ? VertexAttribPointerType.UnsignedByte : VertexAttribPointerType.Float, IsBytes, (uint)step, (void*)start);
    }
}

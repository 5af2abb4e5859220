using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Dravo.Desktop.Graphics;

/// <summary>A named value of a shader, which is sent when something is drawn by it and only if it has changed.</summary>
/// <param name="location">Below zero if the shader has no such value, or has no use for it.</param>
internal sealed class Setting(int location)
{
    private Vector4[] _values = [];
    private int _count;
    private SettingKind _kind;
    private bool _isWaiting;

    public bool IsUsed => location >= 0;

    /// <summary>Where the card keeps this texture for the shader.</summary>
    public int Slot { get; set; } = -1;

    /// <returns>Whether it has to be sent and doesn't wait for that already.</returns>
    public bool Change(SettingKind kind, ReadOnlySpan<Vector4> values)
    {
        if (!IsUsed || MemoryMarshal.AsBytes(values).SequenceEqual(MemoryMarshal.AsBytes(_values.AsSpan(0, _count)))) return false;
        if (_values.Length < values.Length) _values = new Vector4[values.Length];
        values.CopyTo(_values);
        (_kind, _count) = (kind, values.Length);
        bool isNew = !_isWaiting;
        _isWaiting = true;
        return isNew;
    }

    public unsafe void Send()
    {
        _isWaiting = false;
        GL gl = GraphicsCard.Api;
        Vector4 first = _values[0];
        switch (_kind)
        {
            case SettingKind.Whole:
                gl.Uniform1(location, (int)first.X);
                break;
            case SettingKind.One:
                gl.Uniform1(location, first.X);
                break;
            case SettingKind.Two:
                gl.Uniform2(location, first.X, first.Y);
                break;
            case SettingKind.Three:
                gl.Uniform3(location, first.X, first.Y, first.Z);
                break;
            case SettingKind.Four:
                fixed (Vector4* values = _values) gl.Uniform4(location, (uint)_count, (float*)values);
                break;
            case SettingKind.Matrix:
                fixed (Vector4* values = _values) gl.UniformMatrix4(location, 1, false, (float*)values);
                break;
        }
    }
}

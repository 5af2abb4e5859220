/*
 * Packs a number or vector into four floats with a kind, so that callers can hand plain values to
 * Shader.Set; Setting.Send then picks the OpenGL call by that kind.
 */
using System.Numerics;

namespace Dravo.Desktop.Graphics;

public enum SettingKind
{
    Whole,
    One,
    Two,
    Three,
    Four,
    Matrix,
}

/// <summary>One number for a shader, or up to four.</summary>
public readonly record struct SettingValue(SettingKind Kind, Vector4 Parts)
{
    public static implicit operator SettingValue(int value) => new(SettingKind.Whole, new Vector4(value));

    public static implicit operator SettingValue(float value) => new(SettingKind.One, new Vector4(value));

    /// <summary>
    /// Unused parts are zeros, since Setting.Change compares all sixteen bytes to find out whether
    /// anything changed.
    /// </summary>
    public static implicit operator SettingValue(Vector2 value) => new(SettingKind.Two, new Vector4(value, 0, 0));

    public static implicit operator SettingValue(Vector3 value) => new(SettingKind.Three, new Vector4(value, 0));

    public static implicit operator SettingValue(Vector4 value) => new(SettingKind.Four, value);
}

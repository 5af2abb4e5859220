using System.Numerics;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>A shader with named settings.</summary>
public sealed class ShaderProgram : IDisposable
{
    private readonly Dictionary<string, int> _locations = [];
    private readonly Shader _shader;

    /// <param name="vertexFile">Null for a pass over the whole picture.</param>
    public ShaderProgram(string? vertexFile, string fragmentFile)
    {
        string? vertexCode = vertexFile == null ? null : File.ReadAllText(vertexFile);
        _shader = Raylib.LoadShaderFromMemory(vertexCode, File.ReadAllText(fragmentFile));
        Material = Raylib.LoadMaterialDefault() with { Shader = _shader };
    }

    public Raylib_cs.Material Material { get; }

    public void Set(string name, float value)
    {
        Raylib.SetShaderValue(_shader, Find(name), value, ShaderUniformDataType.Float);
    }

    public void Set(string name, int value)
    {
        Raylib.SetShaderValue(_shader, Find(name), value, ShaderUniformDataType.Int);
    }

    public void Set(string name, Vector2 value)
    {
        Raylib.SetShaderValue(_shader, Find(name), value, ShaderUniformDataType.Vec2);
    }

    public void Set(string name, Vector3 value)
    {
        Raylib.SetShaderValue(_shader, Find(name), value, ShaderUniformDataType.Vec3);
    }

    public void Set(string name, Vector4 value)
    {
        Raylib.SetShaderValue(_shader, Find(name), value, ShaderUniformDataType.Vec4);
    }

    public void Set(string name, Vector4[] values)
    {
        Raylib.SetShaderValueV(_shader, Find(name), values, ShaderUniformDataType.Vec4, values.Length);
    }

    /// <summary>Call while the shader is in use; Raylib forgets the texture after the next draw.</summary>
    public void Set(string name, Texture2D value) => Raylib.SetShaderValueTexture(_shader, Find(name), value);

    /// <summary>Flat pictures are drawn with this shader until <see cref="End"/>.</summary>
    public void Begin() => Raylib.BeginShaderMode(_shader);

    public static void End() => Raylib.EndShaderMode();

    public void Dispose() => Raylib.UnloadShader(_shader);

    private int Find(string name)
    {
        if (!_locations.TryGetValue(name, out int location))
        {
            location = Raylib.GetShaderLocation(_shader, name);
            _locations.Add(name, location);
        }
        return location;
    }
}

using System.Numerics;
using System.Text.RegularExpressions;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>A shader with named settings.</summary>
public sealed partial class ShaderProgram : IDisposable
{
    private readonly Dictionary<string, int> _locations = [];
    private readonly Shader _shader;

    /// <param name="vertexFile">Null for a pass over the whole picture.</param>
    /// <param name="traits">What the code asks for by #ifdef.</param>
    public ShaderProgram(string? vertexFile, string fragmentFile, params string[] traits)
    {
        _shader = Raylib.LoadShaderFromMemory(vertexFile is null ? null : Read(vertexFile, traits), Read(fragmentFile, traits));
        Material = Raylib.LoadMaterialDefault() with { Shader = _shader };
    }

    public Raylib_cs.Material Material { get; }

    public void Set<T>(string name, T value) where T : unmanaged => Raylib.SetShaderValue(_shader, Find(name), value, TypeOf<T>());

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

    /// <summary>The first line tells the version and has to stay the first.</summary>
    private static string Read(string file, string[] traits)
    {
        string code = Include().Replace(File.ReadAllText(file), other => File.ReadAllText(Path.Combine(Path.GetDirectoryName(file)!, other.Groups[1].Value)));
        return code.Insert(code.IndexOf('\n') + 1, string.Concat(traits.Select(static trait => $"#define {trait}\n")));
    }

    private static ShaderUniformDataType TypeOf<T>() =>
        typeof(T) == typeof(float) ? ShaderUniformDataType.Float
        : typeof(T) == typeof(int) ? ShaderUniformDataType.Int
        : typeof(T) == typeof(Vector2) ? ShaderUniformDataType.Vec2
        : typeof(T) == typeof(Vector3) ? ShaderUniformDataType.Vec3
        : typeof(T) == typeof(Vector4) ? ShaderUniformDataType.Vec4
        : throw new NotSupportedException($"shaders have no {typeof(T).Name}");

    [GeneratedRegex("^#include \"(.+)\"", RegexOptions.Multiline)]
    private static partial Regex Include();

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

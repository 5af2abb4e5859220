/*
 * Loads a shader from source files and sets its uniforms by name. The Set methods look up a
 * location through Find, which asks the graphics library once for each name and remembers the
 * answer. Meshes are drawn with the shader through Material, flat pictures inside Use.
 */
using System.Numerics;
using Raylib_cs;

namespace Dravo.Engine.Figures;

/// <summary>A shader with named settings.</summary>
public sealed class ShaderProgram : IDisposable
{
    private readonly Dictionary<string, int> locations = [];
    private readonly Shader shader;

    /// <param name="vertexFile">Null for a pass over the whole picture.</param>
    public ShaderProgram(string? vertexFile, string fragmentFile)
    {
        // With null, Raylib puts in its own default vertex shader.
        string? vertexCode = vertexFile == null ? null : File.ReadAllText(vertexFile);
        shader = Raylib.LoadShaderFromMemory(vertexCode, File.ReadAllText(fragmentFile));
        Material = Raylib.LoadMaterialDefault() with { Shader = shader };
    }

    public Material Material { get; }

    public void Set(string name, float value)
    {
        Raylib.SetShaderValue(shader, Find(name), value, ShaderUniformDataType.Float);
    }

    /// <summary>
    /// Serves samplers too: the value is then the number of the texture slot to read from.
    /// </summary>
    public void Set(string name, int value)
    {
        Raylib.SetShaderValue(shader, Find(name), value, ShaderUniformDataType.Int);
    }

    public void Set(string name, Vector2 value)
    {
        Raylib.SetShaderValue(shader, Find(name), value, ShaderUniformDataType.Vec2);
    }

    public void Set(string name, Vector3 value)
    {
        Raylib.SetShaderValue(shader, Find(name), value, ShaderUniformDataType.Vec3);
    }

    public void Set(string name, Vector4 value)
    {
        Raylib.SetShaderValue(shader, Find(name), value, ShaderUniformDataType.Vec4);
    }

    public void Set(string name, Vector4[] values)
    {
        // The count is in vectors, not floats: an array of 6 vectors fills 6 elements of the
        // uniform.
        Raylib.SetShaderValueV(shader, Find(name), values, ShaderUniformDataType.Vec4, values.Length);
    }

    /// <summary>Call while the shader is in use; Raylib forgets the texture after the next draw.</summary>
    public void Set(string name, Texture2D value) => Raylib.SetShaderValueTexture(shader, Find(name), value);

    /// <summary>Draws flat pictures with this shader.</summary>
    public void Use(Action draw)
    {
        // Raylib collects flat pictures in a batch. Leaving shader mode draws what is waiting, so
        // the pictures queued by the callback get this shader.
        Raylib.BeginShaderMode(shader);
        draw();
        Raylib.EndShaderMode();
    }

    public void Dispose() => Raylib.UnloadShader(shader);

    private int Find(string name)
    {
        if (!locations.TryGetValue(name, out int location))
        {
            location = Raylib.GetShaderLocation(shader, name);
            // A name the shader lacks gives -1, which is remembered as well; setting a value there
            // has no effect.
            locations.Add(name, location);
        }
        return location;
    }
}

/*
 * Compiles and links a vertex and a fragment shader, then holds their values back until a draw
 * needs them. The Set methods store a value in the Setting of that name and queue it if it
 * changed; textures go into numbered slots instead. Begin, which Fill, Mesh.Draw and
 * Rectangles.Draw call before they draw, opens the target, sets the mode and the program, sends
 * the queue and puts each texture into its slot. So whatever a draw is to use must be set before
 * Begin.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Dravo.Engine;
using Silk.NET.OpenGL;

namespace Dravo.Desktop.Graphics;

/// <summary>A program on the graphics card. Its settings stay until they are changed.</summary>
public sealed partial class Shader : IDisposable
{
    private readonly Dictionary<string, Setting> _settings = [];
    private readonly List<Setting> _changed = [];
    private readonly List<CardTexture?> _textures = [];
    private readonly uint _program;

    /// <param name="vertexFile">Null for a pass over the whole picture.</param>
    /// <param name="traits">What the code asks for by #ifdef.</param>
    public Shader(string? vertexFile, string fragmentFile, params string[] traits)
    {
        uint vertices = Compile(ShaderType.VertexShader, vertexFile ?? ContentFolder.At("shaders", "picture.vs"), traits);
        uint fragments = Compile(ShaderType.FragmentShader, fragmentFile, traits);
        _program = Gl.CreateProgram();
        Gl.AttachShader(_program, vertices);
        Gl.AttachShader(_program, fragments);
        Gl.LinkProgram(_program);
        // OpenGL only marks attached shaders for deletion; they go when the program does.
        Gl.DeleteShader(vertices);
        Gl.DeleteShader(fragments);
        if (Gl.GetProgram(_program, ProgramPropertyARB.LinkStatus) == 0) throw new InvalidDataException($"{fragmentFile}: {Gl.GetProgramInfoLog(_program)}");
    }

    private static GL Gl => GraphicsCard.Api;

    public void Set(string name, SettingValue value) => Change(name, value.Kind, [value.Parts]);

    public void Set(string name, ReadOnlySpan<Vector4> values) => Change(name, SettingKind.Four, values);

    /// <summary>
    /// The rows go out in order and OpenGL reads them as columns, so matrix * vector in a shader
    /// equals Vector4.Transform here.
    /// </summary>
    public void Set(string name, in Matrix4x4 value) => Change(name, SettingKind.Matrix, [value.X, value.Y, value.Z, value.W]);

    public void Set(string name, CardTexture value)
    {
        Setting setting = Find(name);
        if (!setting.IsUsed) return;
        // The first texture under a name takes the next slot, 0, then 1 and so on, and the sampler
        // is told that number once; later textures only replace the entry.
        if (setting.Slot < 0)
        {
            setting.Slot = _textures.Count;
            _textures.Add(null);
            Set(name, setting.Slot);
        }
        _textures[setting.Slot] = value;
    }

    /// <summary>Draws over the whole of a picture.</summary>
    public void Fill(Canvas target, Mixing mixing = Mixing.None)
    {
        Begin(target, new DrawMode(mixing));
        CardState.UseCorners(GraphicsCard.NoCorners);
        Gl.DrawArrays(PrimitiveType.TriangleStrip, 0, 4);
    }

    public void Dispose()
    {
        CardState.ForgetProgram(_program);
        Gl.DeleteProgram(_program);
    }

    /// <summary>What is drawn next is drawn by this shader.</summary>
    internal void Begin(Canvas target, in DrawMode mode)
    {
        CardState.Open(target);
        CardState.Use(mode);
        CardState.UseProgram(_program);
        // Uniforms go to the program in use, so this has to follow UseProgram.
        foreach (Setting setting in _changed) setting.Send();
        _changed.Clear();
        // The number is read at each draw, so a texture that was disposed of after Set counts as 0
        // here.
        for (int slot = 0; slot < _textures.Count; slot++) CardState.UseTexture(slot, _textures[slot]!.Number);
    }

    private void Change(string name, SettingKind kind, ReadOnlySpan<Vector4> values)
    {
        Setting setting = Find(name);
        // False also for a setting that is queued already, so each is in _changed at most once.
        if (!setting.Change(kind, values)) return;
        _changed.Add(setting);
    }

    private Setting Find(string name)
    {
        // A name that the shader lacks is remembered too, with location -1, and its values are
        // dropped without an error.
        if (!_settings.TryGetValue(name, out Setting? setting)) _settings.Add(name, setting = new Setting(Gl.GetUniformLocation(_program, name)));
        return setting;
    }

    private static uint Compile(ShaderType type, string file, string[] traits)
    {
        uint shader = Gl.CreateShader(type);
        Gl.ShaderSource(shader, Read(file, traits));
        Gl.CompileShader(shader);
        return Gl.GetShader(shader, ShaderParameterName.CompileStatus) != 0 ? shader : throw new InvalidDataException($"{file}: {Gl.GetShaderInfoLog(shader)}");
    }

    /// <summary>The first line tells the version and has to stay the first.</summary>
    private static string Read(string file, string[] traits)
    {
        // Paths count from the folder of the including file. Text that was put in isn't searched
        // again, so an #include inside it stays as it stands.
        string code = Include().Replace(File.ReadAllText(file), other => File.ReadAllText(Path.Combine(Path.GetDirectoryName(file)!, other.Groups[1].Value)));
        return code.Insert(code.IndexOf('\n') + 1, string.Concat(traits.Select(static trait => $"#define {trait}\n")));
    }

    [GeneratedRegex("^#include \"(.+)\"", RegexOptions.Multiline)]
    private static partial Regex Include();
}

using System.Numerics;
using Dravo.Desktop.Graphics;
using Dravo.Engine;
using Dravo.Engine.Effects;
using Dravo.Engine.Figures;

namespace Dravo.Desktop.World3D;

/// <summary>Draws meshes with any of the world's shaders, one call each, and counts them.</summary>
public sealed class MeshPainter : IDisposable
{
    /// <summary>For what is seen from outside.</summary>
    public static readonly DrawMode Solid = new(Mixing.None, Depth.Kept, Face.Back);

    /// <summary>For what is seen from inside, such as the lines round figures.</summary>
    private static readonly DrawMode s_inside = Solid with { Hidden = Face.Front };

    /// <summary>For what throws shadows.</summary>
    public static readonly DrawMode Shade = Solid with { Hidden = Face.None };

    private readonly Dictionary<MeshData, (Mesh Mesh, int Place)> _meshes = new(ReferenceEqualityComparer.Instance);
    private readonly Vector4[] _boneRows = new Vector4[Bones.ShaderLimit * 3];
    private int _place;

    public int DrawCalls { get; set; }

    public int Triangles { get; set; }

    public void DrawShadows(Canvas target, IReadOnlyList<Model> figures, Shader shader, DetailLevel detail)
    {
        foreach (Model figure in figures)
            if (FindLook(figure).Dissolve.W < 0.5f) Draw(target, Shade, figure, shader, detail);
    }

    public void DrawBodies(Canvas target, IReadOnlyList<Model> figures, WorldShaders shaders, DetailLevel detail)
    {
        foreach (Model figure in figures)
        {
            FigureLook look = FindLook(figure);
            Shader shader = look.Dissolve.W > 0 ? shaders.DissolvingFigure : shaders.Figure;
            shader.Set("flash", look.Flash);
            shader.Set("dissolve", look.Dissolve);
            shader.Set("tint", FindTint(figure.SharedMaterial));
            Draw(target, figure.IsMirrored ? s_inside : Solid, figure, shader, detail); // a mirrored figure is inside out
        }
        shaders.Figure.Set("flash", Vector4.Zero);
        shaders.Figure.Set("tint", new Vector4(1, 1, 1, 0));
    }

    /// <summary>Lines round the figures, which are the insides of slightly larger ones.</summary>
    public void DrawOutlines(Canvas target, IReadOnlyList<Model> figures, Shader shader, DetailLevel detail)
    {
        foreach (Model figure in figures)
            if (FindLook(figure).Dissolve.W <= 0.02f) Draw(target, figure.IsMirrored ? Solid : s_inside, figure, shader, detail);
    }

    public void DrawProps(Canvas target, in DrawMode mode, IReadOnlyList<PropRenderer> props, Shader shader)
    {
        foreach (PropRenderer prop in props)
            foreach (MeshData mesh in prop.Shape.Meshes) Draw(target, mode, Find(mesh), shader, Handedness.Flip(prop.Object.ToWorld));
    }

    /// <summary>Draws something that has no bones.</summary>
    /// <param name="place">In the space of descriptions.</param>
    public void Draw(Canvas target, in DrawMode mode, Mesh mesh, Shader shader, in Matrix4x4 place)
    {
        SetBone(0, place);
        Draw(target, mode, mesh, shader, bones: 1);
    }

    public void Dispose()
    {
        foreach ((Mesh mesh, _) in _meshes.Values) mesh.Dispose();
    }

    /// <summary>Call it when the player goes to another place. What was drawn in none of the last ones gives its memory back, as figures do.</summary>
    public void ForgetOld()
    {
        _place++;
        foreach ((MeshData data, (Mesh mesh, int place)) in _meshes)
        {
            if (_place - place <= FigureLibrary.PlacesKept) continue;
            mesh.Dispose();
            _meshes.Remove(data);
        }
    }

    /// <summary>What multiplies the figure's own colours, and how far these turn grey before that.</summary>
    private static Vector4 FindTint(Engine.Material material) =>
        (material.Has("_Color") ? material.GetColour("_Color") * 2 : Vector4.One) with { W = material.GetFloat("_Grey") };

    /// <summary>A material that fades takes the figure away bit by bit.</summary>
    private static FigureLook FindLook(Model figure) =>
        figure.SharedMaterial.Has("_Fade")
            ? figure.Look with { Dissolve = new Vector4(0.8f, 0.85f, 1, 1 - figure.SharedMaterial.GetFloat("_Fade")) }
            : figure.Look;

    private void Draw(Canvas target, in DrawMode mode, Model figure, Shader shader, DetailLevel detail)
    {
        ReadOnlySpan<Matrix4x4> bones = figure.Puppet.BoneMatrices;
        for (int i = 0; i < bones.Length; i++) SetBone(i, bones[i]);
        Draw(target, mode, Find(figure.Shape.Mesh(detail)), shader, bones.Length);
    }

    private void Draw(Canvas target, in DrawMode mode, Mesh mesh, Shader shader, int bones)
    {
        SendBones(shader, bones);
        mesh.Draw(target, mode, shader);
        DrawCalls++;
        Triangles += mesh.TriangleCount;
    }

    private Mesh Find(MeshData data)
    {
        Mesh mesh = _meshes.TryGetValue(data, out (Mesh Mesh, int) known) ? known.Mesh : new Mesh(data);
        _meshes[data] = (mesh, _place);
        return mesh;
    }

    private void SendBones(Shader shader, int count) => shader.Set("bones", _boneRows.AsSpan(0, count * 3));

    /// <summary>The shader multiplies from the left, so it needs the columns.</summary>
    private void SetBone(int number, in Matrix4x4 bone)
    {
        _boneRows[number * 3] = new Vector4(bone.M11, bone.M21, bone.M31, bone.M41);
        _boneRows[number * 3 + 1] = new Vector4(bone.M12, bone.M22, bone.M32, bone.M42);
        _boneRows[number * 3 + 2] = new Vector4(bone.M13, bone.M23, bone.M33, bone.M43);
    }
}

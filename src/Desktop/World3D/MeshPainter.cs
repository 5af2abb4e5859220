using System.Numerics;
using Dravo.Engine.Figures;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>Draws meshes with any of the world's shaders, one call each, and counts them.</summary>
public sealed class MeshPainter : IDisposable
{
    private const int CullBack = 1;
    private const int CullFront = 0;

    /// <summary>Raylib's number for the colours of a mesh.</summary>
    private const int ColourBuffer = 3;

    private readonly Dictionary<MeshData, Mesh> _meshes = new(ReferenceEqualityComparer.Instance);
    private readonly Vector4[] _boneRows = new Vector4[Bones.ShaderLimit * 3];

    public int DrawCalls { get; set; }

    public int Triangles { get; set; }

    public void DrawShadows(IReadOnlyList<Model> figures, ShaderProgram shader, DetailLevel detail)
    {
        foreach (Model figure in figures)
            if (FindLook(figure).Dissolve.W < 0.5f) Draw(figure, shader, detail);
    }

    public void DrawBodies(IReadOnlyList<Model> figures, WorldShaders shaders, DetailLevel detail)
    {
        foreach (Model figure in figures)
        {
            Engine.Effects.FigureLook look = FindLook(figure);
            ShaderProgram shader = look.Dissolve.W > 0 ? shaders.DissolvingFigure : shaders.Figure;
            shader.Set("flash", look.Flash);
            shader.Set("dissolve", look.Dissolve);
            shader.Set("tint", FindTint(figure.SharedMaterial));
            Rlgl.SetCullFace(figure.IsMirrored ? CullFront : CullBack); // a mirrored figure is inside out
            Draw(figure, shader, detail);
        }
        Rlgl.SetCullFace(CullBack);
        shaders.Figure.Set("flash", Vector4.Zero);
        shaders.Figure.Set("tint", new Vector4(1, 1, 1, 0));
    }

    /// <summary>Lines round the figures, which are the insides of slightly larger ones.</summary>
    public void DrawOutlines(IReadOnlyList<Model> figures, ShaderProgram shader, DetailLevel detail)
    {
        foreach (Model figure in figures)
        {
            if (FindLook(figure).Dissolve.W > 0.02f) continue;
            Rlgl.SetCullFace(figure.IsMirrored ? CullBack : CullFront);
            Draw(figure, shader, detail);
        }
        Rlgl.SetCullFace(CullBack);
    }

    /// <summary>Draws something that has no bones.</summary>
    /// <param name="place">In the space of descriptions.</param>
    public void Draw(MeshData mesh, ShaderProgram shader, in Matrix4x4 place)
    {
        SetBone(0, place);
        shader.Set("bones", _boneRows);
        Draw(mesh, shader);
    }

    /// <summary>Draws each corner of a mesh once, while the graphics library draws points.</summary>
    public unsafe void DrawCorners(MeshData data, ShaderProgram shader)
    {
        SetBone(0, Matrix4x4.Identity);
        shader.Set("bones", _boneRows);
        int wholeTriangles = (data.VertexCount + 2) / 3 * 3; // or the last corners would be left out
        Raylib.DrawMesh(Find(data) with { Indices = null, VertexCount = wholeTriangles }, shader.Material, Matrix4x4.Identity);
    }

    /// <summary>Gives each corner of a mesh that was drawn before the colour of its point on a sheet.</summary>
    public unsafe void Repaint(MeshData data, Canvas sheet)
    {
        Image colours = Raylib.LoadImageFromTexture(sheet.Texture);
        Raylib.UpdateMeshBuffer(_meshes[data], ColourBuffer, colours.Data, data.VertexCount * 4, 0);
        Raylib.UnloadImage(colours);
    }

    public void Forget(IEnumerable<MeshData> meshes)
    {
        foreach (MeshData mesh in meshes)
            if (_meshes.Remove(mesh, out Mesh uploaded)) Raylib.UnloadMesh(uploaded);
    }

    public void Dispose() => Forget([.. _meshes.Keys]);

    /// <summary>What multiplies the figure's own colours, and how far these turn grey before that.</summary>
    private static Vector4 FindTint(Engine.Material material) =>
        (material.Has("_Color") ? material.GetColour("_Color") * 2 : Vector4.One) with { W = material.GetFloat("_Grey") };

    /// <summary>A material that fades takes the figure away bit by bit.</summary>
    private static Engine.Effects.FigureLook FindLook(Model figure) =>
        figure.SharedMaterial.Has("_Fade")
            ? figure.Look with { Dissolve = new Vector4(0.8f, 0.85f, 1, 1 - figure.SharedMaterial.GetFloat("_Fade")) }
            : figure.Look;

    private void Draw(Model figure, ShaderProgram shader, DetailLevel detail)
    {
        ReadOnlySpan<Matrix4x4> bones = figure.Puppet.BoneMatrices;
        for (int i = 0; i < bones.Length; i++) SetBone(i, bones[i]);
        shader.Set("bones", _boneRows);
        Draw(figure.Shape.Mesh(detail), shader);
    }

    private void Draw(MeshData data, ShaderProgram shader)
    {
        Raylib.DrawMesh(Find(data), shader.Material, Matrix4x4.Identity);
        DrawCalls++;
        Triangles += data.TriangleCount;
    }

    private Mesh Find(MeshData data)
    {
        if (!_meshes.TryGetValue(data, out Mesh mesh)) _meshes.Add(data, mesh = MeshUploader.Upload(data));
        return mesh;
    }

    /// <summary>The shader multiplies from the left, so it needs the columns.</summary>
    private void SetBone(int number, in Matrix4x4 bone)
    {
        _boneRows[number * 3] = new Vector4(bone.M11, bone.M21, bone.M31, bone.M41);
        _boneRows[number * 3 + 1] = new Vector4(bone.M12, bone.M22, bone.M32, bone.M42);
        _boneRows[number * 3 + 2] = new Vector4(bone.M13, bone.M23, bone.M33, bone.M43);
    }
}

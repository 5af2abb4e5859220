/*
 * Uploads figure meshes when they are first needed and draws them, or meshes without bones, with a
 * shader the caller picks. The drawing methods fill one shared array with bone rows, send it to
 * the shader and end in the same private mesh draw, which counts the calls. The model matrix stays
 * the identity, so place and pose come from the bones alone. Uploaded meshes are kept until
 * Dispose.
 */
using System.Numerics;
using Dravo.Engine.Figures;
using Raylib_cs;

namespace Dravo.Desktop.World;

/// <summary>Draws figures with any of the world's shaders. One draw call each.</summary>
public sealed class FigurePainter : IDisposable
{
    private const int CullBack = 1;
    private const int CullFront = 0;

    private readonly Dictionary<(FigureModel Model, DetailLevel Detail), Mesh> meshes = [];
    /// <summary>
    /// Three rows for each bone, reused by each draw and sent whole. Entries past the current
    /// figure's bones still hold values of earlier draws.
    /// </summary>
    private readonly Vector4[] boneRows = new Vector4[Bones.ShaderLimit * 3];

    public DetailLevel Detail { get; set; } = DetailLevel.Full;

    /// <summary>Mesh draws so far; set it to zero to count a frame.</summary>
    public int DrawCalls { get; set; }

    public void DrawShadows(IReadOnlyList<Actor> actors, ShaderProgram shader)
    {
        foreach (Actor actor in actors)
        {
            if (actor.Look.Dissolve.W < 0.5f)
            {
                Draw(actor.Puppet, shader);
            }
        }
    }

    public void Draw(IReadOnlyList<Actor> actors, ShaderProgram shader, bool areOutlines)
    {
        foreach (Actor actor in actors)
        {
            bool cullFront = actor.Puppet.IsMirrored != areOutlines; // a mirrored figure is inside out, an outline too
            // The outline of a mirrored figure is turned twice: true != true gives false, so back
            // faces are culled, as for a plain figure.
            Rlgl.SetCullFace(cullFront ? CullFront : CullBack);
            shader.Set("flash", actor.Look.Flash);
            shader.Set("dissolve", actor.Look.Dissolve);
            Draw(actor.Puppet, shader);
        }
        Rlgl.SetCullFace(CullBack);
        // Ground and scenery use the world shader too and would otherwise take on the last actor's
        // flash and dissolve.
        shader.Set("flash", Vector4.Zero);
        shader.Set("dissolve", Vector4.Zero);
    }

    /// <summary>Draws something that has no bones.</summary>
    public void DrawStill(Mesh mesh, ShaderProgram shader)
    {
        SetBone(0, Matrix4x4.Identity);
        shader.Set("bones", boneRows);
        Draw(mesh, shader);
    }

    public void Dispose()
    {
        foreach (Mesh mesh in meshes.Values)
        {
            Raylib.UnloadMesh(mesh);
        }
    }

    private void Draw(Puppet puppet, ShaderProgram shader)
    {
        for (int i = 0; i < puppet.BoneMatrices.Count; i++)
        {
            SetBone(i, puppet.BoneMatrices[i]);
        }
        shader.Set("bones", boneRows);
        Draw(FindMesh(puppet.Model), shader);
    }

    private void Draw(Mesh mesh, ShaderProgram shader)
    {
        Raylib.DrawMesh(mesh, shader.Material, Matrix4x4.Identity);
        DrawCalls++;
    }

    /// <summary>The shader multiplies from the left, so it needs the columns.</summary>
    private void SetBone(int number, Matrix4x4 bone)
    {
        // Bone 2 fills entries 6 to 8. The translation sits in M41 to M43 and so becomes the W of
        // the three rows.
        boneRows[number * 3] = new Vector4(bone.M11, bone.M21, bone.M31, bone.M41);
        boneRows[number * 3 + 1] = new Vector4(bone.M12, bone.M22, bone.M32, bone.M42);
        boneRows[number * 3 + 2] = new Vector4(bone.M13, bone.M23, bone.M33, bone.M43);
    }

    private Mesh FindMesh(FigureModel model)
    {
        // Detail is part of the key, so going back to an earlier level finds its mesh again
        // without an upload.
        var key = (model, Detail);
        if (!meshes.TryGetValue(key, out Mesh mesh))
        {
            mesh = MeshUploader.Upload(model.Mesh(Detail));
            meshes.Add(key, mesh);
        }
        return mesh;
    }
}

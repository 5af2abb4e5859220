using System.Numerics;
using Dravo.Engine;
using Dravo.Engine.Figures;

namespace Dravo.Desktop.Studio;

/// <summary>A figure that holds still for a picture: without its mount, in a pose of its own.</summary>
public sealed class Sitter
{
    private static readonly ClipLibrary s_clips = new(ContentFolder.At("clips"));

    private readonly FigureModel _figure;
    private readonly Sitting _sitting;
    private readonly Matrix4x4[] _bones;
    private readonly Pose _pose = new();

    /// <param name="clip">What figures do in such a picture; those that can't, stand as they do in the game.</param>
    public Sitter(FigureModel figure, Sitting sitting, string clip)
    {
        (_figure, _sitting) = (figure, sitting);
        s_clips.Find(figure.Skeleton.Plan, figure.WeaponStyle, sitting.Clip ?? clip).Sample(sitting.At, _pose);
        foreach ((Channel channel, Vector3 value) in sitting.Pose.ReadChannels()) _pose.Set(channel, value);
        Puppet puppet = new Puppet(figure);
        Hold(puppet);
        _bones = puppet.BoneMatrices.ToArray();
    }

    private Matrix4x4 Place => Matrix4x4.CreateScale(_figure.Description.Size) * Matrix4x4.CreateRotationY(_sitting.Turn * MathF.PI / 180);

    public void EnterWorld(Engine.World world)
    {
        Model model = new SceneObject(_figure.Description.Id).AddComponent<Model>();
        model.Figure = _figure.Description.Id;
        Hold(model.Puppet);
    }

    /// <summary>All of it.</summary>
    public View FindWhole(float aspect) => View.Around(Corners(static _ => true), _sitting.Height, aspect);

    /// <summary>Head and shoulders in the upper square of the picture: eyes at one height in all of them, hats smaller if that shows them whole.</summary>
    public View FindFace(float aspect)
    {
        const float eyesAt = 0.54f, largest = 0.31f, smallest = 0.22f, room = 0.02f;
        float radius = _figure.Skeleton.Plan.HeadRadius * _figure.Description.Size;
        Vector3 eyes = Vector3.Transform(new Vector3(0, _figure.Skeleton.Plan.HeadRadius * 0.92f, 0), _bones[(int)Bone.Head]);
        (_, Vector3 up, _) = View.Axes(_sitting.Height);
        float hat = Corners(static bone => bone is Bone.Head or Bone.Crown).Max(point => Vector3.Dot(point - eyes, up));
        float share = Math.Clamp((eyesAt - room) * radius / hat, smallest, largest) * _sitting.Zoom;
        float width = radius / share;
        Vector2 at = new Vector2(0, 0.5f / aspect - eyesAt) + _sitting.Shift;
        return View.Of(eyes, at * width, width, _sitting.Height, aspect);
    }

    private void Hold(Puppet puppet)
    {
        const float settled = 2; // capes hang still then
        puppet.Update(settled, _pose, Place);
        puppet.Update(settled, _pose, Place);
    }

    private IEnumerable<Vector3> Corners(Func<Bone, bool> isMeant)
    {
        MeshData mesh = _figure.Mesh(DetailLevel.Full);
        for (int i = 0; i < mesh.VertexCount; i++)
        {
            int bone = (int)mesh.Bones[i * 2];
            if (!isMeant((Bone)bone)) continue;
            yield return Vector3.Transform(mesh.Corner(i), _bones[bone]);
        }
    }
}

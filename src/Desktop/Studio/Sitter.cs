using System.Numerics;
using Dravo.Engine;
using Dravo.Engine.Figures;

namespace Dravo.Desktop.Studio;

/// <summary>A figure that holds still for a picture: without its mount, in a pose of its own.</summary>
public sealed class Sitter
{
    private static readonly ClipLibrary s_clips = new(ContentFolder.At("clips"), Log.Error);

    private readonly FigureModel _figure;
    private readonly Sitting _sitting;
    private readonly Matrix4x4 _head;
    private readonly Pose _pose = new();

    /// <param name="clip">What figures do in such a picture; those that can't, stand as they do in the game.</param>
    public Sitter(FigureModel figure, Sitting sitting, string clip)
    {
        (_figure, _sitting) = (figure, sitting);
        s_clips.Find(figure.Skeleton.Plan, figure.WeaponStyle, clip).Sample(0, _pose);
        foreach ((Channel channel, Vector3 value) in sitting.Pose.ReadChannels()) _pose.Set(channel, value);
        Puppet puppet = new Puppet(figure);
        Hold(puppet);
        _head = puppet.BoneMatrices[(int)Bone.Head];
        Corners = [.. FindCorners(figure.Mesh(DetailLevel.Full), puppet.BoneMatrices.ToArray())];
    }

    public IReadOnlyList<Corner> Corners { get; }

    private Matrix4x4 Place => Matrix4x4.CreateScale(_figure.Description.Size) * Matrix4x4.CreateRotationY(_sitting.Turn * MathF.PI / 180);

    public void EnterWorld(Engine.World world)
    {
        Model model = new SceneObject(_figure.Description.Id).AddComponent<Model>();
        model.Figure = _figure.Description.Id;
        Hold(model.Puppet);
    }

    /// <summary>All of it.</summary>
    public View FindWhole(float aspect) => View.Around(PlacesOf(static _ => true), _sitting.Height, aspect, aspect);

    /// <summary>
    /// Head and shoulders in the upper square of the picture. Eyes are at one height in all of them, and hats make the head a little smaller.
    /// Who is all head is in it whole.
    /// </summary>
    public View FindFace(float aspect)
    {
        const float eyesAt = 0.5f, largest = 0.35f, smallest = 0.28f, room = 0.02f;
        if (!_figure.Skeleton.Plan.HasLegs) return View.Around(PlacesOf(static _ => true), _sitting.Height, aspect, 1, room).Closer(_sitting.Zoom, _sitting.Shift, aspect);
        float radius = _figure.Skeleton.Plan.HeadRadius * _figure.Description.Size;
        Vector3 eyes = Vector3.Transform(new Vector3(0, _figure.Skeleton.Plan.HeadRadius * 0.92f, 0), _head);
        (_, Vector3 up, _) = View.Axes(_sitting.Height);
        float hat = PlacesOf(static bone => bone is Bone.Head or Bone.Crown).Max(point => Vector3.Dot(point - eyes, up));
        float width = radius / Math.Clamp((eyesAt - room) * radius / hat, smallest, largest) / _sitting.Zoom;
        return View.Of(eyes, (new Vector2(0, 0.5f / aspect - eyesAt) + _sitting.Shift) * width, width, _sitting.Height, aspect);
    }

    private void Hold(Puppet puppet)
    {
        const float settled = 2; // capes hang still then
        puppet.Update(settled, _pose, Place);
        puppet.Update(settled, _pose, Place);
    }

    private IEnumerable<Vector3> PlacesOf(Func<Bone, bool> isMeant) => Corners.Where(corner => isMeant(corner.Bone)).Select(static corner => corner.Place);

    private static IEnumerable<Corner> FindCorners(MeshData mesh, Matrix4x4[] bones)
    {
        for (int i = 0; i < mesh.VertexCount; i++)
        {
            int bone = (int)mesh.Bones[i * 2];
            yield return new Corner((Bone)bone, Vector3.Transform(mesh.Corner(i), bones[bone]), mesh.Colour(i));
        }
    }
}

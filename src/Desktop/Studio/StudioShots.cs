using System.Numerics;
using Dravo.Engine;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;

namespace Dravo.Desktop.Studio;

/// <summary>
/// What the studio can take: <c>face_NAME</c> is head and shoulders of a figure, <c>whole_NAME</c> all of it, <c>prop_NAME</c> a building or
/// another prop. <c>--size</c> is the size of the picture.
/// </summary>
public static class StudioShots
{
    public static bool Has(string name) => name.Split('_', 2) switch
    {
        ["face" or "whole", string figure] => FigureLibrary.Shared.Has(figure),
        ["prop", string prop] => SceneLibrary.Shared.Props.Has(prop),
        _ => false,
    };

    /// <returns>Null if there is nothing of that name.</returns>
    public static StudioShot? Find(string name) => !Has(name) ? null : name.Split('_', 2) switch
    {
        ["face", string figure] => Face(figure),
        ["whole", string figure] => Whole(figure),
        [_, string prop] => Prop(prop),
        _ => null,
    };

    public static StudioShot Face(string figure)
    {
        Sitter sitter = new Sitter(FigureLibrary.Shared.Find(figure), Sitting.Find(figure), "Face");
        return new StudioShot(sitter.Corners, sitter.EnterWorld, sitter.FindFace);
    }

    public static StudioShot Whole(string figure)
    {
        Sitter sitter = new Sitter(FigureLibrary.Shared.Find(figure), Sitting.Find(figure + ".large"), "Portrait");
        return new StudioShot(sitter.Corners, sitter.EnterWorld, sitter.FindWhole);
    }

    /// <summary>Buildings are seen from above, as in the city.</summary>
    public static StudioShot Prop(string name)
    {
        const float height = 16;
        Matrix4x4 place = Matrix4x4.CreateRotationY(-24 * MathF.PI / 180);
        Corner[] corners = [.. SceneLibrary.Shared.Props.Build(new PlacedProp { Prop = name }, 1).Meshes
            .SelectMany(mesh => Enumerable.Range(0, mesh.VertexCount).Select(i => new Corner(Bone.Root, Vector3.Transform(mesh.Corner(i), place), mesh.Colour(i))))];
        void EnterWorld(Engine.World world)
        {
            PropRenderer prop = new SceneObject(name).AddComponent<PropRenderer>();
            prop.Prop = name;
            prop.Object.Rotation = Handedness.Flip(Quaternion.CreateFromRotationMatrix(place));
        }
        return new StudioShot(corners, EnterWorld, aspect => View.Around(corners.Select(static corner => corner.Place), height, aspect, aspect));
    }
}

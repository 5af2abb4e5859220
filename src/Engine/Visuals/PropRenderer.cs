/*
 * Builds a prop's shape from its name when the shape is first read, and keeps it until the name is
 * set again, even to the same value.
 */
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;

namespace Dravo.Engine;

/// <summary>A prop or building that stands on an object of its own: chests, tombstones, planes.</summary>
public sealed class PropRenderer : Renderer
{
    private string _prop = "";
    private PropModel? _shape;

    [Layout]
    public string Prop
    {
        get => _prop;
        set => (_prop, _shape) = (value, null);
    }

    public PropModel Shape => _shape ??= Build();

    public override Bounds Bounds
    {
        get
        {
            // Without meshes the starting extremes below would remain and give a huge negative
            // size.
            if (Shape.Meshes.Count == 0) return new Bounds(Object.Position, Vector3.Zero);
            Vector3 least = new(float.MaxValue), most = new(float.MinValue);
            foreach (MeshData mesh in Shape.Meshes)
            {
                BoxOfPoints box = BoxOfPoints.Of(mesh);
                (least, most) = (Vector3.Min(least, box.Least), Vector3.Max(most, box.Most));
            }
            // The object's rotation moves the centre only; the size is scaled but not turned.
            return new Bounds(Object.TransformPoint(Handedness.Flip((least + most) / 2)), (most - least) * Object.WorldScale);
        }
    }

    /// <summary>Nothing is seen of one that is described wrongly.</summary>
    private PropModel Build()
    {
        try
        {
            return SceneLibrary.Shared.Props.Build(new PlacedProp { Prop = _prop }, 1);
        }
        catch (ContentException mistake)
        {
            Log.Error($"{Object.Name} isn't seen: {mistake.Message}");
            // Kept like a good shape, so the mistake is logged once per setting of the name, not
            // at each read.
            return new PropModel([], 0);
        }
    }
}

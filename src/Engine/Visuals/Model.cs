using Dravo.Engine.Effects;
using Dravo.Engine.Figures;

namespace Dravo.Engine;

/// <summary>
/// A figure on a scene object. Its attach points are children; their places count for the game's rules and stay at rest,
/// while effects and riders on them are drawn where the moving body has them.
/// </summary>
public sealed class Model : Renderer
{
    private string _figure = "";
    private FigureModel? _shape;
    private Animation? _animation;
    private Puppet? _puppet;

    /// <summary>Name of the figure.</summary>
    [Layout]
    public string Figure
    {
        get => _figure;
        set => (_figure, _shape) = (value, null);
    }

    public FigureModel Shape => _shape ??= FigureLibrary.Shared.Find(_figure);

    /// <summary>Swaps left and right, so that both sides of a fight open towards the camera.</summary>
    [Layout] public bool IsMirrored { get; set; }

    /// <summary>What plays the figure's clips, if something does.</summary>
    public Animation? Animation => _animation.IsAlive() ? _animation : _animation = Object.GetComponent<Animation>();

    public override Bounds Bounds
    {
        get
        {
            (Vector3 least, Vector3 most) = Shape.RestBox;
            return new Bounds(Object.TransformPoint((least + most) / 2) + DrawnAside, (most - least) * Object.WorldScale);
        }
    }

    /// <summary>Colour of a ring on the ground, so that both sides of a fight can be told apart; none by default.</summary>
    [Layout] public Vector4 RingColour { get; set; }

    /// <summary>From the object to where the body is drawn: a game may move its objects in coarser steps than the picture has.</summary>
    public Vector3 DrawnAside { get; set; }

    /// <summary>How high over the ground that is; what marks its place stays down there.</summary>
    public float Lift { get; set; }

    /// <summary>From where the object looks to where the body does, in radians; riders turn with their mount.</summary>
    public float DrawnTurn { get; set; }

    /// <summary>The body is drawn at this share of its size. Its attach points stay where the size puts them.</summary>
    public float DrawnSize { get; set; } = 1;

    /// <summary>What effects do to the looks at this moment.</summary>
    public FigureLook Look { get; internal set; }

    /// <summary>The moving body, for whoever draws it.</summary>
    public Puppet Puppet => _puppet?.Model == Shape ? _puppet : _puppet = new Puppet(Shape);

    /// <summary>The one whose saddle this figure sits in.</summary>
    public Model? Mount =>
        Object.Name == AttachPoint.RideOn || Object.Parent?.Name == AttachPoint.RideOn ? Object.Parent?.GetComponentInParent<Model>() : null;

    /// <summary>From the saddle to the rider's own ground, before he has his size: the seat carries the hips, not the feet.</summary>
    public float SeatLift => 0.10f - Shape.Skeleton.Plan.HipHeight;

    /// <summary>Moves the body on. A mount has to move before its rider.</summary>
    public void MoveBody(float seconds)
    {
        if (Animation is not { } animation) return;
        Matrix4x4 place = Mount is { } mount ? SitOn(mount) : Stand();
        Puppet.Update(seconds, animation.FindPose(), place, isOnGround: Mount is null);
    }

    /// <summary>Where an attach point is on the moving body, in the space of descriptions; at rest while nobody sees the body.</summary>
    internal Vector3 FindOnBody(string attachPoint) => Puppet.HasMoved
        ? Puppet.Find(attachPoint).Translation
        : Handedness.Flip(Object.TransformPoint(Shape.RestPoints[attachPoint]));

    private Matrix4x4 Stand()
    {
        float size = Shape.Description.Size * DrawnSize;
        Matrix4x4 place = Matrix4x4.CreateRotationY(DrawnTurn) * Object.ToWorld;
        place.Translation += DrawnAside;
        return Matrix4x4.CreateScale(IsMirrored ? -size : size, size, size) * Handedness.Flip(place);
    }

    /// <summary>The rider keeps his own size.</summary>
    private Matrix4x4 SitOn(Model mount) =>
        Matrix4x4.CreateTranslation(0, SeatLift, 0)
        * Matrix4x4.CreateScale(Shape.Description.Size / mount.Shape.Description.Size)
        * mount.Puppet.Find(AttachPoint.RideOn);

    /// <summary>Makes the children that effects, bars and riders hang on.</summary>
    public void AddAttachPoints()
    {
        foreach ((string name, Vector3 place) in Shape.RestPoints)
            if (Object.Find(name) is null)
                new SceneObject(name, Object) { LocalPosition = place, Layer = Object.Layer };
    }
}

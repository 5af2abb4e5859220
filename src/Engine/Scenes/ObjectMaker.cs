/*
 * Turns a tree of ObjectDescription records into live scene objects. Make creates the root, and
 * Fill sets its layer, place, looks and collider, then calls itself for the children and adds the
 * described components last. AddFigure and AddEffect can also be called on an object that exists
 * already. A figure with a mount is built in two steps, mount first and rider on its seat.
 */
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>Makes scene objects from their descriptions.</summary>
public static class ObjectMaker
{
    public static SceneObject Make(ObjectDescription description, SceneObject? parent)
    {
        SceneObject made = new SceneObject(description.Name, parent) { Tag = description.Tag };
        // The root stays inactive until its whole tree is filled, and only then takes the state it
        // was described with.
        made.SetActive(false);
        Fill(made, description, made);
        made.SetActive(description.Active);
        return made;
    }

    /// <summary>A figure with its clips and attach points.</summary>
    public static void AddFigure(SceneObject target, string name)
    {
        FigureDescription figure = FigureLibrary.Shared.Find(name).Description;
        if (figure.Mount is { } mount)
        {
            // The mount must come first, because its AddAttachPoints call makes the RideOn point
            // that is looked up next. The rider goes on that seat and gets no attach points of its
            // own.
            AddFigure(target, mount);
            SceneObject seat = target.Find(AttachPoint.RideOn)!;
            AddBody(seat, name);
            seat.GetComponent<Animation>()!.Play("Ride_Idle");
            return;
        }
        AddBody(target, name);
        target.GetComponent<Model>()!.AddAttachPoints();
    }

    public static void AddEffect(SceneObject target, string name)
    {
        if (Effects.EffectLibrary.Shared.Find(name).RunsBetweenEnds) target.AddComponent<LineRenderer>();
        target.AddComponent<ParticleSystem>().Effect = name;
    }

    private static void AddBody(SceneObject target, string name)
    {
        target.AddComponent<Model>().Figure = name;
        target.AddComponent<Animation>();
    }

    private static void Fill(SceneObject made, ObjectDescription description, SceneObject root)
    {
        // A number below zero means no layer of its own: the object takes its parent's, which Fill
        // has already set, or 0 without a parent.
        if (Layers.Number(description.Layer) is >= 0 and var layer) made.Layer = layer;
        else made.Layer = made.Parent?.Layer ?? 0;
        made.LocalPosition = Handedness.Flip(description.At);
        made.LocalRotation = Handedness.Flip(Quaternion.CreateFromRotationMatrix(Angles.ToMatrix(description.Turn)));
        made.LocalScale = new Vector3(description.Scale);
        if (description.Figure is { } figure) AddFigure(made, figure);
        if (description.Effect is { } effect) AddEffect(made, effect);
        if (description.Prop is { } prop) made.AddComponent<PropRenderer>().Prop = prop;
        if (description.Box is { } box)
        {
            // The centre is raised by half the height so that the box stands on the object's
            // place: a box 2 high reaches from 0 to 2.
            BoxCollider collider = made.AddComponent<BoxCollider>();
            (collider.Size, collider.Centre) = (box, new Vector3(0, box.Y / 2, 0));
        }
        foreach (ObjectDescription child in description.Children)
        {
            SceneObject inner = new SceneObject(child.Name, made) { Tag = child.Tag };
            Fill(inner, child, root);
            inner.SetActive(child.Active);
        }
        // Components come after the children, so that a path can lead to an object further down.
        // Paths are searched from the root of this tree, and only then among the templates.
        foreach ((string type, var values) in description.Components)
            ComponentTypes.Add(made, type, values, path => root.Find(path) ?? World.Current.Templates.Find(path));
    }
}

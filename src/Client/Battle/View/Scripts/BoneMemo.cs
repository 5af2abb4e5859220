namespace Dravo.Client;

/// <summary>Remembers the local poses of an object and all below it, so that a skeleton can go back to them.</summary>
public sealed class BoneMemo
{
    public readonly string name;
    public readonly SceneObject transform;
    public readonly Vector3 localPosition;
    public readonly Quaternion localRotation;
    public readonly Vector3 localScale;
    public readonly List<BoneMemo> children = [];

    public BoneMemo(SceneObject transform)
    {
        this.transform = transform;
        name = transform.Name;
        (localPosition, localRotation, localScale) = (transform.LocalPosition, transform.LocalRotation, transform.LocalScale);
        foreach (SceneObject child in transform.Children) children.Add(new BoneMemo(child));
    }

    public void Restore()
    {
        (transform.LocalPosition, transform.LocalRotation, transform.LocalScale) = (localPosition, localRotation, localScale);
        foreach (BoneMemo child in children) child.Restore();
    }
}

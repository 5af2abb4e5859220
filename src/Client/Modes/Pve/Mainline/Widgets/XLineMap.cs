namespace Dravo.Client;

/// <summary>The lands of a level map by name.</summary>
public sealed class XLineMap : Component
{
    [Layout] public List<SceneObject> line_point = [];

    public SceneObject? GetLinePointTransfrom(string name) => line_point.Find(point => point.Name == name);
}

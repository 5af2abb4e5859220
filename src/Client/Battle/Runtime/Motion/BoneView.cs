/*
 * Carries references to a model's nodes, each of which may be unset; AnimationController takes its
 * top and hit points from here.
 */
namespace Dravo.Client;

/// <summary>Names the key nodes of a model that has them.</summary>
public sealed class BoneView : Component
{
    public SceneObject[]? m_child_nodes;
    public SceneObject? rootNode;
    public SceneObject? TopNode;
    public SceneObject? BottomNode;
    public SceneObject? HitpointNode;
    public SceneObject? MainHandNode;
    public SceneObject? SecondHandNode;

    public SceneObject[]? childNodes => m_child_nodes;

    public int GetBoneCount() => m_child_nodes?.Length ?? 0;

    /// <summary>
    /// The root and the child nodes count only if they also fill one of these five slots.
    /// </summary>
    public bool IsKeyNode(SceneObject node) =>
        node == TopNode || node == BottomNode || node == HitpointNode || node == MainHandNode || node == SecondHandNode;
}

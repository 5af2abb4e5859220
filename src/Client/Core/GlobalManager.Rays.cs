using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>Rays against named layers, and what the player touches.</summary>
public sealed partial class GlobalManager
{
    private const float AboveEverything = 100;

    /// <summary>Keeps what stands on the ground from flickering in it.</summary>
    private const float AboveGround = 0.01f;

    public static uint GetLayerMask(string layer_name) => 1u << Layers.Number(layer_name);

    public static SceneObject? Raycast(string layer_name, Ray ray, out RayHit hit) =>
        World.Current.Physics.Raycast(Layers.Number(layer_name), ray, out hit) ? hit.Collider.Object : null;

    public static SceneObject? RaycastLogicObject(Ray ray, out RayHit hit) => Raycast(TAG_LOGIC_OBJECT, ray, out hit);

    public static SceneObject? RaycastTerrain(Ray ray, out RayHit hit) => Raycast(TAG_TERRAIN, ray, out hit);

    /// <summary>What the main camera shows on a layer under the current touch.</summary>
    public static SceneObject? RaycastByScreenPos(string layer_name) =>
        mainCamera is { } camera && Touch.Current is { } touch
            ? Raycast(layer_name, camera.ScreenPointToRay(touch.Position), out _)
            : null;

    /// <summary>Height of the ground under a point, 0 where there is none.</summary>
    public static float GetHeight(float x, float z) =>
        RaycastTerrain(new Ray(new Vector3(x, AboveEverything, z), -Vector3.UnitY), out RayHit hit) is null ? 0 : hit.Point.Y + AboveGround;
}

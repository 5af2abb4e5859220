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

    /// <summary>Height of the ground under a point, 0 where there is none.</summary>
    public static float GetHeight(float x, float z) =>
        RaycastTerrain(new Ray(new Vector3(x, AboveEverything, z), -Vector3.UnitY), out RayHit hit) is null ? 0 : hit.Point.Y + AboveGround;

    /// <summary>What the player touches in the world.</summary>
    public static SceneObject? RaycastByScreenPos(string layer_name) =>
        mainCamera is { } camera && Touch.Current is { } touch ? Raycast(layer_name, camera.ScreenPointToRay(touch.Position), out _) : null;

    /// <summary>Whether one finger, or the mouse, has just gone down.</summary>
    public static bool GetSingleTouch(out Vector2 pos)
    {
        PlayerInput input = World.Current.Input;
        bool isNew = input.TouchCount < 2 && input.PointerWentDown;
        pos = isNew ? input.PointerPosition : Vector2.Zero;
        return isNew;
    }

    /// <summary>Whether all panels around the object show a point.</summary>
    public static bool IsVisible(Vector3 worldPoint, SceneObject go) => go.GetComponentInParent<Panel>()?.Shows(worldPoint) ?? true;

    /// <summary>Tells the topmost widget at a point of the interface, as if the player had touched it there.</summary>
    public static void RayCast2D(Vector3 worldPos, string eventName, object? userdata) =>
        PickWidget(worldPos)?.SendMessage(eventName, userdata);

    public static void RayCast2DClick(Vector3 worldPos)
    {
        if (PickWidget(worldPos) is { } widget) UiInput.Current?.Click(widget);
    }

    public static void RayCast2DPress(Vector3 worldPos, bool isHover) => RayCast2D(worldPos, "OnPress", isHover);

    private static SceneObject? PickWidget(Vector3 worldPos)
    {
        Vector3 at = uiCamera.WorldToViewport(worldPos);
        return at.X is >= 0 and <= 1 && at.Y is >= 0 and <= 1
            ? UiInput.Pick(new Vector2(at.X, at.Y) * uiCamera.PixelSize)
            : null;
    }
}

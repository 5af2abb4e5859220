namespace Dravo.Client;

/// <summary>Builds the part of the start scene that all screens hang under.</summary>
public static class DesktopScene
{
    /// <summary>"/Desktop" with its camera, the battle's HUD root, the pool of parked widgets and the shade template.</summary>
    public static SceneObject Create()
    {
        Screens.AddTemplates();
        Screens.ProvideTemplates();
        Label.Localize = Localization.Get;
        int layer = Layers.Number("UI");
        SceneObject desktop = new SceneObject("Desktop") { Layer = layer, SurvivesSceneLoads = true };
        desktop.AddComponent<UiRoot>();
        desktop.AddComponent<Panel>();

        SceneObject camera = new SceneObject("Camera", desktop) { Layer = layer };
        Camera view = camera.AddComponent<Camera>();
        view.IsOrthographic = true;
        view.CullingMask = Layers.Mask("UI");
        view.NearPlane = -1000;
        camera.AddComponent<UiInput>();
        camera.AddComponent<UiCameraSize>();

        SceneObject hud = new SceneObject("hudRoot", desktop) { Layer = layer };
        hud.AddComponent<Panel>();
        _ = new SceneObject("uiObjectPool", desktop) { Layer = layer };
        UiTemplates.Create("ScreenModalShade", desktop)!.SetActive(false);
        return desktop;
    }
}

/// <summary>Keeps the interface's camera on what the window shows of the interface's plane.</summary>
public sealed class UiCameraSize : Component
{
    protected override void OnCreated() => Follow();

    protected override void OnEnabled() => UiRoot.Current!.ScreenResized += Follow;

    protected override void OnDisabled()
    {
        if (UiRoot.Current is { } root) root.ScreenResized -= Follow;
    }

    private void Follow() => Object.GetComponent<Camera>()!.OrthographicSize = UiRoot.Current!.Size.Y / 2;
}

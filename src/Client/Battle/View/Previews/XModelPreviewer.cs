using Dravo.Engine.Drawing;
using Dravo.Engine.Scenes;
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>
/// Shows a living model in a screen. Each preview has a stage of its own, far from everything, whose camera draws into the
/// widget. A drag turns the model, a click lets it show what it can.
/// </summary>
[Element("model")]
public sealed partial class XModelPreviewer : TextureWidget
{
    private const float StageDistance = 10;

    /// <summary>Far out, coordinates are too coarse for faces. There are never so many previews at once.</summary>
    private const int StagePlaces = 1000;

    private const string StageLayer = "RTT";

    private static int s_rttno;

    private string m_previewSetting = "preview";
    private SceneObject? m_previewNode, m_object_pos;
    private Camera? m_camera;
    private Vector2 m_camSize;
    private int m_rttNo;
    private XLoadModel m_loadModel = new();
    private string m_res_path = "", m_ride_path = "";
    private float m_scale;

    /// <summary>Euler angles of the shown object once it is loaded.</summary>
    [Layout] public Vector3 ModelRotation { get; set; }

    public string ResPath => m_res_path;

    /// <summary>The shown figure once it is loaded.</summary>
    public SceneObject? figure => m_loadModel.value is { IsDestroyed: false } shown ? shown : null;

    public Camera? camera => m_camera;

    public int layer => Layers.Number(StageLayer);

    public int rttNo => m_rttNo;

    /// <summary>In pixels of the screen, so that large windows show figures as sharp as small ones.</summary>
    private Vector2 PictureSize => Vector2.Max(Vector2.One, Vector2.Round(new Vector2(Width, Height) * StageCamera.Overhang * MathF.Max(1, UiRoot.Current?.Scale ?? 1)));

    public void PreviewModel(string res_path, float scale, string ride_path) => PreviewModel("preview", res_path, scale, ride_path, false);

    public void PreviewModel(string res_path, float scale, Vector3 modelRotation, string ride_path, string previewSetting) =>
        PreviewModel(res_path, scale, modelRotation, false, ride_path, previewSetting);

    public void PreviewModel(string res_path, float scale, Vector3 modelRotation, bool need_shadow, string ride_path, string previewSetting)
    {
        ModelRotation = modelRotation;
        PreviewModel(previewSetting, res_path, scale, ride_path, need_shadow);
    }

    public void PreviewHero(HeroRecord hero, float scale, string previewSetting = "preview")
    {
        if (hero.Tree.prototype is null && !hero.Tree.frozen) hero.Tree.prototype = ConfigManager.tables.Row<ObjectRow>(hero.Id);
        SetFx(hero.Tree.GetSubJsonTree("fx") ?? new JsonTree());
        PreviewModel(previewSetting, hero.ResPath, scale, hero.RidePath, false);
    }

    public void PreviewHeroID(string id, float scale)
    {
        if (ConfigManager.tables.Row<ObjectRow>(id) is { } row)
            PreviewModel("preview", row.ResPath, row.Scale * scale, "", false);
    }

    /// <summary>The same preview asked for twice costs nothing.</summary>
    public void PreviewModel(string previewSetting, string res_path, float scale, string ride_path, bool need_shadow)
    {
        if (m_previewNode.IsAlive() && (previewSetting, res_path, scale, ride_path) == (m_previewSetting, m_res_path, m_scale, m_ride_path)) return;
        (m_scale, m_res_path, m_ride_path) = (scale, res_path, ride_path);
        if (previewSetting != m_previewSetting)
        {
            m_previewSetting = previewSetting;
            DropStage();
        }
        Init();
        m_loadModel.Cancel();
        ForgetPlayers();
        // Off the stage at once: the next figure may be there within this frame.
        if (m_object_pos is not null) UIMgr.RemoveAllChildren(m_object_pos);
        m_loadModel = new XLoadModel(layer, res_path, scale, ride_path, need_shadow, new XUIEventCallback(this, _ => OnLoaded()));
        ResourceManager.ScheduleWaitForRequest(m_loadModel);
    }

    public void __StopPreview()
    {
        ClearFx();
        m_fxChange = false;
        if (m_camera.IsAlive()) m_camera.Target = null;
        DropStage();
        m_loadModel.Cancel();
        ForgetPlayers();
        Texture = null;
        m_res_path = "";
    }

    public void EnableCollider(bool b)
    {
        if (Object.GetComponent<TouchArea>() is { } area) area.Enabled = b;
    }

    protected override void Draw(StyleKit kit, Box box) =>
        base.Draw(kit, Box.Around(box.MidX, box.MidY, box.Width * StageCamera.Overhang, box.Height * StageCamera.Overhang));

    protected override void OnDisabled()
    {
        if (!World.Current.IsQuitting) __StopPreview();
        base.OnDisabled();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (m_camera.IsAlive() && m_previewNode is { IsDestroyed: false, ActiveInHierarchy: true } && m_camSize != PictureSize)
        {
            m_camera.Target = null;
            Init();
        }
        Animate();
    }

    /// <summary>The stage, its camera and the picture between them; what is there already is kept.</summary>
    private void Init()
    {
        try
        {
            if (!m_previewNode.IsAlive()) BuildStage();
            if (m_camera!.Target is null)
            {
                m_camera.Target = new Texture((int)PictureSize.X, (int)PictureSize.Y);
                Texture = m_camera.Target;
            }
            m_camSize = m_camera.PixelSize;
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    private void BuildStage()
    {
        m_rttNo = ++s_rttno;
        m_previewNode = GlobalManager.root.CheckCreateChildObject(m_previewSetting, $"{m_previewSetting}_{m_rttNo}")
            ?? throw new InvalidOperationException($"there is no stage {m_previewSetting}");
        m_previewNode.Position = new Vector3(StageDistance * (1 + (m_rttNo - 1) % StagePlaces), 0, 0);
        m_previewNode.SetActive(true);
        m_previewNode.SetLayerRecursively(layer);
        m_camera = m_previewNode.Find("PreviewCamera")!.GetComponent<Camera>()!;
        m_camera.ClearColour = Vector4.Zero;
        m_object_pos = m_previewNode.FindSubObjectRecursive("stand_pos");
    }

    private void DropStage()
    {
        if (m_previewNode.IsAlive())
        {
            m_previewNode.SetActive(false);
            m_previewNode.Destroy();
        }
        (m_previewNode, m_object_pos, m_camera) = (null, null, null);
    }

    private void OnLoaded()
    {
        if (m_loadModel.value is not { } shown || !m_object_pos.IsAlive()) return;
        shown.SetParent(m_object_pos);
        shown.LocalScale = new Vector3(m_scale);
        shown.LocalEulerAngles = ModelRotation;
        m_camera!.CullingMask = 1u << layer;
        ShowModel();
    }
}

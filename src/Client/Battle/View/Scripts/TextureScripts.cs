/*
 * Scrolls textures in three ways. SimpleOffsetAnim adds a step to a remembered offset each frame,
 * while UVMove works its offset out afresh from the clock. XUvScroller shifts its widget's Part
 * instead, in the throttled update of its base class.
 */
namespace Dravo.Client;

/// <summary>Moves the texture of the child "Mesh" upwards.</summary>
public sealed class SimpleOffsetAnim : Component
{
    [Layout] public float animSpeed;
    public SceneObject? objWithMat;
    private Material? m_material;
    private Vector2 _texOffset;

    protected override void OnStarted()
    {
        objWithMat = Object.Find("Mesh");
        m_material = objWithMat?.GetComponent<Renderer>()?.Material;
        // Goes on from the material's present offset, so the texture does not jump; without a
        // material it counts from zero.
        _texOffset = m_material?.GetTextureOffset() ?? default;
        animSpeed = 0.1f;
    }

    protected override void OnFrame()
    {
        _texOffset.Y += animSpeed * World.Current.Clock.DeltaTime;
        m_material?.SetTextureOffset("_MainTex", _texOffset);
    }
}

/// <summary>Scrolls a texture sideways.</summary>
public sealed class UVMove : Component
{
    [Layout] public float speed;
    [Layout] public int SizeX, SizeY;

    /// <summary>
    /// At time 12.5 and speed 0.3 the product 3.75 leaves an offset of 0.75.
    /// </summary>
    protected override void OnFrame() =>
        Object.GetComponent<Renderer>()?.Material.SetTextureOffset("_MainTex", new Vector2((float)(World.Current.Clock.Time * speed % 1), SizeY));
}

/// <summary>Scrolls the texture of the widget on its own object.</summary>
public sealed class XUvScroller : XSmartBehaviour
{
    [Layout] public float scrollSpeedX = 0.1f, scrollSpeedY = 0.1f;
    private TextureWidget? m_texture;

    public override void OnStart()
    {
        m_texture = Object.GetComponent<TextureWidget>();
        // Without this call the base class never runs SmartUpdate.
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        if (m_texture is null) return;
        float time = World.Current.Clock.DeltaTime;
        m_texture.Part = m_texture.Part with
        {
            X = m_texture.Part.X + scrollSpeedX * time,
            Y = m_texture.Part.Y - scrollSpeedY * time,
        };
    }
}

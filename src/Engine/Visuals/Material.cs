namespace Dravo.Engine;

/// <summary>
/// How a renderer looks: a shader by name, and values for it by name such as "_Color", "_TintColor" or "_Fade".
/// What a shader does not know it ignores.
/// </summary>
public sealed class Material(string shader = "Figure")
{
    /// <summary>Opaque things, transparent ones, and what draws over all of them.</summary>
    public const int Opaque = 2000, Transparent = 3000, Overlay = 4000;

    private readonly Dictionary<string, Vector4> _values = [];
    private readonly Dictionary<string, Vector2> _offsets = [];

    public string Name { get; set; } = "";

    public string Shader { get; set; } = shader;

    /// <summary>Order of drawing; -1 is the shader's own.</summary>
    public int RenderQueue { get; set; } = -1;

    /// <summary>Grows with each change.</summary>
    public int Version { get; private set; }

    public bool Has(string name) => _values.ContainsKey(name);

    public float GetFloat(string name, float fallback = 0) => _values.TryGetValue(name, out Vector4 value) ? value.X : fallback;

    public void SetFloat(string name, float value) => SetVector(name, new Vector4(value, 0, 0, 0));

    /// <summary>Red, green, blue and alpha.</summary>
    public Vector4 GetColour(string name) => _values.GetValueOrDefault(name, Vector4.One);

    public void SetVector(string name, Vector4 value)
    {
        if (_values.TryGetValue(name, out Vector4 old) && old == value) return;
        _values[name] = value;
        Version++;
    }

    public void SetColour(string name, Vector4 value) => SetVector(name, value);

    public Vector2 GetTextureOffset(string name = "_MainTex") => _offsets.GetValueOrDefault(name);

    public void SetTextureOffset(string name, Vector2 offset)
    {
        _offsets[name] = offset;
        Version++;
    }

    public Material Clone()
    {
        Material copy = new Material(Shader) { Name = Name, RenderQueue = RenderQueue };
        foreach ((string name, Vector4 value) in _values) copy._values.Add(name, value);
        foreach ((string name, Vector2 offset) in _offsets) copy._offsets.Add(name, offset);
        return copy;
    }
}

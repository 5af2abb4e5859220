namespace Dravo.Client;

/// <summary>A number with limits that input can't pass.</summary>
public struct CVal
{
    public float val;
    public float minVal;
    public float maxVal;

    /// <summary>Without limits of its own the value can't be moved by input. It is not clamped here.</summary>
    public void Init(string name, JsonTree ps)
    {
        val = ps.GetFloat(name);
        minVal = ps.GetFloat("min_" + name, val);
        maxVal = ps.GetFloat("max_" + name, val);
    }

    public void ClampValue() => val = MathF.Max(minVal, MathF.Min(val, maxVal));

    public static implicit operator float(CVal v) => v.val;
}

/// <summary>A camera set-up of the table "scene_camera": where the camera stands round the point it looks at.</summary>
public struct CameraProp
{
    /// <summary>Degrees round the grid's up axis.</summary>
    public CVal yaw;

    /// <summary>Degrees from the up axis: 0 looks straight down, 90 is level.</summary>
    public CVal see;

    public CVal distance;

    public void Init(JsonTree p)
    {
        yaw.Init("yaw", p);
        see.Init("see", p);
        distance.Init("distance", p);
    }
}

namespace Dravo.Engine.Scenes;

/// <summary>Another hour, or other weather, over a place that there is already: what it does to the colours of the light.</summary>
public sealed record HourDescription
{
    public required Vector3 SunDirection { get; init; }

    public required Vector3 Sun { get; init; }

    public required Vector3 Sky { get; init; }

    public SceneDescription Over(SceneDescription place) => place with
    {
        Sky = place.Sky with { Top = place.Sky.Top * Sun * Sky, Middle = place.Sky.Middle * Sun * Sky, Horizon = place.Sky.Horizon * Sun, CloudLight = place.Sky.CloudLight * Sun },
        Sun = place.Sun with { Direction = SunDirection, Colour = place.Sun.Colour * Sun },
        Ambient = place.Ambient with { Sky = place.Ambient.Sky * Sky, Ground = place.Ambient.Ground * Sky, Rim = place.Ambient.Rim * Sky },
        Fog = place.Fog with { Colour = place.Fog.Colour * Sun, TowardsSun = place.Fog.TowardsSun * Sun },
    };
}

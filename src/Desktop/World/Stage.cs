using Dravo.Engine.Effects;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;

namespace Dravo.Desktop.World;

/// <summary>What is to be drawn: a scene, the actors on it and the effects that are running.</summary>
public sealed class Stage(SceneAssets assets)
{
    private readonly Dictionary<RunningEffect, Actor> targets = [];

    public SceneAssets Assets => assets;

    public SceneDescription Scene => assets.Description;

    public Terrain Terrain => assets.Model.Terrain;

    public List<Actor> Actors { get; } = [];

    public List<Walker> Walkers { get; } = [];

    public List<RunningEffect> Effects { get; } = [];

    /// <summary>Rings in the colours of the teams under the fighters.</summary>
    public bool ShowsTeams { get; set; } = true;

    /// <summary>Plays an effect between two actors, or on one if both are the same.</summary>
    public void Play(EffectDescription effect, Actor from, Actor to, float startSeconds = 0)
    {
        var place = new EffectPlace(
            from.Puppet.Find(AttachPoint.WeaponTip).Translation, from.Puppet.Position,
            to.Puppet.Find(AttachPoint.HitPoint).Translation, to.Puppet.Position);
        var running = new RunningEffect(effect, place) { Time = startSeconds };
        Effects.Add(running);
        targets.Add(running, to);
        ColourTargets();
    }

    /// <summary>Moves everything on and forgets effects that are over.</summary>
    public void Update(float seconds)
    {
        foreach (Walker walker in Walkers)
        {
            walker.Update(seconds);
        }
        foreach (Actor actor in Actors)
        {
            actor.Puppet.Update(seconds);
        }
        for (int i = Effects.Count - 1; i >= 0; i--)
        {
            Effects[i].Time += seconds;
            if (Effects[i].IsOver)
            {
                targets.Remove(Effects[i]);
                Effects.RemoveAt(i);
            }
        }
        ColourTargets();
    }

    private void ColourTargets()
    {
        foreach (Actor actor in Actors)
        {
            actor.Look = default;
        }
        foreach ((RunningEffect effect, Actor target) in targets)
        {
            FigureLook look = effect.FindFigureLook();
            target.Look = look == default ? target.Look : look;
        }
    }
}

namespace Dravo.Client;

/// <summary>What a close-up is for: from where it is seen, and whether a press ends it.</summary>
internal abstract class CloseupView
{
    public virtual bool IsPressedOn => false;

    /// <param name="middle">Of all who are left on the fighter's side.</param>
    /// <param name="reach">How far the outermost of them stands from it.</param>
    /// <returns>Where the camera goes, and what it looks at.</returns>
    public abstract (Vector3 Eye, Vector3 LookAt) Frame(SceneObject fighter, Vector3 middle, float reach, Camera lens);

    public virtual void End() { }

    public static FormationController? SideOf(SceneObject fighter) => GlobalManager.instance.currentBattleState is not { } battle ? null
        : battle.bPlayerFormation is { } others && others.Heros.Contains(fighter) ? others : battle.aPlayerFormation;
}

/// <summary>A lesson speaks of a fighter. It waits for the picture, whatever is pressed.</summary>
internal sealed class FighterCloseup : CloseupView
{
    /// <summary>How much further than its outermost fighter a team must be away to be seen as a whole.</summary>
    private const float RoomForTeam = 2.2f;

    public override (Vector3 Eye, Vector3 LookAt) Frame(SceneObject fighter, Vector3 middle, float reach, Camera lens)
    {
        IAnimationController? body = fighter.GetAnimationController();
        Vector3 eye = middle + GridManager.instance.GetForwardDirection(fighter) * MathF.Max(Vector3.Distance(lens.Object.Position, middle) / 2, reach * RoomForTeam);
        return (eye with { Y = (body?.attach_top?.Position.Y ?? middle.Y) + 1 }, middle with { Y = body?.attach_hitpoint?.Position.Y ?? middle.Y });
    }
}

/// <summary>The winners stand together for their picture. Whoever has seen them goes on.</summary>
internal sealed class WinnersCloseup(BattleState battle) : CloseupView
{
    /// <summary>The picture's middle, as a share of its height.</summary>
    private const float LookHeight = 0.3f;

    /// <summary>A press that comes sooner was meant for the fight.</summary>
    private const float Glance = 0.4f;

    private readonly GroupPicture m_picture = new();
    private readonly double m_since = World.Current.Clock.UnscaledTime;

    public override bool IsPressedOn => World.Current.Clock.UnscaledTime - m_since > Glance
        && World.Current.Input is var input && (input.PointerWentDown || input.WentDown(Key.Escape) || input.WentDown(Key.Enter));

    /// <summary>As near as leaves all of them in the picture, a little from above, so that the second row is seen over the first.</summary>
    public override (Vector3 Eye, Vector3 LookAt) Frame(SceneObject fighter, Vector3 middle, float reach, Camera lens)
    {
        Vector3 forward = GridManager.instance.GetForwardDirection(fighter);
        m_picture.Take(battle, SideOf(fighter)!, middle, forward);
        float slope = MathF.Tan(lens.ViewAngle * 0.5f * MathF.PI / 180);
        float away = MathF.Max(m_picture.Width / 2 / (slope * lens.Aspect), m_picture.Height / 2 / slope) + 0.8f;
        Vector3 lookAt = middle with { Y = middle.Y + m_picture.Height * LookHeight };
        return (lookAt + forward * (away * 0.93f) + new Vector3(0, away * 0.37f, 0), lookAt);
    }

    public override void End() => m_picture.End();
}

/*
 * Clones a template into the chest and runs up to three tweens on the clone: position, rotation
 * and scale. Show starts them together, each with its own delay, and Remove destroys the clone and
 * resets the state. m_PositionState follows the rise alone. With the default times it reaches End
 * after 1.25 seconds, while the growth runs until 1.5.
 */
namespace Dravo.Client;

/// <summary>Rises out of a chest that opens, and grows and turns on the way. It goes when the lid closes.</summary>
public sealed class FCProp : Component
{
    public enum eTransformState { Begin = 0, Changing = 1, End = 2 }

    public enum eRotationType { Disable = 0, Endless = 1, LimitedRound = 2 }

    public enum eScaleType { Disable = 0, Enable = 1 }

    [Layout] public SceneObject? m_Template;
    [Layout] public Ease m_PosEaseType = Ease.OutElastic;
    [Layout] public Vector3 m_PosBegin;
    [Layout] public Vector3 m_PosEnd = Vector3.UnitY;
    [Layout] public float m_PosDelay = 0.25f;
    [Layout] public float m_PosDuration = 1;
    [Layout] public eRotationType m_RotationType = eRotationType.Endless;
    [Layout] public Ease m_RotationEaseType;
    [Layout] public Vector3 m_Rotation = Vector3.UnitY;
    [Layout] public int m_MaxRotationRound = 1;
    [Layout] public float m_RotationDelay;
    [Layout] public float m_RotationDurationPerRound = 2;
    [Layout] public eScaleType m_ScaleType = eScaleType.Enable;
    [Layout] public Ease m_ScaleEaseType = Ease.OutElastic;
    [Layout] public Vector3 m_ScaleBegin;
    [Layout] public Vector3 m_ScaleEnd = Vector3.One;
    [Layout] public float m_ScaleDelay = 0.5f;
    [Layout] public float m_ScaleDuration = 1;
    [Layout] public bool m_RemovedWhenChestClose = true;

    public SceneObject? m_PropSceneObject { get; private set; }

    public eTransformState m_PositionState { get; private set; }

    public void Show()
    {
        // A call during the rise is ignored; one after it replaces the old clone with a new one
        // that starts from the beginning.
        if (m_Template is null || m_PositionState == eTransformState.Changing) return;
        Remove();
        SceneObject prop = m_PropSceneObject = m_Template.Clone(Object);
        prop.SetActive(true);
        m_PositionState = eTransformState.Changing;
        Rise(prop);
        if (m_RotationType != eRotationType.Disable) Turn(prop, 1, m_RotationDelay);
        if (m_ScaleType == eScaleType.Enable) Grow(prop);
    }

    public void Remove()
    {
        if (m_PropSceneObject.IsAlive()) m_PropSceneObject.DetachAndDestroy();
        (m_PropSceneObject, m_PositionState) = (null, eTransformState.Begin);
    }

    protected override void OnDisabled() => Remove();

    private void Rise(SceneObject prop)
    {
        // m_PosEnd is a distance from m_PosBegin and not a place: with 1 and 1 as heights the prop
        // rises from 1 to 2.
        TweenPosition rise = Tween.Reuse<TweenPosition>(prop, m_PosDuration);
        (rise.From, rise.To) = (m_PosBegin, m_PosBegin + m_PosEnd);
        rise.Finished = () => m_PositionState = eTransformState.End;
        Run(rise, m_PosEaseType, m_PosDelay);
    }

    private void Grow(SceneObject prop)
    {
        // Here too the end is added to the beginning: from 0.5 with an end of 1 the prop grows to
        // 1.5.
        TweenScale growth = Tween.Reuse<TweenScale>(prop, m_ScaleDuration);
        (growth.From, growth.To) = (m_ScaleBegin, m_ScaleBegin + m_ScaleEnd);
        Run(growth, m_ScaleEaseType, m_ScaleDelay);
    }

    /// <summary>
    /// Makes one full turn and, when it is finished, starts the next by calling itself. The delay
    /// counts before the first round alone, as later ones pass 0. m_Rotation gives the axis, and
    /// its length doesn't matter, but it must not be zero, because normalising a zero vector gives
    /// NaN.
    /// </summary>
    private void Turn(SceneObject prop, int round, float delay)
    {
        TweenValue turn = TweenValue.Begin(prop, m_RotationDurationPerRound,
            share => prop.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.Normalize(m_Rotation), share * MathF.Tau));
        turn.Finished = () =>
        {
            // With LimitedRound and a maximum of 3, rounds 1 and 2 start another and round 3
            // doesn't. A maximum of 0 still gives one turn, since the test comes after it.
            if (m_RotationType == eRotationType.Endless || round < m_MaxRotationRound) Turn(prop, round + 1, 0);
        };
        Run(turn, m_RotationEaseType, delay);
    }

    private static void Run(Tween tween, Ease ease, float delay)
    {
        (tween.Ease, tween.Delay, tween.IsScaled) = (ease, delay, true);
        // Restarted last, so that the run begins with the ease and delay just set.
        tween.Restart();
    }
}

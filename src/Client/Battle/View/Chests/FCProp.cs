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
        if (m_Template is null || m_PositionState == eTransformState.Changing) return;
        Remove();
        SceneObject prop = m_PropSceneObject = m_Template.Clone(Object);
        prop.SetActive(true);
        m_PositionState = eTransformState.Changing;
        Run(m_PosDuration, m_PosEaseType, m_PosDelay, v => prop.LocalPosition = m_PosBegin + v * m_PosEnd).Finished = () => m_PositionState = eTransformState.End;
        if (m_RotationType != eRotationType.Disable) Turn(prop, 1, m_RotationDelay);
        if (m_ScaleType == eScaleType.Enable) Run(m_ScaleDuration, m_ScaleEaseType, m_ScaleDelay, v => prop.LocalScale = m_ScaleBegin + v * m_ScaleEnd);

        ValueTween Run(float time, Ease ease, float delay, Action<float> update)
        {
            update(0);
            return World.Current.Tweens.Number(prop, 0, 1, time, update, ease, delay);
        }
    }

    public void Remove()
    {
        if (m_PropSceneObject.IsAlive()) m_PropSceneObject.DetachAndDestroy();
        (m_PropSceneObject, m_PositionState) = (null, eTransformState.Begin);
    }

    protected override void OnDisabled() => Remove();

    private void Turn(SceneObject prop, int round, float delay) => World.Current.Tweens.Number(
        prop, 0, MathF.Tau, m_RotationDurationPerRound, angle => prop.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.Normalize(m_Rotation), angle),
        m_RotationEaseType, delay).Finished = () =>
        {
            if (m_RotationType == eRotationType.Endless || round < m_MaxRotationRound) Turn(prop, round + 1, 0);
        };
}

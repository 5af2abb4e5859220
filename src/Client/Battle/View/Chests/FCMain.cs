namespace Dravo.Client;

/// <summary>A chest with a lid that swings: its first part whose name contains "Lid".</summary>
public sealed class FCMain : Component
{
    private const float OpenAngle = 110;
    private const float OpenTime = 0.75f;
    private const float CloseTime = 0.3f;

    private SceneObject? m_lid;
    private bool m_isOpen;
    private bool m_isMoving;

    public bool IsClosed() => Lid is not null && !m_isOpen && !m_isMoving;

    public bool IsOpened() => Lid is not null && m_isOpen && !m_isMoving;

    public void ToggleOpen()
    {
        if (IsOpened()) Close();
        else Open();
    }

    public void Open()
    {
        if (IsClosed()) Swing(true, 0, 1, OpenTime, Ease.OutBounce);
    }

    public void Close()
    {
        if (IsOpened()) Swing(false, 1, 0, CloseTime, Ease.InOutQuad);
    }

    private SceneObject? Lid => m_lid ??= Object.Children.FirstOrDefault(static c => c.Name.Contains("Lid"));

    private void Swing(bool isOpen, float from, float to, float time, Ease ease)
    {
        (m_isOpen, m_isMoving) = (isOpen, true);
        World.Current.Tweens.Number(Object, from, to, time, Turn, ease).Finished = () => m_isMoving = false;
    }

    private void Turn(float share) => m_lid!.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -share * OpenAngle * MathF.PI / 180);
}

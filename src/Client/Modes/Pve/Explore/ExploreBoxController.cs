namespace Dravo.Client;

/// <summary>A chest that flies to its landing place and opens there, or when the player touches it.</summary>
public sealed class ExploreBoxController : BoxController
{
    private const float Speed = 20;
    private const float Aside = 4;

    private bool m_isAutoOpen;

    /// <param name="isAutoOpen">Opens on landing.</param>
    /// <param name="cb">Hears "exploreBox" with the "box" when the lid has gone up.</param>
    public void Init(bool isAutoOpen, CsCallbackFunc? cb)
    {
        m_isAutoOpen = isAutoOpen;
        Close(() => cb?.Invoke(XEvent.Create("exploreBox", "box", Object)), opensByItself: false);
        Vector3 end = World.Current.Find("BoxSpawnPointEnd")!.Position + Vector3.UnitZ * GetEndPosZOffset();
        World.Current.Moves.Move(Object, end, Vector3.Distance(Object.Position, end) / Speed, Ease.Linear, isManual: true).Finished = OnFlyFinish;
    }

    public static float GetEndPosZOffset() => GlobalManager.GetRandomRange(-Aside, Aside);

    [Message] public void OnDestroyObject() => Object.GetComponentInChildren<FCMain>()?.Close();

    protected override bool Show()
    {
        if (Object.GetComponentInChildren<FCMain>() is not { } chest) return false;
        if (!chest.IsClosed())
        {
            Log.Info("not close");
            return false;
        }
        chest.ToggleOpen();
        return true;
    }

    private void OnFlyFinish()
    {
        if (m_isAutoOpen) OpenBox();
    }
}

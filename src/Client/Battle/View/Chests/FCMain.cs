using Dravo.Engine.Reading;

namespace Dravo.Client;

/// <summary>A chest: its lid does the work, and other parts may show and sound what comes out. One that is elastic wobbles as it opens.</summary>
public sealed class FCMain : Component
{
    private const float WobbleLength = 12;

    /// <summary>The share of the force over the time of the wobble, in ninths of <see cref="m_BounceDuration"/>.</summary>
    private static readonly Curve s_wobble = new([0, 1, 2, 4, 6, 9, WobbleLength], [0, 1, -1, 1 / 3f, -1 / 3f, 1 / 9f, 0]);

    [Layout] public bool m_Elastic = true;
    [Layout] public float m_BounceForce = 0.3f;
    [Layout] public float m_BounceDuration = 1;

    private FCLid? m_lid;

    public FCLid? getLid() => m_lid.IsAlive() ? m_lid : m_lid = Object.GetComponentInChildren<FCLid>();

    public FCProp? getProp() => Part<FCProp>();

    public bool IsClosed() => IsStill(FCLid.eState.Close);

    public bool IsOpened() => IsStill(FCLid.eState.Open);

    public void ToggleOpen()
    {
        if (IsOpened()) Close();
        else Open();
    }

    public void Open()
    {
        if (IsClosed()) getLid()!.Open();
    }

    public void Close()
    {
        if (IsOpened()) getLid()!.Close();
    }

    /// <summary>As it was made: it comes back for another one.</summary>
    public void Shut()
    {
        Close();
        getLid()?.Shut();
    }

    public void Lock() => SetLock(FCLid.eLockStatus.Locked);

    public void Unlock() => SetLock(FCLid.eLockStatus.Free);

    public void ToggleLock() => SetLock(IsLocked() ? FCLid.eLockStatus.Free : FCLid.eLockStatus.Locked);

    public bool IsLocked() => getLid()?.m_LockStatus == FCLid.eLockStatus.Locked;

    internal void ShowOpen()
    {
        Bounce(m_BounceForce);
        getProp()?.Show();
        if (Part<FCPropParticle>() is { m_CreateWhenChestOpen: true } shine) shine.Create();
        if (Part<FCChestParticle>() is { m_RemoveWhenChestOpen: true } glint) glint.Remove();
        Part<FCSound>()?.PlayOpen();
    }

    internal void ShowClosed()
    {
        if (getProp() is { m_RemovedWhenChestClose: true } prop) prop.Remove();
        if (Part<FCPropParticle>() is { m_RemovedWhenChestClose: true } shine) shine.Remove();
        if (Part<FCChestParticle>() is { m_CreateWhenChestClose: true } glint) glint.Create();
        Part<FCSound>()?.PlayClose();
    }

    /// <summary>It is locked.</summary>
    internal void Rattle()
    {
        Bounce(m_BounceForce / 2);
        Part<FCSound>()?.PlayOpenFailed();
    }

    /// <summary>Wide and flat, then high and thin, a little less each time.</summary>
    private void Bounce(float force)
    {
        if (!m_Elastic) return;
        TweenValue.Begin(Object, m_BounceDuration * WobbleLength / 9, time =>
        {
            float by = force * s_wobble.At(time * WobbleLength);
            Object.LocalScale = new Vector3(1 + by, 1 - by, 1 + by);
        }).IsScaled = true;
    }

    private T? Part<T>() where T : Component => Object.GetComponentInChildren<T>();

    private bool IsStill(FCLid.eState state) => getLid() is { Enabled: true, m_ChangingState: false } lid && lid.m_LidStatus == state;

    private void SetLock(FCLid.eLockStatus status)
    {
        if (getLid() is not { } lid || lid.m_LockStatus == status) return;
        lid.m_LockStatus = status;
        Part<FCSound>()?.PlayLock(status == FCLid.eLockStatus.Locked);
    }
}

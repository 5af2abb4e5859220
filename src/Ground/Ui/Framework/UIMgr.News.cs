namespace Dravo.Client;

/// <summary>Screens that nobody asked for, such as a new level's.</summary>
public sealed partial class UIMgr
{
    /// <summary>Nothing is fought, loaded, asked or told just now.</summary>
    public bool IsQuiet => !(GlobalManager.instance.currentState is { isBattle: true } || IsUIActive("SceneLoadingUI") || IsUIActive(MessageBoxName) || IsNewsHeld());

    /// <summary>Ends when news may open: after a battle, after the screens that show what it has brought, and one by one.</summary>
    /// <param name="isRight">What else must be so just then.</param>
    public IEnumerator WaitForQuiet(Func<bool>? isRight = null)
    {
        do yield return null;
        while (isRight?.Invoke() == false || !IsQuiet);
    }

    private bool IsNewsHeld()
    {
        foreach (SceneObject ui in m_uiMap.Values)
            if (ui is { IsDestroyed: false, ActiveSelf: true } && ui.GetComponent<XUI>() is { holdsNews: true }) return true;
        return false;
    }
}

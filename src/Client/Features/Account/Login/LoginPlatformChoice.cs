/*
 * Opens the platform choice and waits frame by frame until its callback delivers a type, which is
 * the last value yielded.
 */
namespace Dravo.Client;

public static class LoginPlatformChoice
{
    /// <summary>Yields the type of the chosen platform.</summary>
    public static IEnumerator ShowLoginPlatformAsync(this UIMgr screens)
    {
        string? chosen = null;
        UISelectLoginPlatform.Show(e => chosen = e.ps.GetString("login_platform"));
        while (chosen is null) yield return null;
        yield return chosen;
    }
}

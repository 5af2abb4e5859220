namespace Dravo.Client;

/// <summary>What the road to the login needs of the players' accounts.</summary>
public interface ISignIn
{
    void ReportDeviceStart();

    void ChooseRegion(List<JsonTree> regions, Action<JsonTree> chosen);

    /// <summary>Yields the type of the login platform that the player takes.</summary>
    IEnumerator ChoosePlatform();

    /// <summary>The next <see cref="Init"/> begins anew.</summary>
    void ForceInit();

    /// <summary>Yields "ok" when the player can sign in.</summary>
    IEnumerator Init();
}

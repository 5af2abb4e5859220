using System.Diagnostics;

namespace Dravo.Client;

/// <summary>
/// The whole road of a new player: account, story, role, city, log-out and back. Tells what there is to be seen at each
/// step, and how long the player waited.
/// </summary>
public sealed class FirstEvening(Func<string, IEnumerator> look)
{
    private const string Name = "rowan";
    private const string Password = "porridge";

    /// <summary>Seconds from the start of the program to the login.</summary>
    public double StartToLogin { get; private set; }

    /// <summary>Seconds from the click on "log in" to the city.</summary>
    public double LoginToCity { get; private set; }

    public IEnumerator Play()
    {
        yield return PlayerHand.Until(static () => PlayerHand.IsReady("PlatformLoginUI"), "the login");
        yield return WaitEndOfFrame.Instance;
        StartToLogin = (World.Current.Clock.UtcNow - Process.GetCurrentProcess().StartTime.ToUniversalTime()).TotalSeconds;
        yield return look("1-login");
        yield return Register();
        yield return MakeRole();
        yield return look("6-city");
        yield return LogOut();
        yield return LogIn();
        yield return look("8-back-in-the-city");
    }

    private IEnumerator Register()
    {
        yield return PlayerHand.Click("PlatformLoginUI", "enter_game");
        yield return PlayerHand.Click("QarvoLoginUI", "Register");
        yield return PlayerHand.WaitFor("RegisterUI");
        PlayerHand.Type("RegisterUI", "username", Name);
        PlayerHand.Type("RegisterUI", "password", Password);
        yield return look("2-register");
        yield return PlayerHand.Click("RegisterUI", "register");
        yield return look("3-write-it-down");
        yield return PlayerHand.ClickAnswer(0);
    }

    private IEnumerator MakeRole()
    {
        yield return PlayerHand.Until(static () => PlayerHand.IsReady("HistoricalBackgroundUI") && PlayerHand.Find("HistoricalBackgroundUI", "words").ActiveSelf, "the story");
        yield return PlayerHand.Click("HistoricalBackgroundUI", "dark_shade"); // shows all of it at once
        yield return PlayerHand.Until(static () => PlayerHand.Find("HistoricalBackgroundUI", "Next").ActiveSelf, "the end of the story");
        yield return look("4-story");
        yield return PlayerHand.Click("HistoricalBackgroundUI", "Next");
        yield return PlayerHand.Click("ActorCreateUI", "getRandomName");
        yield return PlayerHand.WaitFor("ActorCreateUI");
        yield return look("5-role");
        yield return PlayerHand.Click("ActorCreateUI", "create");
        yield return WaitForCity();
    }

    private static IEnumerator LogOut()
    {
        UIMgr.instance.ShowUI("SettingUI");
        yield return PlayerHand.Click("SettingUI", "switch_account");
    }

    private IEnumerator LogIn()
    {
        yield return PlayerHand.Click("PlatformLoginUI", "enter_game");
        yield return PlayerHand.WaitFor("QarvoLoginUI");
        PlayerHand.Type("QarvoLoginUI", "username", Name);
        PlayerHand.Type("QarvoLoginUI", "password", Password);
        yield return look("7-login-again");
        yield return PlayerHand.Click("QarvoLoginUI", "Login");
        long start = Stopwatch.GetTimestamp();
        yield return WaitForCity();
        LoginToCity = Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static IEnumerator WaitForCity()
    {
        yield return PlayerHand.Until(
            static () => GlobalManager.instance.currentState is CityStateV2 { isStartOK: true } && PlayerHand.IsReady("MainUI"), "the city");
        yield return WaitEndOfFrame.Instance;
    }
}

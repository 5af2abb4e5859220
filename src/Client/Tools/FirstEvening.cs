using System.Diagnostics;

namespace Dravo.Client;

/// <summary>
/// The first evening of a new player: in as a guest, story, role, city, the first fights, a better skill for a hero, log-out and
/// back. Tells what there is to be seen at each step, and how long the player waited.
/// </summary>
public sealed partial class FirstEvening(Func<string, IEnumerator> look)
{
    private long m_login;

    /// <summary>Seconds from the start of the program to the login.</summary>
    public double StartToLogin { get; private set; }

    /// <summary>Seconds from the click on "enter" to the first victory.</summary>
    public double LoginToVictory { get; private set; }

    /// <summary>Seconds from the click on "log in" to the city.</summary>
    public double LoginToCity { get; private set; }

    public IEnumerator Play()
    {
        GuideManager.instance.isMuted = true;
        yield return PlayerHand.Until(static () => PlayerHand.IsReady("PlatformLoginUI"), "the login");
        yield return WaitEndOfFrame.Instance;
        StartToLogin = (World.Current.Clock.UtcNow - TimeZoneInfo.ConvertTimeToUtc(Process.GetCurrentProcess().StartTime)).TotalSeconds;
        yield return look("login");
        m_login = Stopwatch.GetTimestamp();
        yield return PlayerHand.Click("PlatformLoginUI", "enter_game");
        yield return MakeRole();
        yield return look("city");
        yield return PlayCampaign();
        yield return RaiseHero();
        string won = Progress;
        yield return ComeBack();
        if (Progress != won) throw new InvalidDataException($"after the next login there is {Progress} in place of {won}");
        yield return look("back-in-the-city");
    }

    private static string Progress
    {
        get
        {
            PropController player = GlobalManager.main_actor!.GetPropController()!;
            return string.Join(' ', new[] { "name", "level", "exp", "money", "mainline" }.Select(path => player.GetString(path)));
        }
    }

    private IEnumerator MakeRole()
    {
        yield return PlayerHand.Until(static () => PlayerHand.IsReady("HistoricalBackgroundUI") && PlayerHand.Find("HistoricalBackgroundUI", "words").ActiveSelf, "the story");
        yield return PlayerHand.Click("HistoricalBackgroundUI", "dark_shade"); // shows all of it at once
        yield return PlayerHand.Until(static () => PlayerHand.Find("HistoricalBackgroundUI", "Next").ActiveSelf, "the end of the story");
        yield return look("story");
        yield return PlayerHand.Click("HistoricalBackgroundUI", "Next");
        yield return PlayerHand.Click("ActorCreateUI", "getRandomName");
        yield return PlayerHand.WaitFor("ActorCreateUI");
        yield return look("role");
        yield return PlayerHand.Click("ActorCreateUI", "create");
        yield return WaitForCity();
    }

    private IEnumerator ComeBack()
    {
        UIMgr.instance.ShowUI("SettingUI");
        yield return PlayerHand.Click("SettingUI", "switch_account");
        yield return PlayerHand.WaitFor("MessageBox");
        yield return look("leaving");
        yield return PlayerHand.ClickAnswer(0);
        yield return PlayerHand.WaitFor("PlatformLoginUI");
        yield return look("login-again");
        long start = Stopwatch.GetTimestamp(); // the hand has waited for the opening; from here on it is the player who waits
        yield return PlayerHand.Click(PlayerHand.Find("PlatformLoginUI", "enter_game"));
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

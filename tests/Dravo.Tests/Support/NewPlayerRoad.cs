/*
 * Extension methods drive the client through its screens with clicks and typed text, and wait for
 * a screen or state before going on. The order is ReachLogin, Register, ReadStory, CreateRole, and
 * the platform's sign-in must be opened between the first two. Nothing is kept here between the
 * calls, so a step taken too early finds the wrong screen.
 */
namespace Dravo.Tests.Support;

/// <summary>From the start of the program into the city, by the buttons that a new player sees.</summary>
public static class NewPlayerRoad
{
    public static void ReachLogin(this GameDriver game)
    {
        game.Until(() => UIMgr.instance.IsUIActive("PlatformLoginUI") || UIMgr.instance.IsUIActive("NoticeUI"), what: "the login");
        // Either screen ends the wait above, so the notice is closed only if it is there.
        if (UIMgr.instance.IsUIActive("NoticeUI")) game.Click("NoticeUI", "ok");
        game.WaitForState(GlobalManager.SN_PLATFORM_LOGIN);
    }

    /// <summary>From the sign-in of the platform, which must be open.</summary>
    public static void Register(this GameDriver game, string username, string password)
    {
        game.Click("QarvoLoginUI", "Register");
        game.WaitFor("RegisterUI");
        game.Type("RegisterUI", "username", username);
        game.Type("RegisterUI", "password", password);
        game.Click("RegisterUI", "register");
        game.ClickAnswer(0);
    }

    public static void ReadStory(this GameDriver game)
    {
        game.WaitForState(GlobalManager.SN_APP_BACKGROUND);
        // The state can be reached before the button is active, hence a second wait.
        game.Until(() => game.Widget("HistoricalBackgroundUI", "Next").ActiveSelf, what: "the end of the story");
        game.Click("HistoricalBackgroundUI", "Next");
        game.WaitFor("ActorCreateUI");
    }

    public static void CreateRole(this GameDriver game, string name)
    {
        game.Type("ActorCreateUI", "name", name);
        game.Click("ActorCreateUI", "create");
        game.WaitForState(GlobalManager.SN_CITY);
    }
}

/*
 * Brings the client into the situations that are to be pictured, one routine for each name given
 * in a Shot mark. Most routines first yield another one: Login for what is seen before a role is
 * in the world, SamplePlayer.Enter for what needs the player. They then open a screen or switch
 * the game state, often with made-up data, and end when the scene is set. Waits of fixed length
 * stand where the code has no condition to wait for, so slower screens may need longer ones.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of the way from the start to the first castle.</summary>
public static class AccountShots
{
    /// <summary>
    /// Waits frame by frame, first for the login state to finish starting and then for the loading
    /// screen to go. There is no time limit: if the client never reaches the login, this routine
    /// and those built on it do not end.
    /// </summary>
    [Shot("login")]
    public static IEnumerator Login()
    {
        while (GlobalManager.instance.currentState is not UserPlatformLoginState { isStartOK: true }) yield return null;
        while (UIMgr.instance.IsUIActive("SceneLoadingUI")) yield return null;
    }

    [Shot("login-account")]
    public static IEnumerator Account()
    {
        yield return Login();
        UIQarvoLogin.Show();
    }

    /// <summary>
    /// Asks for the proof through the real request, with a text of its own, and drops whatever
    /// comes back.
    /// </summary>
    [Shot("login-proof")]
    public static IEnumerator Proof()
    {
        yield return Login();
        AccountMgr.instance.RequestThirdPlatformAuth("qarvo", static _ => { }, "s_prove_address");
    }

    [Shot("login-register")]
    public static IEnumerator Register()
    {
        yield return Account();
        // Gives the account screen half a second before the register screen is opened over it.
        yield return new WaitSeconds(0.5f);
        UIQarvoRegister.Show();
    }

    [Shot("login-rescue")]
    public static IEnumerator Rescue()
    {
        yield return Login();
        // The user name and the masked address are handed in directly, so no earlier step of the
        // rescue has to be played through.
        UIMgr.instance.ShowUI("QarvoSecurityCodeUI", JsonTree.Create("username", "rowan", "email", "r***@home.example"));
    }

    [Shot("login-email")]
    public static IEnumerator Email()
    {
        yield return Login();
        UIMgr.instance.ShowUI("QarvoEmailUI");
    }

    [Shot("login-guest")]
    public static IEnumerator Guest()
    {
        yield return Login();
        UIQarvoBindLogin.Show();
    }

    [Shot("story")]
    public static IEnumerator Story()
    {
        yield return Login();
        GlobalManager.instance.GotoState(GlobalManager.SN_APP_BACKGROUND, false, null);
        yield return new WaitSeconds(1.5f);
        // Completes the typewriter so that the picture does not depend on how far the writing has
        // come. The screen must stand by now: FindUI is taken as not null, and the shot fails here
        // if it is missing.
        UIMgr.instance.FindUI("HistoricalBackgroundUI")!.GetComponentInChildren<XTypewriter>()!.Finish();
    }

    /// <summary>How it is written: a picture each second and a half.</summary>
    [Shot("story-written")]
    public static Film StoryWritten() => new(static look => WriteStory(look));

    /// <summary>
    /// The film passes in look, which takes a picture under the name it is given. Yielding it keeps
    /// the next wait from starting before that picture is done.
    /// </summary>
    private static IEnumerator WriteStory(Func<string, IEnumerator> look)
    {
        yield return Login();
        GlobalManager.instance.GotoState(GlobalManager.SN_APP_BACKGROUND, false, null);
        // Eight pictures, named "1" to "8"; the last comes after 8 × 1.5 = 12 seconds of waiting,
        // plus the time that the pictures take.
        for (int i = 1; i <= 8; i++)
        {
            yield return new WaitSeconds(1.5f);
            yield return look($"{i}");
        }
    }

    [Shot("update")]
    public static IEnumerator Update()
    {
        yield return Login();
        UIUpdate.Show(null);
    }

    [Shot("notice")]
    public static IEnumerator Notice()
    {
        yield return Login();
        UINotice.Show(JsonTree.Create("title", "The kettle is on", "content",
            "The tenth plank has been seen floating past Copperlea. Whoever brings it home gets the first bowl of soup.\n\nThis week:\n- Double coins on the meadow road\n- Aunt Hazel teaches three new recipes\n- The drawbridge no longer eats hats"));
    }

    [Shot("portraits")]
    public static IEnumerator Portraits()
    {
        yield return SamplePlayer.Enter();
        // Fixes the camera between two named places of the scene, so SamplePlayer.Enter has to
        // come first.
        CameraStillState.Show("/Empty_logic/camera_pos", "/Empty_logic/look_at");
        UIPP.Show();
    }

    [Shot("portrait")]
    public static IEnumerator Portrait()
    {
        // Builds on the overview of portraits and opens the change window for "101" on top of it
        // after half a second.
        yield return Portraits();
        yield return new WaitSeconds(0.5f);
        UIChangePP.Show("101");
    }

    [Shot("rename")]
    public static IEnumerator Rename()
    {
        yield return SamplePlayer.Enter();
        UIChangeName.ShowActor();
    }

    [Shot("servers")]
    public static IEnumerator Servers()
    {
        yield return SamplePlayer.Enter();
        // Yielded to its end before the screen opens, so that the server list does not start ahead
        // of its global data.
        yield return GlobalDataMgr.instance.GlobalDataStartUp();
        CameraStillState.Show("/Empty_logic/camera_pos", "/Empty_logic/look_at");
        UIMgr.instance.ShowUI("SelectServerUI");
        yield return new WaitSeconds(1);
    }

    [Shot("role-delete")]
    public static IEnumerator RoleDelete()
    {
        yield return Servers();
        yield return new WaitSeconds(0.5f);
        // Servers is used here for the world, the global data and the camera; its list is closed
        // again, so that the delete window stands without it.
        UIMgr.instance.CloseUI("SelectServerUI");
        UIDeleteCharacter.Show(JsonTree.Create("nation_id", "1", "name", "Rowan", "level", 12), null);
    }

    [Shot("links")]
    public static IEnumerator Links()
    {
        yield return SamplePlayer.Enter();
        CameraStillState.Show("/Empty_logic/camera_pos", "/Empty_logic/look_at");
        UILink.ShowUI();
        yield return new WaitSeconds(1);
    }

    [Shot("role-create")]
    public static IEnumerator RoleCreate()
    {
        yield return Login();
        // GotoState does not wait for the new state, hence the loop that looks for the screen and
        // one more second after it.
        GlobalManager.instance.GotoState(GlobalManager.SN_ROLE_CREATE, false, null);
        while (!UIMgr.instance.IsUIActive("ActorCreateUI")) yield return null;
        yield return new WaitSeconds(1);
    }

    [Shot("role-select")]
    public static IEnumerator RoleSelect()
    {
        yield return Login();
        yield return GlobalDataMgr.instance.GlobalDataStartUp();
        // The selection gets its three roles from this config and not from a login. They differ in
        // level, portrait and time of last login, the most recent first.
        GlobalManager.instance.GotoState(GlobalManager.SN_ROLE_SELECT, false, JsonTree.Create("actor_list", new List<JsonTree>
        {
            JsonTree.Create("uid", "a", "nation_id", "1", "name", "Rowan", "head_id", "1", "level", 42, "login_time", "2026-11-02 18:00:00"),
            JsonTree.Create("uid", "b", "nation_id", "1", "name", "Aunt Hazel", "head_id", "2", "level", 17, "login_time", "2026-10-02 18:00:00"),
            JsonTree.Create("uid", "c", "nation_id", "1", "name", "Pip", "head_id", "3", "level", 3, "login_time", "2026-09-02 18:00:00"),
        }));
    }
}

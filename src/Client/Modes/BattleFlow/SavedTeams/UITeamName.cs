/*
 * Asks for a team name and saves it, in one of two modes that the "type" argument selects.
 * ChangeNameShow and CreateTeamShow open the window, OnShow keeps the arguments in jt, and Confirm
 * checks the word and saves. A rename sends the heroes it was given; a new team takes them from
 * UIAdjustTeam, which must still hold the lined-up team. Done runs after a successful save, closes
 * the window and calls the opener back.
 */
using System.Globalization;

namespace Dravo.Client;

/// <summary>Names a new team, or one that is kept already.</summary>
[Screen("TeamNameUI")]
public sealed class UITeamName : XUI
{
    public enum CHANGE_NAME_TYPE { CREATE_NAME = 0, CHANGE_NAME = 1 }

    private const string ScreenName = "TeamNameUI";

    /// <summary>In letters, whatever language they are of.</summary>
    private const int LongestName = 12;

    private int No;
    private Action? m_okCB;
    private JsonTree jt = JsonTree.Empty;

    /// <param name="msg">"team": the records of its heroes.</param>
    public static void ChangeNameShow(int no, JsonTree msg, Action ok) =>
        UIMgr.instance.ShowUI(ScreenName, JsonTree.Create("no", no, "okCB", ok, "type", (int)CHANGE_NAME_TYPE.CHANGE_NAME, "param", msg));

    /// <summary>The team is the one that was lined up last.</summary>
    public static void CreateTeamShow(Action ok) =>
        UIMgr.instance.ShowUI(ScreenName, JsonTree.Create("okCB", ok, "type", (int)CHANGE_NAME_TYPE.CREATE_NAME));

    public override void OnStart()
    {
        base.OnStart();
        xButton("sure").SetListener(Confirm);
        xWidget<InputField>("change_name")!.Submitted = _ => Confirm();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        jt = e.ps;
        // Only a rename passes "no"; for a new team the number is worked out in Confirm.
        No = jt.GetInt("no");
        m_okCB = jt.GetObject("okCB") as Action;
        xWidget<InputField>("change_name")!.Text = jt.GetInt("type") == (int)CHANGE_NAME_TYPE.CHANGE_NAME ? Localization.Get(SavedTeams.All.GetString($"{No}.name")) : "";
    }

    private void Confirm()
    {
        string word = xWidget<InputField>("change_name")!.Text;
        // A refused word leaves the window open, so the player can correct it.
        if (ComplaintAbout(word) is { } complaint)
        {
            UIMgr.instance.ShowMessage(complaint);
            return;
        }
        if (jt.GetInt("type") == (int)CHANGE_NAME_TYPE.CHANGE_NAME)
        {
            JsonTree team = new JsonTree();
            // Only the uids matter as keys here; the values are empty trees.
            foreach (HeroRecord hero in jt.GetSubJsonTreeList("param.team")) team[hero.Uid] = new JsonTree();
            SavedTeams.Save(No, team, word, "s_change_team_name_sure", Done);
            return;
        }
        int saved = SavedTeams.All.Count;
        // The limit is not applied to the very first team.
        if (saved > 0 && SavedTeams.IsFull)
        {
            SavedTeams.TellFull();
            CloseUI();
            return;
        }
        // Numbers run without gaps from 1, so the next one is the count plus one: with three teams
        // kept, the new one is 4.
        SavedTeams.Save(saved + 1, UIAdjustTeam.GetTeam(), word, "s_set_team_success", Done);
    }

    /// <summary>
    /// The first complaint wins, so an empty word is never looked up as a bad one. Length counts
    /// text elements rather than chars: a letter with a combining accent is one. Twelve pass,
    /// thirteen don't.
    /// </summary>
    private static string? ComplaintAbout(string word) =>
        word.Length == 0 ? "s_team_name_can_not_empty"
        : BadWordManager.Instance.isBadWord(word) ? "s_is_bad_word_tip"
        : new StringInfo(word).LengthInTextElements > LongestName ? "s_team_name_length" : null;

    private void Done()
    {
        // Closed before the callback, which may close or open other screens.
        CloseUI();
        m_okCB?.Invoke();
    }
}

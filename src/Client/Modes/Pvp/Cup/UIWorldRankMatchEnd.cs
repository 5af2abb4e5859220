/*
 * Shows the result of a finished cup match: who won, both line-ups and, after a score match, how
 * the scores moved. ShowScoreMatch and ShowTop16Match both pass their message through Show to
 * OnShow, which reads a_player, b_player and result from it. Players and scores come from that
 * message alone, so the caller must have filled it.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>The end of a match of the Grand Cup: both sides with their teams, and their scores where there are any.</summary>
[Screen("WorldRankMatchEndUI")]
public sealed class UIWorldRankMatchEnd : XUI
{
    public enum MATCH_TYPE { SCORE = 0, TOP16 = 1 }

    private const int Teams = 3;

    public UIWorldRankMatchEnd()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        holdsNews = true;
    }

    public static void ShowScoreMatch(JsonTree msg) => Show(msg, MATCH_TYPE.SCORE);

    public static void ShowTop16Match(JsonTree msg) => Show(msg, MATCH_TYPE.TOP16);

    /// <summary>
    /// The same tree stands on both sides, so both show 1200 to 1215 in green.
    /// </summary>
    [Sample]
    private static void OpenSample()
    {
        JsonTree a = GlobalManager.main_actor!.GetWorldRankMatchController()!.GetAPlayer();
        a.SetInt("old_score", 1200);
        a.SetInt("new_score", 1215);
        ShowScoreMatch(JsonTree.Create("a_player", a, "b_player", a, "result", "success"));
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("Back").SetListener(Leave);
        xSubObject("CombatStat")!.SetListener(UICombatStat.Show);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (JsonTree a, JsonTree b) = (e.ps.GetSubJsonTree("a_player") ?? JsonTree.Empty, e.ps.GetSubJsonTree("b_player") ?? JsonTree.Empty);
        for (int i = 0; i < Teams; i++)
        {
            SceneObject teams = xSubObject($"Info/team{i}")!;
            teams.GetWidget<XHeroViewList>("a_team")!.hero_list = TeamOf(a, i);
            teams.GetWidget<XHeroViewList>("b_team")!.hero_list = TeamOf(b, i);
        }
        // Any result other than "success", a missing one included, counts as a loss.
        bool hasWon = e.ps.GetString("result") == "success";
        xSubObject("Success")!.SetActive(hasWon);
        xSubObject("Fail")!.SetActive(!hasWon);
        Moments.Ended(hasWon);
        ShowPlayer(xSubObject("Info/a_player")!, a);
        ShowPlayer(xSubObject("Info/b_player")!, b);
    }

    public override void OnEscape() => Leave();

    private static void Show(JsonTree msg, MATCH_TYPE type)
    {
        msg.SetInt("type", (int)type);
        UIMgr.instance.ShowUI("WorldRankMatchEndUI", msg);
    }

    private static void Leave() => GlobalManager.instance.currentState?.ReturnToLastUI();

    /// <summary>
    /// Teams are looked up from 0. GetAFormation numbers the player's own without gaps, so if only
    /// the second and third are lined up, they appear here as 0 and 1.
    /// </summary>
    private static List<JsonTree> TeamOf(JsonTree player, int i) => HeroController.ConvertToHeroList(player.GetSubJsonTree($"formation.{i}.heroes"));

    private static void ShowPlayer(SceneObject panel, JsonTree player)
    {
        panel.GetWidget<Label>("name")!.Text = player.GetString("name");
        SceneObject score = panel.FindSubObjectRecursive("score")!;
        // The presence of old_score decides, not the match type; ScoreSeries sets it before it
        // opens this screen.
        score.SetActive(player.HaveProperty("old_score"));
        if (!score.ActiveSelf) return;
        (int before, int now) = (player.GetInt("old_score"), player.GetInt("new_score"));
        score.GetWidget<Label>("old_score")!.SetInt(before);
        Label shown = score.GetWidget<Label>("new_score")!;
        shown.SetInt(now);
        shown.TextColour = ColourOf(now - before);
    }

    /// <summary>
    /// A change from 1200 to 1215 is 15 and gives green, a fall gives red, and no change passes no
    /// colour at all.
    /// </summary>
    private static SKColor? ColourOf(int change) => change == 0 ? null : XColorTable.NameToColor(change > 0 ? "green" : "red");
}

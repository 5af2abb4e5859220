/*
 * Draws the bracket of the last sixteen from m_top16_map, whose "sixteen" holds a node per place.
 * DrawBracket goes through the places once: seats get a button with name and head, won places get
 * tinted lines and a replay button, and the last three get a panel. A node's state tells how the
 * match for that place stands, and a missing node counts as NONE. Nothing is stored here, so a
 * changed map needs another DrawBracket.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>How a match of the bracket stands.</summary>
public enum MATCH_STATE { NONE = 0, A_WIN = 1, B_WIN = 2, SEAT_EMPTY = 3, DOING = 4 }

/// <summary>Seats 1 to 16, and the places 17 to 31 that are won.</summary>
public sealed partial class UIWorldRankMain
{
    private const int Seats = 16;
    private const int Champion = 31;
    private const int Finalists = 29;
    private const string Unknown = "Icon_Question_Mark_2";

    private static readonly SKColor s_winColor = new(255, 131, 34);
    private static readonly SKColor s_failColor = new(133, 86, 50);

    private JsonTree? NodeAt(int place) => m_top16_map.GetSubJsonTree($"sixteen.{place}");

    private static MATCH_STATE StateOf(JsonTree? node) => node is null ? MATCH_STATE.NONE : (MATCH_STATE)node.GetInt("state");

    private void DrawBracket()
    {
        for (int seat = 1; seat <= Seats; seat++) DrawSeat(seat, NodeAt(seat));
        for (int place = Seats + 1; place <= Champion; place++)
        {
            // The champion's place has no line object; its replay button sits in the final panel
            // and is set after the loop.
            if (place < Champion) DrawLines(xSubObject($"line_{place}")!, NodeAt(place));
            // Places 29 and 30 get both lines and a panel, since they are won in a match and also
            // seat the final.
            if (place >= Finalists) DrawFinalist(place, NodeAt(place));
        }
        ShowReplay(xSubObject("final_31")!.FindSubObjectRecursive("view")!, NodeAt(Champion));
    }

    private void DrawSeat(int seat, JsonTree? player)
    {
        Button button = xButton($"seat_{seat}")!;
        // A seat can have a node and still be empty, when its state is SEAT_EMPTY.
        bool isTaken = player is not null && StateOf(player) != MATCH_STATE.SEAT_EMPTY;
        // A my_index of 0 means that the player only watches, and then no seat is marked as his.
        bool isOwn = isTaken && m_top16_map.GetInt("my_index") != 0 && player!.GetString("uid") == m_uid;
        string name = isTaken ? player!.GetString("name") : " ";
        button.SetText(isOwn ? $"[68CFE8]{name}[-]" : name);
        button.Object.GetComponent<Widget>()!.Style = isTaken ? "button.ghost.small" : "well";
        SceneObject face = button.Object.Find("head")!;
        face.SetActive(isTaken);
        if (isTaken) face.GetWidget<XSpriteTexture>("Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(player!.GetString("head_id")));
        // Set for empty seats too, so that a seat which loses its player no longer opens the
        // earlier one's team.
        button.SetListener(() =>
        {
            if (isTaken) ShowTeam(player!, button.Object);
        });
    }

    private static void DrawLines(SceneObject match, JsonTree? node)
    {
        MATCH_STATE state = StateOf(node);
        bool isDecided = state is MATCH_STATE.A_WIN or MATCH_STATE.B_WIN;
        // A_WIN lights line "1", B_WIN line "2", and either lights "on". An undecided match gives
        // all three the dull colour, which also clears an earlier result.
        Tint(match.Find("1")!, state == MATCH_STATE.A_WIN);
        Tint(match.Find("2")!, state == MATCH_STATE.B_WIN);
        Tint(match.Find("on")!, isDecided);
        ShowReplay(match.Find("view")!, node);
    }

    private static void Tint(SceneObject line, bool hasWon)
    {
        foreach (SpriteWidget sprite in line.GetComponentsInChildren<SpriteWidget>(includeInactive: true)) sprite.Colour = hasWon ? s_winColor : s_failColor;
    }

    private static void ShowReplay(SceneObject view, JsonTree? node)
    {
        // A report counts only for a decided match. In other states the text stays empty, which
        // hides the button, and node is not touched, as it may be null.
        string report = StateOf(node) is MATCH_STATE.A_WIN or MATCH_STATE.B_WIN ? node!.GetString("report_uid") : "";
        view.SetActive(report.Length > 0);
        view.GetComponent<Button>().SetListener(() => UIBattleReportDetail.Show(report));
    }

    private void DrawFinalist(int place, JsonTree? player)
    {
        SceneObject panel = xSubObject($"final_{place}")!;
        Label label = panel.GetWidget<Label>("name")!;
        string name = player?.GetString("name") ?? "";
        bool isChampion = place == Champion;
        // A place still open shows a text of its own; otherwise the champion's name is green and a
        // finalist's yellow.
        if (name.Length == 0) label.SetTextKey("s_cup_nobody");
        else label.Text = isChampion ? $"[00ff00]{name}[-]" : $"[ffff00]{name}[-]";
        panel.SetListener(() =>
        {
            if (name.Length > 0) ShowTeam(player!, panel);
        });
        // Only the champion's panel has a "win" picture: a question mark until the name is known,
        // then his head.
        if (isChampion) panel.GetWidget<SpriteWidget>("win")!.SetSpriteName(name.Length == 0 ? Unknown : MainActorController.GetHeadSpriteName(player!.GetString("head_id")));
    }
}

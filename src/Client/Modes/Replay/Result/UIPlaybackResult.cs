/*
 * Shows both sides of a fought battle with their teams, the winner's mark and a way into the
 * statistics. Show hands the record to the screen manager, and OnShow receives it as e.ps, keeps
 * it in m_record and fills the panels from it. The buttons, set up in OnStart, play the record
 * again or leave.
 */
namespace Dravo.Client;

/// <summary>The end of a replay: who fought, who won, and once more.</summary>
[Screen("PlaybackResultUI")]
public sealed class UIPlaybackResult : XUI
{
    private JsonTree m_record = JsonTree.Empty;

    public UIPlaybackResult()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        modal = MODAL_TYPE.MODAL;
    }

    public static void Show(JsonTree ps) => UIMgr.instance.ShowUI("PlaybackResultUI", ps);

    public override void OnStart()
    {
        base.OnStart();
        xButton("PlayAgain").SetListener(PlaybackMgr.instance.PlaybackAgain);
        xButton("Close").SetListener(Leave);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_record = e.ps;
        bool isSeenFromB = GlobalManager.instance.currentBattleState?.IsSeenFromSideB == true;
        // The result is told from side A, so a viewer on side B has it turned round. "success"
        // seen from B compares true with true and gives a defeat; any other result gives him a
        // victory. Without a current battle the view is A's.
        Moments.Ended((m_record.GetString("result") == "success") != isSeenFromB);
        // Guarded, so that a record which can't be shown in full costs only the panels and doesn't
        // break the opening of the screen.
        Guard.Run(this, static screen => screen.UpdatePvp());
    }

    public override void OnEscape() => Leave();

    private static void Leave() => GlobalManager.instance.currentState?.ReturnToLastUI();

    private void UpdatePvp()
    {
        string result = m_record.GetString("result");
        UpdatePlayerInfo(xSubObject("aPlayer")!, m_record.GetSubJsonTree("a_player"), result == "success");
        // Each side has its own test, so a result that is neither "success" nor "fail" marks no
        // winner at all.
        UpdatePlayerInfo(xSubObject("bPlayer")!, PlaybackMgr.OpponentOf(m_record), result == "fail");
        ShowTeam(xSubObject("aPlayer")!, m_record.GetSubJsonTree("stat.a"));
        ShowTeam(xSubObject("bPlayer")!, m_record.GetSubJsonTree("stat.b"));
        SceneObject statistics = xSubObject("CombatStat")!;
        statistics.SetActive(true);
        // The record is read at the click and not now, so the button follows m_record.
        statistics.SetListener(() => UICombatStat.Show(m_record.GetSubJsonTree("stat"), m_record.GetString("a_player.name"), PlaybackMgr.OpponentOf(m_record)?.GetString("name") ?? ""));
    }

    private static void UpdatePlayerInfo(SceneObject panel, JsonTree? player, bool isWinner)
    {
        player ??= JsonTree.Empty;
        panel.GetWidget<Label>("actor_name")!.SetActorName(player.GetString("name"));
        panel.GetWidget<XSpriteTexture>("head/Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(player.GetString("head_id")));
        // The rank held under arena wins if it isn't empty; otherwise the player's own nobility is
        // used. A rank without a row in the table leaves the icon name empty.
        string rank = player.GetString("arena.nobility") is { Length: > 0 } own ? own : player.GetString("nobility");
        string icon = ConfigManager.tables.Row<NobilityRow>(rank)?.Icon ?? "";
        panel.GetWidget<SpriteWidget>("icon_nobility")!.Sprite = icon;
        panel.FindSubObjectRecursive("Victory")!.SetActive(isWinner);
    }

    /// <summary>Who fought, as the battle's statistics have them.</summary>
    private static void ShowTeam(SceneObject panel, JsonTree? fighters) => panel.GetWidget<XList>("team")!.Fill([.. (fighters ?? JsonTree.Empty).Values.OfType<JsonTree>()], static (slot, fighter) =>
    {
        // Looks the prototype up by id only where the fighter has none yet, and before SetHero
        // receives him.
        fighter.prototype ??= ConfigManager.tables.Row<ObjectRow>(fighter.GetString("id"));
        slot.Object.GetComponent<XViewBox>()!.SetHero(fighter);
    });
}

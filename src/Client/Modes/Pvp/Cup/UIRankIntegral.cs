/*
 * Shows the score ranking of a zone and the reward for the player's own place. Show fetches the
 * ranking first, adds the zone to the reply and opens the screen with it, so OnShow draws without
 * a further request. The own place is kept in m_rankNo, from which ShowOwnPlace chooses the texts
 * and OwnReward the letter.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>The best of a zone's score matches, and what the player's own place is worth.</summary>
[Screen("IntegralRankUI")]
public sealed class UIRankIntegral : XUI
{
    private const int ShownRows = 20;
    private const int Sixteen = 16;

    /// <summary>Where the last, endless band of places begins at the latest.</summary>
    private const int Open = 32;

    private string m_zoneID = "";
    /// <summary>
    /// Counts from 0, so 15 is the sixteenth place; -1 means that the player has none.
    /// </summary>
    private int m_rankNo;

    public UIRankIntegral() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string id) => GlobalManager.main_actor!.GetWorldRankMatchController()!.GetScoreRank(id, ShownRows, reply =>
    {
        reply.SetString("zoneID", id);
        UIMgr.instance.ShowUI("IntegralRankUI", reply);
    });

    [Sample]
    private static void OpenSample() => Show("1");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_zoneID = e.ps.GetString("zoneID");
        // A reply without the number must not read as 0, which would be the first place.
        m_rankNo = e.ps.GetInt("my_rank_no", -1);
        XList list = Object.GetWidget<XList>("rank_list")!;
        list.ResetScroll();
        int place = 0;
        list.Fill(e.ps.GetSubJsonTreeList("rank"), (row, player) => Fill(row, ++place, player));
        ShowOwnPlace();
        xWidget<XRewardRow>("rewards")!.SetRewards(OwnReward());
    }

    private static void Fill(Widget row, int place, JsonTree player)
    {
        row.GetWidget<XRankNo>("rankNo")!.SetNo(place);
        row.GetWidget<Label>("nation_name")!.Text = NationMgr.instance.GetNationName(player.GetString("nation_id"));
        row.GetWidget<Label>("name")!.SetActorName(player.GetString("name"));
        row.GetWidget<Label>("value")!.Text = LocalizationMgr.FormatNumber(player.GetInt("score"));
        bool isOwn = GlobalManager.main_actor?.GetRankController()?.IsOwn(player) == true;
        // Null takes the yellow away again when the row is reused for somebody else.
        SKColor? colour = isOwn ? XColorTable.NameToColor("yellow") : null;
        foreach (string part in (string[])["nation_name", "name", "value", "rankLbl"]) row.GetWidget<Label>(part)!.TextColour = colour;
        row.IsSelected = isOwn;
        row.Object.SetListener(() => UIModeFormationView.Show(row.Object, player.GetString("uid"), "world_rank"));
    }

    private void ShowOwnPlace()
    {
        string reward = Localization.Get("s_score_match_reward_desc");
        // The case of -1 has to stand before the one below Sixteen, which would also match it.
        // Places 0 to 15 leave this text empty and get top16Tip instead; 16 is shown as 17.
        xLabel("desc")!.Text = m_rankNo switch
        {
            -1 => $"[00ff00]{reward}:[-]",
            < Sixteen => "",
            _ => $"{Localization.Get("s_act_rank", m_rankNo + 1)} [00ff00]({reward})[-]:",
        };
        xLabel("tip")!.SetTextKey(m_rankNo == -1 ? "s_score_match_no_reward" : "");
        xLabel("top16Tip")!.SetTextKey(m_rankNo is >= 0 and < Sixteen ? "s_world_rank_top16_reward_tip" : "");
    }

    /// <summary>The letter that the player's place brings; null for the last sixteen, who play on.</summary>
    private MailTemplateRow? OwnReward()
    {
        // This also catches -1, so a player without a place gets no letter either.
        if (m_rankNo < Sixteen) return null;
        List<string> triples = WorldRankMatchController.GetCfgByID(m_zoneID).ScoresMatchReward;
        // The list is flat: first place, last place, letter, and so on. An incomplete triple at
        // the end is ignored.
        for (int i = 0; i + 2 < triples.Count; i += 3)
        {
            (int first, int last) = (int.Parse(triples[i], CultureInfo.InvariantCulture), int.Parse(triples[i + 1], CultureInfo.InvariantCulture));
            // The first fitting band wins. With "16", "31" the places 16 to 31 match, both ends
            // included. A band whose end is -1 is tested against Open and not against its own
            // first number, so place 40 falls into it.
            if (last == -1 ? m_rankNo >= Open : m_rankNo >= first && m_rankNo <= last)
                return ConfigManager.tables.Row<MailTemplateRow>(triples[i + 2]);
        }
        return null;
    }
}

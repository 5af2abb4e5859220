/*
 * Lists a zone's rewards in two groups, first the bands of the score matches and then the places
 * of the bracket. OnShow turns both into rows of heading, place and letter, and Fill draws them
 * into one list. Only the first row of a group carries a heading.
 */
namespace Dravo.Client;

/// <summary>Everything that can be won in a zone: by the score matches, and by the last sixteen.</summary>
[Screen("ScoreMatchRewardUI")]
public sealed class UIScoreMatchReward : XUI
{
    public UIScoreMatchReward() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(int zoneID) => UIMgr.instance.ShowUI("ScoreMatchRewardUI", JsonTree.Create("zoneID", zoneID));

    [Sample]
    private static void OpenSample() => Show(1);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        WorldRankMatchRow zone = WorldRankMatchController.GetCfgByID(e.ps.GetInt("zoneID"));
        List<(string Heading, string Place, string Mail)> rows = [];
        List<string> triples = zone.ScoresMatchReward;
        // The reward list is flat, with first place, last place and letter in turn, hence the step
        // of three; a rest of one or two entries is left out.
        for (int i = 0; i + 2 < triples.Count; i += 3)
            rows.Add((i == 0 ? "s_scores_match_reward_zone_desc" : "", NameOfRanks(triples[i], triples[i + 1]), triples[i + 2]));
        foreach ((int place, string mail) in zone.Reward.Index())
            rows.Add((place == 0 ? "s_world_rank_match_reward_desc" : "", UIWorldRankMatchReward.NameOfPlace(place), mail));
        XList list = Object.GetWidget<XList>("layout")!;
        list.ResetScroll();
        list.Fill(rows, Fill);
    }

    /// <summary>The last triple has no end.</summary>
    private static string NameOfRanks(string first, string last)
    {
        // Places count from 0, so the first number of the open band is also how many places lie
        // before it: 32 reads as "after 32" and needs no 1 added.
        if (last == "-1") return Localization.Get("s_score_match_rank_after", first);
        string place = Localization.Get("s_act_rank");
        // Shown places count from 1, so "16" and "31" become 17 and 32.
        return $"{Localization.Fill(place, int.Parse(first, CultureInfo.InvariantCulture) + 1)} - {Localization.Fill(place, int.Parse(last, CultureInfo.InvariantCulture) + 1)}";
    }

    private static void Fill(Widget row, (string Heading, string Place, string Mail) reward)
    {
        Label heading = row.GetWidget<Label>("heading")!;
        // The heading's parent is switched, so a row without a heading hides that whole part and
        // not just the text.
        heading.Object.Parent!.SetActive(reward.Heading.Length > 0);
        heading.SetTextKey(reward.Heading);
        row.GetWidget<Label>("place")!.Text = reward.Place;
        row.GetWidget<XRewardRow>("rewards")!.SetRewards(ConfigManager.tables.Row<MailTemplateRow>(reward.Mail));
    }
}

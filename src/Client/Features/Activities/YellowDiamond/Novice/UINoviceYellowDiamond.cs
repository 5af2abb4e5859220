/*
 * Shows the one-time gift with its worth in diamonds and lets members claim it. OnShow fills the
 * list and the text; the buttons are set there and again after the server's reply, each time from
 * the taken flag in the player's properties.
 */
namespace Dravo.Client;

/// <summary>The gift that every member gets once.</summary>
[Screen("NoviceYellowDiamondUI")]
public sealed class UINoviceYellowDiamond : YellowDiamondPage
{
    public static void Show() => UIMgr.instance.ShowUI("NoviceYellowDiamondUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("GetBtn").SetListener(() => Club.DogGetNoviceReward(reply =>
        {
            Float(reply);
            UpdateButtons();
        }));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        List<string> reward = Club.GetNoviceReward();
        xWidget<XList>("list")!.Fill(JsonTree.ToID_CountArray(reward), static (row, good) => row.Object.GetComponent<XItemCount>()!.SetItemCount(good.id, good.count));
        // Both texts receive the worth: two items at 30 diamonds and one at 50 give 110.
        xLabel("txt")!.Text = Localization.Get(IsMember ? "s_yellow_diamond_vip_rewards" : "s_yellow_diamond_no_vip_rewards", WorthOf(reward));
        UpdateButtons();
    }

    private void UpdateButtons() => ShowButtons(Club.IsNoviceRewardTaken());

    [Sample] private static void OpenSample() => OpenSample("novice");
}

/*
 * Fills a list of letters at each showing and keeps one of them chosen. A click on a row ends in
 * Choose, which stores the index in m_chosen and writes the detail beside the list. The take
 * button reads m_chosen only when it is clicked, so it shows the gifts of the letter chosen last.
 */
namespace Dravo.Client;

/// <summary>To copy for a list with detail: letters, friends, guilds, reports.</summary>
[Screen("SampleLettersUI")]
public sealed class UISampleLetters : XUI
{
    private readonly string[] m_subjects = Localization.Get("s_letters_subjects").Split('|');
    private readonly string[] m_senders = Localization.Get("s_letters_senders").Split('|');
    private int m_chosen;

    public override void OnStart()
    {
        base.OnStart();
        xButton("take").SetListener(() => UIFlowTip.FlowGetRewards(Vector3.Zero, GiftsOf(m_chosen), "flow_item", 1.5f, null));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Fill();
    }

    private void Fill()
    {
        XList list = xWidget<XList>("letters")!;
        list.Resize(m_subjects.Length);
        for (int i = 0; i < m_subjects.Length; i++) FillRow(list[i], i);
        Choose(0);
    }

    private void FillRow(Widget row, int letter)
    {
        row.GetWidget<Label>("title")!.Text = m_subjects[letter];
        // Senders wrap around, so there may be fewer of them than subjects: with four senders,
        // letter 5 takes sender 1.
        row.GetWidget<Label>("sender")!.Text = m_senders[letter % m_senders.Length];
        row.GetWidget<Label>("time")!.Text = Localization.Get("s_hours", letter + 1);
        row.GetWidget<XViewBox>("vb")!.SetItem($"{5004 + letter % 3}");
        row.Object.ShowGuidePoint(letter < 2);
        row.Object.SetListener(() => Choose(letter));
    }

    private void Choose(int letter)
    {
        m_chosen = letter;
        // Finds the row by its title, so FillRow must have written the titles before this runs.
        foreach (Widget row in xWidget<XList>("letters")!) row.IsSelected = row.GetWidget<Label>("title")!.Text == m_subjects[letter];
        xLabel("letter_title")!.Text = m_subjects[letter];
        xLabel("letter_text")!.Text = Localization.Get("s_letters_text");
        xWidget<XRewardRow>("gifts")!.SetRewards(GiftsOf(letter));
    }

    /// <summary>
    /// Money grows with the index, 500 for letter 0 and 1500 for letter 2; the items stay the same.
    /// </summary>
    private static JsonTree GiftsOf(int letter) =>
        JsonTree.Create("money", 500 * (letter + 1), "item_list", new List<string> { "5004", "3", "5060", "1" });
}

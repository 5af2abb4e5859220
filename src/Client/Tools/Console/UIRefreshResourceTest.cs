/*
 * Lets a tester enter a number of players for each range of levels and sends them to the server as
 * one command. OnShow fills the rows from the device's store and then adds them up; typing in a
 * row adds them up again. Apply goes the other way and spreads the total over the rows. Send reads
 * the fields, saves them for the next showing and passes the command to the test controller.
 */
namespace Dravo.Client;

/// <summary>Fills the fields and caves of the world map again, for so many players of each range of levels.</summary>
[Screen("RefreshResourceTestUI")]
public sealed class UIRefreshResourceTest : XUI
{
    /// <summary>
    /// Stands for "nothing stored", so a saved 0 is still told apart.
    /// </summary>
    private const int Unsaved = -1;
    private const string Radius = "radius";

    private static readonly string[] s_levelRange =
        ["10_19", "20_29", "30_39", "40_49", "50_59", "60_69", "70_79", "80_89", "90_100", "101_110", "111_120", "121_130"];

    private JsonTree stat = new();

    private InputField Total => xWidget<InputField>("TotalPlayerNum")!;

    /// <summary>
    /// Pairs ranges and rows by index, so the list must have been filled by UpdateUI before anyone
    /// goes through it.
    /// </summary>
    private IEnumerable<(string Range, InputField Field)> Rows =>
        s_levelRange.Select((range, i) => (range, xWidget<XList>("List")![i].Object.GetComponentInChildren<InputField>()!));

    public static void Show() => UIMgr.instance.ShowUI("RefreshResourceTestUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("Apply").SetListener(TotalPlayerNumChange);
        xButton("OK").SetListener(Send);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
        CalcTotalPlayerNum();
    }

    private void UpdateUI()
    {
        if (GetSaveNum(Radius) is var radius && radius != Unsaved) xWidget<InputField>("Radius")!.Text = Text(radius);
        xWidget<XList>("List")!.Fill(s_levelRange, (row, range) =>
        {
            row.GetWidget<Label>("Title")!.Text = range;
            InputField field = row.Object.GetComponentInChildren<InputField>()!;
            // Taken off while the text is set, so that no sum is made over half-filled rows;
            // OnShow adds up once at the end. Setting it anew, not adding to it, leaves one
            // handler however often the screen is shown.
            field.Changed = null;
            if (GetSaveNum(range) is var saved && saved != Unsaved) field.Text = Text(saved);
            if (field.Text.Length == 0) field.Text = "0";
            field.Changed = _ => CalcTotalPlayerNum();
        });
    }

    /// <summary>While somebody types, a row may hold no number yet.</summary>
    private void CalcTotalPlayerNum() =>
        Total.Text = Text(Rows.Sum(static row => int.TryParse(row.Field.Text, CultureInfo.InvariantCulture, out int number) ? number : 0));

    private void TotalPlayerNumChange()
    {
        // Whole division over 12 ranges, with at least 1 for each: 100 gives 8 a row, 96 together,
        // and 5 gives 1 a row. Text that is no number throws here, before any row is changed.
        int each = Math.Max(1, Number(Total) / s_levelRange.Length);
        foreach ((_, InputField field) in Rows) field.Text = Text(each);
    }

    /// <summary>Everything is read before anything is saved: a field without a number ends the click.</summary>
    private void Send()
    {
        string radius = xWidget<InputField>("Radius")!.Text;
        int? savedRadius = radius.Length > 0 ? Number(xWidget<InputField>("Radius")!) : null;
        stat = new JsonTree();
        // An empty row is left out, so it is neither sent nor saved and its older stored number
        // stays.
        foreach ((string range, InputField field) in Rows)
            if (field.Text.Length > 0) stat.SetInt(range, Number(field));
        foreach (string range in stat.Keys) SaveNum(range, stat.GetInt(range));
        if (savedRadius is { } number) SaveNum(Radius, number);
        // The radius goes out as the text typed, which may be empty; the stored one is the parsed
        // number.
        JsonTree command = JsonTree.Create("name", "forceRefreshResourceAsync", "stat", JsonTree.Create("castle", stat), "radius", radius, "playerNum", Total.Text);
        GlobalManager.main_actor?.GetTestController()?.ExecTestCmd(command, static _ => UIMgr.instance.ShowMessage("Wait for refresh finish... check result on the web page"));
    }

    private static int GetSaveNum(string id) => World.Current.Device.Store.GetInt($"refresh_test_ui_{id}", Unsaved);

    private static void SaveNum(string id, int value) => World.Current.Device.Store.SetInt($"refresh_test_ui_{id}", value);

    /// <summary>
    /// Throws on empty text, on anything but a whole number and on overflow. Send relies on this to
    /// stop before its first SaveNum.
    /// </summary>
    private static int Number(InputField field) => int.Parse(field.Text, CultureInfo.InvariantCulture);

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}

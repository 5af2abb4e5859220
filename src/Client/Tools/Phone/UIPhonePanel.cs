/*
 * Shows a row for each open question of the simulated phone, with a button for each way to answer.
 * A press passes the answer to the phone and then fills the list anew, or closes the panel once
 * nothing is open.
 */
namespace Dravo.Client;

/// <summary>For developers: answers by hand what the game asks the simulated phone.</summary>
[Screen("PhonePanelUI")]
public sealed class UIPhonePanel : XUI
{
    /// <summary>
    /// Each word is both the name of a button in the row and the answer given to the phone, so the
    /// two must match.
    /// </summary>
    private static readonly string[] s_answers = ["ok", "refuse", "cancel", "silent", "twice", "wrong"];

    /// <summary>
    /// Null under any other host; the list is then not filled and signing out does nothing.
    /// </summary>
    private static SimulatedPhone? Phone => PhoneHost.Current as SimulatedPhone;

    [Sample]
    private static void OpenSample()
    {
        PhoneHost.Current = new SimulatedPhone(JsonTree.Create("login", "ask", "pay", "ask", "exit", "ask"), "");
        PhoneHost.Call(PhoneHost.Activity, "_login", "{}");
        PhoneHost.Call(PhoneHost.Activity, "_pay", "{}");
        PhoneHost.Call(PhoneHost.Activity, "_exit");
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xButton("sign_out").SetListener(static () => Phone?.SignOut());
        Fill();
    }

    private void Fill()
    {
        if (Phone is not { } phone) return;
        xWidget<XList>("questions")!.Fill(phone.Open.ToList(), (row, question) =>
        {
            row.GetWidget<Label>("kind")!.Text = question.Kind;
            foreach (string how in s_answers)
                row.GetWidget<Button>(how)!.SetListener(() =>
                {
                    phone.Answer(question, how);
                    if (phone.Open.Count == 0) CloseUI();
                    else Fill();
                });
        });
    }
}

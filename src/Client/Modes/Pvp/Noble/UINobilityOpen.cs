namespace Dravo.Client;

/// <summary>From now on there are seats to win.</summary>
[Screen("NobilityOpenUI")]
public sealed class UINobilityOpen : XUI
{
    public UINobilityOpen() => holdsNews = true;

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xLabel("Prompt")!.Text = Localization.Get("s_open_new_nobility", NobilityArenaController.GetNobilityName(1));
    }
}

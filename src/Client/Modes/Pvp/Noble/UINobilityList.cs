/*
 * Lists the seats from 1 to 31, marks the player's own and scrolls to it. The own seat is 0 when
 * the actor or its controller is missing; then no row is marked and the list doesn't scroll.
 */
namespace Dravo.Client;

/// <summary>All seats with the stars that each one takes.</summary>
[Screen("NobilityListUI")]
public sealed class UINobilityList : XUI
{
    private const int Seats = 31;

    public UINobilityList() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("NobilityListUI");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        int own = GlobalManager.main_actor?.GetMainActorController()?.nobiltiy_level ?? 0;
        Guard.Run(this, ui =>
        {
            XList seats = ui.Object.GetWidget<XList>("nobility_list")!;
            seats.Fill([.. Enumerable.Range(1, Seats)], (row, seat) => Fill(row, seat, seat == own));
            Layouts.UpdateAll();
            // The layout is updated first, since scrolling needs the rows in their final
            // positions. Seats count from 1 and rows from 0, so seat 31 is row 30, and the range
            // check keeps the index inside the list.
            if (own is > 0 and <= Seats) ScrollView.At(seats.Object)?.SetSceneObjectOnView(seats[own - 1].Object, true);
        });
    }

    private static void Fill(Widget row, int seat, bool isOwn)
    {
        NobilityRow level = ConfigManager.tables.Row<NobilityRow>(seat) ?? new();
        row.GetWidget<SpriteWidget>("icon")!.SetSpriteName(level.Icon);
        row.GetWidget<Label>("name")!.SetTextKey(level.Name);
        row.GetWidget<Label>("count")!.SetInt(level.NeedStars);
        row.IsSelected = isOwn;
    }
}

/*
 * Shows a single button that closes this screen first and then lets the current state, if there is
 * one, return to the last one.
 */
namespace Dravo.Client;

/// <summary>Only a way back, over whatever is shown.</summary>
[Screen("ArenaBackUI")]
public sealed class UIArenaBack : XUI
{
    public static void ShowArenaBackUI() => UIMgr.instance.ShowUI("ArenaBackUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("back").SetListener(() =>
        {
            CloseUI();
            GlobalManager.instance.currentState?.ReturnToLastUI();
        });
    }
}

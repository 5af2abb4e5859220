/*
 * Sets up one screen for each picture. Every method first brings a player into the game, then
 * opens its screen, with waits in between where one step needs the result of the last.
 */
using Dravo.Engine.Shots;
using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>Pictures of the framework's own screens with something in them.</summary>
public static class SampleShots
{
    [Shot("message-box")]
    public static IEnumerator MessageBox()
    {
        yield return SamplePlayer.Arrive();
        UIMgr.instance.ShowUI("SamplePageUI");
        // The page gets a frame to itself before the box is opened over it.
        yield return null;
        UIMgr.instance.ShowOKCancelMessageBox("Leave the battle? Stamina is returned, progress in this level is lost.", null, null, "You can come back later today.");
    }

    [Shot("parts")]
    public static IEnumerator Parts()
    {
        yield return SampleScenes.RichPlayer();
        UIMgr.instance.ShowUI("SamplePartsUI");
        yield return null;
        yield return null;
        // The screen and its field must exist by now, as nothing here checks for null; hence the
        // frames waited above.
        InputField letter = UIMgr.instance.FindUI("SamplePartsUI")!.GetComponent<XUI>()!.xWidget<InputField>("letter")!;
        // With the focus set, the picture shows the field as it looks during input.
        letter.IsFocused = true;
    }

    [Shot("toast")]
    public static IEnumerator Toast()
    {
        yield return SamplePlayer.Arrive();
        UIMgr.instance.ShowMessage("Gear upgraded to +12");
    }

    [Shot("loading")]
    public static IEnumerator Loading()
    {
        yield return SamplePlayer.Arrive();
        UISceneLoading.Show();
    }

    [Shot("rules")]
    public static IEnumerator Rules()
    {
        yield return SamplePlayer.Enter();
        // The rules are opened over the city, so that has to be there first.
        yield return SampleScenes.City();
        UIRule.Show(UIRule.RULE_TYPE.ALCHEMY);
    }
}

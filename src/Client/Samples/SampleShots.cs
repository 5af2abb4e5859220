/*
 * Brings screens into a state worth a picture. The routines first yield a step of SamplePlayer or
 * SampleScenes that prepares the player or the scene, and only then open their screen. Samples
 * differs: it hands TakeSamples a look function, so one run can take several pictures under
 * different names.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of the framework's own screens with something in them.</summary>
public static class SampleShots
{
    [Shot("message-box")]
    public static IEnumerator MessageBox()
    {
        yield return SamplePlayer.Arrive();
        UIMgr.instance.ShowUI("SamplePageUI");
        // Gives the page a turn before the box opens over it.
        yield return null;
        UIMgr.instance.ShowMessageBox("s_this_battle_mode_not_support_pause", MessageBoxMode.CUSTOM, ["s_leave", "s_stay"], null);
    }

    [Shot("parts")]
    public static IEnumerator Parts()
    {
        yield return SampleScenes.RichPlayer();
        UIMgr.instance.ShowUI("SamplePartsUI");
        // The screen gets two turns before its field is looked up; if it were not there, the
        // lookup below would throw.
        yield return null;
        yield return null;
        InputField letter = UIMgr.instance.FindUI("SamplePartsUI")!.GetComponent<XUI>()!.xWidget<InputField>("letter")!;
        letter.IsFocused = true;
    }

    /// <summary>The windows to copy.</summary>
    [Shot("samples")]
    public static Film Samples() => new(static look => TakeSamples(look));

    [Shot("toast")]
    public static IEnumerator Toast()
    {
        yield return SamplePlayer.Arrive();
        UIMgr.instance.ShowMessage("Gear upgraded to +12");
    }

    [Shot("loading")]
    public static IEnumerator Loading()
    {
        yield return SamplePlayer.Enter();
        yield return SampleScenes.City();
        UISceneLoading.Show();
    }

    [Shot("rules")]
    public static IEnumerator Rules()
    {
        yield return SamplePlayer.Enter();
        yield return SampleScenes.City();
        UIRule.Show(UIRule.RULE_TYPE.ALCHEMY);
    }

    private static IEnumerator TakeSamples(Func<string, IEnumerator> look)
    {
        yield return SampleScenes.RichPlayer();
        yield return SampleScenes.City();
        // Wrapped once more under the key "rewards" when a window opens, because UISampleReward
        // reads that key from its event.
        JsonTree rewards = JsonTree.Create("money", 12_000, "diamond", 50, "item_list", new List<string> { "5004", "3", "5021", "2" });
        foreach (string name in (string[])["Letters", "Stall", "Ranking", "Reward", "Event"])
        {
            // Closes the window before, so that it does not get into the next picture.
            UIMgr.instance.ResetAllUI();
            UIMgr.instance.ShowUI($"Sample{name}UI", JsonTree.Create("rewards", rewards));
            yield return new WaitSeconds(1);
            yield return look(name.ToLowerInvariant());
            // A window without a toggle named "pages" is done after one picture. One that has it
            // gets a second, with "-trade" added to its name.
            if (UIMgr.instance.FindUI($"Sample{name}UI")!.GetWidget<UIToggleEx>("pages") is not { } pages) continue;
            pages.SetTab("trade", false);
            yield return new WaitSeconds(0.5f);
            yield return look(name.ToLowerInvariant() + "-trade");
        }
    }
}

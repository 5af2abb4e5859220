using System.Text.RegularExpressions;

namespace Dravo.Tests.Ui;

/// <summary>Whoever closes what he has opened stands where he stood: nothing of it is left, and nothing that was there is gone.</summary>
[Collection("client"), TakesLong]
public sealed partial class LeftBehindTests
{
    /// <summary>Parts of pages, and ends of fights, which lead home.</summary>
    private static readonly string[] s_elsewhere = ["PortableChatUI", "SystemBar", "ArenaRewardUI", "UnionBossResultUI"];

    private const int MostWindows = 4;

    [Theory]
    [InlineData("MainUI")]
    [InlineData("WorldMapUI", "UnionMainUI")] // with a bar of its own, and a window over it that waits for the way back
    public void Whatever_was_open_below_is_as_it_was(params string[] below)
    {
        using Loudspeaker ear = new Loudspeaker();
        using PlayingClient play = new PlayingClient(SamplePlayer.Complete);
        play.Do(SampleScenes.City());
        play.Server.Clock.StandsAt = play.Server.Clock.Present;
        List<string> faults = [];
        int closed = 0;
        HashSet<string> before = Begin();
        foreach (string screen in ButtonRound.ScreensOfTheCity.Except(below).Except(s_elsewhere))
        {
            if (!new MidstOfIt(play.Game, screen).Open()) continue;
            // Another page takes the place of all that is open, and the way back leads here.
            if (below.Length > 1) Open("PacketUI");
            for (int i = 0; i < MostWindows && UIMgr.instance.FrontUI?.uiName != below[^1]; i++)
            {
                play.Game.Press(Key.Escape);
                Settle();
            }
            UIMgr.instance.CloseUI(screen); // some wait for an answer, others take no keys
            Settle();
            closed++;
            HashSet<string> after = Look();
            if (after.SetEquals(before)) continue;
            before = Begin(); // the player may have more or less by now
            if (!after.SetEquals(before)) faults.Add($"{screen}: {string.Join("; ", after.Except(before).Take(3))} in place of {string.Join("; ", before.Except(after).Take(3))}");
        }
        play.Game.TakeErrors();
        Assert.True(faults.Count == 0 && closed > 150, $"{faults.Count} of {closed}\n{string.Join('\n', faults)}");

        HashSet<string> Begin()
        {
            UIMgr.instance.ResetAllUI();
            UIMgr.instance.ShowUI("MainUI");
            foreach (string name in below) Open(name);
            return Look();
        }

        void Open(string name)
        {
            UIMgr.instance.ShowUI(name);
            play.Game.WaitFor(name);
            Settle();
        }

        void Settle()
        {
            play.Game.Run(0.5f);
            play.Game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
            play.Game.Run(0.2f);
        }
    }

    /// <summary>Which screens cover which, what one reads there, who takes a press at each place, what plays, and where the camera is.</summary>
    private static HashSet<string> Look()
    {
        SceneObject[] screens = [.. UIMgr.uiRoot.Children.Where(static o => o.ActiveSelf && o.GetComponent<XUI>() is { IsLeaving: false, uiType: not XUI.UI_TYPE.TOP }).OrderBy(UIMgr.GetDepth)];
        HashSet<string> seen =
        [
            string.Join(" under ", screens.Select(static o => o.Name)),
            $"music {GlobalManager.instance.m_bgm.Clip?.Name}",
            $"camera {GlobalManager.mainCamera!.Object.GetComponent<CameraController>()!.current_state_name}",
            .. screens.SelectMany(static o => o.GetComponentsInChildren<Label>()).Select(static label => $"{label.Object.Path} \"{Changing().Replace(label.Text, "")}\""),
        ];
        for (int x = 1; x < 16; x++)
            for (int y = 1; y < 10; y++)
                seen.Add($"press {x} {y} {UiInput.Pick(World.Current.Screen.Size * new Vector2(x / 16f, y / 10f))?.GetComponentInParent<XUI>()?.Name}");
        return seen;
    }

    /// <summary>What the clock does.</summary>
    [GeneratedRegex(@"[\d:]+")]
    private static partial Regex Changing();
}

/*
 * Records what the game plays with a Loudspeaker and compares it with what a place or screen
 * should sound like. The Loudspeaker is made before the game, so that the first sounds are caught
 * too. Lasting tells what goes on sounding, while Heard is the growing list of single sounds,
 * which tests clear or cut to look at one stretch of time. The two long tests go through the
 * scenes and screens twice and collect faults, so that one run reports them together.
 */
using Dravo.Engine.Scenes;

namespace Dravo.Tests.Sound;

/// <summary>Who listens: what plays in each place and on each screen, the first time and the next.</summary>
[Collection("client")]
[TakesLong]
public sealed class EarTests
{
    /// <summary>
    /// How long a screen is listened to once it is open; a sound that begins later doesn't enter
    /// the comparison of first and second time.
    /// </summary>
    private const float Listening = 3;
    /// <summary>
    /// GoesOn looks every 2 from 0 to 14, which makes eight looks before it gives a sound up as
    /// endless.
    /// </summary>
    private const float Patience = 15;

    [Fact]
    public void Every_place_sounds_the_next_time_as_it_did_the_first_time()
    {
        using Loudspeaker ear = new Loudspeaker();
        using GameDriver game = new GameDriver();
        game.Step(2);
        List<string> faults = [];
        foreach (string place in Directory.EnumerateFiles(ContentFolder.At("scenes"), "*.json").Select(static file => Path.GetFileNameWithoutExtension(file)))
        {
            // Places without ambience, or with an empty list, have nothing to compare and are
            // passed over.
            if (SceneLibrary.Shared.Find(place).Ambience is not { Length: > 0 } ambience) continue;
            // Sorted, since the order in the scene means nothing: "wind", "birds" becomes "birds
            // wind". The comparison counts on ear.Lasting being in the same order.
            string wanted = string.Join(' ', ambience.Order(StringComparer.Ordinal));
            foreach (string time in (string[])["first", "second"])
            {
                GoTo(place);
                if (string.Join(' ', ear.Lasting) is var heard && heard != wanted) faults.Add($"{place}, the {time} time: [{heard}] in place of [{wanted}]");
                // A silent place between the visits shows whether the ambience stops, and makes
                // the second visit a real arrival.
                GoTo("preview_field");
                if (ear.Lasting.Length > 0) faults.Add($"{place} is still heard elsewhere: {string.Join(' ', ear.Lasting)}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        void GoTo(string place)
        {
            WaitForLoadLevel load = ResourceManager.LoadLevelAsync(place, null, new JsonTree());
            game.Until(() => load.isLoadOver, what: place);
        }
    }

    /// <summary>A player is logged out while a fight loads, and goes on at once.</summary>
    [Fact]
    public void A_place_that_is_no_longer_wanted_does_not_come()
    {
        using GameDriver game = new GameDriver();
        game.Step(2);
        WaitForLoadLevel first = ResourceManager.LoadLevelAsync("meadow", null, new JsonTree());
        // The first load must have got as far as naming its scene; superseded earlier, it would
        // have nothing left to hold back.
        game.Until(static () => GlobalManager.instance.currentScene.GetString("scene_name") == "meadow");
        first.Supersede();
        WaitForLoadLevel second = ResourceManager.LoadLevelAsync("swamp", null, new JsonTree());
        game.Until(() => second.isLoadOver);
        // Kept to be compared with later: a meadow that still arrived during the next stretch
        // could put an end to this root.
        SceneObject? root = GlobalManager.sceneRoot;
        game.Run(1);
        Assert.Null(GlobalManager.FindObject("/meadow_logic"));
        Assert.True(root.IsAlive());
    }

    /// <summary>A player who has left the game standing there has done nothing for it.</summary>
    [Fact]
    public void Stamina_is_heard_when_it_is_given_and_not_when_it_grows_back()
    {
        using Loudspeaker ear = new Loudspeaker();
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Do(SampleScenes.City());
        // A gain of 1 stands for growing back and must be silent, one of 20 for a gift. Where
        // between them the sound begins isn't settled here.
        Assert.Equal([false, true], new[] { 1, 20 }.Select(gain =>
        {
            player.Game.Run(1);
            // Cleared after the game has run, so that sounds of the arrival or of the previous
            // gain don't count for this one.
            ear.Heard.Clear();
            PropController purse = player.Actor.GetPropController()!;
            purse.SetInt("stamina", purse.GetInt("stamina") + gain, fireEvent: true);
            player.Game.Run(1);
            return ear.Heard.Exists(static sound => sound.Clip.Name == "ui_reward");
        }));
    }

    [Fact]
    public void Every_screen_sounds_the_next_time_as_it_did_the_first_time_and_is_silent_when_it_is_left()
    {
        using Loudspeaker ear = new Loudspeaker();
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        GameDriver game = player.Game;
        List<string> faults = [];
        foreach (string screen in Screens.Names.Order(StringComparer.Ordinal))
        {
            UIMgr.instance.ResetAllUI();
            string first = "";
            for (int time = 1; time <= 2; time++)
            {
                UIMgr.instance.ShowUI("MainUI");
                game.Run(1.5f);
                string[] before = ear.Lasting;
                // Finished sounds go, but those still playing stay: the music may have begun
                // before the screen opened and is counted below. Whatever stands from index known
                // on belongs to this screen.
                ear.Heard.RemoveAll(static sound => !sound.IsPlaying);
                int known = ear.Heard.Count;
                Screens.OpenSample(screen);
                // A sample that doesn't open can't be judged, so its second round is dropped as
                // well.
                if (!game.Waits(() => UIMgr.instance.IsUIActive(screen) && UIMgr.instance.FindUI(screen)!.GetComponent<XUI>()!.IsInitOver())) break;
                game.Run(Listening);
                List<Loudspeaker.Sound> heard = ear.Heard[known..];
                // Names are made distinct and sorted, so a sound may come more often or in another
                // order the second time; a missing or additional one is a fault.
                string names = string.Join(' ', heard.Select(static sound => sound.Clip.Name).Distinct().Order(StringComparer.Ordinal));
                if (time == 1) first = names;
                else if (names != first) faults.Add($"{screen}: [{first}], the next time [{names}]");
                faults.AddRange(heard.Where(static sound => sound is { Repeats: true, Clip.Loops: false }).Select(sound => $"{screen} repeats {sound.Clip.Name}"));
                if (ear.Heard.Count(static sound => sound is { IsPlaying: true, Clip.IsMusic: true }) != 1) faults.Add($"{screen} has no music, or two pieces: {string.Join(' ', ear.Lasting)}");
                if (GoesOn(game, ear) is { } endless) faults.Add($"{screen} goes on with {endless}");
                UIMgr.instance.CloseUI(screen);
                // The end of a fight lies over the fight; the city is opened anew afterwards, and its music with it.
                if (heard.Exists(static sound => sound.Clip.Name is "victory" or "defeat")) UIMgr.instance.CloseUI("MainUI");
                UIMgr.instance.ShowUI("MainUI");
                game.Run(1);
                // After the return, the same must last as before the screen was opened, in the
                // same order.
                if (!ear.Lasting.SequenceEqual(before)) faults.Add($"{screen} has been left, and one hears {string.Join(' ', ear.Lasting)} in place of {string.Join(' ', before)}");
            }
            game.TakeErrors();
        }
        Assert.True(faults.Count == 0, $"{faults.Count} faults\n{string.Join('\n', faults.Distinct())}");
    }

    /// <summary>What sounds again and again though nobody does anything.</summary>
    private static string? GoesOn(GameDriver game, Loudspeaker ear)
    {
        // One moment without a passing sound is enough for null. Something short that repeats is
        // noticed if it is playing at each look, and the last such sound is then named.
        for (float waited = 0; waited < Patience; waited += 2)
        {
            if (ear.Heard.Find(static sound => sound is { Repeats: false, IsPlaying: true }) is null) return null;
            game.Run(2);
        }
        return ear.Heard.FindLast(static sound => !sound.Repeats)?.Clip.Name;
    }
}

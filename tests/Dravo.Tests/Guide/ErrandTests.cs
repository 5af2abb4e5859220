/*
 * Puts an errand of its own at the head of the shared Errands.All and lets a GuidedPlayer press
 * whatever the hand shows, to see that the hand reaches the errand's page, has its button pressed
 * and then leads on. AnybodyAtHome builds the client, PageBehind finds out which page a road
 * opens, and Follow plays and returns the presses in order. Errands.All and GuideManager's isMuted
 * are shared state, so Follow sets both for its run and puts the list back, mutes the guide and
 * goes home before it returns.
 */
namespace Dravo.Tests.Guide;

/// <summary>What somebody writes into the list of what the hand leads to.</summary>
[Collection("client"), TakesLong]
public sealed class ErrandTests
{
    /// <summary>One after the other, for somebody to whom everything is open though he hasn't won a fight yet, on a day of the festival.</summary>
    [Fact]
    public void An_errand_on_any_page_and_in_any_house_of_the_city_is_done_and_the_hand_leads_on()
    {
        using PlayingClient player = AnybodyAtHome();
        // The clock is put to noon on the tenth of the next month. On a 23rd, 1 - 23 = -22 days
        // lead back to the first, then come a month and nine days. Going to the first before
        // AddMonths keeps a 31st from being cut to the last day of a shorter month.
        DateTimeOffset now = GlobalManager.serverLocalTime;
        player.WakeUp(now.Midnight().AddDays(1 - now.Day).AddMonths(1).AddDays(9).AddHours(12));
        player.Ask("formation/updateFormation", JsonTree.Create("no", 1, "team", player.Actor.GetMainlineController()!.team, "name", "Friends"));
        string[] roads = [.. UIMgr.instance.FindUI("MainUI")!.GetComponentsInChildren<XRoad>().Select(static button => button.road)
            .Concat(GlobalManager.FindObject("/zhucheng_logic")!.GetComponentsInChildren<CityBuildingController>().Select(static house => house.m_uiName)).Distinct()];
        Assert.True(roads.Length > 25, string.Join(", ", roads));
        List<string> failed = [];
        foreach (string road in roads)
        {
            string page = PageBehind(player, road);
            string button = "";
            bool isPressed = false, isDone = false;
            // Press is asked again and again. It names a button until that button has been pressed
            // and no hand is shown; from then on isDone stays true, HasWork says no and the way
            // out is the answer. Follow's callback below sets isPressed, so the two closures work
            // on the same variables.
            Room room = new Room(page)
            {
                Road = road,
                HasWork = _ => !isDone,
                Press = _ => (isDone |= isPressed && UIGuideClick.Shown is null) ? Spot.WayOut : new Spot(button = AnyButton(page)),
            };
            List<string> clicked = Follow(player, room, click =>
            {
                isPressed |= click == $"{page}-{button}";
                return isDone && !click.StartsWith(page, StringComparison.Ordinal);
            });
            // A road fails if its errand was never done or if the last press was still on the
            // page, because patience ran out before the hand led on. isDone needs a press first,
            // so clicked has a last element whenever it is looked at.
            if (!isDone || clicked[^1].StartsWith(page, StringComparison.Ordinal)) failed.Add($"{road}: {string.Join(", ", clicked)}");
        }
        Assert.True(failed.Count == 0, string.Join("\n", failed));
    }

    /// <summary>The guild's hall, say, for somebody who has no guild yet.</summary>
    [Fact]
    public void Nobody_walks_in_circles_where_a_road_leads_to_another_page_than_the_errand_s()
    {
        using PlayingClient player = AnybodyAtHome();
        // Counts presses of the guild's button. The run ends at the third, or as soon as the hand,
        // after at least one visit, presses something else in the city; a second visit is still
        // allowed.
        int visits = 0;
        Follow(player, new Room("GuildMainUI") { Road = "guild", Press = static _ => Spot.WayOut }, click =>
        {
            if (click == "MainUI-Guild") visits++;
            return visits > 2 || (visits > 0 && click.StartsWith("MainUI", StringComparison.Ordinal) && click != "MainUI-Guild");
        });
        Assert.InRange(visits, 1, 2);
    }

    private static PlayingClient AnybodyAtHome()
    {
        PlayingClient player = new PlayingClient();
        player.Do(SamplePlayer.SetLevel(80));
        foreach (GuideTypeRow lesson in ConfigManager.tables.Rows<GuideTypeRow>()) player.Record.SetBool("guide." + lesson.Id, true);
        GoHome(player);
        return player;
    }

    private static void GoHome(PlayingClient player)
    {
        UIMgr.instance.ResetAllUI();
        player.Game.Root.GotoState("City", true, null);
        player.Game.WaitForState("City");
        player.Game.WaitFor("MainUI");
    }

    /// <summary>Some welcome whoever comes for the first time.</summary>
    private static string PageBehind(PlayingClient player, string road)
    {
        // The second visit overwrites what the first one found, so a greeting shown once is not
        // taken for the road's own page.
        string page = "";
        for (int visit = 0; visit < 2; visit++)
        {
            Roads.Open(road);
            player.Game.Run(1);
            player.Game.Until(static () => UIMgr.instance.FrontUI is { } front && front.uiName != "MainUI" && PlayerHand.IsReady(front.uiName), what: road);
            page = UIMgr.instance.FrontUI!.uiName;
            GoHome(player);
        }
        return page;
    }

    /// <summary>It has nothing else to do from now on.</summary>
    private static string AnyButton(string page)
    {
        // Takes the first button that can be pressed, doesn't close the page and is found again by
        // its bare name; with two of one name the search could return the other. Its listener is
        // replaced by an empty one, so the press leaves the page open and starts nothing.
        SceneObject screen = UIMgr.instance.FindUI(page)!;
        SceneObject button = screen.GetComponentsInChildren<Button>().Where(static button => button.IsInteractable).Select(static button => button.Object)
            .First(button => button.Name is not ("Close" or "BackToLastUI") && screen.FindSubObjectRecursiveByPath(button.Name) == button);
        button.SetListener(static () => { });
        return button.Name;
    }

    /// <summary>Presses what the hand shows while an errand comes before all others.</summary>
    /// <param name="isOver">Gets each press before it is done.</param>
    private static List<string> Follow(PlayingClient player, Room room, Func<string, bool> isOver)
    {
        const float patience = 40;
        Errand errand = new Errand(room);
        List<string> clicked = [];
        bool isThere = false;
        // What is usually done on that page would press the button that does nothing any more.
        Errand[] usual = [.. Errands.All];
        Errands.All.RemoveAll(other => other.Room.Page == room.Page);
        Errands.All.Insert(0, errand);
        GuideManager.instance.isMuted = false;
        Routine play = player.Game.Root.StartRoutine(new GuidedPlayer(Note).Play(() => isThere));
        // Counts game time frame by frame. A hand that stands still ends the run after 40 seconds
        // with the presses so far, and the caller judges them.
        for (float passed = 0; !isThere && passed < patience; passed += GameDriver.Frame) player.Game.Step();
        play.Stop();
        GuideManager.instance.isMuted = true;
        Errands.All.Clear();
        Errands.All.AddRange(usual);
        GoHome(player);
        return clicked;

        System.Collections.IEnumerator Note(string what)
        {
            clicked.Add(what);
            isThere = isOver(what);
            yield break;
        }
    }
}

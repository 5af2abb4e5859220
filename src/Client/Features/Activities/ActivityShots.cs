/*
 * Films the calendar screens with a sample player. Each shot hands its look callback to Day,
 * Festival or Days, and these first run Arrive, which enters the player, moves the server's time
 * where needed and ends in the city with MainUI open. Then they open screens one after another and
 * pass each to Look, which waits and calls look with the picture's name.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>The city's calendar: three festivals, and the other days of a month.</summary>
public static class ActivityShots
{
    /// <summary>
    /// Needs a main actor, so it may be read only after Arrive; the shots keep to this by using it
    /// inside lambdas that Days calls later.
    /// </summary>
    private static ActivityController Activities => GlobalManager.main_actor!.GetActivityController()!;

    /// <summary>Somebody who has just arrived.</summary>
    [Shot("day-new")]
    public static Film FirstDay() => new(static look => Day(look, SamplePlayer.New));

    /// <summary>A day without a festival.</summary>
    [Shot("day-rich")]
    public static Film RichDay() => new(static look => Day(look, SamplePlayer.Complete));

    /// <summary>
    /// The number is the month; Festival goes to the tenth day of it.
    /// </summary>
    [Shot("festival-bear")]
    public static Film Bear() => new(static look => Festival(look, 3));

    [Shot("festival-harbour")]
    public static Film Harbour() => new(static look => Festival(look, 7));

    [Shot("festival-chair")]
    public static Film Chair() => new(static look => Festival(look, 12));

    /// <summary>
    /// The number is a day in April, the month that Days passes to Arrive.
    /// </summary>
    [Shot("month-market")]
    public static Film Market() => new(static look => Days(look, 3, static () => UIActivity.ShowSub("market"), static () => UIActivity.ShowSub("corks")));

    [Shot("month-walk")]
    public static Film Walk() => new(static look => Days(look, 17, static () => UIScoreMain.Show(["walk"]), static () => UIScoreRank.Show(Activities.GetActivity("walk")!)));

    [Shot("month-picnic")]
    public static Film Picnic() => new(static look => Days(look, 22, static () => UIScoreMain.Show(["picnic"]), static () => UIScoreRank.Show(Activities.GetActivity("picnic")!)));

    [Shot("month-thanks")]
    public static Film Thanks() => new(static look => Days(look, 26,
        static () => UIConsumptionActivity.Show(Activities.GetActivity("thanks")!), static () => UIActivityRank.Show("30", Activities.GetActivity("hosts")!)));

    private static IEnumerator Day(Func<string, IEnumerator> look, string stage)
    {
        yield return Arrive(look, stage, 5, 20);
        foreach (string road in (string[])["DailyTaskUI", "SignInUI", "PushUI", "ActivityUI", "AchievementUI"])
        {
            Roads.Open(road);
            yield return Look(look, road);
            // Clears the screen just filmed, so that the next one does not open over it.
            UIMgr.instance.ResetAllUI();
        }
    }

    private static IEnumerator Festival(Func<string, IEnumerator> look, int month)
    {
        yield return Arrive(look, SamplePlayer.Complete, month, 10);
        UIActivity.Show();
        yield return Look(look, "events");
        UIMgr.instance.ResetAllUI();
        UIMajorFestivals.Show();
        yield return Look(look, "tent");
        // The clicks need MajorFestivalsUI open, and the pond is closed again before the next
        // click on it.
        yield return PlayerHand.Click("MajorFestivalsUI", "Pond");
        yield return Look(look, "pond");
        UIMgr.instance.CloseUI("PondUI");
        yield return PlayerHand.Click("MajorFestivalsUI", "highCulture");
        yield return Look(look, "draw");
        yield return PlayerHand.Click("CultureUI", "buy_ten");
        // Together with the wait in Look, six seconds pass between the click and the picture of
        // the ten draws.
        yield return new WaitSeconds(4);
        yield return Look(look, "drawn");
    }

    private static IEnumerator Days(Func<string, IEnumerator> look, int day, params Action[] screens)
    {
        yield return Arrive(look, SamplePlayer.Complete, 4, day);
        foreach (Action open in screens)
        {
            open();
            // Pictures are named by position, "1" and "2". IndexOf compares delegates, so passing
            // the same one twice would give both pictures one name.
            yield return Look(look, $"{Array.IndexOf(screens, open) + 1}");
        }
    }

    /// <summary>Somebody who comes back at noon of the next such day and does a little.</summary>
    private static IEnumerator Arrive(Func<string, IEnumerator> look, string stage, int month, int day)
    {
        yield return SamplePlayer.Enter(stage);
        DateTimeOffset now = GlobalManager.serverLocalTime, wanted = new DateTimeOffset(now.Year, month, day, 12, 0, 0, now.Offset);
        // Time is only moved forward: on 1 June, a wish for 20 May means that of next year.
        if (wanted < now) wanted = wanted.AddYears(1);
        // A new player keeps the present time, so month and day count only for the other stages.
        if (stage != SamplePlayer.New)
        {
            yield return SamplePlayer.Command("modify_time", "seconds", (int)(wanted - now).TotalSeconds);
            // Fetches the player again after the change of time, before the commands below add
            // their deeds.
            GlobalManager.requestMgr.SyncPlayerData();
            foreach (string currency in (string[])["stamina", "diamond"]) yield return SamplePlayer.Command("did", "id", "pay", "of", currency, "count", 620);
            yield return SamplePlayer.Command("did", "id", "mainline.win", "count", 64);
        }
        // Stores the day of the year under this player's key before the city is entered, and after
        // the time command so that gameDate is read once time has moved.
        World.Current.Device.Store.SetInt(UIActivityPush.KeyOf(GlobalManager.main_actor!.GetPropController()!.GetString("uid")), GlobalManager.gameDate.DayOfYear);
        yield return SampleScenes.City();
        yield return new WaitSeconds(3);
        UIMgr.instance.ResetAllUI();
        UIMgr.instance.ShowUI("MainUI");
        yield return Look(look, "hub");
    }

    private static IEnumerator Look(Func<string, IEnumerator> look, string name)
    {
        // Two seconds for the screen to open and settle before its picture is taken.
        yield return new WaitSeconds(2);
        yield return look(name);
    }
}

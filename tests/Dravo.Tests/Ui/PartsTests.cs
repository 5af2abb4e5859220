/*
 * Drives ready parts in a running game by clicks, typed letters and passing time, and checks what
 * they report, show and charge. Each test has a game of its own, stepped twice before a part is
 * built. Build returns the element named p, so each template must give its part that name. Click
 * lets a step pass, so that the result can be read right after it.
 */
namespace Dravo.Tests.Ui;

/// <summary>The ready parts that screens are made of, used as a player would.</summary>
[Collection("client")]
public sealed class PartsTests : IDisposable
{
    private readonly GameDriver _game = new();

    public PartsTests() => _game.Step(2);

    public void Dispose() => _game.Dispose();

    private SceneObject Build(string part)
    {
        SceneObject made = UiTemplates.CreateFromText($"<screen>{part}</screen>", "Test", UIMgr.uiRoot);
        _game.Step();
        return made.FindSubObjectRecursive("p")!;
    }

    private void Click(SceneObject part, string name)
    {
        UiInput.Current!.Click(part.FindSubObjectRecursive(name)!);
        _game.Step();
    }

    [Fact]
    public void Buttons_own_the_picked_number_and_only_a_drag_takes_it_from_the_slider()
    {
        SceneObject part = Build("""<picker name="p" width="400"/>""");
        XSelectNumWidget picker = part.GetComponent<XSelectNumWidget>()!;
        List<int> heard = [];
        picker.SetSelectNumWidget(1, 10, 1, 3, chosen => heard.Add(chosen.GetInt("num")));
        for (int i = 0; i < 4; i++) Click(part, "AddBtn");
        for (int i = 0; i < 4; i++) Click(part, "ReduceBtn");
        // The first 1 is heard when the picker is set up, the rest once per click in steps of 3. A
        // click at a limit is heard too, with the number unchanged: hence 10 and 1 twice.
        Assert.Equal([1, 4, 7, 10, 10, 7, 4, 1, 1], heard);

        // Thirds of a slider have no exact fraction: the number must not slip by one.
        picker.SetSelectNumWidget(0, 7, null);
        for (int i = 0; i < 7; i++)
        {
            // Without a start and a step given, the picker begins at the least number and goes up
            // by one.
            Click(part, "AddBtn");
            Assert.Equal(i + 1, picker.GetNum());
        }
        Slider slider = part.GetComponentInChildren<Slider>()!;
        picker.SetSelectNumWidget(0, 10, null);
        // Set from outside, as a drag would do it: 0.35 of the way from 0 to 10 lies at about 3.5,
        // and the picker must say 3.
        slider.Value = 0.35f;
        Assert.Equal(3, picker.GetNum());
    }

    [Theory]
    [InlineData("7", 7)]
    [InlineData("99999999999", 50)]
    [InlineData("1x2", 12)]
    [InlineData("0", 2)]
    public void A_typed_number_stays_in_its_limits(string typed, int expected)
    {
        SceneObject part = Build("""<picker name="p" width="400"/>""");
        XSelectNumWidget picker = part.GetComponent<XSelectNumWidget>()!;
        // The limits are 2 and 50, and 20 is the start, which typing replaces: "7" gives 7, not
        // 207. A number too long for an int ends at 50, 0 is raised to 2, and the x in "1x2" is
        // dropped.
        picker.SetSelectNumWidget(2, 50, 20, 1, null);
        InputField field = part.GetComponentInChildren<InputField>()!;
        field.IsFocused = true;
        foreach (char letter in typed)
        {
            // Letters come one by one through the input, with a step for each, as from a keyboard.
            _game.World.Input.Report(new InputEvent(InputKind.Text, Text: letter.ToString()));
            _game.Step();
        }
        // Number and label are compared only after the field has lost its focus; what they show
        // during typing isn't checked.
        field.IsFocused = false;
        Assert.Equal((expected, $"{expected}/[ffff00]50"), (picker.GetNum(), part.GetWidget<Label>("Label")!.Text));
    }

    [Fact]
    public void A_price_that_is_too_high_says_what_is_missing_and_takes_nothing()
    {
        SceneObject player = new SceneObject("player");
        PropController purse = player.AddComponent<PropController>();
        // The price is held against the purse of the main actor, so there must be one before the
        // button is used.
        GlobalManager.main_actor = player;
        purse.SetInt("money", 100, fireEvent: false);
        SceneObject part = Build("""<price name="p" text="Buy"/>""");
        int bought = 0;
        XPriceButton price = part.GetComponent<XPriceButton>()!.SetPrice("money", 1350, () => bought++);

        // The button is p itself, so it is looked for from its parent.
        Click(part.Parent!, "p");
        _game.Step(2);
        Assert.Equal((0, true), (bought, UIMgr.instance.IsUIActive("AutoHiddenMessageUI")));

        // Exactly the price is enough. No event tells of the new money, so the button has to look
        // into the purse again by itself.
        purse.SetInt("money", 1350, fireEvent: false);
        Click(part.Parent!, "p");
        Assert.Equal((1, false), (bought, price.isShort));
    }

    [Fact]
    public void A_job_follows_the_server_clock_and_ends_once()
    {
        SceneObject part = Build("""<job name="p" title="x"/>""");
        XTimedJob job = part.GetComponent<XTimedJob>()!;
        int ended = 0;
        int paid = 0;
        DateTime now = GlobalManager.serverUTCTime;
        // Half of it is over already. The price falls with the time that is left.
        job.Run(now.AddSeconds(-10), now.AddSeconds(10), () => ended++).SetFinishNow("diamond", static seconds => (seconds + 3) / 4, () => paid++).SetCollect(() => { });
        // Game time runs three times as fast, but the job mustn't. After 5 real seconds it stands
        // at 15 / 20 = 0.75, whereas 15 game seconds would have ended it.
        _game.World.Clock.TimeScale = 3;
        _game.Run(5);
        Assert.Equal(0.75f, part.GetWidget<Slider>("progress")!.Value, 2);
        // Five seconds are left, and (5 + 3) / 4 in whole numbers is 2.
        Assert.Equal(("00:05", 2), (part.GetWidget<Label>("countdown")!.Text, part.GetWidget<XPriceButton>("finish")!.amount));
        Assert.False(part.FindSubObjectRecursive("collect")!.ActiveSelf);

        // Far beyond the end, so that a callback repeated with each step would show in the count.
        _game.Run(20);
        Assert.Equal((1, 1f), (ended, part.GetWidget<Slider>("progress")!.Value));
        Assert.Equal((false, true), (part.FindSubObjectRecursive("finish")!.ActiveSelf, part.FindSubObjectRecursive("collect")!.ActiveSelf));
    }

    [Fact]
    public void Rewards_arrive_in_every_shape_and_stand_in_as_many_rows_as_they_need()
    {
        JsonTree[] shapes =
        [
            JsonTree.Create("money", 5, "item_list", new List<string> { "5004", "3" }),
            JsonTree.Create("money", 5, "items", JsonTree.Create("5004", 3)),
            JsonTree.Create("money", 5, "5004", 3),
        ];
        // A flat list of ids and counts, a tree of its own, and a plain key must all give the same
        // rewards in the same order.
        foreach (JsonTree shape in shapes) Assert.Equal([new ID_Count("money", 5), new ID_Count("5004", 3)], RewardList.Of(shape));

        SceneObject part = Build("""<column width="200"><rewards name="p" size="60" gap="10"/></column>""");
        XRewardRow row = part.GetComponent<XRewardRow>()!;
        // Three of 60 with two gaps of 10 fill the 200 exactly, so the fourth begins a second row:
        // 60 + 10 + 60 = 130.
        row.SetRewards(["5004", "1", "5005", "2", "5006", "3", "5016", "4"]);
        Assert.Equal(130, part.GetComponent<Widget>()!.Height);
        // The same row is used again with two rewards, and has to shrink back to one line.
        row.SetRewards(shapes[0]);
        Assert.Equal(60, part.GetComponent<Widget>()!.Height);
    }
}

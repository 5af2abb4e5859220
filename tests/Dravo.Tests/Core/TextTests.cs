/*
 * Checks how text gets its glyphs and line breaks, how a language is chosen and how numbers are
 * written, and besides these ids, week numbers and the server clock. Much of it goes through
 * static state, the current language and the server's configuration, so the class belongs to the
 * "client" collection, whose tests don't run side by side. Dispose replaces the configuration but
 * leaves the language as it is, which is why the tests for glyphs, numbers and prices set it
 * themselves.
 */
using Dravo.Engine.Style;
using Dravo.Engine.Text;

namespace Dravo.Tests.Core;

[Collection("client")]
public sealed class TextTests : IDisposable
{
    private readonly GameDriver _game = new();

    public void Dispose()
    {
        // The language test writes its lists into this static tree, and they would otherwise
        // outlive it.
        ResourceManager.serverConfig = new JsonTree();
        _game.Dispose();
    }

    [Fact]
    public void The_same_sign_has_the_form_of_the_players_language()
    {
        // One and the same character is laid out under three languages; a different font family
        // shows that the language, not the character, decides its form.
        string[] fonts = [.. new[] { "Japanese", "Chinese-S", "English" }.Select(language => FormOf("直", TextRole.Body, language).Face.Typeface.FamilyName)];
        Assert.NotEqual(fonts[0], fonts[1]);
        Assert.NotEqual(FormOf("i", TextRole.Title, "Turkish").Id, FormOf("i", TextRole.Title, "English").Id); // a small capital, with its dot or without

        static PlacedGlyph FormOf(string sign, TextStyle style, string language)
        {
            LocalizationMgr.language = language;
            return TextMeasure.Lay(sign, style, new TextRoom(100)).Lines[0].Shaped.Glyphs[0];
        }
    }

    /// <summary>
    /// A phrase end is preferred, but not at any price. Breaking "スプーンを少なくとも一度" after を would leave
    /// seven signs for a line of six, so it breaks after the sixth. With room for 15 signs, "す"
    /// would still fit, but "。" would then begin a line, so "す" goes down with it.
    /// </summary>
    [Theory]
    [InlineData("いちばん近い相手に跳ねてぶつかる。一匹なら弱いが、十匹だと困りもの。", 24, "いちばん近い相手に跳ねてぶつかる。一匹なら|弱いが、十匹だと困りもの。")]
    [InlineData("とても長い思い出の話を、守り手が「もうひとり座れます」と始めました。", 16, "とても長い思い出の話を、守り手が|「もうひとり座れます」と|始めました。")]
    [InlineData("あなたは雨もりする城ナインペニーを、九ペニーで買いました。", 19, "あなたは雨もりする城ナインペニーを、|九ペニーで買いました。")]
    [InlineData("英雄をクリックして、出したり戻したりしましょう。", 13, "英雄をクリックして、|出したり|戻したりしましょう。")]
    [InlineData("いらっしゃいませおじゃまします。", 15, "いらっしゃいませおじゃましま|す。")]
    [InlineData("スプーンを少なくとも一度", 6, "スプーンを少|なくとも一度")]
    [InlineData("門被锁住了请从后面进来", 6, "門被锁住了请|从后面进来")]
    public void A_Japanese_line_ends_with_a_phrase_where_there_is_room(string text, int signs, string lines)
    {
        // A full-width sign is as wide as the font size; the one unit more keeps rounding from
        // pushing out the last sign that should fit.
        TextBlock block = TextMeasure.Lay(text, TextRole.Body, new TextRoom(signs * TextRole.Body.Size + 1));
        // A line ends where the next one starts and the last at the end of the text, so the joined
        // pieces hold the whole text.
        IEnumerable<int> ends = block.Lines.Skip(1).Select(line => line.Start).Append(text.Length);
        Assert.Equal(lines, string.Join('|', block.Lines.Zip(ends, (line, end) => text[line.Start..end])));
    }

    /// <summary>
    /// An empty list of allowed languages sets no limit. What is unknown or forbidden gives way to
    /// English, but where the server names its languages, to one of those: German becomes French.
    /// </summary>
    [Theory]
    [InlineData("ChineseTraditional", "", "", "Chinese-T")]
    [InlineData("Danish", "", "", "English")]
    [InlineData("French", "", "French", "English")]
    [InlineData("German", "French,Polish", "German", "French")]
    [InlineData("Arabic", "", "", "English")]
    public void The_language_follows_the_device_as_far_as_the_server_allows(string device, string allowed, string forbidden, string chosen)
    {
        _game.World.Device.Language = device;
        ResourceManager.serverConfig.SetStringList("support_langs", JsonTree.ToStringArray(allowed));
        ResourceManager.serverConfig.SetStringList("not_support_langs", JsonTree.ToStringArray(forbidden));
        // Makes the choice, so device and lists have to be set before it.
        LocalizationMgr.Start();
        Assert.Equal(chosen, LocalizationMgr.language);
        Assert.True(LocalizationMgr.Exists("s_ok"));
        Assert.Equal("s_no_such_text", Localization.Get("s_no_such_text"));
        _game.ForgetErrors("fail");
    }

    /// <summary>
    /// Units begin above 1000, which itself stays "1000". Decimals are cut, not rounded: 1234567 is
    /// 1M and 234.567K, written "1M234.5K". The two writers differ at 1050, where one keeps the
    /// zero of "1.0K".
    /// </summary>
    [Theory]
    [InlineData(999, "999", "999")]
    [InlineData(1000, "1000", "1000")]
    [InlineData(998.5f, "998", "998")]
    [InlineData(1500, "1.5K", "1.5K")]
    [InlineData(1050, "1.0K", "1K")]
    [InlineData(2000000, "2M", "2M")]
    [InlineData(1234567, "1M234.5K", "1M234.5K")]
    public void Large_numbers_are_written_in_units(float n, string number, string resource)
    {
        LocalizationMgr.language = "English";
        Assert.Equal(number, LocalizationMgr.FormatNumber(n));
        Assert.Equal(resource, LocalizationMgr.FormatNumberByResource(n));
    }

    /// <summary>
    /// Prices go up to the next tenth: 2.19 becomes "2.2K", and 1.95 becomes 2.0, written "2K".
    /// </summary>
    [Theory]
    [InlineData(2190, "2.2K")]
    [InlineData(1950, "2K")]
    [InlineData(999, "999")]
    [InlineData(3_000_000, "3M")]
    public void No_price_is_written_lower_than_it_is(int price, string text)
    {
        LocalizationMgr.language = "English";
        Assert.Equal(text, LocalizationMgr.FormatPrice(price));
    }

    [Fact]
    public void Ids_stay_unique_when_the_clock_is_set_back()
    {
        HashSet<string> ids = new HashSet<string>();
        // The clock falls back, jumps ahead and falls back again, and the repeated hours ask twice
        // at nearly the same moment. Add returns false for an id that was already given.
        foreach (int hours in new[] { 0, 0, -3, -3, 2, 2, 0 })
        {
            _game.World.Clock.ManualOffset = TimeSpan.FromHours(hours);
            Assert.True(ids.Add(LocalUIDGenerator.NextUID()));
        }
    }

    /// <summary>
    /// The week belongs to the year that holds its Thursday. 1 January 2021 is a Friday, so it
    /// still lies in week 53 of 2020; 31 December 2018 is a Monday whose Thursday is 3 January
    /// 2019, hence week 1.
    /// </summary>
    [Theory]
    [InlineData("2021-01-01", 53)]
    [InlineData("2018-12-31", 1)]
    [InlineData("2020-12-31", 53)]
    public void Weeks_count_from_the_first_thursday(string date, int week) =>
        Assert.Equal(week, XDateEx.WeekOfYear(DateTime.Parse(date)));

    [Fact]
    public void The_server_clock_runs_beside_a_device_in_another_zone()
    {
        GameClock clock = _game.World.Clock;
        clock.ManualOffset = TimeSpan.FromHours(8);
        TimeMgr time = TimeMgr.instance!;
        Assert.Equal(480, time.GetClientUtcOffset());
        JsonTree reply = JsonTree.Create("__st", clock.UtcNow.AddSeconds(-90).ToString("yyyy-MM-ddTHH:mm:ssZ"));
        time.SyncServerTime(reply.GetTime("__st"));
        // Counted in minutes, like the client's 480 above.
        time.utcOffsetServer = 60;
        DateTime server = clock.UtcNow.AddSeconds(-90);
        Assert.Equal(server, GlobalManager.serverUTCTime);
        Assert.Equal(server.AddHours(1).TimeOfDay, time.GetServerLocalTime().TimeOfDay);
        Assert.Equal((int)(server - DateTime.UnixEpoch).TotalSeconds, time.GetTimeStamp());
        // Six in the morning at the server is one in the afternoon here.
        Assert.Equal(13, time.ServerHoursToLocalHours(GlobalManager.todayResetTime).Hour);
        // Six o'clock one hour ahead of UTC is 5:00 UTC, and eight hours ahead of UTC that is
        // 13:00.
        Assert.Equal("13:00", LocalizationMgr.FormatServerHours([6]));
        Assert.Equal(0, time.GetTimeStamp(0));
    }
}

using Dravo.Server;
using Dravo.Tests.Server;

namespace Dravo.Tests.Heroes;

/// <summary>Every system by which heroes grow keeps what its screen promises.</summary>
[TakesLong]
public sealed class GrowthTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"] })
{
    private sealed record GrowthSystem(string Path, Func<string, (string, object?)[]> Body, Func<JsonTree, GameTables, JsonTree> Raised, int Steps);

    private static readonly Dictionary<string, GrowthSystem> s_systems = new()
    {
        ["awakening"] = new("awake/breach", static _ => [("hero_id", "100")], Awakenings.Raised, 2),
        ["halo"] = new("aureole/upgradeAureoleStar", static uid => [("hero_uid", uid)], Aureoles.Raised, 7),
        ["comfort"] = new("sacrifice/sacrifice", static uid => [("hero_uid", uid), ("res_name", "wood")], static (hero, _) => Comforts.Raised(hero, "wood"), 2),
        ["form"] = new("hero_form/reqActivateHeroForm", static uid => [("hero_uid", uid), ("form_id", "1")], static (hero, _) => HeroForms.Changed(hero, "1", 1), 1),
        ["memory"] = new("memory/activate", static uid => [("hero_uid", uid), ("memory_id", "")], NextMemory, 3),
    };

    public static TheoryData<string> Systems => [.. s_systems.Keys];

    private GameTables Tables => _server.World.Tables;

    [Theory]
    [MemberData(nameof(Systems))]
    public async Task The_power_shown_before_a_step_is_the_power_after_it(string name)
    {
        GrowthSystem system = s_systems[name];
        using ServerClient client = await Grown();
        for (var step = 0; step < system.Steps; step++)
        {
            JsonTree hero = Hero(client);
            var promised = HeroStrength.PowerOf(system.Raised(hero, Tables), Tables);
            var before = hero.GetInt("t_cp");
            Assert.True(promised > before, $"{name} gives nothing");
            while (Hero(client).GetInt("t_cp") == before) await client.Do(system.Path, Filled(system.Body(hero.GetString("uid")), hero));
            Assert.Equal(promised, Hero(client).GetInt("t_cp"));
        }
    }

    [Fact]
    public async Task Friends_are_tied_when_both_have_joined_and_grow_with_the_weaker_one()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        Assert.Null(Hero(client).GetSubJsonTree("fetter.101"));
        await client.Do("test/execCmd", ("name", "activateAllHeros"));
        Assert.Equal((1, 1), (Hero(client).GetInt("fetter.101.level"), Hero(client, "101").GetInt("fetter.100.level")));
        JsonTree grand = Hero(client).CopyTrees();
        grand.SetInt("quality", 7);
        Assert.Equal(1, Bonds.Of(grand, [Hero(client, "101")], Tables).GetInt("101.level"));
        JsonTree friend = Hero(client, "101").CopyTrees();
        friend.SetInt("quality", 5);
        Assert.Equal(2, Bonds.Of(grand, [friend], Tables).GetInt("101.level"));
    }

    private static JsonTree Hero(ServerClient client, string id = "100") =>
        client.Record.GetSubJsonTree("hero")!.Values.OfType<JsonTree>().First(hero => hero.GetString("id") == id);

    private static JsonTree NextMemory(JsonTree hero, GameTables tables)
    {
        JsonTree raised = hero.CopyTrees();
        QualityStep next = QualitySteps.After(QualityStep.Of(hero), tables)!.Value;
        raised.SetInt("quality", next.Quality);
        raised.SetInt("sub_quality", next.SubQuality);
        return raised;
    }

    private (string, object?)[] Filled((string Key, object? Value)[] body, JsonTree hero) =>
        [.. body.Select(part => part.Key == "memory_id" ? (part.Key, $"{QualitySteps.LevelOf(QualityStep.Of(hero), Tables) + 1}") : part)];

    /// <summary>A player for whom everything is open, with a bag full of whatever any step takes.</summary>
    private async Task<ServerClient> Grown()
    {
        ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 90));
        await client.Do("test/execCmd", ("name", "setHeroQuality"), ("quality", 7));
        IEnumerable<string> materials = Tables.Rows("item").Select(static row => row.GetString("id")).Where(static id => id.StartsWith("50", StringComparison.Ordinal));
        foreach (var id in (string[])["G", "invite_knight_m", .. materials])
            await client.Do("test/execCmd", ("name", "addItem"), ("id", id), ("count", 1_000_000));
        return client;
    }
}

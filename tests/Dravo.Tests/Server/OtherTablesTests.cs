using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>Whoever runs a server has changed its tables.</summary>
public sealed class OtherTablesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_world_stays_closed_until_its_tables_are_sound()
    {
        Start(null).Dispose();
        string unsound = OtherContent.WithRow(_folder, "levels", "1101", static level => level["spawn_id"] = "nobody");
        for (int time = 0; time < 2; time++)
        {
            string said = Assert.Throws<CannotStart>(() => Start(unsound)).Message;
            Assert.EndsWith(":\ntables/levels/levels.json, row 1101: spawn_id names nobody, which table spawn lacks", said);
        }
        Start(null).Dispose();
    }

    [Fact]
    public void A_file_that_nobody_can_read_is_named_in_a_sentence()
    {
        string broken = OtherContent.With(_folder, "tables/vip/vip.json", "\"0\": {", "\"0\" {");
        Assert.Contains("tables/vip/vip.json line ", Assert.Throws<CannotStart>(() => Start(broken)).Message);
    }

    private GameServer Start(string? content) => GameServer.Start(new ServerOptions { ContentFolder = content, DataFolder = Path.Combine(_folder, "data"), PasswordRounds = 10, Neighbours = 0 });
}

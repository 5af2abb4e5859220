namespace Dravo.Server.Features;

/// <summary>Heroes whom the tables know no more wait out of sight until a table names them again. So nothing else has to reckon with them.</summary>
internal sealed class ForgottenHeroes : Module
{
    private const string Waiting = $"{PlayerWriter.Hidden}.forgotten_heroes";

    // Before anything that reads a hero's row.
    public override int Order => -2;

    public override void Prepare(PlayerWriter player)
    {
        List<string> forgotten = player.Keys("hero").FindAll(hero => !IsKnown(player, $"hero.{hero}"));
        foreach (var hero in player.Keys(Waiting).FindAll(hero => IsKnown(player, $"{Waiting}.{hero}"))) Move(player, $"{Waiting}.{hero}", $"hero.{hero}");
        foreach (var hero in forgotten)
        {
            Move(player, $"hero.{hero}", $"{Waiting}.{hero}");
            foreach (var mode in player.Keys("mode_form"))
                foreach (var team in player.Keys($"mode_form.{mode}")) player.Remove($"mode_form.{mode}.{team}.heroes.{hero}");
            foreach (var team in player.Keys("formation")) player.Remove($"formation.{team}.team.{hero}");
        }
    }

    private static bool IsKnown(PlayerWriter player, string path) => player.Tables.Row<ObjectRow>(player.Text($"{path}.id")) is not null;

    private static void Move(PlayerWriter player, string from, string to)
    {
        player.Set(to, player.Tree(from)!.CopyTrees());
        player.Remove(from);
    }
}

namespace Dravo.Server.Storage;

/// <summary>What a contest had come to so far stood elsewhere: the seconds fought for a floor of the tower, and what a march had done to a boss.</summary>
internal sealed class TalliedContests : WorldStep
{
    private const string Contest = "private.contest";

    public override int Number => 19;

    public override void Take(Statements db) => ChangeRoles(db, static player =>
    {
        if (player.Has("private.babel_time") && player.Text($"{Contest}.mode") == "babel") player.Set($"{Contest}.time", player.Float("private.babel_time"));
        player.Remove("private.babel_time");
        foreach (string march in player.Keys("private.marches"))
        {
            if (player.Int($"private.marches.{march}.damage") is > 0 and var damage && player.Text($"{Contest}.opponent") == march) player.Set($"{Contest}.damage", damage);
            player.Remove($"private.marches.{march}.damage");
        }
    });
}

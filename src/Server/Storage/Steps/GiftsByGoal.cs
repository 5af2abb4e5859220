namespace Dravo.Server.Storage;

/// <summary>Of an event's gifts it was noted how many somebody had, not for what: one more in front of them, and he got his last one again.</summary>
internal sealed class GiftsByGoal : WorldStep
{
    private const string Events = "private.activities";

    /// <summary>Those whose gifts are taken one by one.</summary>
    private static readonly (string Event, int[] Goals)[] s_taken = [("walk", [150, 500, 1000, 1500]), ("picnic", [800, 2000, 4000])];

    public override int Number => 21;

    public override void Take(Statements db) => ChangeRoles(db, static player =>
    {
        // All gifts up to what somebody had reached were given.
        foreach (string id in player.Keys(Events).FindAll(id => player.Int($"{Events}.{id}.given") > 0)) player.Set($"{Events}.{id}.given", player.Int($"{Events}.{id}.value"));
        foreach ((string id, int[] goals) in s_taken)
            for (int number = 1; number <= goals.Length; number++)
            {
                if (!player.Bool($"{Events}.{id}.taken.{number}")) continue;
                player.Remove($"{Events}.{id}.taken.{number}");
                player.Set($"{Events}.{id}.taken.{goals[number - 1]}", true);
            }
    });
}

namespace Dravo.Server.Storage;

/// <summary>
/// One step by which a world of an earlier version becomes one of today, so that nothing else has to know of it. All are found by themselves and
/// taken in the order of their numbers when the records are opened, each whole or not at all. Those already released stay as they are, whatever
/// becomes of the features: so they name what is stored by its own words.
/// </summary>
internal abstract class WorldStep
{
    /// <summary>The number that the world bears afterwards: one more than the last step's.</summary>
    public abstract int Number { get; }

    /// <summary>Must do no harm to a world that has it all already: a damaged one may remember an older number.</summary>
    public abstract void Take(Statements db);

    /// <summary>The steps that follow on a number.</summary>
    public static IReadOnlyList<WorldStep> After(int number)
    {
        WorldStep[] steps = [.. typeof(WorldStep).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(WorldStep)))
            .Select(static type => (WorldStep)Activator.CreateInstance(type)!).OrderBy(static step => step.Number)];
        foreach ((int index, WorldStep step) in steps.Index())
            if (step.Number != number + 1 + index) throw new InvalidOperationException($"{step.GetType().Name} has number {step.Number}; the next free one is {number + 1 + index}");
        return steps;
    }

    /// <summary>Changes the records of all players, also of roles that were given up.</summary>
    protected static void ChangeRoles(Statements db, Action<RecordWriter> change)
    {
        foreach (string uid in db.Rows("SELECT id FROM records WHERE id IN (SELECT uid FROM roles)", static row => row.GetString(0))) RecordBook.Change(db, uid, change);
    }
}

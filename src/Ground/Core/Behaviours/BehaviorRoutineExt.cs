namespace Dravo.Client;

public static class BehaviorRoutineExt
{
    /// <summary>Runs a routine on a component for its first result of type T; its first step runs inside this call.</summary>
    public static AsyncRoutine<T> StartRoutine<T>(this Component owner, IEnumerator iterator) where T : class
    {
        AsyncRoutine<T> routine = new AsyncRoutine<T>();
        routine.routineHandle = owner.StartRoutine(routine.InternalRoutine(iterator));
        return routine;
    }

    /// <summary>Steps several routines side by side, one step a frame each whatever they yield, until all have ended.</summary>
    public static IEnumerator WaitMulti(List<IEnumerator> routines)
    {
        int count = routines.Count;
        int finished = 0;
        do
        {
            if (!StepAll(routines, ref finished)) yield break;
            yield return finished;
        }
        while (finished != count);
    }

    private static bool StepAll(List<IEnumerator> routines, ref int finished)
    {
        try
        {
            for (int i = routines.Count - 1; i >= 0; i--)
            {
                if (routines[i].MoveNext()) continue;
                routines.RemoveAt(i);
                finished++;
            }
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return false;
        }
    }
}

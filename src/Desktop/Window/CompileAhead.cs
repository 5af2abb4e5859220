using System.Reflection;
using System.Runtime.CompilerServices;
using Dravo.Client;
using Dravo.Engine.Ui;
using Dravo.Rules;

namespace Dravo.Desktop.Window;

/// <summary>
/// Compiles the client while the player reads the login, beside the game. Otherwise each screen stumbles when it opens for the
/// first time: half of those 60 ms are the compiler's.
/// </summary>
public static class CompileAhead
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly TimeSpan s_start = TimeSpan.FromSeconds(2);

    public static async Task Begin()
    {
        await Task.Delay(s_start);
        new Thread(Run) { IsBackground = true, Priority = ThreadPriority.Lowest, Name = "compile ahead" }.Start();
    }

    public static void Run()
    {
        foreach (Type type in Floors.All.Append(typeof(Widget).Assembly).Append(typeof(JsonTree).Assembly).SelectMany(static floor => floor.GetTypes()))
        {
            if (type.ContainsGenericParameters) continue;
            foreach (MethodBase method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
                if (!method.ContainsGenericParameters && method.GetMethodBody() is not null) RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }
}

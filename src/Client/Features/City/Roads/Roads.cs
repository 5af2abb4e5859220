using System.Collections.Frozen;
using System.Reflection;

namespace Dravo.Client;

/// <summary>
/// The ways to all features. A road is a name: of a method marked <see cref="RoadAttribute"/>, of a screen, or of a feature
/// whose row in table "feature" names its screen. A road that is still closed says from which level it opens: no button stays silent.
/// </summary>
public static class Roads
{
    private static readonly Lazy<FrozenDictionary<string, (RoadAttribute Road, MethodInfo Method)>> s_announced = new(Collect);

    /// <summary>Leads the player there, or tells him why not.</summary>
    public static void Open(string road, JsonTree? ps = null)
    {
        if (CanOpen(road) && Enter(road, ps ?? new JsonTree()) is { } way) GlobalManager.instance.StartRoutine(way);
    }

    /// <summary>The same for a routine that goes on when the player is there.</summary>
    public static IEnumerator OpenAsync(string road, JsonTree ps)
    {
        if (!CanOpen(road)) yield break;
        IEnumerator? way = s_announced.Value.ContainsKey(road) ? Enter(road, ps) : UIMgr.instance.ShowUIAsync(ScreenOf(road), ps);
        if (way is not null) yield return GlobalManager.instance.StartRoutine(way);
    }

    /// <summary>Tells the player when he can't go there yet.</summary>
    public static bool CanOpen(string road)
    {
        if (IsClosed(road)) UIMgr.instance.ShowMessage(Features!.GetFeatureOpenStr(FeatureOf(road), NameOf(road)));
        else if (!Exists(road)) UIMgr.instance.ShowMessage("s_feature_no_open");
        else return true;
        return false;
    }

    /// <summary>Whether the player's level or rank is too low.</summary>
    public static bool IsClosed(string road) => Features?.IsFeatureOpen(FeatureOf(road)) == false;

    /// <summary>Whether anything lies there; a server's tables may name what this client lacks.</summary>
    public static bool Exists(string road)
    {
        string screen = ScreenOf(road);
        return UiTemplates.Has(screen) || (screen == road && s_announced.Value.ContainsKey(road));
    }

    /// <summary>Stops the start when two methods announce one road.</summary>
    internal static void CheckNames() => _ = s_announced.Value;

    private static FeatureController? Features => GlobalManager.main_actor?.GetFeatureController();

    private static IEnumerator? Enter(string road, JsonTree ps)
    {
        if (s_announced.Value.TryGetValue(road, out (RoadAttribute Road, MethodInfo Method) known))
            return known.Method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, known.Method.GetParameters().Length == 0 ? null : [ps], null) as IEnumerator;
        UIMgr.instance.ShowUI(ScreenOf(road), ps);
        return null;
    }

    internal static string ScreenOf(string road) => ConfigManager.tables.Row<FeatureRow>(road)?.Screen is { Length: > 0 } screen ? screen : road;

    /// <summary>The key of what players call it: a house of the city may have a name of its own.</summary>
    internal static string? NameOf(string road)
    {
        string house = "s_building_" + road;
        return LocalizationMgr.Exists(house) ? house : ConfigManager.tables.Row<FeatureRow>(road)?.Name;
    }

    private static string FeatureOf(string road)
    {
        if (s_announced.Value.TryGetValue(road, out (RoadAttribute Road, MethodInfo Method) known)) return known.Road.Feature ?? road;
        if (ConfigManager.tables.Row<FeatureRow>(road) is not null) return road;
        return ConfigManager.tables.Rows<FeatureRow>().FirstOrDefault(row => row.Screen == road)?.Id ?? road;
    }

    private static FrozenDictionary<string, (RoadAttribute Road, MethodInfo Method)> Collect()
    {
        Dictionary<string, (RoadAttribute Road, MethodInfo Method)> found = new Dictionary<string, (RoadAttribute Road, MethodInfo Method)>();
        foreach (MethodInfo method in Floors.All.SelectMany(static floor => floor.GetTypes()).SelectMany(static type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)))
        {
            foreach (RoadAttribute road in method.GetCustomAttributes<RoadAttribute>())
            {
                if (!found.TryAdd(road.Name, (road, method)))
                    throw new InvalidOperationException($"the road {road.Name} is announced by {found[road.Name].Method.DeclaringType!.Name} and {method.DeclaringType!.Name}");
            }
        }
        return found.ToFrozenDictionary();
    }
}

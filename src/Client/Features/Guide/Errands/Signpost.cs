namespace Dravo.Client;

/// <summary>Which button of a screen serves the errand that is due. Where none does, the way out is shown.</summary>
internal static class Signpost
{
    /// <summary>Each page has one of them, and a window its own.</summary>
    private static readonly Spot[] s_waysOut = [new("", "BackToLastUI") { IsWayOut = true }, new("", "Close") { IsWayOut = true }, new("SystemBar", "back") { IsWayOut = true }];

    private static readonly HashSet<Spot> s_missing = [];

    /// <summary>Where a new player comes by on his way to any errand.</summary>
    private static readonly Dictionary<string, Func<Outlook, Spot?>> s_maps = new()
    {
        ["MainUI"] = static now => now.Next is { } errand ? Door(errand.Room.Road) : Spot.None,
        ["MainLineUI"] = static now => Shown<UIMainline>("MainLineUI").ReadyBox ?? (now.NextLevel is { } level ? "AreaList." + level.DungeonId : null),
        ["LevelMapUI"] = static now => now.NextLevel is { } level && Shown<UILevelMap>("LevelMapUI").DungeonID == level.DungeonId ? $"LevelList.{Outlook.PlaceOf(level)}" : null,
    };

    /// <summary>What else he opens he may read in peace.</summary>
    public static bool IsOnTheWay(string screen) => s_maps.ContainsKey(screen) || Answers.Has(screen) || Array.Exists(Errands.All, errand => errand.Room.Page == screen);

    /// <returns>What can be pressed now; null where there is nothing.</returns>
    public static Spot? On(string screen, Outlook now)
    {
        if (Answers.Has(screen)) return Pressable(screen, Answers.ButtonOf(screen, now));
        Spot? wish = (s_maps.GetValueOrDefault(screen) ?? RoomAt(screen, now)?.Press)?.Invoke(now);
        return wish == Spot.None ? null : Pressable(screen, wish) ?? WayOut(screen);
    }

    /// <summary>The page is where the errand is to be done, and the hand leads out of it.</summary>
    public static bool IsThrough(string screen, Outlook now) => now.Next is { } errand && errand.Room.Page == screen && On(screen, now) is { IsWayOut: true }
        && (errand.Level is null || Shown<UILevelInfo>(screen).Row.Id == now.NextLevel!.Id);

    /// <summary>Different things may be to be done on one page.</summary>
    private static Room? RoomAt(string page, Outlook now) => now.Next?.Room is { } next && next.Page == page ? next : Array.Find(Errands.All, errand => errand.Room.Page == page)?.Room;

    private static Spot? WayOut(string screen)
    {
        // Where there is something to write, it would be the wrong advice.
        if (!IsOnTheWay(screen) && UIMgr.instance.FindUI(screen)?.GetComponentInChildren<InputField>() is not null) return null;
        Spot? own = UIMgr.instance.FindUI(screen)?.GetComponentInChildren<XWindow>()?.CloseButton is { } close ? new Spot("", close.Name) { IsWayOut = true } : null;
        return s_waysOut.Prepend(own).Select(way => Pressable(screen, way)).FirstOrDefault(static way => way is not null);
    }

    private static Spot? Pressable(string screen, Spot? wish)
    {
        if (wish is null or { Widget: "" }) return null;
        if (wish.Screen.Length == 0) wish = wish with { Screen = screen };
        SceneObject? found = UIMgr.instance.FindUI(wish.Screen)?.FindSubObjectRecursiveByPath(wish.Widget);
        if (found is null && !wish.IsWayOut && s_missing.Add(wish)) Log.Error($"the guide's hand finds no '{wish.Widget}' in {wish.Screen}");
        return found is { ActiveInHierarchy: true } && found.GetComponentInChildren<Button>()?.IsInteractable != false ? wish : null;
    }

    /// <summary>A button of the city or a house, which is called like its road. Buttons can be folded away, and then the arrow that brings them back is next.</summary>
    private static string Door(string road)
    {
        if (UIMgr.instance.FindUI("MainUI")!.GetComponentsInChildren<XRoad>().Find(door => door.road == road)?.Object is not { } button) return road;
        return button.GetComponentInParent<XFold>() is null || Shown<UIMain>("MainUI").xWidget<XUIPopupController>("Basic")!.isShown ? button.Name : "Basic";
    }

    private static T Shown<T>(string screen) where T : XUI => UIMgr.instance.FindUI(screen)!.GetComponent<T>()!;
}

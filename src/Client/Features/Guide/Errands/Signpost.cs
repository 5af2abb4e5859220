namespace Dravo.Client;

/// <summary>Which button of a screen leads a new player on to what he had better do next. Where none does, the way out is shown.</summary>
internal sealed class Signpost
{
    /// <summary>Each page has one of them.</summary>
    private static readonly Spot[] s_waysOut = [new("BackToLastUI"), new("Close"), new("back", "SystemBar")];

    private static readonly HashSet<Spot> s_missing = [];

    /// <summary>Where he comes by on his way.</summary>
    private static readonly Dictionary<string, Func<Signpost, Spot>> s_ways = new()
    {
        ["MainUI"] = static post => post.Next is { } errand ? Door(errand.Room.Road) : Spot.None,
        ["MainLineUI"] = static post => post.NextLevel is { } level ? new("AreaList." + level.DungeonId) : Spot.WayOut,
        ["LevelMapUI"] = static post => post.NextLevel is { } level && Shown<UILevelMap>("LevelMapUI").DungeonID == level.DungeonId ? new($"LevelList.{Outlook.PlaceOf(level)}") : Spot.WayOut,
        ["LevelInfoUI"] = static post => post.BeforeFight(Shown<UILevelInfo>("LevelInfoUI").Row),
    };

    private readonly Outlook m_now;

    public Signpost(Pupil pupil)
    {
        m_now = new Outlook(pupil);
        Next = Errands.FirstDue(m_now, pupil);
    }

    /// <summary>Null for whoever has nothing left to do, say until his stamina has come back.</summary>
    public Errand? Next { get; }

    /// <summary>Where the next fight or sweep is; null if something else comes first.</summary>
    public LevelsRow? NextLevel => Next?.Level?.Invoke(m_now);

    /// <summary>What else he opens he may read in peace.</summary>
    public static bool IsOnTheWay(string screen) => s_ways.ContainsKey(screen) || Answers.Has(screen) || Errands.All.Exists(errand => errand.Room.Page == screen);

    /// <returns>What can be pressed now, or none.</returns>
    public Spot On(string screen) => Wish(screen) is var wish && wish == Spot.WayOut ? WayOut(screen) : wish;

    /// <summary>The page is where the errand is to be done, and the hand leads out of it.</summary>
    public bool IsThrough(string screen) => Next?.Room.Page == screen && Wish(screen) == Spot.WayOut && (Next.Level is null || Shown<UILevelInfo>(screen).Row.Id == NextLevel!.Id);

    /// <summary>Different things may be to be done on one page, and also where the way leads on.</summary>
    private Spot Wish(string screen)
    {
        if (Answers.Has(screen)) return Pressable(screen, Answers.ButtonOf(screen, m_now, Next?.Room)) ?? Spot.None;
        return Errands.All.Where(errand => errand.Level is null && errand.Room.Page == screen).Select(errand => Pressable(screen, errand.Room.Press(m_now))).FirstOrDefault(static press => press is not null)
            ?? (s_ways.TryGetValue(screen, out Func<Signpost, Spot>? way) ? Pressable(screen, way(this)) : null) ?? Spot.WayOut;
    }

    /// <summary>Nothing where somebody has opened an old level himself: he knows what he wants there.</summary>
    private Spot BeforeFight(LevelsRow shown) => shown.Id == NextLevel?.Id ? Next!.Room.Press(m_now)
        : GlobalManager.main_actor!.GetMainlineController()!.IsOld(shown) && !m_now.HasPractisedIn(shown) ? Spot.None : Spot.WayOut;

    private static Spot WayOut(string screen)
    {
        // Where there is something to write, it would be the wrong advice.
        if (!IsOnTheWay(screen) && UIMgr.instance.FindUI(screen)?.GetComponentInChildren<InputField>() is not null) return Spot.None;
        // A window names its own.
        Spot? own = UIMgr.instance.FindUI(screen)?.GetComponentInChildren<XWindow>()?.CloseButton is { } close ? new(close.Name) : null;
        return s_waysOut.Prepend(own).OfType<Spot>().Where(way => Find(screen, way) is not null).Select(way => Pressable(screen, way)).FirstOrDefault(static way => way is not null) ?? Spot.None;
    }

    private static Spot? Pressable(string screen, Spot wish)
    {
        if (wish == Spot.None) return wish;
        if (wish == Spot.WayOut) return null;
        SceneObject? found = Find(screen, wish);
        if (found is null && s_missing.Add(wish)) Log.Error($"the guide's hand finds no '{wish.Widget}' in {screen}");
        return found is { ActiveInHierarchy: true } && found.GetComponentInChildren<Button>()?.IsInteractable != false ? wish with { Screen = wish.Screen ?? screen } : null;
    }

    private static SceneObject? Find(string screen, Spot spot) => UIMgr.instance.FindUI(spot.Screen ?? screen)?.FindSubObjectRecursiveByPath(spot.Widget);

    /// <summary>A button of the city or a house, which is called like its road. Buttons can be folded away, and then the arrow that brings them back is next.</summary>
    private static Spot Door(string road)
    {
        if (Shown<UIMain>("MainUI").Object.GetComponentsInChildren<XRoad>().Find(door => door.road == road)?.Object is not { } button) return new(road);
        return new(button.GetComponentInParent<XFold>() is null || Shown<UIMain>("MainUI").xWidget<XUIPopupController>("Basic")!.isShown ? button.Name : "Basic");
    }

    private static T Shown<T>(string screen) where T : XUI => UIMgr.instance.FindUI(screen)!.GetComponent<T>()!;
}

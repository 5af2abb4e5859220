using System.Globalization;

namespace Dravo.Tests.Support;

/// <summary>
/// Presses every button of a screen, each where it stands after the screen has opened or after one press before, and says yes
/// to all that is asked then.
/// </summary>
/// <param name="press">Does one press, told what it is, whether it answers what the last one has opened, and on which screen.</param>
internal sealed class ButtonRound(PlayingClient player, Action<string, bool, SceneObject, Action> press)
{
    private const int RowsOfAList = 2;
    private const int LongestWay = 2;
    private const int MostQuestions = 4;

    /// <summary>Ways out, which every screen has.</summary>
    private static readonly string[] s_back = ["Close", "BackToLastUI"];

    /// <summary>The testers' tools, ways out of the game and into other languages, and what is met before the city and in battles.</summary>
    private static readonly string[] s_elsewhere =
    [
        "TestUI", "PhonePanelUI", "RankArenaTestUI", "SelectLangUI", "NoticeUI", "SettingUI", "CombatUI", "PlaybackCombatUI", "LevelCombatFailUI", "AltPayPromptUI", "SelectPayModeUI", "LogoUI", "SceneLoadingUI", "GameAdviceUI",
        "SelectServerUI", "SelectRoleUI", "RegionSelectUI", "PlatformLoginUI", "SelectLoginPlatformUI", "QarvoLoginUI", "HistoricalBackgroundUI", "ActorCreateUI", "ActorCreateSuccessUI",
    ];

    /// <summary>The bar of currencies is the same on all pages.</summary>
    private readonly HashSet<string> _ofBars = [];

    private string _place = "";
    private string _buttons = "";

    /// <summary>Whatever a player can have open there.</summary>
    public static IEnumerable<string> ScreensOfTheCity =>
        Screens.Names.Except(s_elsewhere).Where(static name => !name.StartsWith("Sample", StringComparison.Ordinal)).Order(StringComparer.Ordinal);

    public void PressAll(string screen)
    {
        HashSet<string> known = [];
        Queue<string[]> ways = new([[]]);
        while (ways.TryDequeue(out string[]? way))
        {
            if (!Reach(screen, way[..Math.Max(0, way.Length - 1)])) continue;
            if (way.Length > 0 && !Press(screen, way[^1])) continue;
            if (way.Length == LongestWay || UIMgr.instance.FrontUI?.Object != UIMgr.instance.FindUI(screen)) continue;
            foreach (string button in Buttons(UIMgr.instance.FindUI(screen)!, "", _ofBars))
                if (known.Add(button)) ways.Enqueue([.. way, button]);
        }
        GoHome();
    }

    /// <summary>Where nothing has changed since the last press, the screen needn't open again.</summary>
    private bool Reach(string screen, string[] way)
    {
        string place = screen + string.Join(',', way);
        if (place == _place && UIMgr.instance.FindUI(screen) is { ActiveInHierarchy: true } open && UIMgr.instance.FrontUI?.Object == open && Looks(open) == _buttons) return true;
        _place = "";
        GoHome();
        Screens.OpenSample(screen);
        if (!player.Game.Waits(() => UIMgr.instance.IsUIActive(screen) && UIMgr.instance.FindUI(screen)!.GetComponent<XUI>()!.IsInitOver())) return false;
        Settle();
        if (!way.All(button => Press(screen, button)) || UIMgr.instance.FindUI(screen) is not { ActiveInHierarchy: true } ui) return false;
        (_place, _buttons) = (place, Looks(ui));
        return true;
    }

    private bool Press(string screen, string path)
    {
        if (UIMgr.instance.FindUI(screen) is not { ActiveInHierarchy: true } ui || At(ui, path) is not { ActiveInHierarchy: true } button) return false;
        string what = $"{screen}: {button.Parent?.Name}/{button.Name} \"{button.GetComponentInChildren<Label>()?.Text}\"";
        Do(what, false, ui, () => UiInput.Current!.Click(button));
        for (int i = 0; i < MostQuestions && UIMgr.instance.FrontUI is { isFullScreenType: false } asking && asking.Object != ui && asking.Object.Name != "MainUI"; i++)
            Do($"{what}, then Enter in {asking.Object.Name}", true, asking.Object, () => player.Game.Press(Key.Enter));
        return true;
    }

    private void Do(string what, bool isAnswer, SceneObject ui, Action act) => press(what, isAnswer, ui, () =>
    {
        act();
        Settle();
    });

    private void Settle()
    {
        player.Game.Step(2);
        player.Game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
        player.Game.Step(2);
    }

    private void GoHome()
    {
        UIMgr.instance.ResetAllUI();
        if (GlobalManager.instance.currentState is not { isStartOK: true, name: GlobalManager.SN_CITY }) player.Do(SampleScenes.City());
        UIMgr.instance.ResetAllUI();
        player.Game.Step();
    }

    private string Looks(SceneObject ui) => string.Join(' ', Buttons(ui, "", _ofBars));

    /// <summary>The places of buttons in the tree, since few have a name of their own. Rows of a list are alike.</summary>
    public static IEnumerable<string> Buttons(SceneObject o, string path, HashSet<string>? ofBars = null)
    {
        int rows = o.GetComponent<XList>() is null && o.GetComponent<XVirtualList>() is null ? int.MaxValue : RowsOfAList;
        for (int i = 0; i < o.ChildCount && rows > 0; i++)
        {
            SceneObject child = o.Child(i);
            if (!child.ActiveInHierarchy || s_back.Contains(child.Name)) continue;
            rows--;
            string place = $"{path}/{i}";
            if (child.GetComponent<XResourceBar>() is not null && ofBars?.Add(place) != true) continue;
            if (child.GetComponent<Button>() is { IsInteractable: true } || child.GetComponent<TouchEvents>() is { Click: not null }) yield return place;
            foreach (string below in Buttons(child, place, ofBars)) yield return below;
        }
    }

    public static SceneObject? At(SceneObject? o, string path)
    {
        foreach (string part in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            o = int.Parse(part, CultureInfo.InvariantCulture) is var number && number < o?.ChildCount ? o.Child(number) : null;
        return o;
    }
}

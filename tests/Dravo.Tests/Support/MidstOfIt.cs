using System.Numerics;
using System.Text.RegularExpressions;
using Dravo.Engine.Style;

namespace Dravo.Tests.Support;

/// <summary>A screen on which the player has chosen, typed and scrolled whatever one can without changing anything else.</summary>
internal sealed partial class MidstOfIt(GameDriver game, string screen)
{
    private const int WindowsOverAPage = 9;

    /// <summary>Each as the way to it: places among the neighbours, and names, which stay when rows change their order.</summary>
    private readonly List<(int Place, string Name)[]> _choices = [];

    public string Screen => screen;

    public SceneObject? Ui => UIMgr.instance.FindUI(screen) is { ActiveInHierarchy: true } ui ? ui : null;

    /// <summary>Finds out what can be chosen there.</summary>
    public void Explore()
    {
        if (!Open()) return;
        foreach (string place in ButtonRound.Buttons(Ui!, "").ToArray())
        {
            if (Ui is null && !Open()) return;
            if (WayTo(place) is { } way && Chooses(place)) _choices.Add(way);
        }
    }

    /// <summary>Opens it and does all that; false where it can't be open.</summary>
    public bool Begin()
    {
        if (Ui?.GetComponent<XUI>() is { } old) UIMgr.instance.__DestoryUI(old);
        if (!Open()) return false;
        foreach ((int, string)[] way in _choices)
        {
            if (At(way) is { ActiveInHierarchy: true } button) UiInput.Current!.Click(button);
            game.Step(2);
        }
        if (Ui is null) return false;
        foreach (InputField field in Ui.GetComponentsInChildren<InputField>())
            if (!int.TryParse(field.Text, out _)) field.Text = "Rowan";
        foreach (ScrollView view in Ui.GetComponentsInChildren<ScrollView>())
        {
            view.ResetPosition();
            view.Move(new Vector2(0, 60));
            view.Restrict(instant: true);
        }
        game.Run(0.3f); // what was drawn too far comes back
        return true;
    }

    /// <summary>All that one reads there, but for what the clock changes, red points, which other screens put out, people, who grow all the time, and what is to be seen from the gates.</summary>
    public HashSet<string> Look()
    {
        HashSet<string> seen = [];
        if (Ui is { } ui) Walk(ui, "");
        return seen;

        void Walk(SceneObject o, string path)
        {
            if (!o.ActiveSelf || o.Name is "combat_power" or "t_cp" or "icon_nobility" or "point" or "say" or "says" or "places") return;
            if (o.GetComponent<Label>() is { } label) seen.Add($"{path}/{o.Name}: {Time().Replace(label.Text, "-")}");
            if (o.GetComponent<SpriteWidget>() is { } sprite) seen.Add($"{path}/{o.Name}: {sprite.Sprite}");
            if (o.GetComponent<ScrollView>() is not null) seen.Add($"{path}/{o.Name}: at {o.LocalPosition.X:0} {o.LocalPosition.Y:0}");
            foreach (SceneObject child in o.Children) Walk(child, $"{path}/{o.Name}");
        }
    }

    /// <summary>Only one page can be open at a time, but many windows over it.</summary>
    public static IEnumerable<MidstOfIt[]> Together(GameDriver game, IEnumerable<string> names)
    {
        ILookup<bool, string> screens = names.ToLookup(static name => IsPage(name));
        Queue<string> pages = new(screens[true]), windows = new(screens[false]);
        while (pages.Count + windows.Count > 0)
            yield return [.. Take(pages, 1).Concat(Take(windows, WindowsOverAPage)).Select(name => new MidstOfIt(game, name))];

        static IEnumerable<string> Take(Queue<string> names, int count)
        {
            while (count-- > 0 && names.TryDequeue(out string? name)) yield return name;
        }

        static bool IsPage(string name) => Activator.CreateInstance(Screens.TypeOf(name)!) is XUI { isFullScreenType: true };
    }

    public bool Open()
    {
        Screens.OpenSample(screen);
        bool isOpen = game.Waits(() => Ui?.GetComponent<XUI>()?.IsInitOver() == true);
        game.Step(3);
        game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
        game.Run(0.4f);
        return isOpen && Ui is not null;
    }

    private (int Place, string Name)[]? WayTo(string place)
    {
        List<(int, string)> way = [];
        for (SceneObject? o = ButtonRound.At(Ui, place); o is not null && o != Ui; o = o.Parent) way.Insert(0, (o.Parent!.Children.ToList().IndexOf(o), o.Name));
        return way.Count > 0 ? [.. way] : null;
    }

    private SceneObject? At((int Place, string Name)[] way)
    {
        SceneObject? o = Ui;
        foreach ((int place, string name) in way)
        {
            if (o is null) break;
            SceneObject[] named = [.. o.Children.Where(child => child.Name == name)];
            o = named.Length == 1 ? named[0] : place < o.ChildCount ? o.Child(place) : null;
        }
        return o;
    }

    /// <summary>A press that asks the server nothing and leaves the same screens open. Questions are taken back before they are sent.</summary>
    private bool Chooses(string place)
    {
        if (ButtonRound.At(Ui, place) is not { ActiveInHierarchy: true } button) return false;
        (string before, XUI? front) = (GameDriver.OpenScreens, UIMgr.instance.FrontUI);
        UiInput.Current!.Click(button);
        bool asks = GlobalManager.requestMgr.isAwaited;
        if (asks) GlobalManager.requestMgr.ClearAllRequest();
        game.Step(2);
        // One that plays its leaving is still there, but no longer in front.
        if (!asks && GameDriver.OpenScreens == before && UIMgr.instance.FrontUI == front) return true;
        foreach (string opened in GameDriver.OpenScreens.Split(", ").Except(before.Split(", "))) UIMgr.instance.CloseUI(opened);
        game.Run(0.2f);
        if (Ui is not null) UIMgr.instance.CloseUI(screen);
        game.Run(0.2f);
        Open();
        return false;
    }

    [GeneratedRegex(@"(\d+d )?(\d+:)?\d+:\d\d")]
    private static partial Regex Time();
}

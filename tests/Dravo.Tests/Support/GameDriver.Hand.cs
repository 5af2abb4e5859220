using System.Text.RegularExpressions;

namespace Dravo.Tests.Support;

/// <summary>The player's hand: it presses where a widget is seen, so what lies under something else can't be reached.</summary>
public sealed partial class GameDriver
{
    /// <summary>A widget of an open screen, by its name or a path of names.</summary>
    public SceneObject Widget(string screen, string path) => PlayerHand.Find(screen, path);

    /// <summary>Waits until the screen is there and can be touched, and clicks.</summary>
    public void Click(string screen, string path)
    {
        WaitFor(screen);
        Until(static () => !GlobalManager.requestMgr.isAwaited, what: "answers that would swallow a touch");
        Touch(PlayerHand.PlaceOf(Widget(screen, path)));
    }

    /// <summary>As people do who know it from their desktop.</summary>
    public void DoubleClick(string screen, string path)
    {
        Click(screen, path);
        Touch(World.Input.PointerPosition);
    }

    /// <summary>Presses a button of the open message box, counted from 0.</summary>
    public void ClickAnswer(int index)
    {
        WaitFor("MessageBox");
        Touch(PlayerHand.PlaceOf(PlayerHand.Answer(index)));
    }

    /// <summary>Touches the shade beside a pop-up.</summary>
    public void ClickBeside(string screen)
    {
        WaitFor(screen);
        Touch(new Vector2(4, 4));
    }

    /// <summary>Keeps a widget pressed for a while and lets go again.</summary>
    /// <param name="meanwhile">Looks at what is there just before that.</param>
    public void Hold(string screen, string path, float seconds, Action meanwhile)
    {
        WaitFor(screen);
        PressAt(PlayerHand.PlaceOf(Widget(screen, path)));
        Run(seconds);
        meanwhile();
        LetGo();
    }

    /// <summary>In pixels from the bottom left, as fast as a hand.</summary>
    public void Drag(Vector2 from, Vector2 to)
    {
        PressAt(from);
        DrawTo(to);
        LetGo();
    }

    public void Touch(Vector2 at)
    {
        PressAt(at);
        LetGo();
    }

    /// <summary>The pointer goes there, and what is there lights up.</summary>
    public void PointAt(Vector2 at)
    {
        World.Input.Report(new InputEvent(InputKind.PointerMove, at));
        Step();
    }

    /// <summary>Goes there and presses, until <see cref="LetGo"/>.</summary>
    public void PressAt(Vector2 at)
    {
        World.Input.Report(new InputEvent(InputKind.PointerMove, at));
        World.Input.Report(new InputEvent(InputKind.PointerDown, at));
        Step();
    }

    /// <summary>Moves the pointer on in steps, pressed or not.</summary>
    public void DrawTo(Vector2 to)
    {
        const int Steps = 5;
        Vector2 from = World.Input.PointerPosition;
        for (int i = 1; i <= Steps; i++) PointAt(Vector2.Lerp(from, to, i / (float)Steps));
    }

    public void LetGo()
    {
        World.Input.Report(new InputEvent(InputKind.PointerUp, World.Input.PointerPosition));
        Step();
    }

    public void Press(Key key)
    {
        World.Input.Report(new InputEvent(InputKind.KeyDown, Key: key));
        Step();
        World.Input.Report(new InputEvent(InputKind.KeyUp, Key: key));
        Step();
    }

    public void Type(string screen, string field, string text) => PlayerHand.Type(screen, field, text);

    /// <summary>From the login screen into the city, with an account that has a role.</summary>
    public void LogIn(string name, string password)
    {
        BeginLogIn(name, password);
        WaitForState(GlobalManager.SN_CITY);
    }

    /// <summary>He isn't in yet.</summary>
    public void BeginLogIn(string name, string password)
    {
        Click("PlatformLoginUI", "enter_game");
        WaitFor("QarvoLoginUI");
        Type("QarvoLoginUI", "username", name);
        Type("QarvoLoginUI", "password", password);
        Click("QarvoLoginUI", "Login");
    }

    public string TextOf(string screen, string label) => Widget(screen, label).GetComponentInChildren<Label>()!.Text;

    /// <summary>Until a screen has opened and nothing bars the way to it.</summary>
    public void WaitFor(string screen)
    {
        Until(() => PlayerHand.IsReady(screen), what: screen);
        Run(0.3f); // its opening movement
        CheckTexts(screen);
    }

    /// <summary>A player must never read the name of a text or of a property.</summary>
    public static void CheckTexts(string screen)
    {
        foreach (Label label in UIMgr.instance.FindUI(screen)!.GetComponentsInChildren<Label>())
            Assert.False(NameOfProgram().IsMatch(label.Text), $"{screen} shows \"{label.Text}\"");
    }

    [GeneratedRegex(@"(?<![\w.@/])[a-z]+(_[a-z0-9]+)+\b")]
    private static partial Regex NameOfProgram();

    /// <summary>Into a battle of the campaign without its map.</summary>
    public void EnterLevel(string level)
    {
        LevelsRow row = ConfigManager.tables.Row<LevelsRow>(level)!;
        GlobalManager.main_actor!.GetMainlineController()!.EnterMainlineLevel(JsonTree.Create(
            "area_id", row.AreaId, "dungeon_id", row.DungeonId, "level_id", level));
        WaitFor("CombatUI");
    }

    /// <summary>The player is told something and has to answer.</summary>
    public void ExpectBox(string message)
    {
        WaitFor("MessageBox");
        Assert.Equal(Localization.Get(message), TextOf("MessageBox", "Message"));
    }

    public void WaitForState(string state) => Until(() => Root.currentState is { isStartOK: true } now && now.name == state, what: $"state {state}");
}

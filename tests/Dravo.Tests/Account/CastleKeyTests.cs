/*
 * Runs every combination of a player's past and a place to play, and checks that he ends up in the
 * castle named Rowan each time. A past from s_pasts brings the game into some state; the test then
 * restarts, logs out, links and changes devices. The helpers share _server, _game, _device and two
 * flags, which say whether the name is linked and whether the guest is still known on this device.
 * ComeIn and the test choose their steps by these flags, so a helper that changes the keys has to
 * keep them right.
 */
using Dravo.Server;

namespace Dravo.Tests.Account;

/// <summary>
/// Whatever somebody has done with his keys, and wherever he has played in between, he gets back into his castle: at the next start, when he has
/// logged out, and when he links a name again. Nobody else does.
/// </summary>
[Collection("client"), TakesLong]
public sealed class CastleKeyTests : IDisposable
{
    private const string Name = "rowan";
    private const string Password = "porridge";

    /// <summary>
    /// The keys are more than titles: Roads looks for "another computer" in them and the test for
    /// "older", so rewording one can change which steps are run.
    /// </summary>
    private static readonly Dictionary<string, Action<CastleKeyTests>> s_pasts = new()
    {
        ["a guest"] = static one => one.BeginAsGuest(),
        ["a name"] = static one => one.BeginWithName(),
        ["a guest with a name"] = static one => one.BeginAndLink(),
        ["a guest with a name, on another computer"] = static one =>
        {
            // The new device clears _isGuestHere, so ComeIn can't fall back on the guest and
            // proves the name if the form is empty.
            one.BeginAndLink();
            one.Start(new Device());
            one.ComeIn();
        },
        ["a guest who has unlinked his name"] = static one =>
        {
            one.BeginAndLink();
            one.Unlink(isLetGo: true);
        },
        ["a guest who has come in by his name and unlinked it"] = static one =>
        {
            one.BeginAndLink();
            one.LogOut();
            one.TypeName();
            one.Unlink(isLetGo: true);
        },
        ["a guest who has tried to unlink his name on another computer"] = static one =>
        {
            // On this device the name is the only key, so the server must refuse to let it go, and
            // _hasName stays true.
            one.BeginAndLink();
            one.Start(new Device());
            one.ComeIn();
            one.Unlink(isLetGo: false);
        },
        ["a guest of an older client"] = static one =>
        {
            one.BeginAsGuest();
            one.GrowOld();
        },
        ["a name in an older client"] = static one =>
        {
            one.BeginWithName();
            one.GrowOld();
        },
        ["a guest whose name was refused"] = static one =>
        {
            // The test has registered bram with a castle of his own, so this link has to be
            // refused and the guest stays without a name.
            one.BeginAsGuest();
            one.Link("bram", isNew: false);
            one._game.Until(static () => GameDriver.OpenScreens.Contains("AutoHiddenMessageUI"), what: "the refusal");
        },
    };

    /// <summary>
    /// _server is only a pointer to one of these two and is what the next Start connects to; the
    /// two themselves are owned and disposed here.
    /// </summary>
    private readonly GameServer _elsewhere, _home;
    private GameServer _server;
    private GameDriver _game = null!;
    private Device _device = new();
    /// <summary>
    /// _isGuestHere starts as true and is only ever cleared: by another device, or by beginning
    /// with a name.
    /// </summary>
    private bool _hasName, _isGuestHere = true;

    public CastleKeyTests()
    {
        ServerOptions options = new ServerOptions { PasswordRounds = 10, Neighbours = 0 };
        _server = _elsewhere = GameServer.Start(options);
        _home = GameServer.Start(options with { Configuration = JsonTree.Create("own_world", true) });
    }

    public static TheoryData<string, string> Roads
    {
        // Ten pasts with three places each would be 30 roads; the two on another computer leave
        // out "at home", which makes 28.
        get
        {
            TheoryData<string, string> roads = [];
            foreach (string past in s_pasts.Keys)
            {
                roads.Add(past, "elsewhere");
                roads.Add(past, "elsewhere, and at home in between");
                if (!past.Contains("another computer")) roads.Add(past, "at home");
            }
            return roads;
        }
    }

    public void Dispose()
    {
        _game.Dispose();
        _elsewhere.Dispose();
        _home.Dispose();
    }

    [Theory]
    [MemberData(nameof(Roads))]
    public async Task Everybody_gets_back_into_his_castle(string past, string place)
    {
        // The server is chosen before bram registers and before the first start, so that the
        // refused link finds him in the same world.
        if (place == "at home") _server = _home;
        using (ServerClient bram = new ServerClient(_server))
        {
            await bram.Register("bram", Password);
            await bram.CreateRole("Bram");
        }
        Start(_device);
        s_pasts[past](this);
        // A guest without a name links one now only if he stays elsewhere and has no older client.
        // On the other roads he has to come home twice as a guest first and links further down.
        if (place.Contains("between")) PlayAtHome();
        else if (!_hasName && place == "elsewhere" && !past.Contains("older")) LinkAgain();

        Start(_device);
        ComeIn();
        LogOut();
        ComeIn();
        if (!_hasName) LinkAgain();
        // A new device knows no guest, so the name is the only way in; that is why it had to be
        // linked before.
        Start(new Device());
        TypeName();

        // A stranger has the same program, and begins in the same way.
        Start(new Device());
        // A stranger must not arrive in a city: he gets to the state where a new player begins.
        EnterAsGuest();
        _game.WaitForState(GlobalManager.SN_APP_BACKGROUND);
    }

    [Fact]
    public void A_guest_who_would_be_forgotten_hears_of_it()
    {
        string folder = Directory.CreateTempSubdirectory("dravo").FullName;
        // A folder with this name keeps the credentials from being saved. It is removed before the
        // warning is answered, and the game after that must save them.
        string inTheWay = Directory.CreateDirectory(Path.Combine(folder, "vault.new")).FullName;
        Start(new Device(folder));
        EnterAsGuest();
        _game.Until(static () => UIMgr.instance.IsUIActive("MessageBox") && !QarvoCredentials.are_saved, what: "the warning");
        Directory.Delete(inTheWay);
        _game.ClickAnswer(0);
        _game.ReadStory();
        _game.CreateRole("Rowan");

        // Only the folder is shared with the first device. No name was ever registered here, so
        // ComeIn succeeds only by what was stored in it.
        Start(new Device(folder));
        ComeIn();
        _game.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void Start(Device device)
    {
        // The first call finds no game yet, whatever the field's declaration says.
        _game?.Dispose();
        _isGuestHere &= device == _device;
        _device = device;
        _game = new GameDriver(_server, device);
        _game.ReachLogin();
    }

    private void BeginAsGuest()
    {
        EnterAsGuest();
        _game.ReadStory();
        _game.CreateRole("Rowan");
    }

    private void BeginWithName()
    {
        (_hasName, _isGuestHere) = (true, false);
        _game.Click("PlatformLoginUI", "switch_account");
        _game.Register(Name, Password);
        _game.ReadStory();
        _game.CreateRole("Rowan");
    }

    private void BeginAndLink()
    {
        BeginAsGuest();
        LinkAgain();
    }

    private void LinkAgain()
    {
        // Asks the current server whether the name exists: a new one is registered, a known one
        // proved by its password. So this also works for a name that was unlinked before.
        Link(Name, isNew: _server.World.Accounts.Find(Name).GetAwaiter().GetResult() is null);
        _game.Until(() => _game.TextOf("LinkUI", "links/qarvo/status") == Localization.Get("s_already_binding"), what: "the link");
        _hasName = true;
    }

    private void Link(string name, bool isNew)
    {
        UILink.ShowUI();
        _game.Click("LinkUI", "links/qarvo/link");
        if (isNew) _game.Register(name, Password);
        else Prove(name);
    }

    private void Unlink(bool isLetGo)
    {
        UILink.ShowUI();
        _game.Click("LinkUI", "links/qarvo/link");
        _game.ClickAnswer(0);
        Prove(Name);
        if (isLetGo) _game.Until(() => _game.TextOf("LinkUI", "links/qarvo/status") == Localization.Get("s_account_not_linked"), what: "the end of the link");
        else _game.Until(() => UIMgr.instance.IsUIActive("AutoHiddenMessageUI") && _game.TextOf("AutoHiddenMessageUI", "Label") == Localization.Get("s_account_is_only"), what: "the refusal");
        // Only a link that was really let go takes the name away; after a refusal it still opens
        // the castle.
        _hasName = !isLetGo;
    }

    private void Prove(string name)
    {
        _game.WaitFor("QarvoLoginUI");
        _game.Type("QarvoLoginUI", "username", name);
        _game.Type("QarvoLoginUI", "password", Password);
        _game.Click("QarvoLoginUI", "Login");
    }

    private void PlayAtHome()
    {
        _server = _home;
        Start(_device);
        _game.Click("PlatformLoginUI", "enter_game");
        // The name of an older client may be one of here.
        if (_game.Waits(static () => PlayerHand.IsReady("QarvoLoginUI"), 1)) PressGuest();
        _game.ReadStory();
        _game.CreateRole("Home");
        // Only the pointer goes back. The running game stays at home until the next Start, which
        // then connects elsewhere.
        _server = _elsewhere;
    }

    /// <summary>The device remembers what clients of old remember, who knew one player for all servers.</summary>
    private void GrowOld()
    {
        // The credentials are static and belong to the running game, so they are copied before
        // Start replaces it.
        Device old = new Device();
        foreach ((string key, string value) in (ReadOnlySpan<(string, string)>)[("username", QarvoCredentials.username), ("password", QarvoCredentials.password),
            ("guest_username", QarvoCredentials.guest_username), ("guest_password", QarvoCredentials.guest_password)]) old.Secrets.Set(key, value);
        old.Store.SetText("login_mode", QarvoCredentials.login_mode);
        old.Store.SetText("login_d_uid", QarvoCredentials.login_d_uid);
        // Set before Start on purpose: Start then sees the same device and leaves _isGuestHere as
        // it was.
        _device = old;
        Start(old);
    }

    private void LogOut()
    {
        _game.Root.StartRoutine(UserPlatformMgr.instance.StartLogout());
        _game.WaitForState(GlobalManager.SN_PLATFORM_LOGIN);
    }

    /// <summary>By what the door offers; he types his name only where nothing stands there.</summary>
    private void ComeIn()
    {
        _game.Click("PlatformLoginUI", "enter_game");
        _game.Until(static () => UIMgr.instance.IsUIActive("QarvoBindLoginUI") || UIMgr.instance.IsUIActive("QarvoLoginUI") || GlobalManager.instance.currentState!.name != GlobalManager.SN_PLATFORM_LOGIN, what: "the door");
        if (UIMgr.instance.IsUIActive("QarvoBindLoginUI")) _game.Click("QarvoBindLoginUI", "Login");
        else if (UIMgr.instance.IsUIActive("QarvoLoginUI"))
        {
            // A filled form is used as it stands. Only an empty one needs the flag, to choose
            // between the guest and the name.
            if (_game.Widget("QarvoLoginUI", "username").GetComponentInChildren<InputField>()!.Text.Length > 0) _game.Click("QarvoLoginUI", "Login");
            else if (_isGuestHere) PressGuest();
            else Prove(Name);
        }
        ExpectCastle();
    }

    private void TypeName()
    {
        _game.Click("PlatformLoginUI", "switch_account");
        Prove(Name);
        ExpectCastle();
    }

    private void EnterAsGuest()
    {
        _game.Click("PlatformLoginUI", "switch_account");
        _game.WaitFor("QarvoLoginUI");
        PressGuest();
    }

    private void PressGuest()
    {
        _game.Click("QarvoLoginUI", "guest");
        _game.ClickAnswer(0);
    }

    private void ExpectCastle()
    {
        _game.WaitForState(GlobalManager.SN_CITY);
        // The other castles are called Bram and Home, so the name shows that it is the right one.
        Assert.Equal("Rowan", GlobalManager.main_actor!.GetMainActorController()!.actor_name);
    }
}

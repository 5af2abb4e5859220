/*
 * Checks where the sign for waiting stands and how long the player is kept waiting at the door.
 * One test shows it over the city and the title and compares its corners with those of the buttons
 * there. The other enters with a gateway that never completes its handshake, and watches state and
 * input until the city is reached.
 */
using System.Net;
using System.Net.Sockets;

namespace Dravo.Tests.Ui;

/// <summary>"One moment" tells whoever has pressed something that he was heard.</summary>
[Collection("client")]
public sealed class WaitingSignTests
{
    [Fact]
    public void It_covers_neither_the_door_of_the_title_nor_the_buttons_of_the_city()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Do(SampleScenes.City());
        Assert.Empty(Covered("MainUI"));
        player.Game.Root.GotoState(GlobalManager.SN_PLATFORM_LOGIN, true, null);
        Assert.Empty(Covered("PlatformLoginUI"));

        // Shows the sign over a screen, lets it settle and returns the names of the buttons it
        // overlaps. The names are gathered into an array before the sign is hidden, and an empty
        // result is the good one.
        IEnumerable<string> Covered(string screen)
        {
            player.Game.WaitFor(screen);
            UINetworkLoading.Show();
            player.Game.Run(0.5f);
            Vector3[] sign = CornersOf(player.Game.Widget("NetworkLoadingUI", "Wait"));
            string[] covered = [.. UIMgr.instance.FindUI(screen)!.GetComponentsInChildren<Button>().Select(static button => button.Object).Where(button => Touch(sign, CornersOf(button))).Select(static button => button.Name)];
            UINetworkLoading.Hide();
            return covered;
        }
    }

    /// <summary>The server has let him in, and his line to the gateway takes its time.</summary>
    [Fact]
    public void It_stays_at_the_door_until_the_player_is_there()
    {
        using TcpListener slow = new TcpListener(IPAddress.Loopback, Loopback.FreePort());
        // The listener takes connections into its backlog, but nobody accepts or answers them, so
        // the WebSocket handshake stays open.
        slow.Start();
        using PlayingClient player = new PlayingClient();
        JsonTree role = player.Leave();
        ResourceManager.serverConfig.SetStringList("gateway.urls", [$"ws://{slow.LocalEndpoint}"]);
        // The actor from before is kept, so that a new one shows that the server has answered.
        SceneObject before = player.Actor;
        player.Game.Root.GotoState(GlobalManager.SN_ENTER_SERVER, false, role);
        player.Game.Until(() => GlobalManager.main_actor != before && GlobalManager.main_actor.IsAlive(), what: "the server's answer");
        player.Game.Run(1);
        // A second after that answer the gateway is still silent, so the state has not moved on
        // and input stays locked.
        Assert.Equal((GlobalManager.SN_ENTER_SERVER, false), (player.Game.Root.currentState!.name, UIMgr.isInputEnabled));
        player.Game.WaitForState(GlobalManager.SN_CITY);
        Assert.True(UIMgr.isInputEnabled);
    }

    private static Vector3[] CornersOf(SceneObject o) => o.GetComponent<Widget>()!.WorldCorners;

    /// <summary>
    /// Corner 0 is taken as the one with the smallest coordinates and corner 2 as the largest.
    /// Rectangles overlap if they do so on both axes; those that merely share an edge don't touch.
    /// </summary>
    private static bool Touch(Vector3[] a, Vector3[] b) => a[0].X < b[2].X && b[0].X < a[2].X && a[0].Y < b[2].Y && b[0].Y < a[2].Y;
}

/*
 * Checks in a playing client that the guide point "actor.jijie" lights up on the world map for a
 * neighbour's rally and goes out after the player leaves his guild.
 */
namespace Dravo.Tests.WorldMap;

[Collection("client")]
public sealed class RallyPointTests
{
    [Fact]
    public void Who_leaves_his_guild_is_no_longer_called_to_its_rallies()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Do(SampleScenes.City());
        bool IsCalled() => player.Actor.GetGuideController()!.IsNeedHandle("actor.jijie");
        UIWorldMap.Show();
        player.Game.WaitFor("WorldMapUI");
        player.Game.Until(IsCalled, what: "the point of a neighbour's rally");
        player.Ask("guild/leaveGuild");
        // Waiting for the point to appear first gives its disappearance a meaning.
        player.Game.Until(() => !IsCalled(), what: "the end of that point");
    }
}

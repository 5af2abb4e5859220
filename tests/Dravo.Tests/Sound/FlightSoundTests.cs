using Dravo.Tests.Battle;

namespace Dravo.Tests.Sound;

[Collection("client")]
public sealed class FlightSoundTests
{
    /// <summary>A string hums on when its arrow has arrived; what bursts is heard where it lands, and not when it is thrown.</summary>
    [Theory]
    [InlineData("arrow", "battle_bow", true)]
    [InlineData("bomb", "battle_explosion", false)]
    [InlineData("falling_star", "battle_explosion", false)]
    public void A_flight_is_heard_when_it_happens(string fx, string sound, bool atLaunch)
    {
        using Field field = new Field(isWatched: true).Still();
        using Loudspeaker ear = new Loudspeaker();
        bool IsIt(Loudspeaker.Sound heard) => heard.Clip.Name.EndsWith(sound, StringComparison.Ordinal);
        Flights.instance.Launch(JsonTree.Create("fx_id", fx, "sender", field.A(), "src_object", field.A(), "src_pos", field.B().Position, "target_object", field.B()));
        field.Battle.StepOnce();
        Assert.Equal(atLaunch, ear.Heard.Exists(IsIt));
        for (int step = 0; step < 200 && Flights.instance.Count > 0; step++) field.Battle.StepOnce();
        field.Battle.StepOnce();
        Assert.True(Assert.Single(ear.Heard, IsIt).IsPlaying);
    }
}

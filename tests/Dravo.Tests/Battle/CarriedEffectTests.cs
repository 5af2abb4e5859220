/*
 * Tests effects that do their work at a distance or after a flight: spreading to friends, drawing
 * souls out of corpses, flying back to the sender. A test puts one effect on a fighter, lets the
 * battle run and counts how often the row named by Mark has taken hold.
 */
using static Dravo.Tests.Battle.EffectMaking;

namespace Dravo.Tests.Battle;

/// <summary>Effects that travel before they take hold.</summary>
[Collection("client")]
public sealed class CarriedEffectTests
{
    private const string Soul = "soul";

    private static string Mark => RowOf("Flag");

    [Fact]
    public void What_spreads_reaches_the_friends_around()
    {
        using Field field = new Field(a: 3, b: 1).Still();
        field.Place(field.A(0), 0, 4);
        field.Place(field.A(1), 1, 4);
        field.Place(field.A(2), 0, 12);
        // Mark is listed twice, so a friend who is reached counts 2; a2 stands 8 rows off, beyond
        // the radius of 3.
        field.A().Put(field.A(), "Spread", "radius", new List<int> { 3, 3 }, "start_fx_id", Soul, "attach_effect_id", Ids(Mark, Mark));
        field.Battle.Run(2);
        Assert.Equal((2, 2, 0, 0), (field.A(0).Count(Mark), field.A(1).Count(Mark), field.A(2).Count(Mark), field.B().Count(Mark)));
    }

    [Fact]
    public void Souls_leave_their_graves_and_strengthen_the_taker()
    {
        using Field field = new Field().Still();
        for (int i = 0; i < 3; i++) field.Battle.CreateCorpse(field.Cell(i, 3));
        field.Place(field.A(), 1, 2);
        field.A().Put(field.A(), "TakeSoul", "radius", new List<int> { 9, 9 }, "start_fx_id", "death_fade_at", "complete_fx_id", Soul, "attach_effect_id", Ids(Mark), "keep_time", 5f);
        field.Battle.Run(0.2f);
        Assert.Empty(field.Battle.GetCorpseList);
        field.Battle.Run(3);
        Assert.Equal(3, field.A().Count(Mark));
    }

    [Fact]
    public void What_returns_to_its_sender_ends_on_arrival()
    {
        using Field field = new Field().Still();
        // keep_time is 60 seconds and only 5 of them pass, so it is the arrival that stops the
        // effect.
        XEffect effect = field.A().Put(field.B(), "CastFxToSender", "keep_time", 60f, "hit_fx_id", Soul, "end_effect_sender", Ids(Mark));
        field.Battle.Run(5);
        Assert.True(effect.IsStopped());
        Assert.Equal(1, field.A().Count(Mark));
    }
}

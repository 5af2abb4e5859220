/*
 * Tests the store of things left behind, with room for 100 bytes: the oldest are dropped until the
 * rest fits, but the newest stays. Thing only notes that it was dropped.
 */
using Dravo.Engine;

namespace Dravo.Tests.Resources;

public sealed class LeftoversTests
{
    private readonly Leftovers _leftovers = new(room: 100);

    [Fact]
    public void What_was_left_first_goes_first_when_there_is_no_room_and_what_is_shown_again_stays()
    {
        Thing map = new(30), home = new(50), field = new(40);
        _leftovers.Add(map);
        _leftovers.Add(home);
        Assert.Equal((false, false), (map.IsGone, home.IsGone));

        // 30 + 50 + 40 = 120 is too much; without the map it is 90.
        _leftovers.Add(field);
        Assert.Equal((true, false, false), (map.IsGone, home.IsGone, field.IsGone));

        _leftovers.Take(home);
        _leftovers.Add(new Thing(60));
        // Home was taken out, so 40 + 60 = 100 just fitted. Another 60 makes 160, and field goes
        // first.
        _leftovers.Add(new Thing(60));
        Assert.Equal((false, true), (home.IsGone, field.IsGone));
    }

    [Fact]
    public void The_last_one_stays_however_large_it_is()
    {
        Thing large = new(500), next = new(1);
        _leftovers.Add(large);
        Assert.False(large.IsGone);
        // 500 alone was allowed to stay; now it is no longer the last one and has to go.
        _leftovers.Add(next);
        Assert.Equal((true, false), (large.IsGone, next.IsGone));
    }

    private sealed class Thing(long bytes) : ILeftover
    {
        public bool IsGone { get; private set; }

        public long Bytes => bytes;

        public void Drop() => IsGone = true;
    }
}

/*
 * Checks how an EventController hands events to listeners and how a PropController tells of
 * changed properties. Both sit on one scene object, and the constructor steps the world once
 * before a test uses them. Listeners write the event's name into a shared log, whose order is what
 * most tests compare. Property events are named property_change, followed by a dot and the path if
 * there is one.
 */
namespace Dravo.Tests.Core;

[Collection("client")]
public sealed class EventControllerTests : IDisposable
{
    private readonly CoreWorld _core = new();
    private readonly List<string> _log = [];
    private readonly EventController _bus;
    private readonly PropController _props;

    public EventControllerTests()
    {
        SceneObject o = new SceneObject("a");
        _bus = o.AddComponent<EventController>();
        _props = o.AddComponent<PropController>();
        _core.Step();
    }

    public void Dispose() => _core.Dispose();

    private void Note(XEvent e) => _log.Add(e.eventName);

    /// <summary>
    /// A second method is needed beside Note because a repeated registration with the same method
    /// replaces the first; the mark tells the two apart in the log.
    /// </summary>
    private void NoteAgain(XEvent e) => _log.Add(e.eventName + "!");

    [Fact]
    public void An_event_reaches_each_prefix_of_its_name()
    {
        // The names are registered out of order, so the expected order, shortest first, comes from
        // the event's name. "a.bc" is no prefix because whole parts between dots count, and
        // "a.b.c.d" is longer than the event.
        foreach (string name in new[] { "a.b.c", "a", "a.b", "a.bc", "a.b.c.d" }) _bus.SetEventListener(name, null, Note, false);
        _bus.FireEvent("a.b.c", JsonTree.Empty);
        Assert.Equal(["a", "a.b", "a.b.c"], _log);
    }

    [Fact]
    public void A_repeated_registration_replaces_the_first_and_goes_last()
    {
        _bus.SetEventListener("x", _props, Note, false);
        _bus.SetEventListener("x", null, NoteAgain, false);
        _bus.SetEventListener("x", _props, Note, false);
        _bus.FireEvent("x", JsonTree.Empty);
        Assert.Equal(["x!", "x"], _log);
    }

    [Fact]
    public void Once_listeners_and_those_of_dead_or_sleeping_owners_stay_silent()
    {
        PropController owner = new SceneObject("owner").AddComponent<PropController>();
        _bus.SetEventListener("x", null, Note, once: true);
        _bus.SetEventListener("x", owner, NoteAgain, false);
        // Sleep only mutes the listener: two events pass it by, and the third reaches it once its
        // owner is awake. The once listener is used up by the first.
        owner.Object.SetActive(false);
        _bus.FireEvent("x", JsonTree.Empty);
        _bus.FireEvent("x", JsonTree.Empty);
        Assert.Equal(["x"], _log);
        owner.Object.SetActive(true);
        _bus.FireEvent("x", JsonTree.Empty);
        Assert.Equal(["x", "x!"], _log);
        owner.Object.DestroyNow();
        _bus.FireEvent("x", JsonTree.Empty);
        Assert.Equal(2, _log.Count);
        // Invalid records are counted too, so zero means that they are gone and not merely
        // skipped.
        Assert.Equal(0, _bus.GetEventHandlerCount("x", null, includingInvalid: true));
    }

    /// <summary>A record that a nested delivery gave back to the pool would come back as somebody else's listener.</summary>
    [Fact]
    public void Listeners_may_fire_register_and_remove_while_an_event_runs()
    {
        int depth = 0;
        _bus.SetEventListener("x", null, Nest, false);
        _bus.SetEventListener("x", null, Note, false);
        _bus.SetEventListener("x", null, NoteAgain, false);
        // The outer event calls Nest, which removes Note and fires again; the inner event reaches
        // Nest and NoteAgain, then the outer one goes on to NoteAgain. That makes two "x!" and no
        // "x", although Note was still registered when the outer event began.
        _bus.FireEvent("x", JsonTree.Empty);
        Assert.Equal(["x!", "x!"], _log);
        _bus.SetEventListener("y", null, Note, false);
        _bus.SetEventListener("z", null, NoteAgain, false);
        _bus.FireEvent("y", JsonTree.Empty);
        Assert.Equal(["x!", "x!", "y"], _log);

        void Nest(XEvent e)
        {
            _bus.RemoveEventListener("x", null, Note);
            if (depth++ == 0) _bus.FireEvent("x", JsonTree.Empty);
        }
    }

    [Fact]
    public void A_change_set_is_applied_whole_then_told_leaves_first()
    {
        _props.SetString("title", "old", false);
        foreach (string path in new[] { "", "gold", "title", "castle", "castle.posx", "castle.posz", "flag.x", "flag" })
            _props.SetPropertyChangeEventListener(path, null, e =>
            {
                // Each listener looks at two other properties, so one called halfway through the
                // change set would fail here.
                Assert.Equal(5, _props.GetInt("gold"));
                Assert.False(_props.ContainsKey("title"));
                Note(e);
            });
        _props.UpdatePropertySet(JsonTree.Create(
            "gold", 5, "castle", JsonTree.Create("posx", 3, "posz", 4), "title", null));
        // Castle is told once, after both its children, though two of them changed. The listener
        // on the empty path hears nothing of a change set, whereas a single setter does reach it.
        // The flags were not touched.
        Assert.Equal(
            ["property_change.gold", "property_change.castle.posx", "property_change.castle.posz", "property_change.castle", "property_change.title"],
            _log);
    }

    /// <summary>A friend who had just given something is one no more.</summary>
    [Fact]
    public void What_is_gone_with_all_around_it_leaves_nothing()
    {
        _props.UpdatePropertySet(JsonTree.Create("friends", JsonTree.Create("a", JsonTree.Create("gift", 5))));
        // Parent and child are taken away in one set. Removing the gift must not build its path
        // anew, or an empty friend would stay behind.
        _props.UpdatePropertySet(new JsonTree { ["friends.a"] = null, ["friends.a.gift"] = null });
        Assert.Equal("{}", _props.GetJson("friends"));
    }

    [Fact]
    public void A_setter_tells_only_of_changes()
    {
        _props.SetPrototype(JsonTree.Create("level", 5));
        _props.SetPropertyChangeEventListener("", null, Note);
        _props.SetPropertyChangeEventListener("level", null, Note);
        // The 5 comes from the prototype and was never set on the object itself, yet setting the
        // same value counts as no change.
        _props.SetInt("level", 5, true);
        _props.SetString("name", "", true);
        Assert.Empty(_log);
        _props.SetInt("level", 6, true);
        Assert.Equal(["property_change", "property_change.level"], _log);
    }
}

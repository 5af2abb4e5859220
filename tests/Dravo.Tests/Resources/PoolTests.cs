/*
 * Runs the object pool inside a driven client and follows one kind of object, "box", through
 * taking, freeing and clearing out. The driver steps before the pool is fetched, and each test
 * gets a driver of its own. Take always asks for the same key and pose, so whether an object is
 * reused shows by identity alone.
 */
namespace Dravo.Tests.Resources;

[Collection("client")]
public sealed class PoolTests : IDisposable
{
    private readonly GameDriver _game = new();
    private readonly EmptyObjectPool _pool;

    public PoolTests()
    {
        _game.Step(2);
        _pool = EmptyObjectPool.instance;
    }

    public void Dispose() => _game.Dispose();

    private sealed class Listener : Component
    {
        public List<string> Heard = [];
        [Message] private void OnCreateObject() => Heard.Add("in");
        [Message] private void OnDestroyObject() => Heard.Add("out");
    }

    private SceneObject Take(SceneObject? parent = null) =>
        _pool.Allocate(parent, "box", new Vector3(1, 2, 3), Quaternion.Identity, static () => new SceneObject("box"))!;

    [Fact]
    public void A_freed_object_comes_back()
    {
        SceneObject box = Take();
        // The listener joins after the first Take, so it hears "out" from Free first, then "in"
        // from the second Take.
        Listener listener = new SceneObject("child", box).AddComponent<Listener>();
        _pool.Free(box);
        Assert.False(box.ActiveInHierarchy);
        Assert.Equal("/Root/pool/empty", box.Parent!.Path);
        SceneObject parent = new SceneObject("parent") { Position = new(5, 0, 0) };
        Assert.Same(box, Take(parent));
        Assert.Equal(new Vector3(1, 2, 3), box.Position);
        Assert.Equal(["out", "in"], listener.Heard);
    }

    [Fact]
    public void Nobody_gets_an_object_that_another_still_uses()
    {
        SceneObject box = Take();
        // The delayed free is still pending when the box has a new user; running 3 past the delay
        // of 2 must not take it from him. Two more frees may put it in the pool only once.
        _pool.Free(box, 2);
        _pool.Free(box);
        _pool.Free(box);
        Assert.Same(box, Take());
        Assert.NotSame(box, Take());
        _game.Run(3);
        Assert.True(box.ActiveInHierarchy);
    }

    [Fact]
    public void Unused_objects_go_after_the_interval_or_at_once_by_force()
    {
        SceneObject first = Take(), second = Take();
        _pool.Free(first);
        _pool.Free(second);
        // An object destroyed while it lies in the pool must be passed over, so Take yields the
        // second.
        first.DestroyNow();
        Assert.Same(second, Take());
        _pool.Free(second);
        _pool.UnloadUnusedObjects(false);
        Assert.Equal(1, _pool.GetCacheCount("box"));
        _pool.UnloadUnusedObjects(true);
        Assert.True(second.IsDestroyed);
        _pool.Free(new SceneObject("stranger"));
        _game.ExpectErrors("not allocated by pool");
    }
}

namespace Dravo.Server.Storage;

/// <summary>
/// What rules need from the disk. The database only reads the texts; they become trees beside the rules. Only to be used while holding the
/// world's lock.
/// </summary>
/// <param name="read">Reads what is stored under an id and returns what makes it usable, which may take long.</param>
internal sealed class Arrivals<T>(Database database, Errands errands, Func<Statements, string, Func<T>> read)
{
    private readonly Dictionary<string, Arrival> _coming = [];

    /// <summary>What is stored under an id, for the caller to keep: from now on it may change.</summary>
    public T Take(string id)
    {
        Arrival arrival = Order(id);
        errands.Await(arrival.Done);
        _coming.Remove(id);
        if (arrival.Done.IsFaulted) ForgetFailed();
        return arrival.Value;
    }

    /// <summary>Waits for several at once instead of one after the other.</summary>
    public void Bring(IEnumerable<string> ids) => errands.Await(Task.WhenAll(ids.Select(id => Order(id).Done)));

    /// <summary>Whoever has taken it begins anew, and it hasn't changed.</summary>
    public void GiveBack(string id, T value) => _coming[id] = new Arrival(Task.FromResult(() => value));

    /// <summary>It has changed since it was asked for.</summary>
    public void Forget(string id) => _coming.Remove(id);

    public void Forget() => _coming.Clear();

    /// <summary>Whoever asks again gets all of them anew, and doesn't hear of one after the other.</summary>
    private void ForgetFailed()
    {
        foreach ((string id, Arrival arrival) in _coming)
            if (arrival.Done.IsFaulted) _coming.Remove(id);
    }

    private Arrival Order(string id)
    {
        if (!_coming.TryGetValue(id, out Arrival? arrival)) _coming.Add(id, arrival = new Arrival(database.Run(db => read(db, id))));
        return arrival;
    }

    private sealed class Arrival
    {
        private readonly Lazy<T> _value;

        public Arrival(Task<Func<T>> stored)
        {
            _value = new Lazy<T>(() => stored.GetAwaiter().GetResult()());
            Done = Finish(stored);
        }

        public Task Done { get; }

        /// <summary>Whoever can't wait for others makes it himself.</summary>
        public T Value => _value.Value;

        private async Task Finish(Task stored)
        {
            // Not on the thread of whoever has asked first: he may wait for something else by then.
            await stored.ConfigureAwait(false);
            _ = _value.Value;
        }
    }
}

namespace Dravo.Server.Accounts;

/// <summary>
/// Comparing passwords is slow on purpose. Each address has one turn at a time, so that a flood of tries from one place makes nobody
/// elsewhere wait, and whoever has often tried a name in vain has to pause. The other cores stay with those who play.
/// </summary>
internal sealed class PasswordTurns
{
    private const int AtOnce = 2;
    private const int MostWaiting = 20;
    private const int MostWrong = 10;

    /// <summary>"s_many_wrong_passwords" tells it.</summary>
    private static readonly TimeSpan s_pause = TimeSpan.FromMinutes(5);

    private readonly Lock _lock = new();
    private readonly NewestFirst _turns = new(AtOnce);
    private readonly Dictionary<string, Place> _places = [];
    private readonly Tally _wrong = new(MostWrong, s_pause, "s_many_wrong_passwords");

    /// <summary>Does the work when it is this address's turn; refuses when too many wait for theirs already.</summary>
    public async Task<T> Take<T>(string address, Func<T> work)
    {
        Place place = Enter(address);
        try
        {
            await place.Turn.WaitAsync();
            try
            {
                await _turns.Wait();
                try
                {
                    return await Task.Run(work);
                }
                finally
                {
                    _turns.Release();
                }
            }
            finally
            {
                place.Turn.Release();
            }
        }
        finally
        {
            lock (_lock)
                if (--place.Waiting == 0) _places.Remove(address);
        }
    }

    /// <summary>Refuses whoever has to pause.</summary>
    public void RequirePatience(string address, string name) => _wrong.Check($"{address} {name}");

    public void NoteWrong(string address, string name) => _wrong.Add($"{address} {name}");

    private Place Enter(string address)
    {
        lock (_lock)
        {
            if (!_places.TryGetValue(address, out Place? place)) _places.Add(address, place = new Place());
            Refusal.When(place.Waiting >= MostWaiting, "s_error_refresh_later");
            place.Waiting++;
            return place;
        }
    }

    private sealed class Place
    {
        public SemaphoreSlim Turn { get; } = new(1);
        public int Waiting { get; set; }
    }
}

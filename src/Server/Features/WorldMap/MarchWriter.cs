namespace Dravo.Server.Features;

/// <summary>A march in the record of its owner, read and changed by names. What clients see of it is a <see cref="MarchRecord"/>.</summary>
internal sealed class MarchWriter(PlayerWriter owner, string uid)
{
    private readonly string _path = $"{Marches.Root}.{uid}";

    public PlayerWriter Owner => owner;
    public string Uid => uid;

    /// <summary>It has not come home yet.</summary>
    public bool IsOut => owner.Has(_path);

    public MarchRecord Record => owner.Tree(_path)!;
    public Target Target => Target.Of(owner.World, (CASTLE_TYPE)Int("t_castle_type"));

    /// <summary>Those who are out, by uid.</summary>
    public JsonTree Heroes => owner.Tree($"{_path}.heroes") ?? JsonTree.Empty;

    public ATTACK_STATE State { get => (ATTACK_STATE)Int("state"); set => Set("state", (int)value); }

    /// <summary>The present leg ends then: the team arrives, sets out or has stood guard for long enough.</summary>
    public DateTime ArriveTime { get => Time("arrive_time", owner.Now); set => Set("arrive_time", value); }

    public DateTime StartTime { set => Set("start_time", value); }
    public int TotalSec { get => Int("total_sec"); set => Set("total_sec", value); }

    /// <summary>Since when it stays at its target, and until when; null on the way.</summary>
    public (DateTime Start, DateTime End)? Guard
    {
        get => owner.Has($"{_path}.guard_end_time") ? (Time("guard_start_time", owner.Now), Time("guard_end_time", owner.Now)) : null;
        set
        {
            Set("guard_start_time", value is { } guard ? ServerClock.Text(guard.Start) : null);
            Set("guard_end_time", value is { } same ? ServerClock.Text(same.End) : null);
        }
    }

    /// <summary>Where the present leg begins, and where it leads.</summary>
    public (int X, int Y) From { get => (Int("a_posx"), Int("a_posy")); set => SetPlace("a_pos", value); }

    public (int X, int Y) To { get => (Int("posx"), Int("posy")); set => SetPlace("pos", value); }

    /// <summary>Resources and things that it brings home, each with its number.</summary>
    public JsonTree Load { get => owner.Tree($"{_path}.load") ?? JsonTree.Empty; set => Set("load", value); }

    public JsonTree Items { get => owner.Tree($"{_path}.items") ?? JsonTree.Empty; set => Set("items", value); }

    /// <summary>The march of another player against which it fights; "" for none.</summary>
    public string Rival { get => owner.Text($"{_path}.rival"); set => Set("rival", value); }

    /// <summary>The guild for which it fights, whatever becomes of its owner there; "" before the battle, and for whoever has none.</summary>
    public string FightsFor { get => owner.Text($"{_path}.fights_for"); set => Set("fights_for", value); }

    /// <summary>The game day on which its fight began; 0 before that.</summary>
    public int FightDay { get => Int("fight_day"); set => Set("fight_day", value); }

    /// <summary>It gathers, is on its way there, or waits for the battle.</summary>
    public bool IsBeforeFight => State is not (ATTACK_STATE.GUARD or ATTACK_STATE.RETURN_HOME);

    public bool IsRally => Record.Type == (int)RELATION_TYPE.RALLY;

    /// <summary>Of a rally: the seconds from home to its target.</summary>
    public int Way { get => Int("way"); set => Set("way", value); }

    /// <summary>Of a rally: the owners of the marches that have joined it, by march.</summary>
    public JsonTree Members { get => owner.Tree($"{_path}.members") ?? JsonTree.Empty; set => Set("members", value); }

    public void AddMember(MarchWriter joined) => Set($"members.{joined.Uid}", joined.Owner.Uid);

    /// <summary>The rally that it has joined; "" for none.</summary>
    public string Rally { get => owner.Text($"{_path}.rally"); set => Set("rally", value); }

    /// <summary>Its rally sets out then, and everybody goes home at the latest.</summary>
    public DateTime Leaves { get => Time("leaves", ArriveTime); set => Set("leaves", value); }

    public DateTime Until { get => Time("until", ArriveTime); set => Set("until", value); }

    public void Remove() => owner.Remove(_path);

    private int Int(string name) => owner.Int($"{_path}.{name}");

    private DateTime Time(string name, DateTime otherwise) => owner.Time($"{_path}.{name}", otherwise);

    private void Set(string name, DateTime value) => owner.Set($"{_path}.{name}", value);

    private void Set(string name, object? value) => owner.Set($"{_path}.{name}", value);

    private void SetPlace(string name, (int X, int Y) place)
    {
        Set($"{name}x", place.X);
        Set($"{name}y", place.Y);
    }
}

namespace Dravo.Client;

/// <summary>
/// What a friend would tell a new player, the most urgent first. The guide's hand leads to the first that is due; whoever wants it to tell something
/// else writes a row here. It counts only while the room has something to do for him, and whoever has been led out of the room again is through with it
/// until the next fight: so nobody walks in circles.
/// </summary>
internal static class Errands
{
    internal static readonly List<Errand> All =
    [
        // At home, and what is worth a way there between two fights.
        new(Room.Friends) { IsDue = static now => now.HasNeverInvited, CallsHome = static now => now.IsLandNew },
        new(Room.Heroes) { IsDue = static now => now.IsBeaten && now.HasToGrow, CallsHome = static _ => true },
        new(Room.Mail) { IsDue = static now => now.HasTime, CallsHome = static now => now.IsLandNew },
        new(Room.Quests) { IsDue = static now => now.HasTime, CallsHome = static now => now.IsLandNew },
        new(Room.Achievements) { IsDue = static now => now.HasTime, CallsHome = static now => now.IsLandNew },
        new(Room.Friends) { IsDue = static now => now.HasTime && now.AreFriendsWaiting, CallsHome = static now => now.IsBeaten && now.HasToPractise },
        new(Room.Heroes) { IsDue = static now => now.HasToGrow || now.IsTimeToGrow, CallsHome = static _ => true },

        // And into the next fight.
        new(Room.Team) { Level = static now => now.ToChangeTeam },
        new(Room.Sweeps) { Level = static now => now.ToSweep },
        new(Room.Fight) { Level = static now => now.ToPractise },
        new(Room.Fight) { Level = static now => now.ToWin },

        // They lie on the way to each fight, where everybody takes them in passing. This is for whoever can't fight any more.
        new(Room.StarBoxes),
    ];

    public static Errand? FirstDue(Outlook now, Pupil pupil) => All.Find(errand => !pupil.IsThroughWith(errand) && (errand.Level is { } level ? level(now) is not null
        : (pupil.IsAtHome || (!pupil.WasHome && errand.CallsHome(now))) && errand.IsDue(now) && errand.Room.HasWork(now) && !Roads.IsClosed(errand.Room.Road)));
}

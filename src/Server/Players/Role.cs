using Dravo.Server.Content;
using Dravo.Server.Features;

namespace Dravo.Server.Players;

/// <summary>What the server knows of a role without opening its record: lists, ranks and look-ups by name use it.</summary>
internal sealed class Role
{
    /// <summary>Members of the record that <see cref="Follow"/> reads.</summary>
    private static readonly string[] s_followed = ["name", "head_id", "level", "t_cp", "nation_id", "mode_form", "hero", "arena", "title"];

    private bool _isRead;

    /// <summary>What was taken over last did not reach the disk.</summary>
    private bool _isRefused;

    /// <summary>His record has got what this server's features expect in it.</summary>
    public bool IsPrepared { get; set; }

    public required string Uid { get; init; }

    /// <summary>The short number that players tell each other.</summary>
    public required long Id { get; init; }

    public required string Account { get; init; }

    /// <summary>Nobody plays him: lists show a house beside his name. Features ask <see cref="RoleBook.FindPerson"/> or <see cref="Neighbours.Village.Has"/>.</summary>
    public bool IsNeighbour => Account.Length == 0;

    public required string Nation { get; set; }

    /// <summary>The nation among whose people the rankings count him.</summary>
    public string RankedIn { get; set; } = "";

    public required string Name
    {
        get;
        set
        {
            if (field == value) return;
            (field, Look) = (value, "");
        }
    }

    /// <summary>How his name looks, to be compared with others.</summary>
    public string Look
    {
        get => field.Length > 0 ? field : field = NameLook.Of(Name);
        private set;
    } = "";

    public required string HeadId { get; set; }
    public int Level { get; set; } = 1;
    public int Power { get; set; }

    /// <summary>Power of the team that defends him in an arena.</summary>
    public int TeamPower { get; set; }

    /// <summary>Teams that he lines up in the Noble Arena.</summary>
    public int NobleTeams { get; set; }

    public int Heroes { get; set; }
    public int Nobility { get; set; }
    public string Title { get; set; } = "";
    public required DateTime LoginTime { get; set; }

    /// <summary>When his client has last asked for news, as it does every few minutes.</summary>
    public DateTime LookedIn { get; set; }

    /// <summary>The moment to which time has passed for him.</summary>
    public DateTime CameTo { get; set; }

    /// <summary>Its player has given it up; it is kept for a while.</summary>
    public bool IsReleased { get; set; }

    /// <summary>The message that created the role, so that the same message sent again creates no second one.</summary>
    public string MadeBy { get; init; } = "";

    /// <summary>With the next change all is taken over again, after one did not reach the disk.</summary>
    public void ReadAnew() => (_isRead, IsPrepared, _isRefused) = (false, false, true);

    /// <summary>Takes over what a record says of the role; true when something was new.</summary>
    public bool Follow(PlayerWriter player)
    {
        if (_isRead && !player.HasChangesIn(s_followed)) return false;
        _isRead = true;
        var before = (Name, HeadId, Level, Power, Nation, TeamPower, NobleTeams, Heroes, Nobility, Title);
        (Name, HeadId, Level, Power) = (player.Text("name"), player.Text("head_id"), player.Int("level"), player.Int("t_cp"));
        Nation = player.Text("nation_id", Nation);
        (TeamPower, NobleTeams) = (PlayerCard.TeamPower(player.Record.Tree, "arena"), NobleArena.TeamsOf(player.Record.Tree));
        (Heroes, Nobility, Title) = (player.Tree("hero")?.Count ?? 0, player.Int("arena.nobility"), player.Text("title.activated"));
        bool isNew = _isRefused || before != (Name, HeadId, Level, Power, Nation, TeamPower, NobleTeams, Heroes, Nobility, Title);
        _isRefused = false;
        return isNew;
    }
}

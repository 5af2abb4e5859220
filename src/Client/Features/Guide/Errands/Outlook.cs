namespace Dravo.Client;

/// <summary>What lies before a new player: one look at his record, and at what is remembered of him.</summary>
internal sealed class Outlook
{
    /// <summary>With this share of the foes' power most fights are won. Below level 10 heroes know few skills and need more.</summary>
    private const float Promising = 0.8f, PromisingAtFirst = 0.9f;
    private const int Experienced = 10;

    /// <summary>Every so many levels a look at the heroes is due.</summary>
    private const int Stage = 4, Due = 3;

    private readonly Pupil m_pupil;
    private readonly bool m_isTeamToChange;

    /// <summary>The level that is to be won next.</summary>
    private readonly LevelsRow? m_new = Campaign.NewLevel;

    public Outlook(Pupil pupil)
    {
        m_pupil = pupil;
        JsonTree present = Campaign.team ?? JsonTree.Empty, team = new TeamAdvice(m_new).Follow(present);
        m_isTeamToChange = present.Count != team.Count || present.Keys.Any(uid => !team.ContainsKey(uid));
        List<JsonTree> heroes = Player.GetHeroController()!.GetOwnHeros(hero => team.ContainsKey(hero.As<HeroRecord>().Uid));
        Care = new TeamCare(heroes, PowerNeeded(heroes));
        (ToSweep, ToPractise) = Care.IsWeak ? OldLevels() : default;
    }

    /// <summary>The team as it will fight, and what helps it.</summary>
    public TeamCare Care { get; }

    /// <summary>Old levels bring meals and experience to a team that is too weak. One press is worth ten fights where they can be swept.</summary>
    public LevelsRow? ToSweep { get; }

    /// <summary>Where nothing else helps any more.</summary>
    public LevelsRow? ToPractise { get; }

    /// <summary>Before anybody practises for it, those who would fight better there come along.</summary>
    public LevelsRow? ToChangeTeam => m_isTeamToChange ? ToWin : null;

    public LevelsRow? ToWin => m_new is not null && CanFight(m_new) ? m_new : null;

    public bool HasToPractise => (ToSweep ?? ToPractise) is not null;

    public bool HasToGrow => Care.IsWeak && !HasToPractise;

    /// <summary>In small portions: a little every few levels.</summary>
    public bool IsTimeToGrow => !Care.IsWeak && !HasGrown && m_new is not null && !IsBeginner && PlaceOf(m_new) % Stage == Due;

    /// <summary>Whoever could win has grown enough for now.</summary>
    public bool HasGrown => Care.IsWeak ? HasToPractise && !Care.IsUrgent : IsBeaten || m_pupil.HadItsPortion;

    public bool IsBeaten => m_pupil.IsBeaten;

    public bool HasPractisedIn(LevelsRow level) => m_pupil.Practised == level.Id;

    /// <summary>Presents and friends may wait for the next time at home, unless old levels would have to be played instead.</summary>
    public bool HasTime => !m_pupil.HadItsPortion || HasToPractise;

    /// <summary>Whoever comes to a new land wants to see it. After its first fight the way leads past the house.</summary>
    public bool IsLandNew => m_new is not null && !IsBeginner && PlaceOf(m_new) == 1;

    public bool HasNeverInvited => !Player.GetPropController()!.GetBool("lottery.has_invited");

    /// <summary>Worth a way of its own; what is free every few minutes can wait for one.</summary>
    public bool AreFriendsWaiting => HasNeverInvited || Letters.HasTenStamps || !Letters.IsDiamondLotteryInCD();

    private static SceneObject Player => GlobalManager.main_actor!;

    private static MainlineController Campaign => Player.GetMainlineController()!;

    private static LotteryController Letters => Player.GetLotteryController()!;

    /// <summary>Behind the first dungeon; until then nothing holds a new player up.</summary>
    private bool IsBeginner => m_new is { DungeonId: UILevelInfo.GuidedDungeon };

    /// <summary>Nobody goes back into a lost fight as weak as he was, nor into one that he would lose.</summary>
    private float PowerNeeded(List<JsonTree> heroes) => IsBeaten ? m_pupil.PowerToTryAgain
        : m_new is null || IsBeginner ? 0 : Grudge.PowerOfFoes(m_new, m_new.Level, heroes) * (Player.GetMainActorController()!.level < Experienced ? PromisingAtFirst : Promising);

    /// <summary>The latest of each kind.</summary>
    private (LevelsRow? Swept, LevelsRow? Fought) OldLevels()
    {
        List<LevelsRow> known = ConfigManager.tables.Rows<LevelsRow>().Where(static row => row.Type == (int)MAINLINE_LEVEL_TYPE.Common && Campaign.IsOld(row)).ToList();
        if (!Care.IsEnough && known.FindLast(CanSweep) is { } swept) return (swept, null);
        return (null, Care.IsOfUse ? null : known.FindLast(CanFight));
    }

    private static bool CanFight(LevelsRow level) => Campaign.IsCanEnterLevel(JsonTree.Create("level_id", level.Id), out _);

    /// <summary>Without paying diamonds for it, and with stamina left for the fight itself.</summary>
    private bool CanSweep(LevelsRow level) => Campaign.MayMultiSweep && Campaign.IsLevelMaxStarPass(level.Id)
        && Player.GetItemController()!.GetItemCount(Campaign.sweepsTicketItemID) >= Campaign.multiSweepsTimes
        && Player.GetPropController()!.GetInt("stamina") >= level.NeedStamina * Campaign.multiSweepsTimes + (m_new?.NeedStamina ?? 0);

    public static int PlaceOf(LevelsRow level) => ConfigManager.tables.Need<DungeonsRow>(level.DungeonId).LevelIds.IndexOf(level.Id);
}

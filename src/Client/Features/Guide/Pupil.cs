namespace Dravo.Client;

/// <summary>What the guide remembers of a new player from one fight to the next.</summary>
internal sealed class Pupil
{
    /// <summary>After so many presses at home the hand leads to the next fight, as soon as it is done with a page or a hero. What is left can wait.</summary>
    private const int Portion = 20;

    /// <summary>So much more power than in the lost fight wins it, as a rule.</summary>
    private const float Stronger = 1.08f;

    /// <summary>What he was led to in vain, or has done.</summary>
    private readonly List<Errand> m_through = [];

    /// <summary>What the hand has led him to last, from the city.</summary>
    private Errand? m_ledTo;

    private int m_presses;

    /// <summary>The power of the team that has lost and not won since; 0 if there is none, or if a foe was after one of them: without him it is another fight.</summary>
    private int m_lostWith;

    public bool HadItsPortion => m_presses >= Portion;

    public bool IsBeaten => m_lostWith > 0;

    /// <summary>What the team has to be worth before the next try.</summary>
    public float PowerToTryAgain => m_lostWith * Stronger;

    /// <summary>The old level that was fought or swept since the last new one, if any.</summary>
    public string? Practised { get; private set; }

    /// <summary>He is in the city, or on a page that he has opened from there.</summary>
    public bool IsAtHome { get; private set; }

    /// <summary>He has come home since the last fight. Whoever leaves for the next one from there means it.</summary>
    public bool WasHome { get; private set; }

    /// <summary>What has led him to a page in vain does so for all that is to be done there.</summary>
    public bool IsThroughWith(Errand errand) => m_through.Exists(done => done == errand || (done.Level is null && done.Room.Page == errand.Room.Page));

    public void Finish(Errand errand) => m_through.Add(errand);

    /// <summary>Who is led to the same thing a second time has found another page at the end of that road, or doesn't want to.</summary>
    public void LeaveFor(Errand errand)
    {
        if (errand == m_ledTo) Finish(errand);
        m_ledTo = errand;
    }

    public void NotePress() => m_presses++;

    public void NoteScreen(string? screen)
    {
        if (screen is "MainUI") (IsAtHome, WasHome) = (true, true);
        else if (screen is "MainLineUI" or "LevelMapUI" or "LevelInfoUI") IsAtHome = false;
        else if (screen is "SweepsLevelRewardUI") Begin(UIMgr.instance.FindUI("LevelInfoUI")?.GetComponent<UILevelInfo>()?.Row.Id ?? ""); // with new meals
        else if (screen is Answers.Battlefield)
        {
            Begin(GlobalManager.instance.currentBattleState is { name: GlobalManager.SN_MAINLINE } fight && ConfigManager.tables.Row<LevelsRow>(fight.LevelID) is { } level && GlobalManager.main_actor!.GetMainlineController()!.IsOld(level) ? level.Id : null);
            m_presses = 0;
        }
    }

    private void Begin(string? oldLevel)
    {
        (IsAtHome, WasHome, Practised, m_ledTo) = (false, false, oldLevel, null);
        m_through.Clear();
    }

    /// <summary>An old level proves nothing.</summary>
    public void NoteEnd(bool isWon, LevelsRow level, List<JsonTree> team)
    {
        if (Practised is not null) return;
        m_lostWith = isWon || (Grudge.In(level) is { } grudge && team.Exists(grudge.IsAbout)) ? 0 : HeroController.GetTeamCombatPower(team);
    }
}

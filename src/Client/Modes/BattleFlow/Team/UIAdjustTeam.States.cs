namespace Dravo.Client;

/// <summary>What heroes are busy with, as the opener tells it.</summary>
public sealed partial class UIAdjustTeam
{
    public bool IsHeroInState(HeroRecord hero, string flag) => StateOf(hero)?.GetBool(flag) ?? false;

    public string GetHeroState(HeroRecord hero) => HeroStates.Of(m_hero_states, hero);

    public bool IsCaptive(HeroRecord hero) => IsHeroInState(hero, "captive");

    public bool IsNotUsable(HeroRecord hero) => IsHeroInState(hero, "used");

    public bool IsDead(HeroRecord hero) => StateOf(hero) is { } state && HeroStates.IsDead(state);

    public bool IsStartOut(HeroRecord hero) => HeroStates.IsAway(GetHeroState(hero));

    /// <summary>All are kept by something that the player himself can end.</summary>
    private bool IsNobodyFree() => m_avail_hero_list is { } heroes && heroes.Exists(hero => GetHeroState(hero) is "defense" or "start_out" or "guarding")
        && !heroes.Exists(hero => GetHeroState(hero) == HeroStates.Free);

    private JsonTree? StateOf(HeroRecord hero) => HeroStates.Find(m_hero_states, hero);
}

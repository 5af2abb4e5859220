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

    private JsonTree? StateOf(HeroRecord hero) => HeroStates.Find(m_hero_states, hero);
}

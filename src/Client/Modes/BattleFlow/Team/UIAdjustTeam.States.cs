namespace Dravo.Client;

/// <summary>What heroes are busy with, as the opener tells it.</summary>
public sealed partial class UIAdjustTeam
{
    public bool IsHeroInState(JsonTree hero, string flag) => StateOf(hero)?.GetBool(flag) ?? false;

    public string GetHeroState(JsonTree hero) => HeroStates.Of(m_hero_states, hero);

    public bool IsCaptive(JsonTree hero) => IsHeroInState(hero, "captive");

    public bool IsNotUsable(JsonTree hero) => IsHeroInState(hero, "used");

    public bool IsDead(JsonTree hero) => StateOf(hero) is { } state && HeroStates.IsDead(state);

    public bool IsStartOut(JsonTree hero) => HeroStates.IsAway(GetHeroState(hero));

    private JsonTree? StateOf(JsonTree hero) => HeroStates.Find(m_hero_states, hero);
}

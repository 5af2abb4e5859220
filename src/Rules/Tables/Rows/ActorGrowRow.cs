namespace Dravo.Rules;

/// <summary>A level of the player.</summary>
[Table("actor_grow")]
public sealed class ActorGrowRow : TableRow
{
    public int NeedExp => Tree.GetInt("need_exp");
    public int MaxStamina => Tree.GetInt("max_stamina");
    public int StaminaRecover => Tree.GetInt("stamina_recover");
    public int MaxEnergy => Tree.GetInt("max_energy");
    public int MaxHeroLevel => Tree.GetInt("max_hero_level");
    public int MaxFriend => Tree.GetInt("max_friend");
}

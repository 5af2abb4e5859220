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

    /// <summary>What a friend's gift gives to somebody of this level.</summary>
    public int GiftStamina => Tree.GetInt("gift_stamina");

    /// <summary>Coins for something that is worth a deed: a quest of the day, a fight against a boss.</summary>
    public int DeedCoins => Tree.GetInt("deed_coins");
}

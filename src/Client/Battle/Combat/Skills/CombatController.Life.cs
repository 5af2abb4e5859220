namespace Dravo.Client;

/// <summary>HP and rage. They live in the fighter's property store and are always written through it.</summary>
public sealed partial class CombatController
{
    public int GetHP() => m_propCtrl.GetInt("hp");

    public int GetMaxHP() => m_cp.GetInt("max_hp");

    public int GetRage() => m_propCtrl.GetInt("rage");

    public int GetMaxRage() => m_cp.GetInt("max_rage");

    /// <summary>For testers.</summary>
    public void TestShowCamp() => Log.Info($"hp:{GetHP()} max hp:{GetMaxHP()} hp percent:{(float)GetHP() / GetMaxHP()}");

    public void FillHp(bool isFireEvent) => m_propCtrl.SetInt("hp", GetMaxHP(), isFireEvent);

    public void FillRage(bool isFireEvent) => m_propCtrl.SetInt("rage", GetMaxRage(), isFireEvent);

    public void RestoreHP(bool isFireEvent)
    {
        if (!KeepsValue("no_restore_hp")) FillHp(isFireEvent);
    }

    public void ResetRage(bool isFireEvent)
    {
        if (!KeepsValue("no_restore_rage")) m_propCtrl.SetInt("rage", 0, isFireEvent);
    }

    public void RestoreHpAndRage()
    {
        RestoreHP(false);
        ResetRage(false);
    }

    /// <summary>Takes HP and returns what is left. Whether that is death is the hit's business.</summary>
    public int __DamageHP(DamageCalContext r)
    {
        if (r.value < 0)
        {
            Log.Error($"bad dmg hp {r.value}");
            r.value = 0;
        }
        int hp = GetHP();
        int left = Math.Max(0, hp - r.value);
        r.final_dmg_hp = hp - left;
        if (left != hp) m_propCtrl.SetInt("hp", left, true);
        return left;
    }

    /// <summary>Takes nothing from somebody who came out of an earlier battle with more than he can have now.</summary>
    public int HealHP(int hp)
    {
        if (hp < 0)
        {
            Log.Error($"bad heal hp {hp}");
            hp = 0;
        }
        int healed = (int)Math.Min((long)GetHP() + hp, Math.Max(GetHP(), GetMaxHP()));
        m_propCtrl.SetInt("hp", healed, true);
        return healed;
    }

    public void AddRage(int addRage)
    {
        float rate = DamageObject.GetRageRecoverRate(m_cp.GetFloat("rage_recover_value"), 0);
        m_propCtrl.SetInt("rage", Math.Clamp(Numbers.ToInt((rate + 1) * addRage + GetRage()), 0, GetMaxRage()), true);
    }

    /// <summary>For a skill carried through.</summary>
    public void AttackRecoverRage()
    {
        if (Object.IsArtifactHero()) return;
        int amount = m_cp.GetInt("attack_rage_recover");
        AddRage(amount);
        BattleNews.RageGainedByHitting(Object, amount);
    }

    /// <summary>For HP lost; at least 1, however small the scratch.</summary>
    public void BeHitRecoverRage(int damageHp)
    {
        float share = BattleHelper.Share(damageHp, GetMaxHP()) * m_cp.GetFloat("behit_rage_recover_factor") * GetMaxRage();
        int amount = Numbers.ToInt(Math.Max(1, share));
        AddRage(amount);
        BattleNews.RageGainedByPain(Object, amount);
    }

    public void KillRecoverRage(SceneObject victim)
    {
        int amount = victim.GetPropController()?.As<HeroRecord>().KillRecoverRageValue ?? 0;
        if (amount < 1 || Object.IsArtifactHero()) return;
        AddRage(amount);
        BattleNews.RageGainedByKill(Object, amount);
    }

    public void AutoRecover()
    {
        if (!Object.IsInCombatState() || m_behaviorCtrl.noRestoreHp) return;
        int max = GetMaxHP();
        float rate = DamageObject.GetHpRecoverRate(m_cp.GetFloat("hp_recover_value"), m_propCtrl.As<HeroRecord>().Level);
        int amount = (int)MathF.Round(max * rate);
        if (amount <= 0) return;
        int old = GetHP();
        m_propCtrl.SetInt("hp", Math.Min(old + amount, max), true);
        BattleNews.Recovered(Object, amount, gained: Math.Min(max - old, amount));
    }

    public void StartBattle(XEvent e) => m_nextAutoRecoverTime = GetTime() + m_autoRecoverInterval;

    /// <summary>A hero that comes hurt from an earlier battle, or may not be restored, keeps what it has.</summary>
    private bool KeepsValue(string flag) =>
        m_propCtrl.GetBool(flag) || m_propCtrl.GetString("S") == "H" || Object.IsNullOrDead() || GlobalManager.instance.isBattleEnd;
}

namespace Dravo.Client;

/// <summary>What a battle adds to a loaded level.</summary>
internal static class BattleLevel
{
    public static void PrepareRoot(SceneObject root)
    {
        root.CheckAddComponent<AttackMgr>();
        root.CheckAddComponent<FxBuilder>();
        GridManager.instance.Reset();
    }

    /// <summary>What a battle will want soon is loaded before it begins.</summary>
    public static void AddWanted(Dictionary<string, WaitForLoadLevel.enProloadTypes> wanted)
    {
        IReadOnlyList<SceneObject> fighters = World.Current.FindByTag(GlobalManager.TAG_LOGIC_OBJECT);
        foreach (SceneObject fighter in fighters)
            if (fighter.IsStarted()) fighter.GetPreloadController()?.GetPreLoadSkillFxResource(wanted);
        wanted[ConfigManager.misc.BgmBattle] = WaitForLoadLevel.enProloadTypes.Audio;
        AvatarController.GetPreLoadResource(wanted, fighters.Count);
        HudMgr.GetPreLoadResource(wanted);
        ObjectBuilder.GetPreLoadResource(wanted);
    }
}

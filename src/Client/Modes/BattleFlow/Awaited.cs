namespace Dravo.Client;

// The screens of these names come with the battle flow, which takes this file away.

public static class UILevelCombatSuccess
{
    public static void ShowCombatLevelSuccessUI(string type, JsonTree rewards) => UIMgr.instance.ShowUI("LevelCombatSuccessUI", JsonTree.Create("type", type, "rewards", rewards));
}

public static class UILevelCombatFail
{
    public static void ShowCombatLevelFail(string type) => UIMgr.instance.ShowUI("LevelCombatFailUI", JsonTree.Create("type", type));
}

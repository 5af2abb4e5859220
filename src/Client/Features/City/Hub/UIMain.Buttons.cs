using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>Where the buttons lead.</summary>
public sealed partial class UIMain
{
    private static readonly (string Button, string Screen)[] s_roads =
    [
        ("Lottery", "LotteryUI"), ("Daily", "DailyTaskUI"), ("Target", "AchievementUI"),
        ("Hero", "HeroListUI"), ("Item", "PacketUI"), ("SignIn", "SignInUI"), ("Activity", "ActivityUI"), ("chat_channel", "ChatMainUI"),
        ("Luck", "JackpotUI"), ("ArenaEntryUI", "ArenaEntryUI"), ("Campaign", "MainLineUI"), ("Explore", "WorldMapUI"),
        ("GiftPackage", "PushUI"), ("RankUI", "RankUI"), ("MaterialShopUI", "MaterialShopUI"), ("pantheon", "PantheonUI"),
    ];

    private void BindButtons()
    {
        foreach ((string button, string screen) in s_roads) xButton(button)?.SetListener(() => Open(screen));
        // The settings are a page of the player's own screen; until that exists they open at once.
        xButton("portrait_area")!.SetListener(static () => Open(UiTemplates.Has("ActorDetailUI") ? "ActorDetailUI" : "SettingUI"));
        xButton("Friend")!.SetListener(OpenFriends);
        xButton("Team")!.SetListener(OpenTeams);
        xButton("Guild")!.SetListener(() => Open(m_mainActorCtrl!.gid.Length == 0 ? "GuildListUI" : "GuildMainUI"));
        xButton("goblin")?.SetListener(static () => UIShop.ShowShop("goblin", ""));
    }

    /// <summary>A road that ends nowhere says so.</summary>
    private static void Open(string screen)
    {
        if (UiTemplates.Has(screen)) UIMgr.instance.ShowUI(screen, new JsonTree());
        else UIMgr.instance.ShowMessage("s_feature_no_open");
    }

    private static void OpenFriends()
    {
        FeatureController features = GlobalManager.main_actor!.GetComponent<FeatureController>()!;
        if (features.IsFeatureOpen("friend")) Open("FriendMainUI");
        else UIMgr.instance.ShowMessage(features.GetFeatureOpenStr("friend"));
    }

    private void OpenTeams()
    {
        if (m_propCtrl!.GetSubJsonTree("formation") is { Count: > 0 }) Open("EditTeamUI");
        else UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_need_create_team"), static () => Open("AdjustTeamUI"), null);
    }

    /// <summary>What a player's level does not open yet is not shown.</summary>
    private void CheckTopButtons()
    {
        FeatureController features = GlobalManager.main_actor!.GetComponent<FeatureController>()!;
        foreach (SceneObject button in xSubObject("top_btns")!.Children)
            if (ConfigManager.GetConfig("feature", button.Name) is not null) button.SetActive(features.IsFeatureOpen(button.Name));
    }
}

using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>Where the buttons lead.</summary>
public sealed partial class UIMain
{
    /// <summary>The feature of a button, where it has one, must be open for the player.</summary>
    private static readonly (string Button, string Screen, string Feature)[] s_roads =
    [
        ("Lottery", "LotteryUI", ""), ("Daily", "DailyTaskUI", ""), ("Target", "AchievementUI", ""), ("Hero", "HeroListUI", ""), ("Item", "PacketUI", ""),
        ("SignIn", "SignInUI", ""), ("Activity", "ActivityUI", ""), ("Luck", "JackpotUI", ""), ("Campaign", "MainLineUI", ""), ("GiftPackage", "PushUI", ""),
        ("RankUI", "RankUI", ""), ("MaterialShopUI", "MaterialShopUI", ""), ("pantheon", "PantheonUI", ""), ("mail_box", "MailBoxUI", ""),
        ("Friend", "FriendMainUI", "friend"), ("chat_channel", "ChatMainUI", "world_chat"), ("ArenaEntryUI", "ArenaEntryUI", "twm"), ("Explore", "WorldMapUI", "WorldMapUI"),
    ];

    private const string GuildFeature = "GuildMainUI";

    private void BindButtons()
    {
        foreach ((string button, string screen, string feature) in s_roads) xSubObject(button)?.SetListener(() => Roads.Open(screen, null, feature));
        // The settings are a page of the player's own screen; until that exists they open at once.
        xButton("portrait_area")!.SetListener(static () => Roads.Open(UiTemplates.Has("ActorDetailUI") ? "ActorDetailUI" : "SettingUI"));
        xButton("Team")!.SetListener(OpenTeams);
        xButton("Guild")!.SetListener(() => Roads.Open(m_mainActorCtrl!.gid.Length == 0 ? "GuildListUI" : "GuildMainUI", null, GuildFeature));
        xButton("goblin")?.SetListener(static () => UIShop.ShowShop("goblin", ""));
    }

    private void OpenTeams()
    {
        if (m_propCtrl!.GetSubJsonTree("formation") is { Count: > 0 }) UIEditTeam.Show(1, false);
        else UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_need_create_team"), UIEditTeam.CreateFirst, null);
    }

    /// <summary>At the edge, what a player's level does not open yet is not shown; the bar at the foot shows it locked.</summary>
    private void CheckTopButtons()
    {
        FeatureController features = GlobalManager.main_actor!.GetComponent<FeatureController>()!;
        foreach (SceneObject button in xSubObject("top_btns")!.Children)
            if (ConfigManager.GetConfig("feature", button.Name) is not null) button.SetActive(features.IsFeatureOpen(button.Name));
        foreach ((string button, _, string feature) in s_roads) ShowLock(button, feature);
        ShowLock("Guild", GuildFeature);
    }

    private void ShowLock(string button, string feature) => xSubObject(button)?.FindSubObjectRecursive("lock")?.SetActive(Roads.IsClosed(feature));
}

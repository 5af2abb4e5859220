namespace Dravo.Client;

/// <summary>The red points of the hub, and what other screens tell it.</summary>
public sealed partial class UIMain
{
    private static readonly string[] s_listenedNodes =
        ["actor", "signin", "mail", "new_act", "actor.ride", "actor.skin", "luck", "actor.jijie", "actor.mine", "actor.guild", "chat"];

    private static readonly string[] s_folded = ["actor.daily", "signin", "new_act", "actor.achievement"];

    /// <summary>What lies behind the player's portrait.</summary>
    private static readonly string[] s_own = ["actor.ride", "actor.skin", "actor.title"];

    private static readonly (string Widget, string Node)[] s_points =
    [
        ("Hero", "actor.hero"), ("Item", "actor.item"), ("Target", "actor.achievement"), ("Daily", "actor.daily"),
        ("Friend", "actor.friend"), ("SignIn", "signin"), ("Activity", "new_act"), ("mail_box", "mail"),
        ("Guild", "actor.guild"), ("Lottery", "actor.lottery"), ("Luck", "luck"),
    ];

    [Message] public void HideGiftPackageLight() => xSubObject("GiftPackage/light")?.SetActive(false);

    private void CheckGuidePoint()
    {
        if (m_guideCtrl is not { } guide) return;
        foreach ((string widget, string node) in s_points)
            if (xSubObject(widget)?.FindSubObjectRecursive("point") is { } point) point.SetActive(guide.IsNeedHandle(node));
        xSubObject("portrait_area")!.ShowGuidePoint(s_own.Any(guide.IsNeedHandle));
        // Talk goes on all day; only words to the player himself wait for him.
        xSubObject("chat_channel")!.SetGuideCount(GlobalManager.main_actor?.GetChatController()?.GetUnread("private") ?? 0);
        // The arrow speaks for what it has folded away, and for nothing else.
        xSubObject("Basic")!.ShowGuidePoint(!xWidget<XUIPopupController>("Basic")!.isShown && s_folded.Any(guide.IsNeedHandle));
    }
}

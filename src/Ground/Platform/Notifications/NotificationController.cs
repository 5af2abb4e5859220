namespace Dravo.Client;

/// <summary>Notices outside of the game. A desktop program that is closed sends none, so nothing is planned.</summary>
[ActorComponent(39)]
public sealed class NotificationController : XActorBehaviour
{
    public const int DAY_SECONDS = 86400;

    public void StopAllNotifications() { }

    public void ScheduleNotifications() { }

    public void ScheduleNotification(JsonTree notif) { }
}

public static partial class GroundComponentEx
{
    public static NotificationController? GetNotificationController(this SceneObject o) => o.GetComponent<NotificationController>();
}

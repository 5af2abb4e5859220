namespace Dravo.Client;

/// <summary>The player's own object: the record from the server and a controller for nearly every feature.</summary>
public sealed partial class ObjectBuilder
{
    /// <summary>So long may the controllers take to start; then the player goes on without the slow ones.</summary>
    private const float StartPatience = 15;

    private static JsonTree? s_extData;

    /// <summary>Data that the server sent along for controllers that start just now; none at any other time.</summary>
    public static JsonTree? GetInitExtData(string path) => s_extData?.GetSubJsonTree(path);

    /// <summary>Yields the new player's object, which by then is the root's main actor.</summary>
    public static IEnumerator CreateMainPlayer(JsonTree props, JsonTree? extData)
    {
        SceneObject player = GlobalManager.CreateEmptyObject(GlobalManager.root, props.GetString("name"));
        player.CheckAddComponent<EventController>();
        PropController properties = player.CheckAddComponent<PropController>();
        props.prototype ??= ConfigManager.tables.Row<ActorGrowRow>(props.GetString("level"));
        properties.SetJson(props);
        properties.SetString("camp", LocalUIDGenerator.NextUID(), false);
        CheckInitMainPlayerComponents(player);

        if (GlobalManager.main_actor.IsAlive()) GlobalManager.main_actor.Destroy();
        GlobalManager.main_actor = player;

        s_extData = extData;
        yield return WaitForStart([.. player.GetComponents<XSmartBehaviour>()]);
        s_extData = null;
        GlobalManager.instance.eventService.FireEvent("main_player_create", JsonTree.Empty);
        yield return player;
    }

    public static void CheckInitMainPlayerComponents(SceneObject player)
    {
        foreach (Type type in ActorComponentAttribute.InOrder)
            if (player.GetComponent(type) is null) player.AddComponent(type);
    }

    private static IEnumerator WaitForStart(XSmartBehaviour[] controllers)
    {
        double start = World.Current.Clock.Time;
        XSmartBehaviour? slow;
        do
        {
            slow = Array.Find(controllers, static c => c.IsAlive() && !c.isStarted);
            if (slow is not null && World.Current.Clock.Time - start > StartPatience) break;
            yield return WaitEndOfFrame.Instance;
        }
        while (slow is not null);
        if (slow is not null) UIMgr.instance.ShowMessage($"some compoents don't start up, please report to GM [{slow.GetType().Name}]");
    }
}

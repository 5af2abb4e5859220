using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Dravo.Tests.Support;

/// <summary>What a client holds of its player's game and what he sees of it, line by line, to be laid beside what another one holds and shows.</summary>
internal static partial class Sight
{
    /// <summary>What may differ: who asks and when he did so last, and what is old in memory but asked for again by each page that shows it.</summary>
    [GeneratedRegex(@"^record\.(session_id|camp)=|^PropertyCDController\.m_lastSyncTime|^OnlineController\.m_lastStep|^SyncController\.|^GuildController\.<GuildInfo>|^ActivityController\.m_events\.\w+\.(rank_list|entity\.exp)")]
    private static partial Regex Other();

    /// <summary>The hub as it stands there, and all that the player's controllers know.</summary>
    public static SortedSet<string> OfTheHub(PlayingClient player)
    {
        SortedSet<string> seen = new(StringComparer.Ordinal);
        Note("record", player.Record, seen);
        foreach (XActorBehaviour controller in player.Actor.GetComponents<XActorBehaviour>())
            foreach (FieldInfo field in controller.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                Note($"{controller.GetType().Name}.{field.Name}", field.GetValue(controller), seen);
        seen.RemoveWhere(Other().IsMatch);
        Look("MainUI", seen);
        return seen;
    }

    /// <summary>The pages behind the hub's buttons, each as it opens.</summary>
    public static SortedSet<string> OfThePages(PlayingClient player)
    {
        SortedSet<string> seen = new(StringComparer.Ordinal);
        string[] roads = [.. UIMgr.instance.FindUI("MainUI")!.GetComponentsInChildren<XRoad>(includeInactive: true).Select(static button => button.road)
            .Append("actLottery").Distinct().Where(static road => road != "YellowDiamondMainUI" && !Roads.IsClosed(road))];
        foreach (string road in roads)
        {
            Roads.Open(road);
            Settle(player);
            if (UIMgr.instance.FrontUI is { } front && front.uiName != "MainUI") Look(front.uiName, seen);
            else seen.Add($"{road} opens nothing");
            UIMgr.instance.ResetAllUI();
            UIMgr.instance.ShowUI("MainUI");
            Settle(player);
        }
        return seen;
    }

    public static void Settle(PlayingClient player)
    {
        player.Game.Run(0.5f);
        player.Game.Until(static () => GlobalManager.requestMgr.isQuiet, what: "the last answer");
        player.Game.Run(0.3f);
    }

    private static void Look(string screen, SortedSet<string> seen)
    {
        Walk(UIMgr.instance.FindUI(screen)!, screen);

        void Walk(SceneObject o, string path)
        {
            if (!o.ActiveSelf) return;
            if (o.GetComponent<Label>() is { } label) seen.Add($"{path}: {Time().Replace(label.Text, "-")}");
            if (o.GetComponent<SpriteWidget>() is { } sprite) seen.Add($"{path}: {sprite.Sprite}");
            if (o.Name == "point") seen.Add($"{path}: red point");
            foreach (var (i, child) in o.Children.Index()) Walk(child, $"{path}/{(child.Name.Length > 0 ? child.Name : i)}");
        }
    }

    /// <summary>One line for each value below.</summary>
    private static void Note(string path, object? value, SortedSet<string> seen)
    {
        switch (value)
        {
            case JsonTree tree:
                foreach (string key in tree.Keys.Where(tree.HaveOwnValue)) Note($"{path}.{key}", tree.GetObject(key), seen);
                break;
            case 0 or false or "":
                break; // the same as none
            case string or int or long or bool or float or double or DateTime or DateTimeOffset:
                seen.Add($"{path}={value}");
                break;
            case IDictionary map:
                foreach (object key in map.Keys) Note($"{path}.{key}", map[key], seen);
                break;
            case IList list:
                for (int i = 0; i < list.Count; i++) Note($"{path}.{i}", list[i], seen);
                break;
        }
    }

    /// <summary>What the clock changes.</summary>
    [GeneratedRegex(@"(\d+d )?(\d+:)?\d+:\d\d")]
    private static partial Regex Time();
}

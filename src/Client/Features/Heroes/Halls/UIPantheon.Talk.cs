/*
 * Keeps one speech bubble going among the heroes of the chosen group. StartTalking resets the
 * state and hooks up touches once the rows are filled; SmartUpdate then picks a random speaker
 * whenever m_nextLine has passed, and Say shows his line and sets both times that SmartUpdate
 * watches. Say calls Hush first, so no two bubbles are open together.
 */
namespace Dravo.Client;

/// <summary>Friends who are here say something now and then, or at once when they are touched.</summary>
public sealed partial class UIPantheon
{
    private readonly float m_showTime = ConfigManager.misc.HeroSpeakShowTime;
    private readonly float m_intervalTime = ConfigManager.misc.HeroIntervalTime;
    private SceneObject? m_sayObj;
    private int m_index = -1;
    private double m_nextLine;
    private double m_quietFrom;

    public override void SmartUpdate()
    {
        base.SmartUpdate();
        double now = World.Current.Clock.Time;
        if (m_sayObj.IsAlive() && now > m_quietFrom) Hush();
        if (now < m_nextLine) return;
        List<int> here = [.. Enumerable.Range(0, Members.Count).Where(i => m_heroCtrl.GetHeroByID(Members[i]) is not null)];
        // Takes out the last speaker by value, not by position, so chance does not pick him twice
        // running unless he is alone.
        if (here.Count > 1) here.Remove(m_index);
        if (here.Count > 0) Say(here[GlobalManager.GetRandomRangeInt(0, here.Count - 1)]);
        else m_nextLine = now + m_intervalTime;
    }

    private void StartTalking()
    {
        Hush();
        m_index = -1;
        m_nextLine = 0;
        XList views = xWidget<XList>("hero_view_list")!;
        for (int i = 0; i < views.count; i++)
        {
            // A copy for each row; the listeners would otherwise share i and see its final value.
            int own = i;
            views[i].Object.FindSubObjectRecursive("View")!.SetListener(() =>
            {
                if (m_heroCtrl.GetHeroByID(Members[own]) is not null) Say(own);
            });
        }
        StartSmartUpdate();
    }

    private void Say(int index)
    {
        Hush();
        m_index = index;
        m_quietFrom = World.Current.Clock.Time + m_showTime;
        // Both times are set before a line is looked up, so a hero without lines still uses up his
        // turn.
        m_nextLine = m_quietFrom + m_intervalTime;
        List<string> lines = ConfigManager.tables.Row<ObjectRow>(Members[index])?.HeroSpeak ?? [];
        if (lines.Count == 0 || ConfigManager.tables.Row<HeroSpeakRow>(lines[GlobalManager.GetRandomRangeInt(0, lines.Count - 1)]) is not { } line) return;
        m_sayObj = xWidget<XList>("hero_view_list")![index].Object.FindSubObjectRecursive("says")!;
        m_sayObj.SetActive(true);
        m_sayObj.GetWidget<Label>("word")!.SetTextKey(line.Desc);
    }

    private void Hush()
    {
        if (m_sayObj.IsAlive()) m_sayObj.SetActive(false);
        m_sayObj = null;
    }
}

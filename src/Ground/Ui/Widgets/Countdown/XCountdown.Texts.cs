/*
 * Turns a number of seconds into text, either in a given mode or in one chosen by length.
 * GetTimeString splits the seconds, fills the pattern of the mode and, if there is an outer
 * format, puts the result into that. GetModeBySeconds picks the shortest mode that still shows
 * every unit in use.
 */
namespace Dravo.Client;

/// <summary>How spans of time are written.</summary>
public partial class XCountdown
{
    private const int Hour = 3600;
    private const int Day = 24 * Hour;

    public enum MODE { H_M_S = 0, M_S = 1, H_M = 2, D_H_M_S = 3 }

    /// <summary>Whole days need no clock.</summary>
    public static string FormatTimeString(int remainingSeconds) => remainingSeconds >= Day && remainingSeconds % Day == 0
        ? Localization.Get("s_days_n", remainingSeconds / Day)
        : GetTimeString(GetModeBySeconds(remainingSeconds), remainingSeconds, "", "", "");

    /// <summary>The texts before and after are part of the format; the outer one takes the result as its {0}.</summary>
    public static string GetTimeString(MODE mode, int remainingSeconds, string? before_string, string? after_string, string? stringFormatStr)
    {
        GetDayTimeComponents(remainingSeconds, out int days, out int dayHours, out int mins, out int secs);
        // Total hours, for modes without days: 90061 seconds give 25:01:01 in H_M_S, but one day
        // and 01:01:01 in D_H_M_S.
        int hours = remainingSeconds / Hour;
        string text = mode switch
        {
            MODE.H_M_S => Write("{0:D2}:{1:D2}:{2:D2}", hours, mins, secs),
            MODE.M_S => Write("{0:D2}:{1:D2}", mins, secs),
            MODE.H_M => Write("{0:D2}:{1:D2}", hours, mins),
            MODE.D_H_M_S when days != 0 => Write("{0} {1:D2}:{2:D2}:{3:D2}", Localization.Get("s_days_n", days), dayHours, mins, secs),
            MODE.D_H_M_S => Write("{0:D2}:{1:D2}:{2:D2}", hours, mins, secs),
            _ => "",
        };
        return string.IsNullOrEmpty(stringFormatStr) ? text : Localization.Fill(stringFormatStr, text);

        // Both texts are joined to the pattern before it is filled, so a literal brace in them
        // must be doubled.
        string Write(string format, params object[] parts) => string.Format(before_string + format + after_string, parts);
    }

    /// <summary>
    /// 3599 is still M_S, 3600 is H_M_S and 86400 is D_H_M_S; negative values fall under M_S.
    /// </summary>
    public static MODE GetModeBySeconds(int s) => s switch
    {
        < Hour => MODE.M_S,
        < Day => MODE.H_M_S,
        _ => MODE.D_H_M_S,
    };

    public static MODE GetModeBySeconds(DateTime startTime, DateTime endTime) =>
        GetModeBySeconds(Math.Abs((int)Math.Floor((startTime - endTime).TotalSeconds)));

    /// <summary>Hours count on through the days.</summary>
    public static void GetTimeComponents(int seconds, out int days, out int hours, out int mins, out int ses) =>
        (days, hours, mins, ses) = (seconds / Day, seconds / Hour, seconds % Hour / 60, seconds % 60);

    public static void GetDayTimeComponents(int seconds, out int days, out int hours, out int mins, out int ses)
    {
        GetTimeComponents(seconds, out days, out hours, out mins, out ses);
        // Takes out the hours that the days already hold: 25 - 24 * 1 leaves 1.
        hours -= 24 * days;
    }
}

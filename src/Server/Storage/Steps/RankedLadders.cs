/*
 * Moves the places of each ladder from its shared record into the scores table, under the record's
 * id without its prefix, then removes them from the record.
 */
using System.Globalization;

namespace Dravo.Server.Storage;

/// <summary>The places of a ladder stood in its record, not among the rankings.</summary>
internal sealed class RankedLadders : WorldStep
{
    private const string Shared = "shared:";

    public override int Number => 14;

    public override void Take(Statements db)
    {
        foreach (string id in db.Rows($"SELECT id FROM records WHERE id LIKE '{Shared}ladder:%'", static row => row.GetString(0)))
            RecordBook.Change(db, id, ladder =>
            {
                // More points rank higher, so places are negated: place 1 becomes -1 and stands
                // before place 3 with -3.
                foreach (string place in ladder.Keys("at"))
                    db.Execute("INSERT OR IGNORE INTO scores (list, uid, points, time) VALUES (?1, ?2, ?3, ?4)",
                        id[Shared.Length..], ladder.Text($"at.{place}"), -long.Parse(place, CultureInfo.InvariantCulture), ServerClock.MachineNow.Ticks);
                foreach (string old in (string[])["at", "of", "count"]) ladder.Remove(old);
            });
    }
}

/*
 * Fills two rankings in the scores table from values in each player's record: the highest endless
 * wave, and the campaign stars summed over areas, dungeons and levels.
 */
namespace Dravo.Server.Storage;

/// <summary>Stars of the campaign and guests of the pie were ranked by reading everybody's record.</summary>
internal sealed class FilledBoards : WorldStep
{
    public override int Number => 15;

    public override void Take(Statements db) => ChangeRoles(db, player =>
    {
        Enter("endless", player.Int("endless.wave_max"));
        Enter("campaign_stars", player.Trees("mainline.areas").SelectMany(static area => area.GetSubJsonTreeList("dungeons"))
            .SelectMany(static dungeon => dungeon.GetSubJsonTreeList("levels")).Sum(static level => level.GetInt("star_level")));

        void Enter(string board, int points)
        {
            // A score already in the list is kept, so taking the step again changes nothing;
            // whoever has no points gets no row.
            if (points > 0) db.Execute("INSERT OR IGNORE INTO scores (list, uid, points, time) VALUES (?1, ?2, ?3, ?4)", board, player.Record.Id, points, ServerClock.MachineNow.Ticks);
        }
    });
}

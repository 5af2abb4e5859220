/*
 * Compares the two stored sides of friendships, friend requests, guild membership and guild
 * applications, and returns one sentence for each mismatch, so an empty list means that both sides
 * agree for the given people.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.Support;

/// <summary>What people know of each other as friends and members of guilds, on both sides.</summary>
internal static class Ties
{
    /// <summary>Where one side knows what the other doesn't.</summary>
    public static List<string> Faults(GameWorld world, IReadOnlyCollection<string> people)
    {
        List<string> faults = [];
        bool Knows(string one, string list, string other) => world.Records.Get(one).Tree.HaveProperty($"{list}.{other}");
        void Unless(bool isRight, string fault)
        {
            if (!isRight) faults.Add(fault);
        }
        // Held over the whole comparison, so that nobody who takes the gate can change one side
        // between two reads.
        lock (world.Gate)
        {
            List<Guild> guilds = [.. Guild.In(world, "1"), .. Guild.In(world, "2")];
            foreach (string uid in people)
            {
                // Pairs come up in both orders, so a one-sided friendship is reported twice, while
                // a request is checked from the asker's side.
                foreach (string other in people)
                {
                    Unless(Knows(uid, "friend.friends", other) == Knows(other, "friend.friends", uid), $"{uid} and {other} are half friends");
                    Unless(Knows(uid, "friend.my_requests", other) == Knows(other, "friend.requests", uid), $"{uid} has half asked {other}");
                    Unless(!(Knows(uid, "friend.friends", other) && Knows(uid, "friend.my_requests", other)), $"{uid} asks his friend {other}");
                }
                Guild? own = Guild.Of(world, uid);
                Unless((own?.Uid ?? "") == Guild.GidOf(world, uid) && (own is null || own.Nation == world.Roles.Find(uid)!.Nation), $"{uid} is in a guild that isn't his");
                foreach (Guild guild in guilds)
                {
                    bool asks = guild.Applicants.Contains(uid);
                    Unless(guild.Members.Contains(uid) == (guild.Uid == own?.Uid), $"{guild.Uid} counts {uid} wrongly");
                    // Both sides must show the application, and somebody who has a guild may have
                    // none open.
                    Unless(asks == Knows(uid, "private.guild_requests", guild.Uid) && !(asks && own is not null), $"{uid} half asks {guild.Uid}");
                }
                // Anybody but a guild's leader must have a count of 0.
                Unless((own?.LeaderUid == uid ? own.Applicants.Count : 0) == world.Records.Get(uid).Tree.GetInt("guild.request_count"), $"{uid} sees a wrong number of applicants");
            }
        }
        return faults;
    }
}

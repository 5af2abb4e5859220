/*
 * Picks what the process does from its first argument: one of several commands, or else the game
 * itself. Play runs the game under a claim on its data and turns exceptions into a last word for
 * the player and an exit code. For the game that code is 0 after a normal end, 1 when it couldn't
 * start or broke off, and 2 when the arguments were refused or the data is claimed already.
 */
using System.Runtime.InteropServices;
using Dravo.Desktop.Shots;
using Dravo.Desktop.Walks;
using Dravo.Desktop.Window;
using Dravo.Engine.Net;
using Dravo.Rules;
using Dravo.Server;
using SkiaSharp;

namespace Dravo.Desktop;

internal static class Program
{
    private static int Main(string[] args)
    {
        // Matches only when the word stands alone, and runs without OutsideProxy.Begin, unlike all
        // that follows.
        if (args is [FightProgram.Word])
        {
            FightProgram.Run();
            return 0;
        }
        OutsideProxy.Begin();
        if (args is ["shots", .. string[] words])
        {
            return ShotOrder.Read(words) is { } order ? ShotTaker.Run(order) : Refuse(ShotOrder.Usage);
        }
        if (args is ["texts", .. string[] codes])
        {
            return TextsCommand.Run(codes);
        }
        // Without a folder this doesn't match, and the arguments go on to LaunchOptions.Read.
        if (args is ["walk", string folder, .. string[] how])
        {
            return RoadWalk.Run(folder, how);
        }
        if (args is ["lands", string lands, .. string[] window])
        {
            return LandWalk.Run(lands, window);
        }
        if (args is ["server", .. string[] settings])
        {
            // Waits here until the server's task ends; an exception comes out as it was thrown,
            // not wrapped in an AggregateException.
            return ServerProgram.Run(settings, FightProgram.CommandLine).GetAwaiter().GetResult();
        }
        try
        {
            return LaunchOptions.Read(args) is { } options ? Play(options) : Refuse(LaunchOptions.Usage);
        }
        catch (GameDataException slip) // in a phone's script
        {
            return Refuse(slip.Message);
        }
    }

    private static int Play(LaunchOptions options)
    {
        // Both usings end inside the try, the game before the claim, so the claim has been given
        // back by the time a catch speaks.
        try
        {
            using FileStream? claim = DataClaim.Take(options.Data);
            if (claim is null)
            {
                LastWord.Say(options.Data, "s_start_running_already", options.Data);
                return 2;
            }
            // Where it is missing, what has been painted ends the whole process when it is cleaned up, and nobody could say why.
            NativeLibrary.Load("libSkiaSharp", typeof(SKObject).Assembly, null);
            using GameProgram game = new GameProgram(options);
            game.Run();
            return 0;
        }
        catch (NoWindow refused)
        {
            Console.Error.WriteLine(refused.Message);
            LastWord.Say(options.Data, "s_start_no_window");
            return 1;
        }
        catch (CannotStart refused)
        {
            LastWord.Say(options.Data, refused.TextKey, refused.Place);
            return 1;
        }
        catch (IOException full) when (CannotStart.IsDiskFull(full))
        {
            LastWord.Say(options.Data, CannotStart.DiskFull, options.Data);
            return 1;
        }
        catch (UnauthorizedAccessException)
        {
            LastWord.Say(options.Data, "s_start_records_closed", options.Data);
            return 1;
        }
        catch (Exception fault)
        {
            Console.Error.WriteLine(fault);
            LastWord.Say(options.Data, "s_start_broken_off", fault.Message);
            return 1;
        }
    }

    private static int Refuse(string reason)
    {
        LastWord.Say(reason);
        return 2;
    }
}

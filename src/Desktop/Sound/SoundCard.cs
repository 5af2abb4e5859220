using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Dravo.Desktop.Sound;

/// <summary>
/// The player's loudspeakers, whichever they are just now. They may take seconds to answer, or never do, so they are opened beside the game.
/// </summary>
internal sealed unsafe partial class SoundCard : IDisposable
{
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(2);

    private Task<SDL_AudioDeviceID> _opening = Task.Run(Open);

    /// <summary>None while nothing can be heard.</summary>
    public SDL_AudioDeviceID Device => _opening.IsCompletedSuccessfully ? _opening.Result : 0;

    /// <summary>From 0 to 1, over everything.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>There is none, or its server has ended. One that is merely pulled out is followed by the next without our help.</summary>
    public bool IsMissing => _opening.IsCompleted && (Device == 0 || !HasAny());

    /// <summary>Whoever calls this has closed his streams before.</summary>
    public void Reopen()
    {
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        _opening = Task.Run(Open);
    }

    /// <summary>A sound server that has ended before never answers, and a game that waits for it can't be started again.</summary>
    public void Dispose() =>
        _opening.ContinueWith(static _ => SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO), TaskScheduler.Default).Wait(s_patience);

    private static SDL_AudioDeviceID Open()
    {
        SilenceAlsa();
        return SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) ? SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null) : 0;
    }

    private static bool HasAny()
    {
        int count = 0;
        SDL_free(SDL_GetAudioPlaybackDevices(&count));
        return count > 0;
    }

    /// <summary>On a machine without a sound card it would fill the terminal with complaints at each try.</summary>
    private static void SilenceAlsa()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetAlsaErrorHandler(&Ignore);
        }
        catch (DllNotFoundException)
        {
            // Nobody there who could complain.
        }
    }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetAlsaErrorHandler(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);

    /// <summary>The values for the message's gaps follow its text; nobody reads them.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* message) { }
}

/*
 * Keeps on/off choices as numbers in the device's key-value store and reads them there at each
 * access, so no copy is held here. Setting either sound switch also changes the volume at once,
 * while Start applies what was stored earlier. The other switches are only stored.
 */
using Dravo.Engine.Sound;

namespace Dravo.Client;

/// <summary>The player's preferences on this device.</summary>
public sealed class SettingMgr
{
    private const float FullVolume = 0.5f;

    public static SettingMgr instance { get; } = new();

    public static bool sound_on
    {
        // Stored inverted: setting true writes 0 under "sound_off", and 1 means silent.
        get => Store.GetInt("sound_off") == 0;
        set
        {
            Store.SetInt("sound_off", value ? 0 : 1);
            ApplySound();
        }
    }

    public static bool bgm_sound_on
    {
        get => Store.GetInt("bgm_sound_off") == 0;
        set
        {
            Store.SetInt("bgm_sound_off", value ? 0 : 1);
            ApplyMusic();
        }
    }

    public static bool show_battle_log { get => IsOn("show_battle_log", 1); set => Keep("show_battle_log", value); }

    public static bool side_45 { get => IsOn("side_45", 0); set => Keep("side_45", value); }

    public static bool camera_dynamic_height { get => IsOn("camera_dynamic_height", 1); set => Keep("camera_dynamic_height", value); }

    public static bool hide_bloodsucking { get => IsOn("hide_bloodsucking", 0); set => Keep("hide_bloodsucking", value); }

    private static KeyValueStore Store => World.Current.Device.Store;

    /// <summary>Applies the stored sound settings.</summary>
    public void Start()
    {
        ApplySound();
        ApplyMusic();
    }

    public static void SwitchSounds() => sound_on = !sound_on;

    public static void SwitchBgmSounds() => bgm_sound_on = !bgm_sound_on;

    private static void ApplySound() => Audio.MasterVolume = sound_on ? FullVolume : 0;

    private static void ApplyMusic()
    {
        // Without an AudioSource on the root, the choice stays stored but changes no volume until
        // this runs again.
        if (GlobalManager.root.GetComponent<AudioSource>() is { } music) music.Volume = bgm_sound_on ? 1 : 0;
    }

    /// <summary>
    /// A key not yet stored counts as the number in missing, so 1 there means on by default.
    /// </summary>
    private static bool IsOn(string key, int missing) => Store.GetInt(key, missing) == 1;

    private static void Keep(string key, bool value) => Store.SetInt(key, value ? 1 : 0);
}

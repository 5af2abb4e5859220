/*
 * Checks that equal sounds started by many sources in one moment reach the audio output once, with
 * the test class itself as that output, noting the name of each clip it is asked to play.
 */
using Dravo.Engine.Sound;

namespace Dravo.Tests.Sound;

[Collection("client")]
public sealed class EqualSoundsTests : IAudioOutput, IDisposable
{
    private readonly CoreWorld _world = new();
    private readonly List<string> _heard = [];

    public EqualSoundsTests() => Audio.Output = this;

    public float MasterVolume { set { } }

    public void Dispose()
    {
        Audio.Output = null;
        _world.Dispose();
    }

    public IVoice Play(AudioClip clip, float volume, bool loop)
    {
        _heard.Add(clip.Name);
        // The voice claims to play until it is stopped, so no sound ends by itself during the
        // test.
        return new Voice();
    }

    [Fact]
    public void What_many_do_in_one_moment_is_heard_once()
    {
        AudioSource[] fighters = [.. Enumerable.Range(0, 6).Select(static _ => new SceneObject("fighter").AddComponent<AudioSource>())];
        PlayAll("shield");
        PlayAll("cheer");
        Assert.Equal(["shield", "cheer"], _heard);

        fighters[0].Play(); // the same once more, from its beginning
        _world.World.Run(0.2f);
        PlayAll("cheer");
        // The third name is the first fighter's own repetition, which isn't swallowed; the fourth
        // is the whole group after 0.2, when a new moment has begun.
        Assert.Equal(["shield", "cheer", "cheer", "cheer"], _heard);

        void PlayAll(string name)
        {
            foreach (AudioSource fighter in fighters)
            {
                fighter.Clip = new AudioClip(name, IsMusic: false, Loops: false);
                fighter.Play();
            }
        }
    }

    private sealed class Voice : IVoice
    {
        public bool IsPlaying { get; private set; } = true;

        public float Volume { set { } }

        public void Pause() { }

        public void Resume() { }

        public void Stop() => IsPlaying = false;
    }
}

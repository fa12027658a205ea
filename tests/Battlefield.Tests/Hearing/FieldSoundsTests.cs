using System.Numerics;
using Battlefield.Audio;
using Content.Sounds;
using Engine.Audio;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Hearing;

public sealed class FieldSoundsTests
{
    private static readonly Battlefield.Audio.ListenerView Eye = Battlefield.Audio.ListenerView.Above(Vector3.Zero, 20);

    private readonly List<string> started = [];
    private readonly Dictionary<string, SoundClip[]> slots = FieldKit.Sounds.ToDictionary(
        static sound => sound.Recipe.Slot, static sound => new[] { new SoundClip(sound.Recipe.Slot, new float[SoundClip.Rate / 4]) });
    private readonly FieldSounds sounds;

    public FieldSoundsTests()
    {
        sounds = new(new Mixer(), slot => slots[slot])
        {
            Started = clip =>
            {
                started.Add(clip.Name);
                return 1;
            },
        };
    }

    [Fact]
    public void Fifty_deaths_in_one_frame_are_heard_once()
    {
        for (var i = 0; i < 50; i++)
            sounds.Request(new(i % 2 == 0 ? GameplayFeedbackEventType.EnemyDied : GameplayFeedbackEventType.WarriorDied));
        sounds.EndFrame(Eye, .02f);
        Assert.Single(started);
    }

    [Fact]
    public void Three_raids_that_set_out_at_once_dont_blow_the_same_horn_three_times()
    {
        for (var i = 0; i < 3; i++) sounds.Request(new(GameplayFeedbackEventType.WaveSpawned));
        sounds.EndFrame(Eye, .02f);
        Assert.Single(started);
    }

    [Fact]
    public void Of_nine_sounds_in_one_frame_eight_start_and_the_next_frame_has_room_again()
    {
        string[] asked =
        [
            "towerRises", "recruitSwordsman", "hudRefuse", "morningComes", "nightFalls", "recruitArcher", "recruitBuilder", "lootSounds", "hornSounds",
        ];
        foreach (var slot in asked) sounds.Play(slot);
        sounds.EndFrame(Eye, .02f);
        Assert.Equal(8, started.Count);
        Assert.Equal("hornSounds", started[0]);
        sounds.Play(asked.Except(started).Single());
        sounds.EndFrame(Eye, .02f);
        Assert.Equal(9, started.Count);
    }

    [Fact]
    public void A_horn_is_heard_while_as_much_else_sounds_as_can()
    {
        // No voice ever ends here, since nothing advances the mixer.
        for (var second = 0; second < 60; second++)
        {
            foreach (var sound in FieldKit.Sounds)
            {
                if (sound.Kind is SoundEffectKind.Wave or SoundEffectKind.Boss or SoundEffectKind.Horn) continue;
                sounds.Play(sound.Recipe.Slot);
                sounds.Request(new(GameplayFeedbackEventType.ProjectileImpact, AudioClips: slots[sound.Recipe.Slot]));
            }
            sounds.EndFrame(Eye, 1);
        }
        started.Clear();
        sounds.Play("hornSounds");
        sounds.EndFrame(Eye, 1);
        Assert.Equal(["hornSounds"], started);
    }
}

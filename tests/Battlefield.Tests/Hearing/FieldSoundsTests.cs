using System.Numerics;
using Battlefield.Hearing;
using Content.Sounds;
using Engine.Audio;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Hearing;

public sealed class FieldSoundsTests
{
    private static readonly Battlefield.Hearing.View Eye = Battlefield.Hearing.View.Above(Vector3.Zero, 20);

    private readonly List<string> started = [];
    private readonly FieldSounds sounds;

    public FieldSoundsTests()
    {
        var slots = FieldKit.Sounds.ToDictionary(
            static sound => sound.Recipe.Slot, static sound => new[] { new SoundClip(sound.Recipe.Slot, new float[SoundClip.Rate / 4]) });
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
            sounds.Hear(new(i % 2 == 0 ? GameplayFeedbackEventType.EnemyDied : GameplayFeedbackEventType.WarriorDied));
        sounds.EndFrame(Eye, .02f);
        Assert.Single(started);
    }

    [Fact]
    public void Of_nine_sounds_in_one_frame_eight_start_and_the_next_frame_has_room_again()
    {
        string[] asked =
        [
            "towerRises", "lootSounds", "hudRefuse", "morningComes", "nightFalls", "recruitArcher", "recruitBuilder", "hudConfirm", "hornSounds",
        ];
        foreach (var slot in asked) sounds.Play(slot);
        sounds.EndFrame(Eye, .02f);
        Assert.Equal(8, started.Count);
        Assert.Equal("hornSounds", started[0]);
        sounds.Play(asked.Except(started).Single());
        sounds.EndFrame(Eye, .02f);
        Assert.Equal(9, started.Count);
    }
}

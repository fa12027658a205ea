using System.Numerics;
using Battlefield.Audio;
using Content.Sounds;
using Engine.Audio;
using Engine.Numerics;
using Varrow.EngineRuntime;
using static Varrow.EngineRuntime.GameplayFeedbackEventType;

namespace Battlefield.Tests.Hearing;

/// <summary>
/// Three hundred men fight, with a call in the middle of it, mixed from the real clips. If this fails, players miss the call, or hear a
/// fight that is too faint or distorted.
/// </summary>
public sealed class MixTests
{
    private const float Frame = 1 / 30f, Calls = 5, Ends = 8;

    private static readonly Lazy<ClipSet> Clips = new(static () => ClipBuilder.Build([.. FieldKit.Sounds.Select(static sound => sound.Recipe)]));

    [Theory]
    [InlineData(WaveSpawned, false)]
    [InlineData(WaveSpawned, true)]
    [InlineData(HornPlayed, false)]
    public void A_call_stands_six_decibels_above_the_thick_of_a_fight_that_is_neither_faint_nor_clipped(
        GameplayFeedbackEventType call, bool isBoss)
    {
        var (all, alone, rest) = (Play(call, isBoss, 1, 1), Play(call, isBoss, 1, 0), Play(call, isBoss, 0, 1));
        Assert.InRange(all.Max(MathF.Abs), .05f, .96f);
        Assert.InRange(Level(all, 2, Calls), -22, -16);
        Assert.InRange(Level(alone, Calls + .3f, Calls + 1.8f) - Level(rest, Calls + .3f, Calls + 1.8f), 6, 30);
    }

    [Theory]
    [InlineData(9)]
    [InlineData(56)]
    public void The_thick_of_a_fight_is_neither_faint_from_far_above_nor_too_loud_near_by(float height) =>
        Assert.InRange(Level(Play(HornPlayed, false, 0, 1, height), 2, Calls), -22, -16);

    /// <param name="calls">Volume of the calls, as <paramref name="fight"/> is that of all other sounds.</param>
    private static float[] Play(GameplayFeedbackEventType call, bool isBoss, float calls, float fight, float height = 24)
    {
        Mixer mixer = new();
        SoundClip[] own = [.. new[] { "waveSpawnSounds", "bossSpawnSounds", "hornSounds" }.SelectMany(static slot => Clips.Value[slot])];
        FieldSounds sounds = new(mixer, static slot => Clips.Value[slot]) { Started = clip => own.Contains(clip) ? calls : fight };
        CrowdSounds crowd = new(mixer, static slot => Clips.Value[slot]);
        var view = Battlefield.Audio.ListenerView.Above(Vector3.Zero, height);
        mixer.Listener = new(view.Camera, Vector3.UnitX);
        Dice dice = new(3);
        Vector3[] men = [.. Enumerable.Range(0, 300).Select(_ => new Vector3(dice.Around(18), 0, dice.Around(12)))];
        List<float> heard = [];
        var part = new float[2 * (int)(Frame * mixer.Rate)];
        for (var now = 0f; now < Ends; now += Frame)
        {
            for (var blow = 0; blow < 8; blow++)
                sounds.Request(new(blow < 5 ? SwordAttack : blow < 7 ? ArcherAttack : EnemyDied, Position: men[dice.Below(men.Length)]));
            if (now < Calls && now + Frame >= Calls) sounds.Request(new(call, IsBoss: isBoss));
            sounds.EndFrame(view, Frame);
            crowd.Follow(men, [], [], [], view, sounds.FightVolume * fight, Frame);
            mixer.Render(part);
            heard.AddRange(part);
        }
        return [.. heard];
    }

    private static float Level(float[] stereo, float from, float until)
    {
        const int rate = 48000;
        var part = stereo[(2 * (int)(from * rate))..(2 * (int)(until * rate))];
        var power = new[] { 0, 1 }.Sum(side => Loudness.StepPowers([.. part.Where((_, i) => i % 2 == side)], rate).Sum());
        return Loudness.ToLufs(power / (part.Length / 2));
    }
}

using Engine.Audio;
using Roguelike.Feel;

namespace Roguelike.Tests.Feel;

public sealed class VoiceTests : FeelScene
{
    private const int Hit = 16, Hero = 40, World = 72, Crowd = 128;

    private static int number;

    [Fact]
    public void When_all_voices_play_only_an_equal_sound_replaces_the_one_that_ends_first()
    {
        var voices = Enumerable.Range(0, 24).Select(i => Play(Hit, seconds: i == 13 ? 2 : 3)).ToArray();
        Assert.DoesNotContain(null, voices);
        Assert.Null(Play(Hero));
        Assert.Same(voices[13], Play(Hit));
    }

    [Fact]
    public void The_crowd_never_takes_more_than_eight_voices()
    {
        for (var i = 0; i < 8; i++) Assert.NotNull(Play(Crowd));
        Assert.Null(Play(Crowd));
        Assert.NotNull(Play(World));
    }

    [Fact]
    public void An_event_that_comes_again_too_soon_is_dropped()
    {
        SoundClip clip = new("hit", new float[4410]);
        Assert.NotNull(JuiceKit.PlayClip("interval", clip, default, 1, 1, Hit, minInterval: .03f));
        Pass(.02f);
        Assert.Null(JuiceKit.PlayClip("interval", clip, default, 1, 1, Hit, minInterval: .03f));
        Pass(.02f);
        Assert.NotNull(JuiceKit.PlayClip("interval", clip, default, 1, 1, Hit, minInterval: .03f));
    }

    [Fact]
    public void A_roar_keeps_the_crowd_down_but_not_the_world()
    {
        JuiceKit.PlayRoar(default, 1);
        Assert.InRange(Play(Crowd)!.Volume, .41f, .49f);
        Assert.InRange(Play(World)!.Volume, .92f, 1.08f);
        Pass(.9f);
        Assert.InRange(Play(Crowd)!.Volume, .92f, 1.08f);
    }

    [Fact]
    public void A_missing_sound_is_replaced_by_another_or_silent()
    {
        JuiceKit.Clips["hitClips"] = [new("blade", new float[SoundClip.Rate])];
        JuiceKit.Clips["sabreCrit"] = [];
        JuiceKit.PlayHit(default, crit: true, pierce: false, crowd: false);
        Assert.Single(Engine.Find.All<AudioSource>(), voice => voice.Clip is { Name: "blade" });
        JuiceKit.Clips["hitClips"] = [];
    }

    /// <summary>Such sounds once kept their voices until the scene ended, or were thousands of times as loud as others.</summary>
    [Theory]
    [InlineData(1e6f)]
    [InlineData(-1e6f)]
    public void No_sound_that_a_host_sends_plays_for_ever_or_drowns_the_others(float charged)
    {
        // Other tests may have loaded the sounds of the game, which are then heard as well.
        var usual = JuiceKit.Clips["heavyThumpClip"];
        JuiceKit.Clips["heavyThumpClip"] = [new("thump", new float[SoundClip.Rate])];
        JuiceKit.Play(SharedSound.HeavyBlow, default, charged);
        JuiceKit.Clips["heavyThumpClip"] = usual;
        Assert.InRange(Assert.Single(Engine.Find.All<AudioSource>(), IsThump).Volume, 0, 1);
        Pass(3);
        Assert.DoesNotContain(Engine.Find.All<AudioSource>(), IsThump);

        static bool IsThump(AudioSource voice) => voice.IsPlaying && voice.Clip?.Name == "thump";
    }

    private static AudioSource? Play(int priority, float seconds = 1) =>
        JuiceKit.PlayClip($"test {number++}", new("clip", new float[(int)(seconds * SoundClip.Rate)]), default, 1, 1, priority);
}

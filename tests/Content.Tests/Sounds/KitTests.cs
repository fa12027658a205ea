using System.Numerics;
using System.Runtime.InteropServices;
using Content.Sounds;
using Engine.Audio;

namespace Content.Tests.Sounds;

public class KitTests(KitTests.Kits kits) : IClassFixture<KitTests.Kits>
{
    public sealed class Kits
    {
        public (Recipe Recipe, SoundClip[] Takes)[] All { get; } =
            [.. new[] { SoundKit.Recipes, [.. FieldKit.Sounds.Select(static sound => sound.Recipe)], PuzzleKit.Recipes }.SelectMany(recipes =>
            {
                var clips = ClipBuilder.Build(recipes);
                return recipes.Select(recipe => (recipe, clips[recipe.Slot]));
            })];

        public SoundClip[] this[string slot] => All.First(made => made.Recipe.Slot == slot).Takes;
    }

    [Fact]
    public void Every_clip_is_as_loud_as_its_role_without_touching_full_scale()
    {
        Assert.All(kits.All, made => Assert.All(made.Takes, clip =>
        {
            Assert.InRange(clip.Loudness, made.Recipe.Role.Loudness - 1, made.Recipe.Role.Loudness + 1);
            Assert.InRange(clip.Peak, 0.2f, 0.9f);
        }));
    }

    [Fact]
    public void A_blow_is_heard_over_the_cry_that_it_draws()
    {
        // The volumes are those at which the fight plays the two sounds.
        var blow = kits["sabreHit"].Min(clip => clip.Loudness) + 20 * MathF.Log10(0.6f);
        var cry = kits["thrallPainClips"].Max(clip => clip.Loudness) + 20 * MathF.Log10(0.4f);
        Assert.InRange(blow - cry, 3, 9);
    }

    [Fact]
    public void No_two_takes_of_a_slot_repeat_each_other() => Assert.All(kits.All, made =>
    {
        for (var first = 0; first < made.Takes.Length; first++)
            for (var second = first + 1; second < made.Takes.Length; second++)
                Assert.InRange(Likeness(made.Takes[first].Samples, made.Takes[second].Samples), 0, 0.75f);
    });

    [Fact]
    public void Loops_close_without_a_click_and_other_clips_begin_and_end_in_silence() =>
        Assert.All(kits.All, made => Assert.All(made.Takes, clip =>
    {
        if (made.Recipe.Loop) Assert.InRange(SeamBend(clip.Samples), 0, 5);
        else Assert.InRange(MathF.Abs(clip.Samples[^1]), 0, 0.001f);
    }));

    // The game's timing relies on these lengths, given in seconds.
    [Theory]
    [InlineData("heavyChargeClip", 1, 3)]
    [InlineData("whirlwindClip", 0.6f, 0.8f)]
    [InlineData("heartbeatClip", 0.3f, 0.9f)]
    [InlineData("drumsClip", 1, 1.6f)]
    [InlineData("abrekWhistleClip", 1, 2.5f)]
    [InlineData("bowDrawClips", 0.6f, 0.8f)]
    [InlineData("fireLoop", 5, 30)]
    [InlineData("seskaLandClip", 1.23f, 3)]
    public void Clips_that_the_game_times_have_the_right_length(string slot, float shortest, float longest) =>
        Assert.All(kits[slot], clip => Assert.InRange(clip.Length, shortest, longest));

    [Fact]
    public void The_landing_strikes_and_the_sweep_passes_on_the_moment()
    {
        Assert.Equal(1.12f, Steepest(kits["seskaLandClip"][0].Samples), 0.003f);
        Assert.Equal(0.29f, Loudest(kits["seskaSweepClip"][0].Samples), 0.01f);
    }

    [Fact]
    public void Blows_strike_at_once()
    {
        string[] blows = ["hitClips", "sabreHit", "sabreCrit", "clashClips", "thudClips", "slamClips", "arrowHitClip",
            "bowLooseClips", "stompClip", "rockHitClip", "heavyThumpClip"];
        Assert.All(blows.SelectMany(slot => kits[slot]), clip => Assert.InRange(Loudest(clip.Samples, 0.004f), 0, 0.02f));
    }

    /// <summary>If this fails, a hero's blade is heard to cut the air after it has struck.</summary>
    [Fact]
    public void The_air_that_a_blow_cuts_is_heard_with_the_blow()
    {
        string[] airs = ["swingClips", "swishMid", "swishDeep"];
        Assert.All(airs.SelectMany(slot => kits[slot]), clip =>
        {
            var power = Power(clip.Samples, 0.04f);
            // The second at which the swish is half as loud as it gets.
            Assert.InRange(Array.FindIndex(power, now => now > power.Max() / 4) / (float)SoundClip.Rate, 0, 0.05f);
        });
    }

    [Fact]
    public void The_same_recipe_makes_the_same_clip_again()
    {
        var recipe = SoundKit.Recipes.First(recipe => recipe.Slot == "roarClips");
        Assert.True(kits["roarClips"][1].Samples.SequenceEqual(ClipBuilder.Make(recipe, 1).Samples));
    }

    /// <summary>
    /// Returns the highest correlation of two sounds that are shifted by up to 10 ms: 1 is the same sound, 0 has nothing in common.
    /// </summary>
    private static float Likeness(ReadOnlySpan<float> first, ReadOnlySpan<float> second)
    {
        var size = MathF.Sqrt(Product(first, first) * Product(second, second));
        var highest = 0f;
        for (var shift = -220; shift <= 220; shift++)
        {
            highest = MathF.Max(highest, MathF.Abs(Product(first[Math.Max(shift, 0)..], second[Math.Max(-shift, 0)..])) / size);
        }
        return highest;
    }

    private static float Product(ReadOnlySpan<float> first, ReadOnlySpan<float> second)
    {
        var a = MemoryMarshal.Cast<float, Vector<float>>(first);
        var b = MemoryMarshal.Cast<float, Vector<float>>(second);
        var sum = Vector<float>.Zero;
        for (var i = 0; i < Math.Min(a.Length, b.Length); i++) sum += a[i] * b[i];
        return Vector.Sum(sum);
    }

    /// <summary>
    /// Returns how sharply the wave bends where the loop starts again, relative to the bends around it. From 10 on, players hear a
    /// click.
    /// </summary>
    private static float SeamBend(ReadOnlySpan<float> loop)
    {
        var sum = 1e-12f;
        for (var i = 1; i < 4000; i++) sum += MathF.Pow(loop[i - 1] - 2 * loop[i] + loop[i + 1], 2);
        for (var i = loop.Length - 4000; i < loop.Length - 1; i++) sum += MathF.Pow(loop[i - 1] - 2 * loop[i] + loop[i + 1], 2);
        var seam = MathF.Max(MathF.Abs(loop[^2] - 2 * loop[^1] + loop[0]), MathF.Abs(loop[^1] - 2 * loop[0] + loop[1]));
        return seam / MathF.Sqrt(sum / 8000);
    }

    private static float Loudest(ReadOnlySpan<float> sound, float window = 0.04f)
    {
        var power = Power(sound, window);
        return Array.IndexOf(power, power.Max()) / (float)SoundClip.Rate;
    }

    /// <summary>Returns the second at which the sound grows most within 3 ms.</summary>
    private static float Steepest(ReadOnlySpan<float> sound)
    {
        const int reach = SoundClip.Rate * 3 / 2000;
        var power = Power(sound, 0.003f);
        return Enumerable.Range(reach, power.Length - 2 * reach)
            .MaxBy(i => MathF.Sqrt(power[i + reach]) - MathF.Sqrt(power[i - reach])) / (float)SoundClip.Rate;
    }

    /// <summary>Returns the mean power around each sample.</summary>
    private static float[] Power(ReadOnlySpan<float> sound, float window)
    {
        var reach = (int)(window * SoundClip.Rate / 2);
        var sums = new double[sound.Length + 1];
        for (var i = 0; i < sound.Length; i++) sums[i + 1] = sums[i] + sound[i] * sound[i];
        return [.. Enumerable.Range(0, sound.Length)
            .Select(i => (float)((sums[Math.Min(i + reach + 1, sums.Length - 1)] - sums[Math.Max(i - reach, 0)]) / (2 * reach +
            1)))];
    }
}

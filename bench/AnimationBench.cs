using System.Numerics;
using Engine;
using Engine.Animation;
using Engine.Numerics;

namespace Bench;

/// <summary>
/// Measures the animation of 60 bodies with 30 bones each. They walk between two gaits, strike with the upper half, and fade from one
/// state to another.
/// </summary>
internal static class AnimationBench
{
    private const int Bodies = 60, Bones = 30, Frames = 24;

    public static void Run()
    {
        var can = Repertoire();
        var bodies = new Animator[Bodies];
        for (var i = 0; i < Bodies; i++)
        {
            var above = new SceneObject("Body").Transform;
            var body = above.Add<Animator>();
            foreach (var bone in can.Bones) above = new SceneObject(bone, above).Transform;
            body.Animations = can;
            bodies[i] = body;
        }
        Clock.FixedFrameSeconds = 1 / 60f;
        for (var i = 0; i < 200; i++) Frame();
        var bytes = Measure.Bytes(100, Frame);
        Measure.Print($"{Bodies} bodies of {Bones} bones", Measure.Times(500, Stages.Animation!));
        Console.WriteLine($"  {"on the heap",-40} {bytes} bytes a frame");

        void Frame()
        {
            Clock.Advance();
            for (var i = 0; i < Bodies; i++)
            {
                var body = bodies[i];
                body.MoveSpeed = i % 10 / 10f;
                body.SetClipTime("Strike", (float)(Clock.Now % 1));
                body.SetLayerWeight(1, .6f);
                if ((Clock.Frame + i) % 12 != 0) continue;
                body.CrossFade(i % 2 == 0 ? "Move" : "Strike", .3f);
                body.CrossFade("Strike", .3f, 1);
            }
            Stages.Animation!();
        }
    }

    private static AnimationSet Repertoire()
    {
        Dice dice = new(5);
        return new([.. Enumerable.Range(0, Bones).Select(bone => $"Bone {bone}")])
        {
            States = new() { ["Idle"] = Clip("Idle", true), ["Strike"] = Clip("Strike", false) },
            Gaits = [Clip("Walk", true), Clip("Run", true)],
            UpperBodyMask = [.. Enumerable.Range(0, Bones).Select(bone => bone > Bones / 2)],
        };

        AnimationClip Clip(string name, bool loops) => new(
            name, 1, loops, [.. Enumerable.Range(0, Frames).Select(frame => frame / (Frames - 1f))],
            [.. Enumerable.Range(0, Frames * Bones).Select(_ => new BonePose(
                new(0, .2f, 0), Quaternion.CreateFromYawPitchRoll(dice.Next(), dice.Next(), dice.Next())))]);
    }
}

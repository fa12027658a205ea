using System.Numerics;
using Content.Rigging;
using Engine.Animation;

namespace Content.Tests.Figures;

public sealed class GaitTests
{
    public static TheoryData<string> Rigs => Role.Names;

    [Theory]
    [MemberData(nameof(Rigs))]
    public void Feet_stay_where_they_touched_the_ground(string rig)
    {
        var role = Role.Of(rig);
        foreach (var (gait, speed) in role.Can.Gaits.Zip(Speeds(role)))
            Assert.True(Slide(role, gait, speed) < .04f,
                $"{rig} {gait.Name}: a foot slides {Slide(role, gait, speed) * 100:0.0} cm in a step");
    }

    /// <summary>Returns the speed of every gait and of those between them, in metres per second, as the game moves the body.</summary>
    private static IEnumerable<float> Speeds(Role role)
    {
        Content.Motion.Gait[] named = [.. role.Rig.Clips.OfType<Content.Motion.Gait>()];
        if (role.Can.GaitRates.Length > 0) return role.Can.GaitRates.Select(rate => rate * named[0].Speed);
        return Enumerable.Range(0, role.Can.Gaits.Length).Select(i =>
        {
            var place = (float)i / role.Can.StepsBetweenGaits;
            var slow = (int)place;
            return float.Lerp(named[slow].Speed, named[Math.Min(slow + 1, named.Length - 1)].Speed, place - slow);
        });
    }

    /// <summary>Returns how many metres the heel or ball of a foot slides from where it came down, before it leaves the ground again.</summary>
    private static float Slide(Role role, AnimationClip gait, float speed)
    {
        const int steps = 400;
        Puppet puppet = new(role.Body);
        var (skeleton, farthest, touched) = (role.Body.Skeleton, 0f, new Vector3?[4]);
        for (var i = 0; i <= steps * 2; i++)
        {
            puppet.Play(gait, (float)i / steps);
            var walked = speed * gait.Seconds * i / steps;
            for (var point = 0; point < 4; point++)
            {
                var foot = point < 2 ? Bone.LeftFoot : Bone.RightFoot;
                var sole = new Vector3(0, -.07f, point % 2 == 0 ? -.055f : .115f) * skeleton.Scale;
                var now = Vector3.Transform(sole, puppet[foot]) * role.Scale + new Vector3(0, 0, walked);
                if (now.Y > (skeleton[foot].Y - .066f * skeleton.Scale) * role.Scale) touched[point] = null;
                else
                {
                    var slid = now - (touched[point] ??= now);
                    farthest = Math.Max(farthest, new Vector2(slid.X, slid.Z).Length());
                }
            }
        }
        return farthest;
    }
}

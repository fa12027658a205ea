using System.Numerics;
using Content.Motion;
using Content.Rigging;
using Engine.Animation;

namespace Content.Tests.Figures;

public sealed class ClipTests
{
    private const float None = -1;

    public static TheoryData<string> Rigs => Role.Names;

    /// <summary>
    /// The game times its blows by these moments, given as shares of each clip. If one is wrong, a blow takes effect before or after
    /// players see it land.
    /// </summary>
    [Theory]
    [InlineData("Swordsman", "Light1", .12f, .21f, .255f, .37f, None)]
    [InlineData("Swordsman", "Light2", .40f, .44f, .48f, .56f, None)]
    [InlineData("Swordsman", "Light3", .68f, .78f, .85f, .88f, None)]
    [InlineData("Swordsman", "Heavy", .15f, .66f, .85f, .88f, None)]
    [InlineData("Axeman", "Light1", 0, .455f, .682f, .773f, None)]
    [InlineData("Axeman", "Light2", 0, .125f, .171f, .25f, 1)]
    [InlineData("Axeman", "Light3", 0, .175f, .225f, .325f, 1)]
    [InlineData("Axeman", "Heavy", 0, .435f, .739f, .913f, None)]
    [InlineData("AbrekHero", "Light1", .115f, None, .231f, .731f, 1)]
    [InlineData("AbrekHero", "Light2", .133f, None, .25f, .833f, 1)]
    [InlineData("AbrekHero", "Light3", 0, .156f, .25f, .344f, 1)]
    [InlineData("AbrekHero", "Throw", .032f, .258f, .339f, .55f, 1)]
    [InlineData("AbrekHero", "Lunge", .147f, None, .279f, .46f, 1)]
    [InlineData("AbrekHero", "Heavy", .15f, .66f, .85f, .88f, None)]
    [InlineData("Bowman", "Draw", 0, .379f, .517f, .69f, None)]
    [InlineData("Giant", "Slam", .10f, .28f, .335f, .36f, None)]
    [InlineData("Giant", "Throw", .05f, .30f, .46f, .52f, None)]
    [InlineData("Giant", "Roar", .02f, None, .31f, .42f, None)]
    [InlineData("Pkharmat", "Slam", .10f, .28f, .335f, .36f, None)]
    [InlineData("Pkharmat", "Throw", .05f, .30f, .46f, .52f, None)]
    [InlineData("Pkharmat", "Roar", .02f, None, .31f, .42f, None)]
    [InlineData("Seska", "Slam", .10f, .28f, .335f, .36f, None)]
    [InlineData("Seska", "SlamLeft", .10f, .28f, .335f, .36f, None)]
    [InlineData("Seska", "Throw", .05f, .30f, .46f, .52f, None)]
    [InlineData("Seska", "Roar", .02f, .20f, .24f, .30f, None)]
    [InlineData("Thrall", "Lunge", .02f, .20f, .275f, .45f, None)]
    [InlineData("Kinsman", "Light1", .18f, None, .29f, .42f, None)]
    [InlineData("Kinsman", "Light2", .20f, None, .285f, .45f, None)]
    [InlineData("Slinger", "Throw", .05f, .29f, .465f, .52f, None)]
    [InlineData("Giant", "Hit", .22f, None, .40f, .66f, None)]
    [InlineData("Thrall", "Hit", .22f, None, .40f, .66f, None)]
    [InlineData("Kinsman", "Hit", .22f, None, .40f, .66f, None)]
    [InlineData("Slinger", "Hit", .22f, None, .40f, .66f, None)]
    [InlineData("Thrall", "HitSide", .25f, None, .45f, .72f, None)]
    [InlineData("Thrall", "HitSideWire", .25f, None, .45f, .72f, None)]
    [InlineData("Swordsman", "Death", .46f, None, .62f, .66f, None)]
    [InlineData("Bowman", "Death", .46f, None, .62f, .66f, None)]
    [InlineData("Axeman", "Death", .46f, None, .62f, .66f, None)]
    [InlineData("AbrekHero", "Death", .513f, None, .62f, .66f, None)]
    [InlineData("Giant", "Death", .33f, None, .58f, .75f, None)]
    [InlineData("Pkharmat", "Death", .33f, None, .58f, .75f, None)]
    [InlineData("Seska", "Death", .33f, None, .58f, .75f, None)]
    [InlineData("Thrall", "Death", .30f, None, .56f, .76f, None)]
    [InlineData("Kinsman", "Death", .30f, None, .58f, .75f, None)]
    [InlineData("Slinger", "Death", .30f, None, .58f, .75f, None)]
    public void Blows_meet_their_moments(string rig, string clip, float start, float top, float contact, float end, float settle)
    {
        var keyed = Assert.IsType<KeyedClip>(Role.Of(rig).Rig[clip]);
        float[] beats = [.. new[] { Beat.Start, Beat.Top, Beat.Contact, Beat.End,
            Beat.Settle }.Select(beat => keyed.TimeOf(beat) ?? None)];
        Assert.Equal([start, top, contact, end, settle], beats);
    }

    [Theory]
    [InlineData("Swordsman")]
    [InlineData("Bowman")]
    [InlineData("Axeman")]
    [InlineData("AbrekHero")]
    public void Every_hero_rolls_flinches_and_turns_alike(string rig)
    {
        var clips = Role.Of(rig).Rig;
        var (roll, hit) = (Assert.IsType<KeyedClip>(clips["Dodge"]), Assert.IsType<KeyedClip>(clips["Hit"]));
        Assert.Equal((.08f, .62f, .80f), (roll.TimeOf(Beat.Start), roll.TimeOf(Beat.Contact), roll.TimeOf(Beat.End)));
        Assert.Equal((.05f, .30f, .70f), (hit.TimeOf(Beat.Start), hit.TimeOf(Beat.Contact), hit.TimeOf(Beat.End)));
        if (rig == "Bowman") return;
        var turn = Assert.IsType<KeyedClip>(clips["Whirlwind"]);
        Assert.Equal((.04f, .29f, .74f), (turn.TimeOf(Beat.Start), turn.TimeOf(Beat.Contact), turn.TimeOf(Beat.End)));
    }

    /// <summary>In the middle of each roll both elbows used to lie across the body for a moment, and the blade with them.</summary>
    [Theory]
    [InlineData("Swordsman")]
    [InlineData("Bowman")]
    [InlineData("Axeman")]
    [InlineData("AbrekHero")]
    public void Elbows_stay_beside_a_hero_who_rolls(string rig)
    {
        var role = Role.Of(rig);
        Puppet puppet = new(role.Body);
        for (var share = .08f; share < .62f; share += .005f)
        {
            puppet.Play(role.Can.States["Dodge"], share);
            var (left, right) = (puppet[Bone.LeftForeArm].Translation.X, puppet[Bone.RightForeArm].Translation.X);
            Assert.True(left < 0 && right > 0, $"at {share:0.000} they are {left:0.00} and {right:0.00} m aside");
        }
    }

    [Theory]
    [MemberData(nameof(Rigs))]
    public void No_animation_sinks_into_the_ground_or_floats(string rig)
    {
        var role = Role.Of(rig);
        List<string> faults = [];
        foreach (var (name, clip) in role.Can.States.Concat(role.Can.Gaits.Select(gait => KeyValuePair.Create(gait.Name, gait))))
        {
            var (from, to, frames) = Played(role, name, clip);
            Puppet puppet = new(role.Body);
            for (var settle = 0; settle < 30; settle++) puppet.Play(clip, from).Hang(1 / 60f);
            var (deepest, deepestAt, by, highest) = (0f, 0f, Bone.Hips, 0f);
            for (var frame = 0; frame <= frames; frame++)
            {
                var share = float.Lerp(from, to, (float)frame / frames);
                puppet.Play(clip, share).Hang(1 / 60f);
                var (height, bone) = puppet.Lowest();
                if (height * role.Scale < deepest) (deepest, deepestAt, by) = (height * role.Scale, share, bone);
                highest = Math.Max(highest, height * role.Scale);
            }
            if (deepest < -.05f) faults.Add($"{name}: {by} {deepest * -100:0} cm deep at {deepestAt:0.00}");
            if (highest > .12f * role.Scale) faults.Add($"{name}: {highest * 100:0} cm above the ground");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// A hand may come to the face, as an archer's does. Whether the arm behind it goes round the head depends on where the elbow points.
    /// </summary>
    [Theory]
    [MemberData(nameof(Rigs))]
    public void No_arm_goes_through_the_head(string rig)
    {
        var role = Role.Of(rig);
        var body = role.Body.Skeleton;
        var (skull, radius) = ((body.End(Bone.Head) - body[Bone.Head]) / 2, .08f * body.Scale * body.Build.HeadSize);
        Puppet puppet = new(role.Body);
        List<string> faults = [];
        foreach (var (name, clip) in role.Can.States)
        {
            var (from, to, frames) = Played(role, name, clip);
            var (nearest, at) = (float.MaxValue, 0f);
            for (var frame = 0; frame <= frames; frame++)
            {
                var share = float.Lerp(from, to, (float)frame / frames);
                puppet.Play(clip, share);
                var head = Vector3.Transform(skull, puppet[Bone.Head]);
                foreach (var right in new[] { false, true })
                {
                    var elbow = puppet[Skeleton.Of(Bone.LeftForeArm, right)].Translation;
                    var wrist = puppet[Skeleton.Of(Bone.LeftHand, right)].Translation;
                    var along = Math.Clamp(Vector3.Dot(head - elbow, wrist - elbow) / Vector3.DistanceSquared(elbow, wrist), 0, 1);
                    var distance = Vector3.Distance(head, Vector3.Lerp(elbow, wrist, along));
                    if (distance < nearest) (nearest, at) = (distance, share);
                }
            }
            if (nearest < radius) faults.Add($"{name}: {(radius - nearest) * 100:0} cm deep at {at:0.00}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// A hand can get from one key to the next by turning either way. If it ends a turn further than it began, its arm looks wrung out until
    /// the next movement. A weapon may carry it further than an empty hand goes.
    /// </summary>
    [Theory]
    [MemberData(nameof(Rigs))]
    public void Hands_come_back_the_way_they_went(string rig)
    {
        var role = Role.Of(rig);
        var body = role.Body.Skeleton;
        var pose = new BonePose[Skeleton.Bones];
        List<string> faults = [];
        foreach (var (name, clip) in role.Can.States)
        foreach (var right in new[] { false, true })
        {
            Bone foreArm = Skeleton.Of(Bone.LeftForeArm, right), hand = Skeleton.Of(Bone.LeftHand, right);
            clip.Read(1, pose);
            var turn = pose[(int)foreArm].Rotation;
            var along = Vector3.Dot(new(turn.X, turn.Y, turn.Z), Vector3.Normalize(body[hand] - body[foreArm]));
            var twist = 2 * MathF.Atan2(MathF.Abs(along), MathF.Abs(turn.W)) * 180 / MathF.PI;
            var most = body.Held(right).Ahead > 0 ? 135 : 90;
            if (twist > most) faults.Add($"{name}: {(right ? "right" : "left")} forearm twisted by {twist:0} degrees");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// A blade that cuts leads with its edge, which lies in the plane of its path. If this fails, players see fighters strike with the
    /// flat of the blade.
    /// </summary>
    [Theory]
    [InlineData("Swordsman", "Light1")]
    [InlineData("Swordsman", "Light2")]
    [InlineData("Swordsman", "Light3")]
    [InlineData("Swordsman", "Heavy")]
    [InlineData("Axeman", "Light1")]
    [InlineData("Axeman", "Light2")]
    [InlineData("Axeman", "Light3")]
    [InlineData("Axeman", "Heavy")]
    [InlineData("AbrekHero", "Light3")]
    [InlineData("Kinsman", "Light1")]
    [InlineData("Kinsman", "Light2")]
    [InlineData("Thrall", "Lunge")]
    [InlineData("Seska", "Slam")]
    [InlineData("Seska", "SlamLeft")]
    public void Blades_meet_their_target_edge_first(string rig, string name)
    {
        var role = Role.Of(rig);
        var contact = ((KeyedClip)role.Rig[name]).TimeOf(Beat.Contact)!.Value;
        var (tip, edge) = role.Body.Weapon(right: true);
        Puppet puppet = new(role.Body);
        Vector3 Tip(float share) => Vector3.Transform(tip, puppet.Play(role.Can.States[name], share)[Bone.RightHand]);
        var way = Tip(contact) - Tip(contact - .004f);
        var hand = puppet.Play(role.Can.States[name], contact)[Bone.RightHand];
        var blade = Vector3.Normalize(Vector3.TransformNormal(tip, hand));
        var (leads, goes) = (Across(Vector3.TransformNormal(edge, hand)), Across(way));
        var together = Vector3.Dot(leads, goes);
        if (role.Body.Skeleton.Held(right: true).BothEdges) together = MathF.Abs(together);
        var degrees = MathF.Acos(Math.Clamp(together, -1, 1)) * 180 / MathF.PI;
        Assert.True(degrees < 5, $"the edge is {degrees:0.0}° off its path");

        Vector3 Across(Vector3 vector) => Vector3.Normalize(vector - blade * Vector3.Dot(vector, blade));
    }

    /// <summary>Returns the part of a clip that is shown, and the number of frames in which it is checked.</summary>
    private static (float From, float To, int Frames) Played(Role role, string name, Engine.Animation.AnimationClip clip) =>
        role.Rig.Clips.FirstOrDefault(other => other.Name == name) is KeyedClip { Loops: false } keyed
            ? (keyed.Keys[0].At, keyed.Keys[^1].At, name == "Death" ? 90 : 50)
            : (0, 1, (int)(clip.Seconds * 60));
}

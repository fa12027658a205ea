using System.Numerics;
using Content.Effects;
using Engine;
using Engine.Effects;
using Engine.Graphics;
using Engine.Numerics;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Rig;
using Roguelike.Scenes;
using Roguelike.Tests.Feel;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Rig;

public sealed class RigAnimatorTests : FeelScene
{
    public static TheoryData<string> Troop => ["Hero", "Kinsman", "Thrall", "Giant"];

    /// <summary>A blow must push the body down and back over its feet, and not the feet into the ground.</summary>
    [Theory]
    [MemberData(nameof(Troop))]
    public void A_struck_body_keeps_its_feet_on_the_ground(string who)
    {
        var rig = Stand(who);
        Transform[] feet = [rig.Transform.Descendant("LeftFoot")!, rig.Transform.Descendant("RightFoot")!];
        var stood = feet.Select(static foot => foot.Position).ToArray();
        var hips = rig.Transform.Descendant("Hips")!;
        var height = hips.Position.Y;
        var lowest = height;
        rig.Get<KnockbackReceiver>()!.ApplyKnockback(-rig.Transform.Forward, 0);
        rig.Stagger(.45f, 18);
        for (var i = 0; i < 45; i++)
        {
            Pass(.01f);
            lowest = MathF.Min(lowest, hips.Position.Y);
            for (var foot = 0; foot < 2; foot++)
                Assert.True(MathF.Abs(feet[foot].Position.Y - stood[foot].Y) < .03f * rig.Transform.Scale.Y,
                    $"{feet[foot].Name} is at {feet[foot].Position.Y:0.00} m instead of {stood[foot].Y:0.00} m");
        }
        Assert.True(lowest < height - .03f, "he doesn't give way");
    }

    /// <summary>Each blow bends him anew. He once stood up halfway at each, so that he trembled by a third of a metre among kinsmen.</summary>
    [Fact]
    public void A_giant_who_is_struck_again_and_again_does_not_tremble()
    {
        var rig = Stand("Giant");
        var hips = rig.Transform.Descendant("Hips")!;
        rig.Stagger(.32f, 18);
        Pass(.03f);
        for (var i = 0; i < 30; i++)
        {
            if (i % 5 == 0) rig.Stagger(.32f, 18);
            var before = hips.Position;
            Pass(.01f);
            Assert.InRange(Vector3.Distance(before, hips.Position), 0, .1f);
        }
    }

    /// <summary>Half a second after the blow he leaned back instead, and his head leapt by a metre.</summary>
    [Fact]
    public void A_giant_who_reels_for_long_keeps_leaning_the_same_way()
    {
        var rig = Stand("Giant");
        var head = rig.Transform.Descendant("Head")!;
        rig.Get<KnockbackReceiver>()!.ApplyKnockback(Vector3.UnitX, .1f);
        rig.Stagger(2, 16);
        Pass(.4f);
        for (var i = 0; i < 20; i++)
        {
            var before = head.Position;
            Pass(.01f);
            Assert.InRange(Vector3.Distance(before, head.Position), 0, .1f);
        }
    }

    /// <summary>His arm drops under a blow, and his club is longer than his hand is high.</summary>
    [Fact]
    public void A_giant_who_is_hit_keeps_his_club_out_of_the_ground()
    {
        var rig = Stand("Giant");
        rig.Stagger(.32f, 18);
        for (var i = 0; i < 60; i++)
        {
            Pass(.01f);
            Assert.True(rig.WeaponTip!.Value.Y > 0, $"its end is at {rig.WeaponTip.Value.Y:0.00} m");
        }
    }

    /// <summary>For a moment his club hangs straight down as he falls. It once leapt from his side to his front there.</summary>
    [Fact]
    public void A_giants_club_does_not_leap_when_a_second_blow_kills_him()
    {
        var rig = Stand("Giant");
        var hand = rig.Transform.Descendant("RightHand")!;
        rig.Get<KnockbackReceiver>()!.ApplyKnockback(-rig.Transform.Right, 0);
        rig.Stagger(.52f, 16);
        Pass(.13f);
        rig.Die();
        var pointed = rig.WeaponTip!.Value - hand.Position;
        for (var i = 0; i < 100; i++)
        {
            Pass(.01f);
            var now = rig.WeaponTip!.Value - hand.Position;
            var turned = Angles.Between(pointed, now);
            Assert.True(turned < 15, $"it turns by {turned:0} degrees at once");
            pointed = now;
        }
    }

    /// <summary>The run's animation presses the toes down at each step.</summary>
    [Theory]
    [MemberData(nameof(Troop))]
    public void No_shoe_sinks_into_the_ground_at_a_run(string who)
    {
        var rig = Stand(who);
        var toes = new[] { "LeftToeBase", "RightToeBase" }.Select(name => rig.Transform.Descendant(name)!).ToArray();
        for (var i = 0; i < 80; i++)
        {
            rig.Transform.Position += .05f * rig.Transform.Forward;
            Pass(.01f);
            Assert.All(toes, toe => Assert.True(toe.Position.Y > .01f * rig.Transform.Scale.Y, $"{toe.Name} is at {toe.Position.Y:0.000} m"));
        }
    }

    /// <summary>Foes who circle and kinsmen who give way look at their target, and not where they walk.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(60)]
    [InlineData(-90)]
    [InlineData(180)]
    public void Feet_do_not_slide_in_any_walking_direction(float aside)
    {
        var rig = Stand("Thrall");
        Assert.InRange(SlidingShare(rig, 1.2f * Vector3.Transform(rig.Transform.Forward, Rotations.About(Vector3.UnitY, aside))), 0, .3f);
    }

    /// <summary>He walks while he guards or holds back a blow, and runs or stands from one frame to the next.</summary>
    [Theory, Each<HeroClass>]
    public void A_heros_legs_do_not_jump_when_he_changes_between_walking_running_and_standing(HeroClass heroClass)
    {
        var rig = Stand(heroClass);
        var legs = new[] { "LeftUpLeg", "RightUpLeg" }.Select(name => rig.Transform.Descendant(name)!).ToArray();
        var pointed = Array.ConvertAll(legs, Pointed);
        for (var i = 0; i < 900; i++)
        {
            rig.Transform.Position += (i % 105) switch { < 35 => .01f, < 70 => .065f, _ => 0 } * rig.Transform.Forward;
            Pass(.01f);
            var now = Array.ConvertAll(legs, Pointed);
            var turned = now.Zip(pointed, Angles.Between).Max();
            Assert.True(turned < (i % 105 < 70 ? 25 : 15), $"a thigh turns by {turned:0} degrees at once");
            pointed = now;
        }

        static Vector3 Pointed(Transform thigh) => thigh.Children[0].Position - thigh.Position;
    }

    /// <summary>A player can walk his hero for as long as he holds back a heavy blow.</summary>
    [Theory]
    [InlineData(HeroClass.Swordsman)]
    [InlineData(HeroClass.Axeman)]
    public void A_hero_walks_while_he_holds_back_a_blow(HeroClass heroClass)
    {
        var rig = Stand(heroClass);
        rig.Windup(RigAnimator.Action.Heavy, .5f);
        Assert.InRange(SlidingShare(rig, rig.Transform.Forward), 0, .3f);
    }

    /// <summary>It lies in the hand in another way while its bearer stands, walks and runs.</summary>
    /// <param name="most">Degrees by which it may turn in a hundredth of a second.</param>
    [Theory]
    [InlineData("Ambusher", 20)]
    [InlineData("Thrall", 20)]
    [InlineData("Hero", 25, HeroClass.Swordsman)]
    [InlineData("Hero", 10, HeroClass.Axeman)]
    [InlineData("Hero", 10, HeroClass.Abrek)]
    public void No_weapon_turns_round_at_once_when_its_bearer_starts_or_stops(string who, float most, HeroClass heroClass = default)
    {
        var rig = Stand(who);
        rig.Get<PlayerController>().OrNull()?.Dress(heroClass);
        Pass(.5f);
        var hand = rig.Transform.Descendant("RightHand")!;
        var (speed, pointed) = (0f, Pointed());
        for (var i = 0; i < 200; i++)
        {
            speed = Math.Clamp(speed + (i < 100 ? .12f : -.12f), 0, 5);
            rig.Transform.Position += .01f * speed * rig.Transform.Forward;
            Pass(.01f);
            var (before, now) = (pointed, Pointed());
            Assert.True(Angles.Between(before, now) < most, $"at {speed:0.0} m/s it turns by {Angles.Between(before, now):0} degrees");
            pointed = now;
        }

        Vector3 Pointed() => hand.PointToWorld(rig.WeaponTipLocal) - hand.Position;
    }

    /// <summary>
    /// Where one movement follows another, something used to jerk: a blade was on the wrong side for a moment in each roll, an abrek nodded
    /// whenever he stopped, and a giant rose at once before his slam. In a whirlwind out of a run the blade swung back over the head. Blades
    /// also went through the ground under a body that rolled or fell.
    /// </summary>
    [Theory]
    [InlineData(HeroClass.Swordsman, "roll")]
    [InlineData(HeroClass.Axeman, "roll")]
    [InlineData(HeroClass.Abrek, "roll out of a blow")]
    [InlineData(HeroClass.Swordsman, "roll out of a hit")]
    [InlineData(HeroClass.Abrek, "stop")]
    [InlineData(HeroClass.Swordsman, "whirlwind")]
    [InlineData(HeroClass.Swordsman, "death in a blow")]
    [InlineData(null, "slam")]
    public void Nothing_leaps_where_one_movement_follows_another(HeroClass? heroClass, string movement)
    {
        var rig = Stand(heroClass is null ? "Giant" : "Hero");
        if (heroClass is { } dress) rig.Get<PlayerController>()!.Dress(dress);
        Pass(.5f);
        Transform hand = rig.Transform.Descendant("RightHand")!, head = rig.Transform.Descendant("Head")!;
        Transform leftHand = rig.Transform.Descendant("LeftHand")!, knee = rig.Transform.Descendant("RightLeg")!;
        var runs = movement is not ("slam" or "death in a blow");
        if (movement == "slam") rig.Windup(RigAnimator.Action.Slam, .6f);
        Go(1);
        if (movement == "roll out of a blow")
        {
            rig.Strike(RigAnimator.Action.Light1, .2f, .3f);
            Go(.25f);
            rig.Cancel();
        }
        if (movement == "roll out of a hit")
        {
            rig.Strike(RigAnimator.Action.Light3, .2f, .3f);
            Go(1);
            rig.Stagger(.3f, 20);
            Go(.3f);
        }
        if (movement == "death in a blow")
        {
            rig.Strike(RigAnimator.Action.Light1, .2f, .3f);
            Go(.4f);
        }
        if (movement == "slam") rig.Release(.2f, .3f);
        else if (movement == "whirlwind") rig.Strike(RigAnimator.Action.Whirlwind, .23f, .42f);
        else if (movement == "death in a blow") rig.Die();
        else if (movement == "stop") runs = false;
        else rig.Dodge(.3f);
        var shown = Shown();
        for (var i = 0; i < 50; i++)
        {
            Go(.01f);
            var (before, now) = (shown, Shown());
            shown = now;
            Assert.InRange(Angles.Between(before.Blade, now.Blade), 0, 40);
            Assert.InRange(Angles.Between(before.SecondBlade, now.SecondBlade), 0, 40);
            Assert.True(rig.WeaponTip!.Value.Y > -.1f, $"the tip is {-rig.WeaponTip.Value.Y:0.00} m below the ground");
            // A body that rolls over falls fast by itself.
            if (movement is not ("stop" or "slam")) continue;
            Assert.InRange(Vector3.Distance(before.Head, now.Head), 0, .12f * rig.Transform.Scale.Y);
            Assert.InRange(Vector3.Distance(before.Knee, now.Knee), 0, .12f * rig.Transform.Scale.Y);
        }

        void Go(float seconds)
        {
            for (var i = MathF.Round(seconds / .01f); i > 0; i--)
            {
                if (runs) rig.Transform.Position += .05f * rig.Transform.Forward;
                Pass(.01f);
            }
        }

        (Vector3 Blade, Vector3 SecondBlade, Vector3 Head, Vector3 Knee) Shown() => (
            hand.PointToWorld(rig.WeaponTipLocal) - hand.Position, leftHand.PointToWorld(rig.OffWeaponTipLocal) - leftHand.Position,
            head.Position - rig.Transform.Position, knee.Position - rig.Transform.Position);
    }

    /// <summary>Before and after a cut a weapon turned right round in the hand, which stood backwards on its arm for a moment.</summary>
    /// <param name="from">Seconds after which it is watched. The cut itself lands after .5 seconds.</param>
    [Theory]
    [InlineData(HeroClass.Swordsman, RigAnimator.Action.Light1, .6f)]
    [InlineData(HeroClass.Axeman, RigAnimator.Action.Light1, 0)]
    [InlineData(HeroClass.Axeman, RigAnimator.Action.Light2, .6f)]
    [InlineData(HeroClass.Abrek, RigAnimator.Action.Light2, .6f)]
    public void No_blow_wrings_the_hand(HeroClass heroClass, RigAnimator.Action blow, float from)
    {
        var rig = Stand(heroClass);
        Transform foreArm = rig.Transform.Descendant("RightForeArm")!, hand = rig.Transform.Descendant("RightHand")!;
        rig.Strike(blow, .5f, .35f);
        Pass(from);
        for (var i = 0; i < 70; i++)
        {
            Pass(.01f);
            Assert.InRange(Wrung(), -120, 120);
        }

        // Degrees by which the hand is turned against the forearm, about its length.
        float Wrung()
        {
            var turn = Quaternion.Conjugate(foreArm.Rotation) * hand.Rotation;
            var length = Vector3.Transform((hand.Position - foreArm.Position).Unit(), Quaternion.Conjugate(foreArm.Rotation));
            return Angles.Shortest(0, 2 * MathF.Atan2(Vector3.Dot(new(turn.X, turn.Y, turn.Z), length), turn.W) * Angles.ToDegrees);
        }
    }

    /// <summary>After a cut a sabre turned about its length by 47 degrees in a frame, and by 133 if its bearer ran on.</summary>
    [Theory]
    [InlineData(HeroClass.Swordsman, false)]
    [InlineData(HeroClass.Swordsman, true)]
    [InlineData(HeroClass.Axeman, true)]
    public void No_weapon_whirls_in_the_hand_after_a_blow(HeroClass heroClass, bool runsOn)
    {
        var rig = Stand(heroClass);
        var hand = rig.Transform.Descendant("RightHand")!;
        rig.Strike(RigAnimator.Action.Light1, .2f, .2f);
        Pass(.32f);
        var shown = Shown();
        for (var i = 0; i < 70; i++)
        {
            if (runsOn) rig.Transform.Position += .05f * rig.Transform.Forward;
            Pass(.01f);
            var (before, now) = (shown, Shown());
            shown = now;
            var kept = Vector3.Transform(before.Edge, Rotations.FromTo(before.Blade, now.Blade));
            Assert.InRange(Angles.Between(kept, now.Edge), 0, 12);
        }

        (Vector3 Blade, Vector3 Edge) Shown() =>
            (hand.PointToWorld(rig.WeaponTipLocal) - hand.Position, hand.DirectionToWorld(rig.WeaponEdgeLocal));
    }

    /// <summary>On its way to his shoulder the axe went through his belly after a light blow, and through his head after a heavy one.</summary>
    [Theory]
    [InlineData(RigAnimator.Action.Light1)]
    [InlineData(RigAnimator.Action.Heavy)]
    public void An_axeman_who_runs_on_after_a_blow_leads_his_axe_round_himself(RigAnimator.Action blow)
    {
        var rig = Stand(HeroClass.Axeman);
        Transform hand = rig.Transform.Descendant("RightHand")!, head = rig.Transform.Descendant("Head")!;
        var hips = rig.Transform.Descendant("Hips")!;
        rig.Strike(blow, .5f, .25f);
        Pass(.7f);
        for (var i = 0; i < 80; i++)
        {
            rig.Transform.Position += .05f * rig.Transform.Forward;
            Pass(.01f);
            // The middle of his head is a little above its joint.
            var crown = head.Position + .1f * (head.Position - hips.Position).Unit();
            var gap = Enumerable.Range(0, 21).Min(part => Gap(Vector3.Lerp(hand.Position, rig.WeaponTip!.Value, part / 20f), hips.Position, crown));
            Assert.True(gap > .14f, $"{i} hundredths after the blow it is {gap:0.00} m from his middle");
        }

        static float Gap(Vector3 point, Vector3 from, Vector3 to) => Vector3.Distance(
            point, Vector3.Lerp(from, to, Math.Clamp(Vector3.Dot(point - from, to - from) / (to - from).LengthSquared(), 0, 1)));
    }

    /// <summary>While he held back a heavy blow, an axeman's axe turned right round in his hand, and more than once.</summary>
    [Fact]
    public void An_axe_that_is_held_back_stays_ready_for_its_cut()
    {
        var rig = Stand("Hero");
        rig.Get<PlayerController>()!.Dress(HeroClass.Axeman);
        Pass(.5f);
        var hand = rig.Transform.Descendant("RightHand")!;
        rig.Windup(RigAnimator.Action.Heavy, .9f);
        Pass(.4f);
        var edge = Edge();
        for (var i = 0; i < 160; i++)
        {
            Pass(.01f);
            Assert.InRange(Angles.Between(edge, Edge()), 0, 45);
        }

        Vector3 Edge() => hand.DirectionToWorld(rig.WeaponEdgeLocal);
    }

    [Fact]
    public void A_dead_body_ignores_all_animations_but_its_revival()
    {
        var rig = Stand("Hero");
        rig.Die();
        Pass(.2f);
        rig.Strike(RigAnimator.Action.Light1, .2f, .2f);
        rig.Dodge(.3f);
        rig.Cancel();
        rig.Stagger(.3f, 20);
        Pass(2);
        Assert.Equal("Death@0.660 hold", rig.Describe());
        rig.Revive(.2f);
        Assert.Equal("Idle", rig.Describe());
    }

    /// <summary>Whatever the timing of a fight, the animation must reach its contact at the moment of the hit.</summary>
    [Theory]
    [InlineData(RigAnimator.Action.Light1, .19f, "Light1@0.255")]
    [InlineData(RigAnimator.Action.Light1, .50f, "Light1@0.255")]
    [InlineData(RigAnimator.Action.Light3, .30f, "Light3@0.850")]
    public void A_strike_animation_reaches_its_contact_at_the_given_time(RigAnimator.Action action, float contactIn, string then)
    {
        var rig = Stand("Hero");
        rig.Strike(action, contactIn, .4f);
        Pass(contactIn);
        Assert.Equal(then, rig.Describe());
        Assert.True(rig.InCut);
    }

    /// <summary>The dust of his slam rises in front of his feet, metres from where his club comes down.</summary>
    [Fact]
    public void A_giants_club_raises_dust_where_it_meets_the_ground()
    {
        var rig = Stand("Giant");
        rig.Windup(RigAnimator.Action.Slam, .4f);
        Pass(.4f);
        rig.Release(.12f, .5f);
        Pass(.1f);
        Assert.Equal(0, ImpactFx.LiveParticles);
        Pass(.03f);
        var dust = Find.All<ParticleSystem>().Single(static system => system.Name == "ImpactDust");
        var puffs = new Particle[dust.Count];
        dust.Read(puffs);
        Assert.NotEmpty(puffs);
        Assert.All(puffs, puff => Assert.InRange(Ground.Distance(puff.Position, rig.WeaponTip!.Value), 0, 1));
    }

    /// <summary>It appeared in the air at arm's length, when he had long risen again.</summary>
    [Fact]
    public void A_giant_lifts_the_stone_that_he_throws_from_the_ground()
    {
        var rig = Stand("Giant");
        rig.Windup(RigAnimator.Action.Throw, .8f);
        Transform? stone = null;
        for (var i = 0; i < 80 && stone == null; i++)
        {
            Pass(.01f);
            stone = rig.Transform.Descendant("HandRock");
        }
        Assert.InRange(stone!.Position.Y, 0, .8f);
    }

    /// <summary>The arc of light that a heavy blow or a counter leaves used to run against the blade.</summary>
    [Theory]
    [InlineData(HeroClass.Axeman, RigAnimator.Action.Heavy, false)]
    [InlineData(HeroClass.Swordsman, RigAnimator.Action.Light1, false)]
    [InlineData(HeroClass.Swordsman, RigAnimator.Action.Light2, true)]
    public void The_light_of_a_blow_runs_with_its_blade(HeroClass heroClass, RigAnimator.Action blow, bool turned)
    {
        var rig = Stand(heroClass);
        rig.Strike(blow, .2f, .3f);
        Pass(.2f);
        PlayerController.ShowSlash(default, 0, (byte)(20 << 2 | (turned ? 2 : 0) | 1));
        var arc = Find.First<SweepingArc>()!.Get<MeshRenderer>()!;
        var (blade, light) = (rig.WeaponTip!.Value.X, Light());
        Pass(.05f);
        Assert.Equal(MathF.Sign(rig.WeaponTip!.Value.X - blade), MathF.Sign(Light() - light));

        // Returns where a part of the light lies, which is a place in its texture.
        float Light()
        {
            var (mesh, tiling) = (arc.Mesh!, arc.Material!.Tiling);
            return arc.Transform.PointToWorld(
                mesh.Positions[Enumerable.Range(0, mesh.Positions.Length).MinBy(i => MathF.Abs(mesh.Uv0[i].X * tiling.X + tiling.Z - .7f))]).X;
        }
    }

    /// <summary>The stones belong on his back, wherever the animation moves it, and thin out with him when he hides the hero.</summary>
    [Fact]
    public void A_hurler_carries_his_pack_on_his_back()
    {
        var giant = Stand("Giant").Get<GiantRegalia>()!;
        giant.Wear(GiantRegalia.Kind.Hurler);
        var spine = giant.Transform.Descendant("Spine02")!;
        var pack = spine.Child(GiantRegalia.StoneName)!;
        Assert.InRange(Vector3.Distance(pack.Position, spine.Position), .6f, 1.1f);
        Assert.True(pack.Get<MeshRenderer>()!.Material!.Has("_Thinned"));
    }

    /// <summary>Players who joined saw fallen bowmen, axemen and abreks stand there.</summary>
    [Theory, Each<HeroClass>]
    public void A_fallen_hero_lies_there_in_the_body_of_his_class_too(HeroClass heroClass)
    {
        var rig = Stand("Hero");
        var health = rig.Get<HealthComponent>()!;
        health.SetCurrentAndMaxHealth(0, health.MaxHealth);
        rig.Get<PlayerController>()!.Dress(heroClass);
        Assert.Same(BodyMeshes.Of(heroClass).Body.Skin, rig.Owner.GetInChildren<SkinnedMeshRenderer>()!.Mesh);
        Pass(2);
        Assert.InRange(rig.Transform.Descendant("Head")!.Position.Y, 0, .6f);
        health.Heal(health.MaxHealth);
        rig.Revive(.15f);
        Pass(1);
        Assert.True(rig.Transform.Descendant("Head")!.Position.Y > 1.3f);
    }

    /// <summary>Lets a body walk, and returns the share of its way by which the foot that stands slides.</summary>
    private static float SlidingShare(RigAnimator rig, Vector3 velocity)
    {
        Transform[] feet = [rig.Transform.Descendant("LeftFoot")!, rig.Transform.Descendant("RightFoot")!];
        var slid = 0f;
        for (var i = 0; i < 300; i++)
        {
            var before = Array.ConvertAll(feet, static foot => foot.Position);
            rig.Transform.Position += .01f * velocity;
            Pass(.01f);
            if (i >= 100) slid += feet.Zip(before, static (foot, was) => Vector3.Distance(foot.Position with { Y = was.Y }, was)).Min();
        }
        return slid / (2 * velocity.Length());
    }

    private static RigAnimator Stand(HeroClass heroClass)
    {
        var rig = Stand("Hero");
        rig.Get<PlayerController>()!.Dress(heroClass);
        Pass(.5f);
        return rig;
    }

    private static RigAnimator Stand(string who)
    {
        var template = who switch
        {
            "Hero" => FighterTemplates.Hero,
            "Kinsman" => FighterTemplates.Kinsman,
            "Thrall" => FighterTemplates.Thrall,
            "Ambusher" => FighterTemplates.Ambusher,
            _ => FighterTemplates.Giant,
        };
        var made = template.Spawn(default, Quaternion.Identity);
        foreach (var behaviour in made.GetAllInChildren<Component>())
            if (behaviour is PlayerController or AllyFollower or Foe) behaviour.Enabled = false;
        Pass(.5f);
        return made.Get<RigAnimator>()!;
    }
}

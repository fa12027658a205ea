using System.Numerics;
using Content.Bodies;
using Content.Rigging;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Tests.Figures;

public sealed class BodyTests
{
    public static TheoryData<string> Rigs => Role.Names;

    [Fact]
    public void Bones_have_the_names_that_the_game_looks_for() => Assert.Equal(
        [
            "Hips", "Spine", "Spine01", "Spine02", "NeckTwist01", "Head",
            "LeftShoulder", "LeftArm", "LeftForeArm", "LeftHand", "RightShoulder", "RightArm", "RightForeArm", "RightHand",
            "LeftUpLeg", "LeftLeg", "LeftFoot", "LeftToeBase", "RightUpLeg", "RightLeg", "RightFoot", "RightToeBase",
        ], Enum.GetNames<Bone>());

    [Theory]
    [InlineData("Swordsman", 2000, 3500)]
    [InlineData("Bowman", 2000, 3500)]
    [InlineData("Axeman", 2000, 3500)]
    [InlineData("AbrekHero", 2000, 3500)]
    [InlineData("Kinsman", 2000, 3500)]
    [InlineData("Thrall", 1000, 1800)]
    [InlineData("Slinger", 1000, 1800)]
    [InlineData("Giant", 2500, 4000)]
    [InlineData("Pkharmat", 2500, 4000)]
    [InlineData("Seska", 2500, 4000)]
    public void Bodies_keep_to_their_budget(string rig, int least, int most)
    {
        var body = Role.Of(rig).Body;
        Assert.InRange((body.Skin.Triangles.Length + body.Gear.Sum(thing => thing.Mesh.Triangles.Length)) / 3, least, most);
    }

    [Theory]
    [MemberData(nameof(Rigs))]
    public void Weights_add_up_and_name_bones_that_exist(string rig)
    {
        var skin = Role.Of(rig).Body.Skin;
        Assert.Equal(Role.Of(rig).Body.Skeleton.Count, skin.BindPoses.Length);
        foreach (var weight in skin.Weights)
        {
            Assert.InRange(weight.Share0 + weight.Share1 + weight.Share2 + weight.Share3, .99f, 1.01f);
            Assert.True(Math.Max(Math.Max(weight.Bone0, weight.Bone1),
                Math.Max(weight.Bone2, weight.Bone3)) < skin.BindPoses.Length);
        }
    }

    /// <summary>The game changes the skins of kinsmen who are already there. If this fails, their clothes hang in the wrong places.</summary>
    [Fact]
    public void Kinsmen_can_change_coats()
    {
        var kinsmen = BodyBuilder.Build([Roster.Kinsman(0), Roster.Kinsman(1), Roster.Kinsman(2)]);
        var own = kinsmen[0].Skeleton.Strands.ToArray();
        foreach (var other in kinsmen.Skip(1))
        {
            var strands = other.Skeleton.Strands.ToArray();
            Assert.Equal(own.Length, strands.Length);
            for (var i = 0; i < own.Length; i++)
            {
                Assert.Equal((own[i].Root, own[i].Links), (strands[i].Root, strands[i].Links));
                Assert.True(Vector3.Distance(own[i].Joints[^1], strands[i].Joints[^1]) < .1f,
                    $"strand {i} hangs elsewhere");
            }
        }
    }

    /// <summary>A rank's regalia is put on a giant who is already there, and must move with his bones.</summary>
    [Fact]
    public void Regalia_needs_no_bones_of_its_own()
    {
        foreach (var rank in BodyBuilder.Build([Roster.Warlord(), Roster.OneEyed(), Roster.Elder()]))
            Assert.Equal(Skeleton.Bones, rank.Skin.BindPoses.Length);
    }

    /// <summary>On slow machines the coat of a man who ran was once pulled far behind him.</summary>
    [Fact]
    public void A_running_mans_coat_trails_as_far_at_30_frames_a_second_as_at_60() =>
        Assert.InRange(CoatDegreesOfRunner(1 / 30f) / CoatDegreesOfRunner(1 / 60f), .8f, 1.25f);

    /// <summary>Returns by how many degrees the links of a running man's coat are turned away from its cut, on average.</summary>
    private static float CoatDegreesOfRunner(float frameSeconds)
    {
        var (runner, swordsman) = (new SceneObject("Runner"), Role.Of("Swordsman"));
        // Cloth that could be seen but isn't doesn't swing.
        (Clock.FixedFrameSeconds, Screen.IsDrawn) = (frameSeconds, false);
        try
        {
            swordsman.Body.Spawn(runner.Transform, swordsman.Can, new(Shader.Find("Standard")));
            for (var seconds = 0f; seconds < 2; seconds += frameSeconds)
            {
                runner.Transform.Position += Vector3.UnitZ * (6.5f * frameSeconds);
                Game.Step();
            }
            return runner.Transform.Descendant("Hips")!.Children.ToArray().Where(static link => link.Name == "Cloth")
                .Average(static link => Rotations.Between(link.LocalRotation, Quaternion.Identity));
        }
        finally
        {
            runner.DestroyNow();
            (Clock.FixedFrameSeconds, Screen.IsDrawn) = (0, true);
        }
    }
}

using System.Numerics;
using Content.Bodies.Serpent;

namespace Content.Tests.Figures;

public sealed class SerpentTests
{
    private static readonly SerpentBody Serpent = SerpentSmith.Build();

    [Fact]
    public void Its_measures_are_those_that_its_moves_are_tuned_for()
    {
        Vector3 head = Serpent.Joints[SerpentBody.Head], jaw = Serpent.Joints[SerpentBody.Jaw], neck = Serpent.Joints[15];
        var unit = Vector3.Distance(head, jaw) / .1044f;
        Assert.Equal(6, unit, .01f);
        Assert.InRange(Enumerable.Range(15, 5).Sum(i => Vector3.Distance(Serpent.Joints[i], Serpent.Joints[i + 1])), 4.5f, 5);
        Assert.Equal(.4f * unit, head.Y - neck.Y, .05f);
        Assert.True(jaw.Z > head.Z && neck.Z > 2.5f, "it looks to the front, over the coil's front rim");
    }

    [Fact]
    public void Its_skin_lies_on_the_ground_and_hangs_on_all_bones()
    {
        Assert.InRange(Serpent.Skin.Bounds.Low.Y, -.15f, .1f);
        Assert.Equal(SerpentBody.Count, Serpent.Skin.Weights.Select(weight => weight.Bone0).Distinct().Count());
        Assert.Equal(["Spine00", "Spine19", "Head", "Jaw"], new[] { 0, 19, 20, 21 }.Select(SerpentBody.NameOf));
    }
}

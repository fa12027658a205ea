using System.Numerics;
using Content.Bodies.Serpent;

namespace Content.Tests.Figures;

public sealed class SerpentTests
{
    private static readonly SerpentBody Serpent = SerpentBuilder.Build();

    [Fact]
    public void The_serpents_measures_are_those_that_its_moves_are_tuned_for()
    {
        const int neckBase = SerpentBody.NeckBase;
        Vector3 head = Serpent.Joints[SerpentBody.Head], jaw = Serpent.Joints[SerpentBody.Jaw], neck = Serpent.Joints[neckBase];
        var unit = Vector3.Distance(head, jaw) / .1044f;
        Assert.Equal(7.5f, unit, .01f);
        var length = Enumerable.Range(neckBase, SerpentBody.Head - neckBase)
            .Sum(i => Vector3.Distance(Serpent.Joints[i], Serpent.Joints[i + 1]));
        Assert.InRange(length, 7.5f, 8.1f);
        Assert.Equal(.54f * unit, head.Y - neck.Y, .05f);
        Assert.True(jaw.Z > head.Z && head.Z > 3, "it looks to the front, over the coil's front rim");
    }

    [Fact]
    public void The_serpents_skin_lies_on_the_ground_and_uses_all_bones()
    {
        Assert.InRange(Serpent.Skin.Bounds.Low.Y, -.05f, .03f);
        Assert.Equal(SerpentBody.Count, Serpent.Skin.Weights.Select(weight => weight.Bone0).Distinct().Count());
        Assert.Equal(["Spine00", "Spine19", "Head", "Jaw"], new[] { 0, 19, 20, 21 }.Select(SerpentBody.NameOf));
    }
}
